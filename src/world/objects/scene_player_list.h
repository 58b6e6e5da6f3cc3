#pragma once
#include "world/objects/scene_obj_list.h"
#include "world/objects/scene_player_info.h"

// The players on the map. The local player is shown immediately. Other players appear one by one; outside of dungeons, their number is
// limited.
class ScenePlayerList : public SceneObjList<ScenePlayerInfo, GlobalEventType::sceneInfo_addPlayer> {
 public:
  Ref<SelfScenePlayerInfo> selfPlayer;  // nullptr until the server has reported the local player's position

  ScenePlayerList();
  void setSelf(Ref<SelfScenePlayerInfo> player);  // also dispatches the event sceneInfo_selfInfo
  void addPlayer(Ref<ScenePlayerInfo> player);    // adds any player except the local one
  void removePlayer(int64_t id);
  Ref<ScenePlayerInfo> getPlayer(int64_t id) const { return find(id); }
  Ref<ScenePlayerInfo> getPlayerByNick(int serverId, std::string_view nick) const;  // unused
  const Records& getNearlyPlayerList() const { return records(); }
  Ref<ScenePlayerInfo> getNearlyCanattackPlayer(Point position) const;
  void updateTotalShowCount();  // called when the map has changed
  void clear();

  void doRider(bool mounted, bool showTips = true);  // the local player, where that is allowed

 private:
  void showNextPlayer();
  bool isFull() const;
  Ref<ScenePlayerInfo> findHideablePlayer() const;  // a shown player out of sight, who can make room for another
  void teamQuickInvite();                           // invites players nearby to the team
  void onMountRequest(bool mounted) { doRider(mounted, false); }
  void propertyUpdateHandler();
  int visibleCount_ = 0;
  int maxVisibleCount_ = 10;
};
