/*
 * Provides the views of pets and, built on them, of child companions. A pet takes its figure,
 * offset and name height from its data and ties its visibility to its owner's view. A child adds
 * an effect on the ground, which is chosen again whenever its data reports a change and which
 * replaces the ordinary shadow.
 */
#include "world/views/scene_follower.h"

#include "core/events/companions.h"
#include "core/global_manager.h"
#include "core/split.h"
#include "data/model/game_setting.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/companions/companion_template.h"
#include "data/static/copies/copy_rules.h"
#include "engine/base/find.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

namespace {
// Ids of the effects under a child companion that wears no magic circle, for its stages 1 to 4. 0 = no effect.
constexpr int CIRCLE_EFFECT_PER_STAGE[] = {0, 71001, 71002, 71003};
constexpr float CIRCLE_SCALE = 0.5f;
}  // namespace

ScenePet::ScenePet(SceneFollowerInfo& info) : SceneAttackableRole(info) {
  // Without a figure getCharacter() stays null, which also makes hideName() true and
  // showBloodLabel() false.
  if (!CopyRules::isHidePetFigure(globalData.currentCopyId)) createFigure(info.characterInfo, info.getOffset(), info.getFigure().scale);
}

bool ScenePet::checkShow() const {
  if (!SceneAttackableRole::checkShow()) return false;
  // The local player's own pet skips the setting and the owner check. Other pets need both, but an
  // owner without a view does not hide them.
  if (getObjInfo().isSelf()) return true;
  auto owner = sceneInfo().scenePlayerList.getPlayer(getObjInfo().getObjId());
  auto* view = owner ? globalManager.sceneModule->figures.find(*owner) : nullptr;
  return models::gameSetting->showOtherPet && (!view || view->getFigureVisible());
}

SceneAttackableRole::Motions ScenePet::getMotions() const {
  using namespace AnimaInfoList;
  // The stand animation also serves for lying dead.
  return {petStand, petWalk, petAttack, petStand};
}

void ScenePet::onLookChange() {
  placeFigure(getObjInfo().getOffset());
  updateName();
}

float ScenePet::getNameHeight() const {
  auto& row = getObjInfo().getFigure();
  // With picHeight 100 and offsetY 10, the name is at 122, which is 12 above the raised figure.
  return static_cast<float>(row.picHeight + row.offsetY + 12);
}

SceneChild::SceneChild(SceneChildInfo& info) : ScenePet(info) {
  info.addEventListener(GlobalEventType::playerInfo_fazhenTemplate, &SceneChild::updateFazhenEffect, this);
}

void SceneChild::init() {
  ScenePet::init();
  // The event reports only later changes, so the circle the child already has is applied here.
  updateFazhenEffect();
}

void SceneChild::updateFazhenEffect() {
  if (!getCharacter()) return;
  auto& info = getObjInfo();
  auto* circle = allTemplates::fazhenTemplateList->getFigure(info.getFazhenId());
  auto* stageEffect = findNth(CIRCLE_EFFECT_PER_STAGE, info.getStage());
  // A picPath that is no number becomes id 0, which only removes the previous effect. A worn
  // circle takes precedence over the stage's effect and is drawn at half scale.
  if (circle) replaceEffect(magicCircle_, static_cast<int>(toNumber(circle->picPath).value_or(0)), GROUND, CIRCLE_SCALE);
  else replaceEffect(magicCircle_, stageEffect ? *stageEffect : 0, GROUND);
  // Must follow replaceEffect(), because showShadow() asks whether magicCircle_ currently has an
  // effect.
  updateShadow();
}
