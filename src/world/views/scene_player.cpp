/*
 * Shows a player on the map: the figure, its effects, the label above it and the reaction to taps.
 * Events on the player's data call the handlers registered in the constructor, and most of them
 * only refresh the label. onLookChange copies the riding and transformed state into members, and
 * the methods for layout, motions and effects read these copies, so it has to run before them.
 * Several parts, such as wings, circles and footprints, also depend on the rules of the current
 * dungeon.
 */
#include "world/views/scene_player.h"

#include <algorithm>

#include "core/events/guild.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/split.h"
#include "core/texts.h"
#include "data/model/game_setting.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/companions/companion_template.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/outfit_template.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/effect_template.h"
#include "data/static/world/monster_template.h"
#include "ui/kit/companions/companion_figure.h"
#include "ui/kit/controls/base_progress_bar.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/text/wording.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

using namespace GlobalEventType;

namespace {
// Subtracted from the name height to place the figure: on foot, 150 - 110 puts it at 40.
constexpr float NAME_TO_FIGURE_CENTRE = 110;  // in pixels
constexpr float SPRITE_SCALE = 0.6f;
constexpr Point COLLECT_BAR_OFFSET{-37, -18};
constexpr float COLLECT_BAR_SCALE = 0.3f;
constexpr int FRAMES_PER_FOOTPRINT = 11;
constexpr float FOOTPRINT_SCALE = 2;

// Yields 0 for a missing row and for a picPath that is not a number. updateFazhenEffect takes 0 to
// mean that there is no circle.
int effectIdOf(const CompanionTemplateInfo* row) { return row ? static_cast<int>(toNumber(row->picPath).value_or(0)) : 0; }
}  // namespace

ScenePlayer::ScenePlayer(ScenePlayerInfo& info) : SceneAttackableRole(info) {
  // Has to come before createFigure, which receives the same characterInfo.
  look().hideWing = !CopyRules::showWing(globalData.currentCopyId);
  createFigure(info.figureInfo->characterInfo, {});
  // A direction of 0 is replaced by a random one, which is given to the figure but not written
  // back to `info` here.
  if (info.getDir() == 0) getCharacter()->updateDir(DirectType::getRandomDir());
  auto& figure = *info.figureInfo;
  figure.titleInfo.addEventListener(playerInfo_changeTitle, &ScenePlayer::updateName, this);
  figure.addEventListener(league_idOrJobUpdate, &ScenePlayer::updateName, this);
  figure.addEventListener(playerInfo_modeUpdate, &ScenePlayer::updateName, this);
  figure.addEventListener(playerInfo_changeNick, &ScenePlayer::updateName, this);
  info.addEventListener(sceneInfo_marryUpdate, &ScenePlayer::updateName, this);
  info.addEventListener(sceneInfo_jieyiUpdate, &ScenePlayer::updateName, this);
  info.addEventListener(sceneInfo_otherCollect, &ScenePlayer::otherCollectUpdateHandler, this);
}

// The look is read here and not in the constructor, because a virtual call from there would not
// reach the override in SelfScenePlayer. It precedes the base init so that the flags and
// mountOffset_ are already set.
void ScenePlayer::init() {
  onLookChange();
  SceneAttackableRole::init();
}

// --- the figure

void ScenePlayer::onLookChange() {
  // The three members are set first because everything below reads them. A transformation wins
  // over a mount, so both flags are never true together.
  isTransformed_ = look().isbuffChange;
  isRiding_ = !isTransformed_ && look().isHorse && look().getStyle(CharacterInfo::rider) > 0;
  auto* mount = isRiding_ ? allTemplates::riderTemplateList->getFigure(look().getStyle(CharacterInfo::rider)) : nullptr;
  mountOffset_ = mount ? static_cast<float>(mount->yoffset) : 0;
  scaleValueUpdate(getObjInfo().buffInfo.scale);
  updateName();
  updateFazhenEffect();
  updateBodyEffect();
  // Stays last, since this return would also skip whatever followed it.
  if (!CopyRules::showSprite(globalData.currentCopyId)) return;
  if (auto* sprite = replaceEffect(sprite_, look().getSprite(), ABOVE, SPRITE_SCALE)) sprite->move(SPRITE_OFFSET.x, SPRITE_OFFSET.y);
}

