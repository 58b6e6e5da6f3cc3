/*
 * Keeps two models in step with server messages: the friends, and the requests that wait for the
 * player's answer. Friend records pass through updateFriend(), which adds, changes or removes one
 * entry and tells listeners about additions and removals. Requests pass through add(), which
 * filters duplicates, and leave through forget(), either after answer() has sent the reply or
 * because the sender has become a friend. Both ends call update(), so the quick icon follows the
 * list.
 */
#include "data/model/people/friend_list.h"

#include <algorithm>

#include "core/events/friends.h"
#include "core/events/icons.h"
#include "core/global_data.h"
#include "data/model/game_setting.h"
#include "data/model/hero/role_state_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/team_data.h"
#include "engine/base/find.h"
#include "protocol/friends.h"
#include "protocol/team.h"

Model<ResponseInfoList> models::responseInfoList{Lifetime::allRoles};

Model<FriendList> models::friendList;

using namespace GlobalEventType;

constexpr int ONLINE = 1;

void FriendList::loadData(const FriendGetList& message) {
  for (auto& each : message.friends) updateFriend(each, true);
  models::chatItemList->markStrangersRead();
}

// The record's state is a set of flags. Without isFriend, the record means removal, and it is
// ignored if the user is not in the list.
void FriendList::updateFriend(const FriendRecord& record, bool isFullRecord) {
  auto known = getPlayer(record.userId);
  if (!(record.state & FriendRecord::isFriend)) {
    if (!known) return;
    std::erase(friendList_, known);
    models::chatItemList->markRead(record.userId);  // the chat with a former friend can no longer be opened
    return dispatch(friend_removeFriend, record.userId);
  }
  // A known friend is changed in place, so holders of the same Ref see the new values.
  auto player = known ? known : make<FriendInfo>();
  player->online = record.online;
  if (isFullRecord) {
    player->relationValue = record.relationValue;
    player->isWater = record.isWater;
  }
  auto& info = *player->info;
  info.userId = record.userId;
  info.serverId = record.serverId;
  info.nick = record.nick;
  info.sex = record.sex;
  info.level = record.level;
  info.career = record.career;
  info.vipLevel = record.vipLevel;
  // Only a new friend goes further: the entry is complete and in the list before listeners hear of
  // it, and a request still pending from this user is dropped.
  if (known) return;
  friendList_.push_back(player);
  models::responseInfoList->forget(ResponseKind::friends, record.userId);
  dispatch(friend_addFriend, player);
}

void FriendList::updateOnline(const FriendOnlineState& message) {
  if (auto player = getPlayer(message.userId)) player->online = message.online;
  dispatch(friend_onlineUpdate);
}

void FriendList::updateWater(const FriednWater& message) {
  for (auto& each : message.friends)
    if (auto player = getPlayer(each.userId)) player->isWater = each.isWater;
}

Ref<FriendInfo> FriendList::getPlayer(int64_t userId) const {
  return firstWith(friendList_, userId, [](auto& each) { return each->info->userId; });
}

std::vector<Ref<FriendInfo>> FriendList::getOnlineList() const {
  std::vector<Ref<FriendInfo>> online;
  std::ranges::copy_if(friendList_, std::back_inserter(online), [](auto& each) { return each->online == ONLINE; });
  return online;
}

bool FriendList::isOnline(int64_t userId) const {
  auto player = getPlayer(userId);
  return player && player->online == ONLINE;
}

void ResponseInfoList::addFriendRequest(const FriendResponse& request) {
  if (!models::gameSetting->imRequest) return;
  auto player = make<FigurePlayerInfo>();
  player->serverId = request.serverId;
  player->userId = request.userId;
  player->nick = request.nick;
  player->vipLevel = request.vipLevel;
  player->combat = request.combat;
  add(ResponseKind::friends, player);
}

void ResponseInfoList::addTeamRequest(const TeamResponse& request) {
  auto& setting = *models::gameSetting;
  if (!setting.tempRequest) return;
  bool fightsByItself = globalData.selfStateInfo && globalData.selfStateInfo->getAfk();
  // Example: while the hero fights by itself with autoAcceptTeam off, a team leader makes the
  // condition false, so the request is listed below; anyone else sends false at once and nothing
  // is stored.
  if (fightsByItself && (setting.autoAcceptTeam || !models::teamData->isLeader()))
    return CommonMessageAdder::sendTeamInviteResponse(setting.autoAcceptTeam, request.userId);
  auto player = make<FigurePlayerInfo>();
  player->serverId = request.serverId;
  player->userId = request.userId;
  player->nick = request.nick;
  player->combat = request.combat;
  add(ResponseKind::team, player);
}

void ResponseInfoList::add(ResponseKind::Kind kind, Ref<FigurePlayerInfo> player) {
  auto& list = lists_[kind];
  // The first request of a user stays and a repeated one raises no event. The check covers one
  // kind, so the same user can wait in both lists.
  if (contains(list, player->userId, &FigurePlayerInfo::userId)) return;
  list.push_back(player);
  update(kind);
}

void ResponseInfoList::answer(ResponseKind::Kind kind, int64_t userId, bool accept) {
  // The two senders take their arguments in opposite order. Both types convert to each other
  // implicitly, so a swap would still compile.
  if (kind == ResponseKind::friends) CommonMessageAdder::sendAcceptFriend(userId, accept);
  else CommonMessageAdder::sendTeamInviteResponse(accept, userId);
  forget(kind, userId);
}

void ResponseInfoList::forget(ResponseKind::Kind kind, int64_t userId) {
  if (std::erase_if(lists_[kind], [=](auto& each) { return each->userId == userId; })) update(kind);
}

const ResponseInfoList::List& ResponseInfoList::getList(ResponseKind::Kind kind) const {
  // Static, because the function returns a reference that must outlive the call.
  static const List NOBODY;
  auto* list = findIn(lists_, kind);
  return list ? *list : NOBODY;
}

void ResponseInfoList::update(ResponseKind::Kind kind) {
  bus().dispatch(kind == ResponseKind::friends ? quickIcon_friend : quickIcon_team);
}
