#include "world/views/scene_attackable_role.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/events/player.h"
#include "world/objects/scene_info.h"

using namespace GlobalEventType;

constexpr float BAR = -7;  // vertical position of the health bar, just below the name
// Walking speed in pixels per frame that matches the walk animation. Faster figures play it faster, so that their feet do not slide.
constexpr float STROLL = 2.25f;

SceneAttackableRole::SceneAttackableRole(SceneAttackableInfo& info) : BaseSceneObj(info), bar_(make<LoadingBar>()) {
  auto back = make<Sprite>();
  back->frame("bar/ui_sceneHpBg.png");
  bar_->name("lifeBar");
  bar_->frame("bar/ui_sceneHpBar.jpg");
  bloodLabel_->add(*back);
  bloodLabel_->add(*bar_);
  bloodLabel_->y(BAR);
  if (info.getObjType() != SceneObjType::player) bloodLabel_->scale(0.8f, 1);
  bloodLabel_->visible(false);
  getNameField().add(*bloodLabel_);
  info.stateInfo.addEventListener(playerInfo_serverState, &SceneAttackableRole::updateState, this);
  info.buffInfo.addEventListener(playerInfo_updateBuff, &SceneAttackableRole::updateBuffs, this);
}

void SceneAttackableRole::init() {
  BaseSceneObj::init();
  if (getCharacter())
    getCharacter()->setAnimaCompleteCallback([this] {
      cancelAnima();
      // Ends the attack animation at once. If it were still current when the next attack begins, doAnima() would not start it again.
      showMotion();
    });
  bar_->percent(getLife());
  updateState();
  updateBuffs();
}

void SceneAttackableRole::follow() {
  BaseSceneObj::follow();
  float lost = bar_->percent() - getLife();
  if (lost != 0) bar_->percent(std::abs(lost) < 0.5f ? getLife() : bar_->percent() - lost * 0.2f);  // moves smoothly
  if (!getCharacter()) return;
  auto& info = getObjInfo();
  bool walked = std::exchange(walks_, info.isWalking);
  if (hasFallen() || (walks_ && !walked)) attacks_ = false;
  if (!attacks_) showMotion();
}

void SceneAttackableRole::showMotion() {
  auto& info = getObjInfo();
  auto [stand, walk, attack, hitDown] = getMotions();
  if (hasFallen()) getCharacter()->doAnima(hitDown);
  else if (info.isWalking) getCharacter()->doAnima(walk, std::clamp(info.speed / STROLL, 1.f, 2.f));
  else getCharacter()->offerAnima(stand);
}

void SceneAttackableRole::playAttack() {
  if (!getCharacter()) return;
  attacks_ = true;
  getCharacter()->doAnima(getMotions().attack);
}

void SceneAttackableRole::placeFigure(Point offset) {
  rest_ = offset;
  BaseSceneObj::placeFigure(rest_ + offset_);
}

void SceneAttackableRole::setCharacterOffset(Point offset) {
  offset_ = offset;
  BaseSceneObj::placeFigure(rest_ + offset_);
}

bool SceneAttackableRole::isInMask() const {
  auto& scene = sceneInfo();
  return getObjInfo().isAlpha() || (!scene.playArenaMovie && scene.sceneMapList.mapCellIsAlpha(getScenePos()));
}

float SceneAttackableRole::getLife() const {
  auto& info = getObjInfo();
  if (info.getTotalHp() > 0) return 100.f * static_cast<float>(info.getCurrentHp()) / static_cast<float>(info.getTotalHp());
  bool follower = info.getObjType() == SceneObjType::pet || info.getObjType() == SceneObjType::child;
  return follower ? 100 : 0;  // followers have no hit points and cannot be hurt
}

void SceneAttackableRole::updateState() {
  auto& state = getObjInfo().stateInfo;
  if (!state.getIsDead()) bloodLabel_->visible(state.getIsFight() && showBloodLabel());
}

void SceneAttackableRole::updateBuffs() {
  auto& buffs = getObjInfo().buffInfo;
  wear(buffEffect_, buffs.effect, ABOVE);
  if (std::exchange(scaleValue_, buffs.scale) != buffs.scale && getCharacter()) scaleValueUpdate(scaleValue_);
}
