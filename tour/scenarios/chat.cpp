/*
 * Exercises chat, friends and teams, with listed bots and with guests as partners. A guest sends
 * and receives messages directly, so a scenario can check what reaches another player and react in
 * that player's place. The two helpers type a line and open the menu of a friend; both expect the
 * right window to be open already. Results are read from the friend list and the team data, where
 * a team without players means that the hero is in none.
 */
#include "data/model/people/friend_list.h"
#include "data/model/people/team_data.h"
#include "data/static/goods/category_type.h"
#include "data/static/people/channel_type.h"
#include "engine/scene/edit_box.h"
#include "protocol/friends.h"
#include "protocol/team.h"
#include "sandbox/chat/talk.h"
#include "sandbox/map/sight.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/tour.h"

namespace tour {

namespace {
void say(const std::string& words) {
  type("input", words);
  tap("sendBtn");
}
void chooseInMenu(const std::string& name, const Target& entry) {
  tap(row("itemListView", text(name)) / "addBtn");
  tap(entry);
}
}  // namespace

SCENARIO(chat) {
  Guest ming("小明");
  tap("chatBtn");
  // The cast to a reference throws if the target is no edit box, so a wrong target can't pass
  // unnoticed.
  EXPECT_SOON(dynamic_cast<EditBox&>(waitFor("input")).isFocused());
  type("input", "大家好");
  tap("faceBtn");
  tap("face3");
  screenshot("faces", "faceView");
  tapOutside();
  tap("sendBtn");
  // The chosen face travels as text: face 3 is appended to the words as #03.
  EXPECT_SOON_EQ(ming.receive(MessageType::CHAT).message, "大家好#03");
  ming.send(MessageType::CHAT, {.channel = ChannelType::WORLD, .message = "看看我的{7$2003$0$小还丹$100001}#12"});
  auto& world = server().world;
  world.talk.announce({.code = NoticeCode::riderStage, .player = world.sight.link(*world.hero(ming.id)), .templateId = 2});
  world.talk.announce(
      {.code = NoticeCode::worldBossBeKill, .name = "小明", .monsterId = 2004, .goods = {{RARE_POTION, 1}, {CategoryType::SKILL_BOOK, 2}}});
  world.talk.announce({.code = NoticeCode::marryNotice, .name = "小明", .second = "白露", .kind = 3});
  waitFor("三生三世");
  screenshot("window", "ChatPanelII");
  tap(named("scrollView") / "天王保命丹");
  screenshot("link", "goodsTipHead");
  tapOutside();

  tap(named("tabGroup") / "帮派");
  say("有人吗");
  waitFor("还没有加入帮派");
  tap(named("tabGroup") / "喇叭");
  world.talk.useFreeSpeaker = nullptr;  // the hero has no free loudspeaker message left today
  auto speakers = ownedCount(CategoryType::speakerId);
  say("收购强化石");
  // With the free message switched off, the line has to cost exactly one loudspeaker.
  WAIT_UNTIL(ownedCount(CategoryType::speakerId) == speakers - 1);
  tap("lockBtn");
  screenshot("speaker");
  tap("ChatPanelII/closeBtn");
  // Announced after the chat window is closed, so that the caption on the screen itself can be
  // seen.
  world.talk.announce({.code = NoticeCode::yuanGuKillCount, .name = "小明", .count = 20});
  waitFor("无人能敌");
  screenshotAtOnce("caption");
}

SCENARIO(friends) {
  screenshot("quick_icons", "friendIcon");
  tap("friendIcon");
  screenshot("requests", "ResponsePanel");
  // The name is read from the request and not fixed here, because the later steps find the
  // friend's row by it.
  std::string bot = readText("ResponseItemView/nameLabel");
  tap("ResponseItemView/agreeBtn");
  tap("teamIcon");
  tap("全部同意");
  // Accepting the request makes the hero the leader, which the removal of the member further down
  // relies on.
  WAIT_UNTIL(models::teamData->isLeader());

  tap("chatIcon");
  waitFor("一起组队吧");
  say("好啊，去哪里？");
  waitFor("在呢");
  screenshot("page", "FriendPanel");
  tap(row("itemListView", text(bot)) / "addBtn");
  screenshot("menu", "请离");
  tap("请离");
  WAIT_UNTIL(models::teamData->getPlayerList().empty());

  auto before = purse();
  tap(row("itemListView", text(bot)) / "giveBtn");
  tap("inputBtn");
  tap(named("NumberPanel") / "确定");
  screenshot("gift", "giveGoldPanel");
  tap("go_Btn");
  int64_t amount = confirmPrice();
  waitForNotice("赠送成功");
  EXPECT_SOON_EQ(purse().gold, before.gold - amount);

  auto friends = models::friendList->getFriendList().size();
  chooseInMenu(bot, "删好友");
  confirm();
  WAIT_UNTIL(models::friendList->getFriendList().size() == friends - 1);
  relogin();
  // Checked again after the login, to see that the friend is gone on the server and not just in
  // the client's list.
  WAIT_UNTIL(models::friendList->getFriendList().size() == friends - 1);
}

SCENARIO(team_invitations_switched_off) {
  Guest ming("小明");
  auto invite = [&] { ming.send(MessageType::TEAM_INVITE, {Start::trial, HERO}); };
  // Three refusals in a row bring up the notice about switching invitations off.
  for (int times = 0; times < 3; ++times) {
    invite();
    tap("teamIcon");
    tap("ResponseItemView/refuseBtn");
  }
  waitForNotice("关闭组队邀请");
  invite();
  // Time for an icon to appear; without it the check might pass before the invitation has arrived.
  waitSeconds(2);
  EXPECT_SOON(!isVisible("teamIcon"));
  open("setupBtn");
  screenshot("switched_off", "SettingPanel");
  // Switches the invitations back on, and the next one must be shown again.
  tap("tempRequest/hitArea");
  closeAll();
  invite();
  tap("teamIcon");
  tap("ResponseItemView/agreeBtn");
  WAIT_UNTIL(models::teamData->leaderId == ming.id);
  ming.send(MessageType::TEAM_QUIT);
  WAIT_UNTIL(models::teamData->getPlayerList().empty());
}

SCENARIO(friendship_between_players) {
  {
    // The inner block ends the guest's life, so the friend is offline for the steps after it.
    Guest ming("小明");
    tap("chatBtn");
    ming.send(MessageType::CHAT, {.channel = ChannelType::WORLD, .message = "求加好友"});
    tap(named("scrollView") / "小明");
    // Clears what the guest has received so far, so that the next message read is the hero's
    // request.
    ming.discardMessages();
    tap("加好友");
    // The request is received while the answer is being built, and its sender's id goes straight
    // into the reply.
    ming.send(MessageType::FRIEND_ACCEPT, {ming.receive(MessageType::FRIEND_RESPONSE).userId, true});
    WAIT_UNTIL(models::friendList->isOnline(ming.id));
    closeAll();

    ming.send(MessageType::TEAM_INVITE, {Start::trial, HERO});
    tap("teamIcon");
    tap("ResponseItemView/agreeBtn");
    WAIT_UNTIL(models::teamData->leaderId == ming.id);
    // The hero has to be leader before the menu can pass the leadership back.
    ming.send(MessageType::TEAM_LEADER_CHANGE, {heroId()});
    WAIT_UNTIL(models::teamData->isLeader());
    open("friendBtn");
    chooseInMenu("小明", "转队长");
    WAIT_UNTIL(models::teamData->leaderId == ming.id);
    chooseInMenu("小明", "私聊");
    ming.discardMessages();
    say("回头见");
    EXPECT_SOON_EQ(ming.receive(MessageType::CHAT).message, "回头见");
  }
  waitSeconds(60);  // a team keeps the place of an offline member for a minute
  WAIT_UNTIL(models::teamData->getPlayerList().empty());
  // Typed into the private chat that is still open from the block above.
  say("还在吗");
  waitForNotice("好友不在线");
  waitFor(row("itemListView", text("小明")));
  screenshot("away");
}

}  // namespace tour
