/*
 * Checks the chat window and the private conversations on the friends page. Lines travel both
 * ways: receiveChat and setFriend play the server, while typeAndSend fills the input and taps the
 * button, after which takeSentMessage shows whether anything left the client. A line can appear in
 * the list without having been sent, so the tests look at both sides. Unread counts and half typed
 * text must outlive the windows, and most tests end by changing tab, friend or window to prove it.
 */
#include "protocol/chat.h"

#include "core/events/friends.h"
#include "core/events/modules.h"
#include "core/events/scene.h"
#include "core/modules.h"
#include "core/notice.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/friend_list.h"
#include "data/model/system_date_info.h"
#include "data/static/people/channel_type.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/scroll.h"
#include "features/chat/install.h"
#include "net/install.h"
#include "protocol/friends.h"
#include "tests/support/fake_server.h"
#include "tests/support/screen_test.h"
#include "tests/support/tip_capture.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/tab_button.h"
#include "ui/kit/windows/tab_group.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {

struct ChatTest : ScreenTest {
  static constexpr int SELF = 7;
  FakeServer server;

  ChatTest() : ScreenTest({installNet, installChat}) {
    selfInfo().userId = SELF;
    selfInfo().nick = "我";
    selfInfo().level = 60;
  }
  void typeAndSend(const std::string& words) {
    scene().at<EditBox>("input").text(words);
    tap("sendBtn");
    app().runFrames(6);
  }
  void receiveChat(int channel, int64_t from, const std::string& words) {
    server.send(MessageType::CHAT, {.channel = channel, .nick = "他", .userId = from, .toUserId = SELF, .message = words});
  }
  // Joins all rows into one string, so a test can compare the whole list, its order included, or
  // search it for a single line.
  std::string textsOf(std::string_view name) {
    auto& list = scene().at<ListView>(name);
    std::string all;
    for (int i = 0; i < list.count(); ++i) all += list.item(i)->text();
    return all;
  }
  void selectTab(int tab) { scene().at<TabGroup>("tabGroup").setIndex(tab); }
  std::optional<ChatRequest> takeSentMessage() { return server.takeRequest(MessageType::CHAT); }
  // Without isFriend the state is 0, which takes the person out of the friends again.
  void setFriend(int64_t id, bool online, bool isFriend = true) {
    server.send(MessageType::FRIEND_UPDATE,
                {{.userId = id, .nick = "友", .career = Career{1}, .state = isFriend ? FriendRecord::isFriend : 0, .online = online}});
  }
};

TEST_F(ChatTest, ANewcomersMessageIsNotSentAndTheSystemTabWritesToTheWorld) {
  receiveChat(ChannelType::WORLD, 9, "早");
  receiveChat(ChannelType::PRIVATE, 9, "密");
  modules().open(ModuleType::chat, ChatTab::system);
  selfInfo().level = 49;
  typeAndSend("你 好");
  app().runFrames(10);
  EXPECT_FALSE(takeSentMessage());
  // The hero's own line is shown as if it had been sent, although level 49 without VIP keeps it
  // from the server. The private line from user 9 does not belong in this tab.
  EXPECT_EQ(textsOf("scrollView"), "【世界】他:早【世界】我:你 好");
  selfInfo().vipLevel = 3;
  typeAndSend("大家好");
  EXPECT_EQ(takeSentMessage().value().channel, ChannelType::WORLD);
  EXPECT_EQ(text("input"), "");
}

