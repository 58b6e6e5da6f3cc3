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

constexpr size_t MOST_FRIENDS = 100, TRIAL_FRIENDS = 6;  // TRIAL_FRIENDS: one bot of each career, on the trial server
constexpr int LEAST_GIFT = 50, MOST_GIFT = 5000;

Friends::Friends(World& theWorld) : Topic(theWorld) {
  on(MessageType::FRIEND_UPDATE, &Friends::request);
  on(MessageType::FRIEND_ACCEPT, &Friends::answer);
  on(MessageType::FRIEND_DELETE, &Friends::part);
  on(MessageType::LETTER_SEND, &Friends::giveGold);
}

void Friends::equipForTrial(Player& player) {
  for (auto* one : world.bots.near(player.hero.level, TRIAL_FRIENDS)) befriend(player.id, one->id);
  askByBots(player);
}

void Friends::levelled(Player& player, int before) {
  constexpr int LEVEL = NewModuleLevelConfig::friendLevel;
  if (before < LEVEL && player.hero.level >= LEVEL) askByBots(player);
  tellNews(player);
}

void Friends::did(Player& player, const Deed& deed) {
  if (deed.kind == MessageType::CHANGE_NAME) tellNews(player);
}

void Friends::askByBots(const Player& player) {
  for (auto* one : world.bots.near(player.hero.level, MOST_FRIENDS))
    if (!areFriends(player.id, one->id)) return ask(one->id, player.id);
}

void Friends::loggedIn(Player& player) {
  FriendGetList list;
  for (int64_t id : of(player.id))
    if (auto* hero = world.hero(id)) list.friends.push_back({describe(player.id, *hero)});
  player.send(MessageType::FRIEND_GET_LIST, list);
  for (int64_t id : books_.read(player.id).asking) ask(id, player.id);
  tellNews(player);
}

FriendRecord Friends::describe(int64_t to, const Hero& about) {
  return {.userId = about.id,
          .serverId = about.server,
          .nick = about.name,
          .sex = about.sex() ? 1 : 2,
          .career = about.career,
          .state = areFriends(to, about.id) ? FriendRecord::isFriend : 0,
          .online = isOnline(about.id),
          .level = about.level,
          .vipLevel = about.vipLevel()};
}

void Friends::tellChange(int64_t to, int64_t about) {
  auto* player = world.player(to);
  auto* hero = world.hero(about);
  if (player && hero) player->send(MessageType::FRIEND_UPDATE, FriendUpdate{describe(to, *hero)});
}

// Sends the player's new values to all friends, then the online state, which makes the friends' clients redraw their rows.
void Friends::tellNews(const Player& player) {
  for (int64_t id : of(player.id)) tellChange(id, player.id);
  tellOnline(player, true);
}

void Friends::tellOnline(const Player& player, bool online) {
  for (int64_t id : of(player.id))
    if (auto* other = world.player(id)) other->send(MessageType::FRIEND_ONLINE_STATE, FriendOnlineState{player.id, online});
}

void Friends::befriend(int64_t one, int64_t other) {
  for (auto [own, theirs] : {std::pair{one, other}, {other, one}}) {
    books_[own].friends.insert(theirs);
    books_[own].asking.erase(theirs);
    tellChange(own, theirs);
  }
}

// A player who is offline gets the request at the next login.
void Friends::ask(int64_t from, int64_t to) {
  books_[to].asking.insert(from);
  auto* player = world.player(to);
  auto* asker = world.hero(from);
  if (!player || !asker) return;
  player->send(MessageType::FRIEND_RESPONSE,
               FriendResponse{0, asker->server, from, asker->name, asker->vipLevel(), world.sight.figure(*asker).combat});
}

void Friends::request(Player& player, const FriendAddRequest& request) {
  auto* other = world.heroNamed(request.nick);
  if (request.relation != FriendRecord::wantsToBe) return world.refuse(player, "只能申请成为好友");
  if (!other || other->id == player.id) return world.refuse(player, "找不到这位玩家");
  if (areFriends(player.id, other->id)) return world.refuse(player, "你们已经是好友了");
  if (isFull(player.id)) return world.refuse(player, "好友数量已达上限");
  world.tip(player, "好友申请已发出");
  if (!other->isBot()) return ask(player.id, other->id);
  befriend(player.id, other->id);
  world.topic<SmallTalk>().whisper(other->id, player.id, "很高兴认识你，以后多多关照#01");
}

void Friends::answer(Player& player, const FriendAcceptRequest& request) {
  if (areFriends(player.id, request.userId)) return world.refuse(player);  // both had sent requests, and the other player accepted first
  if (!books_.read(player.id).asking.contains(request.userId)) return world.refuse(player, "这条申请已经失效");
  if (request.accept && (isFull(player.id) || isFull(request.userId))) {
    world.refuse(player, isFull(player.id) ? "好友数量已达上限" : "对方的好友数量已达上限");
    return ask(request.userId, player.id);  // the client has already removed the row, so the request is sent again
  }
  books_[player.id].asking.erase(request.userId);
  world.inform(request.userId, "好友申请", player.hero.name + (request.accept ? "接受" : "婉拒") + "了你的好友申请");
  if (!request.accept) return world.refuse(player);
  befriend(player.id, request.userId);
  world.tip(player, "你们成为了好友");
  if (!world.bots.find(request.userId)) return;
  bool invited = world.topic<Teams>().invite(request.userId, player.id);
  world.topic<SmallTalk>().whisper(request.userId, player.id, invited ? "谢谢你！一起组队吧#01" : "谢谢你！以后多多关照#01");
}

bool Friends::isFull(int64_t heroId) { return heroId < FIRST_BOT && of(heroId).size() >= MOST_FRIENDS; }

void Friends::part(Player& player, const FriendDeleteRequest& request) {
  if (!areFriends(player.id, request.userId)) return world.refuse(player, "对方已经不是你的好友");
  for (auto [own, theirs] : {std::pair{player.id, request.userId}, {request.userId, player.id}}) {
    books_[own].friends.erase(theirs);
    tellChange(own, theirs);
  }
}

bool Friends::mayTreat(Player& player, int64_t other) {
  auto* friendly = world.hero(other);
  if (!player.hero.onTrial() || !friendly || friendly->onTrial() || friendly->isBot()) return true;
  world.refuse(player, "体验服的资源不能用在其他服务器的好友身上");
  return false;
}

void Friends::giveGold(Player& player, const LetterSendRequest& request) {
  auto* other = world.heroNamed(request.nick);
  bool allowed = other && areFriends(player.id, other->id) && request.gold >= LEAST_GIFT && request.gold <= MOST_GIFT &&
                 player.hero.level >= NewModuleLevelConfig::giveGoldFriend;
  bool paid = allowed && mayTreat(player, other->id) && world.purse.handOver(player, request.gold);
  player.send(MessageType::LETTER_SEND, LetterSend{paid});
  if (!paid) return world.refuse(player);
  world.mail(other->id, {"好友的赠礼", filled("你的好友%s送给你%s钻石。", player.hero.name, request.gold), {gold(request.gold)}});
  if (other->isBot()) world.mail(player.id, {other->name + "的回信", "钻石收到了，多谢！改天一起闯荡江湖。", {}});
}

template class Listed<Friends>;

}  // namespace sandbox
