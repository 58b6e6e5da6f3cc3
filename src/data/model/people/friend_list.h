#pragma once
// Friends, and those who wait for an answer: who wants to be a friend, and who invites into a team.
#include <map>
#include <vector>

#include "core/event.h"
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
  int online = 0;  // 1: is here
  int relationValue = 0;
  int isWater = 0;  // above 0: the player has watered their tree today
};

class FriendList : public EventDispatcher {
 public:
  void loadData(const FriendGetList& message);
  void updateFriend(const FriendRecord& record, bool whole = false);  // adds or takes out; `whole` has all values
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
  enum Kind : int { friends = 1, team = 2 };  // each has a quick icon, which hears of changes
  using List = std::vector<Ref<FigurePlayerInfo>>;

  void addFriendRequest(const FriendResponse& request);
  void addTeamRequest(const TeamResponse& request);  // who fights by itself answers at once
  void answer(Kind kind, int64_t userId, bool accept);
  void forget(Kind kind, int64_t userId);  // there is nothing left to answer
  const List& getList(Kind kind) const;
  void clear() { lists_.clear(); }  // another role

 private:
  void add(Kind kind, Ref<FigurePlayerInfo> player);
  static void update(Kind kind);
  std::map<Kind, List> lists_;
};

namespace models {
extern Model<FriendList> friendList;
}

namespace models {
extern Model<ResponseInfoList> responseInfoList;
}
