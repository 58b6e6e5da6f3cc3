#include "world/scene/map_controller.h"

#include <cmath>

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
constexpr float FOCUS_OFFSET_Y = 100;      // the player stands this many pixels below the middle, so that no icons cover the figure
constexpr float MIN_SWIPE_DISTANCE = 100;  // of a swipe that mounts (up) or dismounts (down)
constexpr int FRAMES_PER_CLEANUP = 5;

// Rounds to whole screen pixels, like the position at which the figure is drawn. Otherwise the figure would tremble in the view.
Point roundToPixels(Point position) {
  float scale = app().pixelScale();
  return {std::round(position.x * scale) / scale, std::round(position.y * scale) / scale};
}
}  // namespace

MapController::MapController() : viewport_(app().windowSize()), figures_(*layers().sceneObjContainer) {
  layers().mapContainer->add(*ground_);
  layers().mapContainer->onTouch([this](const Touch& touch) { onTouch(touch); });
  ticks().addTick(&MapController::tick, this);
}

void MapController::setFocus() {
  if (auto& self = selfOnMap()) viewport_.setFocusPoint(roundToPixels(self->getPosition() - Point{0, FOCUS_OFFSET_Y}));
  needsPlacing_ = true;
}

bool MapController::loadView() {
  if (needsPlacing_) placeLayers(0);
  return tiles_.isLoaded();
}

void MapController::tick() {
  if (!globalManager.sceneModule->isOnMap()) return;
  bool isShaking = shakeFrame_ < SHAKE_OFFSETS.size();
  if (needsPlacing_ || isShaking) placeLayers(isShaking ? SHAKE_OFFSETS[shakeFrame_] : 0);
  if (isShaking) ++shakeFrame_;
  ++frameCount_;
  if (frameCount_ % FRAMES_PER_CLEANUP == 0) removeUnreported();
}

void MapController::placeLayers(float shakeOffset) {
  needsPlacing_ = false;
  auto& view = viewport_.getViewRect();
  tiles_.updateMaps(view, viewport_.getMaxRect());
  if (view.y + shakeOffset < 0) shakeOffset = -shakeOffset;  // the map ends there, so shake the other way
  float scale = app().pixelScale();
  // Rounded, so that figures and ground move by the same number of pixels.
  auto roundToPixels = [&](float points) { return std::round(points * scale) / scale; };
  for (Node* layer : {ground_.get(), layers().seContainer.get(), layers().sceneObjContainer.get(), layers().effectContainer.get()})
    layer->position(roundToPixels(-view.x), roundToPixels(view.y + shakeOffset));
}

void MapController::removeUnreported() {
  auto& scene = sceneInfo();
  auto& self = *scene.scenePlayerList.selfPlayer;
  if (MapTemplateList::isAllBrost(globalData.currentMapId) || self.stateInfo.isJumping) return;
  int column = BrostCells::column(self.getPosition()), row = BrostCells::row(self.getPosition());
  int radius = scene.reportedCellRadius;
  BrostCells reportedCells{column - radius, column + radius, row - radius, row + radius};
  scene.sceneMonsterList.removeOutBrostMonster(reportedCells);
  scene.sceneCollectList.removeOutBrostCollect(reportedCells);
  scene.sceneDropList.removeOutBrostItem(reportedCells);
}

Point MapController::toScene(Point window) const {
  auto& view = viewport_.getViewRect();
  return {window.x + view.x, view.h - window.y + view.y};
}

bool MapController::isInSight(Point position) const {
  constexpr float MARGIN = 200;  // in pixels: pictures there may reach into the view, or soon be in it
  auto& view = viewport_.getViewRect();
  bool isInColumn = position.x > view.x - MARGIN && position.x < view.x + view.w + MARGIN;
  bool isInRow = position.y > view.y - MARGIN && position.y < view.y + view.h + MARGIN;
  return isInColumn && isInRow;
}

void MapController::onTouch(const Touch& touch) {
  if (touch.phase != Phase::Ended && touch.phase != Phase::Cancelled) return;
  float swipe = touch.now.y - touch.start.y;
  if (std::abs(swipe) > MIN_SWIPE_DISTANCE) sceneInfo().scenePlayerList.doRider(swipe > 0);
  else if (touch.phase == Phase::Ended) stageClick(touch.now);
}

void MapController::stageClick(Point window) {
  closeMainMenu();
  if (!globalManager.sceneModule->isOnMap()) return;
  Point position = toScene(window);
  if (auto* figure = figures_.getSelectObj(position)) return figure->doMouseClick();
  if (!globalManager.sceneModule->walkTester.tapGround(position)) return;
  globalManager.effectCreator->setEffect(EffectTemplateList::clickStage, position, position);
}

void shakeScreen() {
  if (globalManager.sceneModule && models::gameSetting->shakeToggle) globalManager.sceneModule->mapController.shake();
}
