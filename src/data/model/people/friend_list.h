#pragma once
// Friends, and requests that wait for an answer: friend requests and team invitations.
#include <map>
#include <vector>

#include "core/event.h"
#include "core/events/icons.h"
#include "data/model/hero/player_info.h"
#include "data/model/model.h"
#include "engine/base/ref.h"

struct FriendGetList;
struct FriendOnlineState;
struct FriendRecord;
struct FriendResponse;
struct FriednWater;
struct TeamResponse;

struct FriendInfo : RefCounted {
  Ref<BasePlayerInfo> info = make<BasePlayerInfo>();
  int online = 0;  // 1 = online
  int relationValue = 0;
  int isWater = 0;  // above 0 if the player has watered the friend's tree today
};

class FriendList : public EventDispatcher {
 public:
  void loadData(const FriendGetList& message);
  // Adds, updates or removes a friend. Only a full record contains relationValue and isWater; otherwise, the friend's old values
  // stay.
  void updateFriend(const FriendRecord& record, bool isFullRecord = false);
  void updateOnline(const FriendOnlineState& message);
  void updateWater(const FriednWater& message);
  void clearAllData() { friendList_.clear(); }

  const std::vector<Ref<FriendInfo>>& getFriendList() const { return friendList_; }
  std::vector<Ref<FriendInfo>> getOnlineList() const;
  Ref<FriendInfo> getPlayer(int64_t userId) const;
  bool isFriend(int64_t userId) const { return static_cast<bool>(getPlayer(userId)); }
  bool isOnline(int64_t userId) const;

 private:
  std::vector<Ref<FriendInfo>> friendList_;
};

class ResponseInfoList {
 public:
  using List = std::vector<Ref<FigurePlayerInfo>>;

  void addFriendRequest(const FriendResponse& request);
  // While the hero fights automatically, the client answers the request: it accepts if GameSetting::autoAcceptTeam is on, otherwise it
  // refuses. If the player leads a team, it never refuses: the request then waits for the player's answer.
  void addTeamRequest(const TeamResponse& request);
  void answer(ResponseKind::Kind kind, int64_t userId, bool accept);
  void forget(ResponseKind::Kind kind, int64_t userId);  // removes a request that needs no answer any more
  const List& getList(ResponseKind::Kind kind) const;
  void clear() { lists_.clear(); }  // called when the player enters the game with another hero

 private:
  void add(ResponseKind::Kind kind, Ref<FigurePlayerInfo> player);
  static void update(ResponseKind::Kind kind);
  std::map<ResponseKind::Kind, List> lists_;
};

namespace models {
extern Model<FriendList> friendList;
extern Model<ResponseInfoList> responseInfoList;
}  // namespace models
