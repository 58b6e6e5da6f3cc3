/*
 * Builds the views of NPCs, gathering points, drops and gates, and turns a tap on one of them into
 * an order to the scene's walk tester. The constructors choose the picture, mostly from the
 * object's template. Only the NPC registers for an event here, which refreshes its quest mark, and
 * only the NPC becomes the current selection when tapped.
 */
#include "world/views/scene_things.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "data/model/game_setting.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/effect_template.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"
#include "world/views/base_scene_obj.h"

namespace {
constexpr float QUEST_MARK_GAP = 50;  // above the name

WalkTester& walkTester() { return globalManager.sceneModule->walkTester; }
}  // namespace

SceneNpc::SceneNpc(SceneNpcInfo& info) : BaseSceneObj(info) {
  auto& row = info.getTemplate().figure();
  createFigure(info.characterInfo, figureOffset(row), row.scale);
  // Mirrors the figure by a negative horizontal scale. Both axes are given, so a row scale of 1.2
  // becomes -1.2 and 1.2.
  if (info.getTemplate().face == 2) getCharacter()->scale(-row.scale, row.scale);
  add(*questMark_);
  info.addEventListener(GlobalEventType::sceneInfo_npcState, &SceneNpc::taskStateUpdate, this);
  // Sets the first mark by hand, without waiting for a change of state.
  taskStateUpdate();
}

Size SceneNpc::getContentSize() const {
  auto& row = getObjInfo().getTemplate().figure();
  return {static_cast<float>(row.picWidth), static_cast<float>(row.picHeight)};
}

bool SceneNpc::showName() const { return models::gameSetting->showNpcTitle; }

void SceneNpc::taskStateUpdate() {
  static constexpr const char* MARKS[] = {"", "icon/ui_npcTaskIcon3.png", "icon/ui_npcTaskIcon2.png", "icon/ui_npcTaskIcon1.png"};
  // The state is used directly as the index, so it must lie between 0 and 3.
  questMark_->frame(MARKS[getObjInfo().getTaskState()]);
  questMark_->y(getNameHeight() + QUEST_MARK_GAP);
}

void SceneNpc::doMouseClick() {
  sceneInfo().setCurrentSelectObjInfo(getObjInfo());
  walkTester().walkToNpc(static_cast<int>(getObjInfo().getObjId()));
}

SceneCollect::SceneCollect(SceneCollectInfo& info) : BaseSceneObj(info) {
  auto& row = info.getTemplate();
  // Without a picture there is no figure, and responseMouse then refuses taps.
  if (!row.picPath.empty()) createFigure(info.characterInfo, figureOffset(row), row.scale);
}

float SceneCollect::getNameHeight() const { return static_cast<float>(getObjInfo().getTemplate().height + 12); }

std::string SceneCollect::getCampIcon() const {
  return CopyRules::has(globalData.currentCopyId, CopyRules::TwoCampIcons) ? campIconOf(getObjInfo().warState) : "";
}

void SceneCollect::doMouseClick() { walkTester().walkToCollect(getObjInfo()); }

// A drop without a template falls back to the zero category.
SceneDrop::SceneDrop(SceneDropInfo& info)
    : BaseSceneObj(info), effect_(info.getTemplate() ? info.getTemplate()->categoryId : CategoryType::Category{}, *this) {}

void SceneDrop::doMouseClick() { walkTester().pickUpTapped(getObjInfo()); }

SceneGate::SceneGate(SceneGateInfo& info) : BaseSceneObj(info) { replaceEffect(gateEffect_, EffectTemplateList::gate, FIGURE); }

void SceneGate::doMouseClick() { walkTester().walkToGate(static_cast<int>(getObjInfo().getObjId())); }
