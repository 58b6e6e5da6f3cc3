#include "world/scene/map_controller.h"

#include <cmath>
#include <utility>

#include "core/global_manager.h"
#include "core/ticks.h"
#include "data/model/game_setting.h"
#include "data/static/world/effect_template.h"
#include "data/static/world/map_template.h"
#include "engine/app/app.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/menus/close_main_menu.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

namespace {
constexpr float LOWER = 100;        // the player stands this many pixels below the middle, so that rows of icons do not cover the figure
constexpr float SWIPE = 100;        // a vertical swipe of this many pixels mounts (up) or dismounts (down)
constexpr int FRAMES_PER_LOOK = 5;  // frames between two searches for objects that the server no longer reports

// Rounds to whole screen pixels, like the position at which the figure is drawn. Otherwise the figure would tremble in the view.
Point wholePixel(Point place) {
  float scale = app().pixelScale();
  return {std::round(place.x * scale) / scale, std::round(place.y * scale) / scale};
}
}  // namespace

MapController::MapController() : viewport_(app().windowSize()), figures_(*layers().sceneObjContainer) {
  layers().mapContainer->add(*ground_);
  layers().mapContainer->onTouch([this](const Touch& touch) { touched(touch); });
  ticks().addTick(&MapController::tick, this);
}

void MapController::setFocus() {
  if (auto& self = selfOnMap()) viewport_.setFocusPoint(wholePixel(self->getPosition() - Point{0, LOWER}));
  doRender_ = true;
}

bool MapController::complete() {
  if (std::exchange(doRender_, false)) place(0);
  return pieces_.complete();
}

void MapController::tick() {
  if (!globalManager.sceneModule->playing()) return;
  bool shakes = shakeFrame_ < SHAKE.size();
  if (std::exchange(doRender_, false) || shakes) place(shakes ? SHAKE[shakeFrame_++] : 0);
  if (++frameCount_ % FRAMES_PER_LOOK == 0) removeOutBrost();
}

void MapController::place(float shaken) {
  auto& view = viewport_.getViewRect();
  pieces_.updateMaps(view, viewport_.getMaxRect());
  if (view.y + shaken < 0) shaken = -shaken;  // the map ends there, so shake the other way
  float scale = app().pixelScale();
  // Rounded, so that figures and ground move by the same number of pixels.
  auto whole = [&](float points) { return std::round(points * scale) / scale; };
  for (Node* layer : {ground_.get(), layers().seContainer.get(), layers().sceneObjContainer.get(), layers().effectContainer.get()})
    layer->position(whole(-view.x), whole(view.y + shaken));
}

void MapController::removeOutBrost() {
  auto& scene = sceneInfo();
  auto& self = *scene.scenePlayerList.selfPlayer;
  if (MapTemplateList::isAllBrost(globalData.currentMapId) || self.stateInfo.isJumping) return;
  int x = BrostCells::column(self.getPosition()), y = BrostCells::row(self.getPosition());
  int cells = scene.cellsReported;
  BrostCells near{x - cells, x + cells, y - cells, y + cells};
  scene.sceneMonsterList.removeOutBrostMonster(near);
  scene.sceneCollectList.removeOutBrostCollect(near);
  scene.sceneDropList.removeOutBrostItem(near);
}

Point MapController::toScene(Point window) const {
  auto& view = viewport_.getViewRect();
  return {window.x + view.x, view.h - window.y + view.y};
}

bool MapController::isInSight(Point place) const {
  constexpr float BEYOND = 200;  // margin around the view in pixels: pictures there may reach into the view, or soon be in it
  auto& view = viewport_.getViewRect();
  return place.x > view.x - BEYOND && place.x < view.x + view.w + BEYOND && place.y > view.y - BEYOND && place.y < view.y + view.h + BEYOND;
}

void MapController::touched(const Touch& touch) {
  if (touch.phase != Phase::Ended && touch.phase != Phase::Cancelled) return;
  float up = touch.now.y - touch.start.y;
  if (std::abs(up) > SWIPE) sceneInfo().scenePlayerList.doRider(up > 0);
  else if (touch.phase == Phase::Ended) stageClick(touch.now);
}

void MapController::stageClick(Point window) {
  closeMainMenu();
  if (!globalManager.sceneModule->playing()) return;
  Point place = toScene(window);
  if (auto* figure = figures_.getSelectObj(place)) return figure->doMouseClick();
  if (!globalManager.sceneModule->walkTester.tapGround(place)) return;
  globalManager.effectCreator->setEffect(EffectTemplateList::clickStage, place, place);
}

void shakeScreen() {
  if (globalManager.sceneModule && models::gameSetting->shakeToggle) globalManager.sceneModule->mapController.shake();
}
