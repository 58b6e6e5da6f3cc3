#pragma once
// Pets and child companions on the map. Those of the local player are shown immediately, all others after their owner has appeared.
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_rules.h"
#include "world/objects/scene_follower_info.h"
#include "world/objects/scene_obj_list.h"
#include "world/objects/scene_player_list.h"

template <class Info, auto ADDED>
class SceneFollowerList : public SceneObjList<Info, ADDED> {
 public:
  explicit SceneFollowerList(const ScenePlayerList& players) : players_(players) {
    constexpr int FRAMES_PER_COMPANION = 7;
    ticks().callEvery(FRAMES_PER_COMPANION, &SceneFollowerList::showNextFollower, this);
  }
  void clear() { this->disposeAll(); }

 protected:
  Ref<Info> findOwn() const { return this->find(selfInfo().userId); }
  void addFollower(const Ref<Info>& follower) {  // does nothing in dungeons that do not allow companions
    if (!CopyRules::isShowPet(globalData.currentCopyId)) return;
    if (!follower->isSelf()) return this->storeWaiting(follower);
    this->store(follower);
    this->show(follower);
  }

 private:
  void showNextFollower() {
    this->showNextIf([this](const Info& follower) {
      auto owner = players_.getPlayer(follower.getObjId());
      return owner && !owner->inWaiting;
    });
  }
  const ScenePlayerList& players_;
};

// Pets and children are found by the id of their owner.
class ScenePetList : public SceneFollowerList<ScenePetInfo, GlobalEventType::sceneInfo_addPet> {
 public:
  using SceneFollowerList::SceneFollowerList;
  void addPet(Ref<ScenePetInfo> pet) { addFollower(pet); }
  void removePet(int64_t id) { remove(id); }
  Ref<ScenePetInfo> getPet(int64_t id) const { return find(id); }
  Ref<ScenePetInfo> selfPet() const { return findOwn(); }
};

class SceneChildList : public SceneFollowerList<SceneChildInfo, GlobalEventType::sceneInfo_addChild> {
 public:
  using SceneFollowerList::SceneFollowerList;
  void addChild(Ref<SceneChildInfo> child) { addFollower(child); }
  void removeChild(int64_t id) { remove(id); }
  Ref<SceneChildInfo> getChild(int64_t id) const { return find(id); }
  Ref<SceneChildInfo> selfChild() const { return findOwn(); }
};
