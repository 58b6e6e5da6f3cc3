/*
 * Stores friendships and open requests for each hero, and tells the clients of those who are
 * online about changes. A request is kept with the hero who was asked until answerRequest()
 * removes it. If it is accepted, befriend() enters the friendship in the lists of both heroes, and
 * endFriendship() later removes it from both. A request to a bot goes straight to befriend().
 * Gifts of gold are taken from the giver's purse and mailed to the receiver.
 */
#include "sandbox/friends/friends.h"

#include "data/static/hero/new_module_level_config.h"
#include "engine/base/text.h"
#include "protocol/hero.h"
#include "sandbox/bag/purse.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/map/sight.h"
#include "sandbox/team/teams.h"

namespace sandbox {

constexpr size_t MAX_FRIENDS = 100, TRIAL_FRIENDS = 6;  // TRIAL_FRIENDS: one bot of each career, on the trial server

Friends::Friends(World& theWorld) : Feature(theWorld) {
  on(MessageType::FRIEND_UPDATE, &Friends::requestFriendship);
  on(MessageType::FRIEND_ACCEPT, &Friends::answerRequest);
  on(MessageType::FRIEND_DELETE, &Friends::endFriendship);
  on(MessageType::LETTER_SEND, &Friends::giveGold);
}

void Friends::equipForTrial(Player& player) {
  // These bots become friends first, so that addBotRequest() passes over them.
  for (auto* bot : world.bots.nearLevel(player.hero.level, TRIAL_FRIENDS)) befriend(player.id, bot->id);
  addBotRequest(player);
}

void Friends::onLevelUp(Player& player, int previousLevel) {
  constexpr int LEVEL = NewModuleLevelConfig::friendLevel;
  // True only for the rise that crosses LEVEL, even if several levels are gained at once. If LEVEL
  // were 20, a rise from 18 to 22 would count, and one from 20 to 21 would not.
  if (previousLevel < LEVEL && player.hero.level >= LEVEL) addBotRequest(player);
  notifyFriends(player);
}

void Friends::onDeed(Player& player, const Deed& deed) {
  if (deed.kind == MessageType::CHANGE_NAME) notifyFriends(player);
}

void Friends::addBotRequest(const Player& player) {
  // Only the first bot that is not a friend yet sends a request. If all of these bots are friends
  // already, nothing is sent.
  for (auto* bot : world.bots.nearLevel(player.hero.level, MAX_FRIENDS))
    if (!areFriends(player.id, bot->id)) return sendRequest(bot->id, player.id);
}

void Friends::onLogin(Player& player) {
  FriendGetList list;
  for (int64_t id : friendsOf(player.id))
    if (auto* hero = world.hero(id)) list.friends.push_back({describe(player.id, *hero)});
  player.send(MessageType::FRIEND_GET_LIST, list);
  // The ids are already in the set, so the insertion in sendRequest() does not change it during
  // this loop, and only the message goes out.
  for (int64_t id : lists_.read(player.id).requesterIds) sendRequest(id, player.id);
  notifyFriends(player);
}

// The state is read from the list of `to` at the time of the call. The same record therefore
// reports a new friendship and, with state 0, one that has ended.
FriendRecord Friends::describe(int64_t to, const Hero& about) {
  return {.userId = about.id,
          .serverId = about.server,
          .nick = about.name,
          .sex = about.isMale() ? 1 : 2,
          .career = about.career,
          .state = areFriends(to, about.id) ? FriendRecord::isFriend : 0,
          .online = isOnline(about.id),
          .level = about.level,
          .vipLevel = about.vipLevel()};
}

void Friends::sendFriend(int64_t to, int64_t about) {
  auto* player = world.player(to);
  auto* hero = world.hero(about);
  if (player && hero) player->send(MessageType::FRIEND_UPDATE, {describe(to, *hero)});
}

// Sends the player's new values to all friends, then the online state, which makes the friends' clients redraw their rows.
void Friends::notifyFriends(const Player& player) {
  for (int64_t id : friendsOf(player.id)) sendFriend(id, player.id);
  sendOnlineState(player, true);
}

void Friends::sendOnlineState(const Player& player, bool online) {
  for (int64_t id : friendsOf(player.id))
    if (auto* onlineFriend = world.player(id)) onlineFriend->send(MessageType::FRIEND_ONLINE_STATE, {player.id, online});
}

void Friends::befriend(int64_t firstId, int64_t secondId) {
  for (auto [heroId, friendId] : {std::pair{firstId, secondId}, {secondId, firstId}}) {
    // The lists must change before sendFriend(), which reads the new state from them. Both
    // directions are cleared of requests, so two heroes who asked each other have none left.
    lists_[heroId].friends.insert(friendId);
    lists_[heroId].requesterIds.erase(friendId);
    sendFriend(heroId, friendId);
  }
}

// A player who is offline gets the request at the next login.
void Friends::sendRequest(int64_t from, int64_t to) {
  // Stored before the check for an online player, so that onLogin() can deliver it later. The set
  // keeps repeated requests from one hero as a single entry.
  lists_[to].requesterIds.insert(from);
  auto* player = world.player(to);
  auto* asker = world.hero(from);
  if (!player || !asker) return;
  player->send(MessageType::FRIEND_RESPONSE, {.serverId = asker->server,
                                              .userId = from,
                                              .nick = asker->name,
                                              .vipLevel = asker->vipLevel(),
                                              .combat = world.sight.figure(*asker).combat});
}

void Friends::requestFriendship(Player& player, const FriendAddRequest& request) {
  auto* candidate = world.heroNamed(request.nick);
  if (request.relation != FriendRecord::hasAsked) return world.refuse(player, "只能申请成为好友");
  if (!candidate || candidate->id == player.id) return world.refuse(player, "找不到这位玩家");
  if (areFriends(player.id, candidate->id)) return world.refuse(player, "你们已经是好友了");
  // Only the asker's list is checked here. The list of the hero who was asked may still change
  // before the answer, so answerRequest() checks both.
  if (isFull(player.id)) return world.refuse(player, "好友数量已达上限");
  world.showTip(player, "好友申请已发出");
  if (!candidate->isBot()) return sendRequest(player.id, candidate->id);
  befriend(player.id, candidate->id);
  world.feature<SmallTalk>().whisper(candidate->id, player.id, "很高兴认识你，以后多多关照#01");
}

void Friends::answerRequest(Player& player, const FriendAcceptRequest& request) {
  if (areFriends(player.id, request.userId))
    return world.refuseSilently(player);  // both had sent requests, and the other player accepted first
  // A friendship needs a stored request, so an acceptance alone cannot create one.
  if (!lists_.read(player.id).requesterIds.contains(request.userId)) return world.refuse(player, "这条申请已经失效");
  auto& requesterName = world.hero(request.userId)->name;
  // A full list prevents only acceptance. A player with 100 friends can still decline.
  if (request.accept && (isFull(player.id) || isFull(request.userId))) {
    world.refuse(player, isFull(player.id) ? "好友数量已达上限" : requesterName + "的好友数量已达上限");
    return sendRequest(request.userId, player.id);  // the client has already removed the row, so the request is sent again
  }
  // Needed for a declined request, which does not reach befriend().
  lists_[player.id].requesterIds.erase(request.userId);
  world.showTipOrMail(request.userId, "好友申请", player.hero.name + (request.accept ? "接受" : "婉拒") + "了你的好友申请");
  if (!request.accept) return world.refuseSilently(player);
  befriend(player.id, request.userId);
  world.showTip(player, "你和" + requesterName + "成为了好友");
  if (!world.bots.find(request.userId)) return;
  bool invited = world.feature<Teams>().invite(request.userId, player.id);
  world.feature<SmallTalk>().whisper(request.userId, player.id, invited ? "谢谢你！一起组队吧#01" : "谢谢你！以后多多关照#01");
}

// Ids from FIRST_BOT_ID on belong to bots, which can have any number of friends. For a player, 99
// friends leave room for one more, and 100 do not.
bool Friends::isFull(int64_t heroId) { return heroId < FIRST_BOT_ID && friendsOf(heroId).size() >= MAX_FRIENDS; }

void Friends::endFriendship(Player& player, const FriendDeleteRequest& request) {
  if (!areFriends(player.id, request.userId)) return world.refuse(player, "对方已经不是你的好友");
  for (auto [heroId, friendId] : {std::pair{player.id, request.userId}, {request.userId, player.id}}) {
    // Erased before sendFriend(), so that the client is told state 0.
    lists_[heroId].friends.erase(friendId);
    sendFriend(heroId, friendId);
  }
}

bool Friends::checkCanGive(Player& player, int64_t receiverId) {
  auto* receiver = world.hero(receiverId);
  // Only a trial hero's gift to an existing player from elsewhere is refused. An unknown receiver
  // passes, so the caller has to check that the receiver exists.
  if (!player.hero.isOnTrial() || !receiver || receiver->isOnTrial() || receiver->isBot()) return true;
  world.refuse(player, "体验服的资源不能用在其他服务器的好友身上");
  return false;
}

void Friends::giveGold(Player& player, const LetterSendRequest& request) {
  auto* receiver = world.heroNamed(request.nick);
  bool isAllowed = receiver && areFriends(player.id, receiver->id) && request.gold >= request.MIN_GOLD &&
                   request.gold <= request.MAX_GOLD && player.hero.level >= NewModuleLevelConfig::giveGoldFriend;
  // The order matters: `isAllowed` ensures that there is a receiver, and the gold is taken last,
  // when nothing else can prevent the gift.
  bool isPaid = isAllowed && checkCanGive(player, receiver->id) && world.purse.takeGoldForTransfer(player, request.gold);
  player.send(MessageType::LETTER_SEND, {isPaid});
  if (!isPaid) return world.refuseSilently(player);
  world.mail(receiver->id, {"好友的赠礼", formatText("你的好友%s送给你%s钻石。", player.hero.name, request.gold), {gold(request.gold)}});
  if (receiver->isBot()) world.mail(player.id, {receiver->name + "的回信", "钻石收到了，多谢！改天一起闯荡江湖。", {}});
}

void Features::addFriends(World& world) { world.feature<Friends>(); }

}  // namespace sandbox