TEST_F(ChatTest, TheServersCopyOfAnOwnLineIsIgnored) {
  models::systemDateInfo->setTimeZone(8);
  models::systemDateInfo->syncSystemDate(1'700'000'000);
  // The client shows an own line when it is typed, so the copy from the server would double it.
  // Only the line from user 9 may remain.
  for (int64_t from : {SELF, 9}) receiveChat(ChannelType::WORLD, from, "早");
  auto& lines = models::chatItemList->getChatItemList(ChannelType::WORLD);
  ASSERT_EQ(lines.size(), 1u);
  // 1'700'000'000 is 22:13:20 in UTC and 06:13:20 in time zone 8; the line is stamped one second
  // later.
  EXPECT_EQ(lines[0]->playerInfo->nick + lines[0]->time, "他06:13:21");
}

TEST_F(ChatTest, EachConversationKeepsItsHalfTypedText) {
  setFriend(21, true);
  setFriend(22, true);
  // Checks the text and returns the input for the next step. The pointer is used at once, because
  // closing a window or choosing another friend may bring a different input.
  auto reads = [&](std::string_view words) {
    EXPECT_EQ(text("input"), words);
    return &scene().at<EditBox>("input");
  };
  modules().open(ModuleType::chat, ChatTab::first);
  reads("")->text("大家");
  tap("closeBtn");
  openPage(PanelTab::friend_);
  // The input must be empty for 22 although 21 has just been typed for the other friend. The loop
  // leaves three drafts, one for the world and one for each friend, which are read again after
  // both windows were closed.
  for (int64_t id : {21, 22}) {
    bus().dispatch(GlobalEventType::friend_select, id);
    reads("")->text(std::to_string(id));
  }
  globalManager.uiPanelContainer->close();
  openPage(PanelTab::friend_);
  bus().dispatch(GlobalEventType::friend_select, 21);
  reads("21");
  bus().dispatch(GlobalEventType::friend_select, 22);
  reads("22");
  globalManager.uiPanelContainer->close();
  modules().open(ModuleType::chat, ChatTab::first);
  reads("大家");
}

TEST_F(ChatTest, TheGuildChannelNeedsAGuildAndTheLoudspeakerGold) {
  modules().open(ModuleType::chat, ChatTab::guild);
  typeAndSend("在吗");
  EXPECT_NE(textsOf("scrollView").find("还没有加入帮派"), std::string::npos);
  selectTab(5);
  // The checks come before the purse is filled, so each round judges the attempt before it: first
  // the guild message, then the loudspeaker with 2 gold. The attempt with 3 gold is judged after
  // the loop. A refused text stays in the input.
  for (int gold : {2, 3}) {
    EXPECT_FALSE(takeSentMessage());
    EXPECT_EQ(text("input"), "在吗");
    selfInfo().moneyInfo.gold = gold;
    tap("sendBtn");
    tap("nomalBtn1");
  }
  EXPECT_EQ(takeSentMessage().value().paid, 1);
}

TEST_F(ChatTest, ABusyChannelDoesNotGrowUnlessItIsLocked) {
  modules().open(ModuleType::chat, ChatTab::first);
  auto talk = [&](int lines) {
    for (int i = 0; i < lines; ++i) {
      receiveChat(ChannelType::WORLD, 9, "嗨");
      app().runFrames(5);
    }
    return scene().at<ListView>("scrollView").count();
  };
  // After 205 lines the list has reached its limit, so three more push out the oldest and leave
  // the count as it is. When locked it may grow, because removing rows would move the line that
  // the player is reading.
  int full = talk(205);
  EXPECT_EQ(talk(3), full);
  tap("lockBtn");
  auto& newest = *scene().at<ListView>("scrollView").item(full - 1);
  float height = newest.windowRect().y;
  EXPECT_GT(talk(3), full);
  EXPECT_EQ(newest.windowRect().y, height) << "a locked list does not scroll";
}

TEST_F(ChatTest, TheInputKeepsTheFocusAfterAFaceWasPicked) {
  modules().open(ModuleType::chat, ChatTab::first);
  tap("faceBtn");
  tap("face7");
  finger.tap({2, 2});  // a tap beside the picker closes it
  finger.type("好");
  // Face 7 is written as #07. The input was not tapped again before typing, so the letter lands
  // there only if the focus stayed.
  EXPECT_EQ(text("input"), "#07好");
}

TEST_F(ChatTest, AFaceCodeIsNeverCutAndALogOutClosesPickerAndWindow) {
  modules().open(ModuleType::chat, ChatTab::first);
  std::string words(29, 'a');
  scene().at<EditBox>("input").text(words);
  tap("faceBtn");
  tap("face7");
  // With 29 letters the first code brings the text to 32 characters, and the second would make it
  // 35. It does not fit and is left out whole, since a part of a code would no longer stand for a
  // face.
  tap("face12");
  EXPECT_EQ(text("input"), words + "#07");
  bus().dispatch(GlobalEventType::scene_reConnect);
  EXPECT_FALSE(has("face7"));
  EXPECT_FALSE(has("input"));
}

TEST_F(ChatTest, APrivateMessageGoesToTheSelectedFriendWhateverOtherFriendsDo) {
  setFriend(21, true);
  setFriend(22, true);
  receiveChat(ChannelType::PRIVATE, 21, "未读");
  openPage(PanelTab::friend_);
  bus().dispatch(GlobalEventType::friend_select, 22);
  // A new friend, a message from that friend and a friend who is offline all change the list. None
  // of this may move the selection away from 22.
  setFriend(23, true);
  receiveChat(ChannelType::PRIVATE, 23, "别人");
  setFriend(24, false);
  typeAndSend("给你");
  EXPECT_EQ(takeSentMessage().value().userId, 22);
  EXPECT_EQ(textsOf("chatScrollView").find("别人"), std::string::npos);
  // The two unread messages are those of 21 and 23, whose conversations have not been opened.
  EXPECT_EQ(models::chatItemList->getTotalUnreadCount(), 2);

  bus().dispatch(GlobalEventType::friend_select, 24);
  typeAndSend("不在");
  // The first attempt fails because 24 is offline, the second because 24 is no longer a friend.
  // Neither line may appear in the conversation.
  setFriend(24, false, false);
  typeAndSend("没人");
  EXPECT_FALSE(takeSentMessage());
  EXPECT_EQ(textsOf("chatScrollView"), "");
}

TEST_F(ChatTest, AMessageOfAFriendWhoIsScrolledOutOfSightIsAnnounced) {
  TipCapture tips;
  for (int64_t id = 21; id <= 30; ++id) setFriend(id, true);
  openPage(PanelTab::friend_);
  app().runFrames(20);
  // Friend 22 is in sight, so the row itself can show the message and no tip is needed. Friend 30
  // is out of sight and is announced once; the second message finds the first still unread and
  // stays silent.
  for (auto [from, words] : {std::pair{22, ""}, {30, "他发来了私聊"}, {30, ""}}) {
    receiveChat(ChannelType::PRIVATE, from, "在吗");
    EXPECT_EQ(tips.take(), words) << from;
  }
}

TEST_F(ChatTest, AMessageThatArrivesWhileAnotherTabIsOpenStaysUnread) {
  struct OtherPage : BasePanel {
    OtherPage() : BasePanel("") {}
  };
  // Gives the bag tab a page, so that the window has a second tab to switch to. Tabs are counted
  // from 1: the friends are 1 and this page is 2.
  PanelSlot<OtherPage> other{ModuleType::bag, inTab(PanelTab::bag)};
  setFriend(21, true);
  openWindow({PanelTab::friend_, PanelTab::bag});
  app().runFrames(2);
  globalManager.uiPanelContainer->setIndex(2);
  receiveChat(ChannelType::PRIVATE, 21, "在吗");
  EXPECT_EQ(models::chatItemList->getUnreadCount(21), 1);
  // Going back to the friends shows the conversation with 21 again, and that alone marks the
  // message as read.
  globalManager.uiPanelContainer->setIndex(1);
  EXPECT_EQ(models::chatItemList->getUnreadCount(21), 0);
}

TEST_F(ChatTest, TheGoldGiftStaysOpenUntilTheServerAcceptsIt) {
  setFriend(21, true);
  openPage(PanelTab::friend_);
  tap("giveBtn");
  tap("go_Btn");
  tap("nomalBtn1");
  EXPECT_EQ(server.takeRequest(MessageType::LETTER_SEND).value().gold, 50);
  // A refusal leaves the window open so that the player can try again; only the server's consent
  // closes it.
  server.send(MessageType::LETTER_SEND, {false});
  EXPECT_TRUE(has("go_Btn"));
  server.send(MessageType::LETTER_SEND, {true});
  EXPECT_FALSE(has("go_Btn"));
}

TEST(FriendsPicture, WithoutAny) {
  checkScreenPicture("no_friends", {installChat}, [] { openPage(PanelTab::friend_); });
}

}  // namespace