void ScenePlayer::scaleValueUpdate(float scale) {
  SceneAttackableRole::scaleValueUpdate(scale);
  auto* monster = isTransformed_ ? allTemplates::monsterTemplateList->getTemplate(look().getStyle(CharacterInfo::change)) : nullptr;
  float monsterOffset = monster ? static_cast<float>(monster->figure().offsetY) : 0;
  // The name height already contains mountOffset_. At scale 1 a rider with height 185 and no
  // offset is placed at 75, at scale 2 at 150. A transformed player starts from 40 and adds the
  // monster's offsetY.
  placeFigure({0, scale * (getNameHeight() - NAME_TO_FIGURE_CENTRE + monsterOffset)});
}

SceneAttackableRole::Motions ScenePlayer::getMotions() const {
  using namespace AnimaInfoList;
  if (isTransformed_) return {monsterStand, monsterWalk, monsterAttack, monsterHitDown};
  static constexpr const CharacterAnimaInfo* ATTACKS[] = {&attack1, &attack2, &attack3, &attack4};
  // The clamp keeps the index inside ATTACKS: a career number of 5 would use attack4. Attack and
  // fall are the same on foot and on a mount; only standing and walking differ.
  auto& attack = *ATTACKS[std::clamp<int>(CareerType::getCareerNoSex(getObjInfo().getCareer()), 0, 3)];
  return {isRiding_ ? stand2 : stand1, isRiding_ ? walk2 : walk1, attack, hitDown};
}

// --- effects

void ScenePlayer::updateFazhenEffect() {
  if (!CopyRules::showFazhen(globalData.currentCopyId)) return;
  bool self = getObjInfo().getObjId() == selfInfo().userId;
  int effect = isTransformed_ ? 0 : effectIdOf(allTemplates::fazhenTemplateList->getFigure(look().getFazhenId()));
  // Only the local player gets this substitute for a missing circle, and not while transformed.
  if (effect == 0 && self && !isTransformed_) effect = EffectTemplateList::selfEffect;
  replaceEffect(magicCircle_, effect, GROUND);
  // Must follow replaceEffect, because showShadow looks at the circle that is attached now.
  updateShadow();
}

// A real circle replaces the shadow, whereas the local player's substitute is shown together with
// it.
bool ScenePlayer::showShadow() const { return !magicCircle_.effect || magicCircle_.id == EffectTemplateList::selfEffect; }

void ScenePlayer::updateBodyEffect() {
  if (!CopyRules::showLonghun(globalData.currentCopyId)) return;
  int id = isTransformed_ ? 0 : look().getLongHunId();
  auto* effect = replaceEffect(dragonSoul_, effectIdOf(allTemplates::longhunTemplateList->getFigure(id)), FIGURE);
  if (!effect) return;
  effect->tint(longhunColour(id));
  // Follows the rider by the offset that onLookChange has just set, which is 0 without a mount.
  effect->move(0, -mountOffset_);
}

// Starts the bar when the player has a collect template and removes it when there is none. A
// further event during gathering leaves the running bar alone, so it does not start again. The
// local player gets no bar here.
void ScenePlayer::otherCollectUpdateHandler() {
  auto* row = allTemplates::collectTemplateList->getTemplate(getObjInfo().getCollectTemplateId());
  if (!row && collectBar_) collectBar_->dispose();
  if (!row || collectBar_ || getObjInfo().getObjId() == selfInfo().userId) return;
  auto bar = make<BaseProgressBar>(row->collectTime, BaseProgressBar::Watched, "");
  bar->name("collectBar");
  bar->scale(COLLECT_BAR_SCALE);
  bar->position(COLLECT_BAR_OFFSET);
  add(*bar);
  collectBar_ = *bar;
}

