/*
 * Shows a cart with its table row's offset but a fixed scale, and switches between the monster
 * animations for walking and standing. Its visibility depends on the owner's view, which it looks
 * up in SceneFigures.
 */
#include "world/views/scene_car.h"

#include "core/global_manager.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/world/monster_template.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

SceneCar::SceneCar(SceneCarInfo& info) : BaseSceneObj(info) {
  constexpr float CART_SCALE = 1.667f;  // used instead of the scale in the cart's table row
  createFigure(info.characterInfo, figureOffset(info.getTemplate()), CART_SCALE);
}

void SceneCar::updateFrame() {
  BaseSceneObj::updateFrame();
  getCharacter()->doAnima(getObjInfo().isWalking ? AnimaInfoList::monsterWalk : AnimaInfoList::monsterStand);
}

bool SceneCar::checkShow() const {
  // Without an owner, or while the owner has no view, only the base rule decides. An existing but
  // hidden owner view hides the cart.
  auto* owner = getObjInfo().getOwner();
  auto* view = owner ? globalManager.sceneModule->figures.find(*owner) : nullptr;
  return BaseSceneObj::checkShow() && (!view || view->getFigureVisible());
}

float SceneCar::getNameHeight() const { return static_cast<float>(getObjInfo().getTemplate().monsterHeight + 12); }
bool SceneCar::shouldBeTranslucent() const { return sceneInfo().sceneMapList.mapCellIsAlpha(getScenePos()); }
