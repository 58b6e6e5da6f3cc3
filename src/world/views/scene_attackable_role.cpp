/*
 * Drives the figure, health bar and buff effect of characters that fight. init() applies the state
 * that already exists, after which events report changes of state and buffs, while updateFrame()
 * follows health and walking. The flag isAttacking_ decides who controls the animation: while it
 * is set, updateFrame() leaves the attack running; otherwise playMovement() picks lying, walking
 * or standing.
 */
#include "world/views/scene_attackable_role.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/events/player.h"
#include "world/objects/scene_info.h"

using namespace GlobalEventType;

constexpr float HEALTH_BAR_Y = -7;  // just below the name
// Walking speed in pixels per frame that matches the walk animation. Faster figures play it faster, so that their feet do not slide.
constexpr float WALK_ANIMATION_SPEED = 2.25f;

SceneAttackableRole::SceneAttackableRole(SceneAttackableInfo& info) : BaseSceneObj(info), healthFill_(make<LoadingBar>()) {
  auto back = make<Sprite>();
  back->frame("bar/ui_sceneHpBg.png");
  healthFill_->name("lifeBar");
  healthFill_->frame("bar/ui_sceneHpBar.jpg");
  healthBar_->add(*back);
  healthBar_->add(*healthFill_);
  healthBar_->y(HEALTH_BAR_Y);
  if (info.getObjType() != SceneObjType::player) healthBar_->scale(0.8f, 1);
  healthBar_->visible(false);
  getNameField().add(*healthBar_);
  info.stateInfo.addEventListener(playerInfo_serverState, &SceneAttackableRole::updateState, this);
  info.buffInfo.addEventListener(playerInfo_updateBuff, &SceneAttackableRole::updateBuffs, this);
}

void SceneAttackableRole::init() {
  BaseSceneObj::init();
  if (getCharacter())
    getCharacter()->setAnimaCompleteCallback([this] {
      cancelAnima();
      // Ends the attack animation at once. If it were still current when the next attack begins, doAnima() would not start it again.
      playMovement();
    });
  // Sets the bar directly, so that a character that appears wounded does not show its bar sliding
  // to the right value.
  healthFill_->percent(getHealthPercent());
  updateState();
  updateBuffs();
}

void SceneAttackableRole::updateFrame() {
  BaseSceneObj::updateFrame();
  // Each frame closes a fifth of the gap: with the bar at 100 and health at 50, it goes to 90,
  // then 82. Below a gap of 0.5 it takes the exact value, or it would approach it without
  // arriving.
  float difference = healthFill_->percent() - getHealthPercent();
  if (difference != 0)
    healthFill_->percent(std::abs(difference) < 0.5f ? getHealthPercent() : healthFill_->percent() - difference * 0.2f);  // moves smoothly
  if (!getCharacter()) return;
  auto& info = getObjInfo();
  bool wasWalking = std::exchange(isWalking_, info.isWalking);
  // Only the change from standing to walking ends an attack. One that begins while the character
  // is already walking plays on.
  if (isLyingDead() || (isWalking_ && !wasWalking)) isAttacking_ = false;
  if (!isAttacking_) playMovement();
}

void SceneAttackableRole::playMovement() {
  auto& info = getObjInfo();
  auto [stand, walk, attack, hitDown] = getMotions();
  if (isLyingDead()) getCharacter()->doAnima(hitDown);
  else if (info.isWalking) getCharacter()->doAnima(walk, std::clamp(info.speed / WALK_ANIMATION_SPEED, 1.f, 2.f));
  else getCharacter()->playAnimaIfIdle(stand);
}

void SceneAttackableRole::playAttack() {
  if (!getCharacter()) return;
  isAttacking_ = true;
  getCharacter()->doAnima(getMotions().attack);
}

void SceneAttackableRole::placeFigure(Point offset) {
  restPosition_ = offset;
  BaseSceneObj::placeFigure(restPosition_ + shift_);
}

void SceneAttackableRole::setCharacterOffset(Point offset) {
  shift_ = offset;
  // Calls the base version, because the own placeFigure() would store a new restPosition_. Keeping
  // rest and shift apart lets either change during a jump without losing the other.
  BaseSceneObj::placeFigure(restPosition_ + shift_);
}

bool SceneAttackableRole::shouldBeTranslucent() const {
  auto& scene = sceneInfo();
  return getObjInfo().isAlpha() || (!scene.playArenaMovie && scene.sceneMapList.mapCellIsAlpha(getScenePos()));
}

float SceneAttackableRole::getHealthPercent() const {
  auto& info = getObjInfo();
  // The check also prevents a division by zero when no total is known.
  if (info.getTotalHp() > 0) return 100.f * static_cast<float>(info.getCurrentHp()) / static_cast<float>(info.getTotalHp());
  bool isFollower = info.getObjType() == SceneObjType::pet || info.getObjType() == SceneObjType::child;
  return isFollower ? 100 : 0;  // followers have no hit points and cannot be hurt
}

void SceneAttackableRole::updateState() {
  auto& state = getObjInfo().stateInfo;
  // For a dead character the bar keeps the visibility it had.
  if (!state.getIsDead()) healthBar_->visible(state.getIsFight() && showBloodLabel());
}

void SceneAttackableRole::updateBuffs() {
  auto& buffs = getObjInfo().buffInfo;
  replaceEffect(buffEffect_, buffs.effect, ABOVE);
  // buffScale_ starts at 1, so a buff scale of 1 does not touch the scale the figure was created
  // with.
  if (buffScale_ == buffs.scale) return;
  buffScale_ = buffs.scale;
  if (getCharacter()) scaleValueUpdate(buffScale_);
}
