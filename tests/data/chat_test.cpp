/*
 * Checks which tabs a chat line appears in, how many lines a tab keeps and how unread private
 * messages are counted. Tests add lines with addMessage and read the tabs, the counts or the
 * recorded events. Private lines are filed under the other player, whichever side has sent them,
 * so the tests of private lines first set the player's own id.
 */
#include "core/events/chat.h"

#include "core/events/icons.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/friend_list.h"
#include "data/models.h"
#include "data/static/people/channel_type.h"
#include "protocol/account.h"
#include "protocol/friends.h"
#include "tests/support/models.h"

using namespace GlobalEventType;

class ChatTest : public ModelTest {
 protected:
  ChatItemList& chat = *models::chatItemList;
  Ref<ChatItemInfo> addMessage(int channel, int64_t from, int64_t to = 0) {
    auto line = make<ChatItemInfo>(channel, "hello");
    line->playerInfo = make<BasePlayerInfo>();
    line->playerInfo->userId = from;
    line->toUserId = to;
    chat.appendChatItem(line);
    return line;
  }
};

TEST_F(ChatTest, KeepsThirtyLinesOfEachTab) {
  auto speaker = addMessage(ChannelType::SPEAKER, 2);
  for (int i = 0; i < 30; ++i) addMessage(ChannelType::WORLD, 2);
  EXPECT_EQ(chat.getChatItemList(ChannelType::WORLD).size(), 30u);
  // The speaker line is also shown in the world tab. With 30 more lines there it is the 31st and
  // drops out, while it stays in its own tab.
  EXPECT_FALSE(chat.getChatItemList(ChannelType::WORLD).front() == speaker);
  EXPECT_EQ(chat.getChatItemList(ChannelType::SPEAKER).front(), speaker);
  EXPECT_TRUE(chat.getChatItemList(ChannelType::NEARLY).empty());
}

TEST_F(ChatTest, CountsUnreadPrivateMessages) {
  selfInfo().userId = 7;
  recordEvent(chat, chat_appendItem, "line", &ChatItemInfo::toUserId);
  recordEvent(bus(), quickIcon_chat, "unread");
  auto received = addMessage(ChannelType::PRIVATE, 2, 7);
  // The player's own line is announced but does not count as unread.
  addMessage(ChannelType::PRIVATE, 7, 2);
  EXPECT_EQ(takeRecorded(), "unread, line 7, line 2");
  EXPECT_EQ(chat.getPrivateList(2).size(), 2u);
  EXPECT_EQ(chat.getTotalUnreadCount(), 1);
  EXPECT_EQ(chat.getAUnreadPlayerId(), 2);
  models::friendList->updateFriend({.userId = 3, .state = FriendRecord::isFriend});
  addMessage(ChannelType::PRIVATE, 3, 7);
  addMessage(ChannelType::PRIVATE, 4, 7);
  EXPECT_EQ(chat.getAUnreadPlayerId(), 3);  // a friend comes first, because players can answer only friends
  dropRecorded();
  received->setUnread(false);
  // The second call changes nothing and must not raise another event.
  received->setUnread(false);
  EXPECT_EQ(takeRecorded(), "unread");
  chat.appendSystemItem("told");
  EXPECT_EQ(takeRecorded(), "told");
  EXPECT_EQ(chat.getChatItemList(ChannelType::SYSTEM).size(), 1u);
}

TEST_F(ChatTest, UnreadMessagesSurviveAReconnectUntilTheFriendshipEnds) {
  Login login;
  login.userId = 7;
  enterRole(login);
  // Player 3 is not in the friend list yet, but the message is kept and counted.
  addMessage(ChannelType::PRIVATE, 3, 7);
  for (bool isFriend : {true, false}) {
    clearAllData();
    enterRole(login);
    EXPECT_EQ(chat.getTotalUnreadCount(), 1);
    FriendGetList friends;
    if (isFriend) friends.friends.push_back({{.userId = 3, .state = FriendRecord::isFriend}});
    models::friendList->loadData(friends);
    // The bool stands for the count: 1 while player 3 is in the loaded list, 0 once he is missing
    // from it.
    EXPECT_EQ(chat.getTotalUnreadCount(), isFriend);
  }
  // Another player on the same device must not see the messages of the last one.
  login.userId = 8;
  enterRole(login);
  EXPECT_TRUE(chat.getPrivateList(3).empty());
}
