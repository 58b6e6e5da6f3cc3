/*
 * Keeps one list of views in step with the objects on the map. Events from the lists in
 * sceneInfo() add views, and tick() drops those whose object has ended, then updates the others.
 * Other events refresh names or visibility at once. The list shares ownership of its views, and
 * object data is the key by which find() locates them.
 */
#include "world/views/scene_figures.h"

#include "core/events/guild.h"
#include "core/events/settings.h"
#include "core/ticks.h"
#include "data/model/game_setting.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/find.h"
#include "world/objects/scene_info.h"
#include "world/views/scene_car.h"
#include "world/views/scene_follower.h"
#include "world/views/scene_monster.h"
#include "world/views/scene_things.h"
#include "world/views/self_scene_player.h"

using namespace GlobalEventType;

constexpr int FRAMES_PER_VISIBILITY_CHECK = 5;

SceneFigures::SceneFigures() {
  auto& scene = sceneInfo();
  // Players and gates have handlers of their own, since a player may already have a view and a
  // gate may be hidden. The other kinds share the addView() template.
  scene.scenePlayerList.addEventListener(sceneInfo_addPlayer, &SceneFigures::addPlayer, this);
  scene.sceneMonsterList.addEventListener(sceneInfo_addMonster, &SceneFigures::addView<SceneMonster, SceneMonsterInfo>, this);
  scene.scenePetList.addEventListener(sceneInfo_addPet, &SceneFigures::addView<ScenePet, ScenePetInfo>, this);
  scene.sceneChildList.addEventListener(sceneInfo_addChild, &SceneFigures::addView<SceneChild, SceneChildInfo>, this);
  scene.sceneCarList.addEventListener(sceneInfo_addCar, &SceneFigures::addView<SceneCar, SceneCarInfo>, this);
  scene.sceneNpcList.addEventListener(sceneInfo_addNpc, &SceneFigures::addView<SceneNpc, SceneNpcInfo>, this);
  scene.sceneCollectList.addEventListener(sceneInfo_addCollect, &SceneFigures::addView<SceneCollect, SceneCollectInfo>, this);
  scene.sceneDropList.addEventListener(sceneInfo_addDrop, &SceneFigures::addView<SceneDrop, SceneDropInfo>, this);
  scene.sceneGateList.addEventListener(sceneInfo_addGate, &SceneFigures::addGate, this);
  for (auto setting : {setting_npcTitle, setting_monsterTitle, setting_otherPlayerTitle})
    models::gameSetting->addEventListener(setting, &SceneFigures::updateNames, this);
  for (auto setting : {setting_otherPlayer, setting_otherPet})
    models::gameSetting->addEventListener(setting, &SceneFigures::updateVisibility, this);
  selfInfo().addEventListener(league_idOrJobUpdate, &SceneFigures::updateNames, this);  // names of enemies from other guilds are red
  ticks().addTick(&SceneFigures::tick, this);
}

BaseSceneObj* SceneFigures::find(const SceneObjInfo& info) const {
  // Compares addresses, not ids: the caller must pass the same info object that the view was made
  // for.
  return firstWith(views_, &info, [](auto& view) { return &view->getObjInfo(); }).get();
}

template <class View, class Info>
void SceneFigures::addView(const Ref<Info>& info) {
  add(make<View>(*info));
}

void SceneFigures::add(Ref<BaseSceneObj> view) {
  // The view is in the list before init() runs, so find() can already return it to code called
  // from there.
  views_.push_back(view);
  view->init();
}

void SceneFigures::addPlayer(const Ref<ScenePlayerInfo>& player) {
  if (find(*player)) return;  // the player was only hidden, because too many were shown, and still has a view
  // The local player arrives through the same event as other players, and only the dynamic type of
  // the info tells which view is needed.
  if (auto* self = dynamic_cast<SelfScenePlayerInfo*>(player.get())) add(make<SelfScenePlayer>(*self));
  else add(make<ScenePlayer>(*player));
}

void SceneFigures::addGate(const Ref<SceneGateInfo>& gate) {
  if (!gate->getTemplate().isHide) add(make<SceneGate>(*gate));
}

// Runs in each frame after the map objects have got new positions, and before LibSceneObjController moves their views there.
void SceneFigures::tick() {
  // Views of ended objects go first, so the loop below does not update them. fadeAway() is called
  // before the list gives up its reference.
  std::erase_if(views_, [](auto& view) {
    bool hasLeft = view->getObjInfo().hasEnded();
    if (hasLeft) view->fadeAway();
    return hasLeft;
  });
  ++frameCount_;
  // Visibility is checked in frames 5, 10, 15 and so on, while updateFrame() runs in each frame.
  bool checksVisibility = frameCount_ % FRAMES_PER_VISIBILITY_CHECK == 0;
  for (size_t i = 0; i < views_.size(); ++i) {  // by index, because walking through a gate may remove all views
    // The local reference keeps the view alive until its updateFrame() returns, even if that call
    // empties views_. The loop then ends, because it reads the size again.
    Ref<BaseSceneObj> view = views_[i];
    if (checksVisibility) view->updateVisible();
    view->updateFrame();
  }
}

void SceneFigures::clear() {
  std::erase_if(views_, [](auto& view) {
    // Views of objects that have not ended stay in the list, so the objects must be ended before
    // this call if their views are to go.
    bool hasLeft = view->getObjInfo().hasEnded();
    if (hasLeft) view->dispose();
    return hasLeft;
  });
}

void SceneFigures::updateNames() {
  for (auto& view : views_) view->updateName();
}

void SceneFigures::updateVisibility() {
  // Applies a changed setting immediately instead of waiting for the next periodic check in
  // tick().
  for (auto& view : views_) view->updateVisible();
}