void ScenePlayer::updateFrame() {
  SceneAttackableRole::updateFrame();
  if (!getObjInfo().isWalking) return;
  // Counts walking frames only and is not reset by a stop. Prints are due at 11, 22 and 33; a
  // player who halts after 8 frames leaves the next one 3 walking frames later.
  ++walkFrames_;
  if (walkFrames_ % FRAMES_PER_FOOTPRINT == 0) leaveFootprint();
}

void ScenePlayer::leaveFootprint() {
  bool isHidden = !getFigureVisible() || getObjInfo().buffInfo.getIshide() || getObjInfo().isAlpha();
  if (isHidden || isTransformed_ || !CopyRules::showFoot(globalData.currentCopyId)) return;
  auto* row = allTemplates::footPrintTemplateList->getFigure(look().getFootId());
  if (!row) return;
  // Goes into a layer of the scene and not into the player's node, so the print stays behind when
  // the player walks on.
  auto print = globalManager.effectCreator->setEffect(row->picPath, getScenePos(), getScenePos(), layers().seContainer.get());
  if (print) print->scale(FOOTPRINT_SCALE);
}

// --- the label above the figure

float ScenePlayer::getNameHeight() const { return (isRiding_ ? static_cast<float>(look().getRiderHeight()) : 150) + mountOffset_; }
bool ScenePlayer::showName() const { return models::gameSetting->showOtherPlayerTitle; }

// The name line is always present and comes first; guild, oath and marriage follow only if the
// player has them.
std::vector<SceneNameLabel::Line> ScenePlayer::getNameLines() const {
  auto& info = getObjInfo();
  auto& figure = *info.figureInfo;
  // A negative server id counts as the player's own server and adds no prefix.
  bool isFromOtherServer = info.getServerId() >= 0 && info.getServerId() != selfInfo().serverId;
  std::vector<SceneNameLabel::Line> lines{
      {isFromOtherServer ? withServer(info.getServerId(), info.getName()) : info.getName(), info.getNameColor()}};
  if (CopyRules::showClubName(globalData.currentCopyId) && figure.uniteId > 0 && !figure.uniteName.empty())
    lines.push_back({texts("scene.nameWord1") + figure.uniteName + "_" + figure.getClubJobName(), ColorType::COLORGREEN});
  if (figure.jieyiPos != 0) {
    // Position 1 gives text 4 or 5 and position 3 gives 8 or 9, the odd number when getSexByCareer
    // returns true. Higher positions have no title, but their line still shows the oath name.
    int textNumber = 2 + 2 * figure.jieyiPos + (CareerType::getSexByCareer(info.getCareer()) ? 1 : 0);
    auto title = figure.jieyiPos <= 3 ? texts("OathAcceptPanel.text" + std::to_string(textNumber)) : "";
    lines.push_back({texts("scene.nameWord3") + figure.jieyiName + "_" + title, ColorType::COLORBLUE});
  }
  if (!figure.marryName.empty()) lines.push_back({texts("scene.nameWord2", figure.marryName), ColorType::COLORPURPLE});
  return lines;
}

std::string ScenePlayer::getSelectIcon() const {
  return sceneInfo().rules.playerCanBeAttack(getObjInfo()) ? "icon/selected3.png" : "icon/selected2.png";
}

// --- visibility and touches

bool ScenePlayer::checkShow() const { return !getObjInfo().inWaiting && sceneInfo().rules.checkPlayerShow(getObjInfo()); }

bool ScenePlayer::responseMouse() const {
  auto& self = selfOnMap();
  // Also rejects taps while the local player is not on the map, which makes the dereference at the
  // end valid.
  if (getObjInfo().getCurrentHp() <= 0 || !self) return false;
  int copy = globalData.currentCopyId;
  if (CopyRules::has(copy, CopyRules::NoTapsOnPlayers)) return false;
  return !CopyRules::has(copy, CopyRules::NoTapsOnAllies) || getObjInfo().isEnemyOf(*self);
}

void ScenePlayer::doMouseClick() {  // the first tap selects the player, the second one attacks
  if (getObjInfo().getIsSelect()) return globalManager.sceneModule->attackTester.startAttack();
  sceneInfo().setCurrentSelectObjInfo(getObjInfo());
}
