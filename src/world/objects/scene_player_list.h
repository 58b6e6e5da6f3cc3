#pragma once
#include "world/objects/scene_obj_list.h"
#include "world/objects/scene_player_info.h"

// Players on the map. Our own is shown at once, the others one after the other and, outside of copies, not too many.
class ScenePlayerList : public SceneObjList<ScenePlayerInfo, GlobalEventType::sceneInfo_addPlayer> {
 public:
  Ref<SelfScenePlayerInfo> selfPlayer;  // none until the server has told where it stands

  ScenePlayerList();
  void setSelf(Ref<SelfScenePlayerInfo> player);  // raises sceneInfo_selfInfo too
  void addPlayer(Ref<ScenePlayerInfo> player);    // another one
  void removePlayer(int64_t id);
  Ref<ScenePlayerInfo> getPlayer(int64_t id) const { return find(id); }
  Ref<ScenePlayerInfo> getPlayerByNick(int serverId, std::string_view nick) const;
  const Records& getNearlyPlayerList() const { return records(); }
  Ref<ScenePlayerInfo> getNearlyCanattackPlayer(Point place) const;
  void updateTotalShowCount();  // for the map that was entered
  void clear();

  void doRider(bool up, bool showTips = true);  // mounts or dismounts the own player, where it may

 private:
  void tick();
  bool full() const;
  Ref<ScenePlayerInfo> shownOutOfSight() const;  // whose place another may have
  void teamQuickInvite();                        // some players who are near
  void riderHandler(bool up) { doRider(up, false); }
  void propertyUpdateHandler();
  int showCount_ = 0, totalShowCount_ = 10;
};
