#pragma once
// The chat history since the player logged in: a list for each tab of the chat window and for each private chat partner, with the latest 30
// lines each. It is kept when the connection is lost, because the server does not send old lines again.
#include <deque>
#include <map>
#include <string>
#include <string_view>

#include "core/event.h"
#include "data/model/model.h"
#include "engine/base/ref.h"

class BasePlayerInfo;

struct ChatItemInfo : RefCounted {
  Ref<BasePlayerInfo> playerInfo;  // the speaker; nullptr for messages of the game itself
  int currentServerId = 0;         // server on which the speaker plays now, after server merges
  int channel = 0;
  int64_t toUserId = 0;
  std::string message;  // as rich text
  std::string time;
  int uniteJobId = 0;

  ChatItemInfo(int toChannel, std::string text);
  ~ChatItemInfo() override;
  void stamp();  // sets `time` to the end of the current second
  bool getUnread() const { return unread_; }
  void setUnread(bool unread);

 private:
  bool unread_ = false;
};

class ChatItemList : public EventDispatcher {
 public:
  using Lines = std::deque<Ref<ChatItemInfo>>;  // oldest first

  void appendChatItem(Ref<ChatItemInfo> line);
  void appendOwnLine(int channel, const std::string& text, int64_t toUserId);  // shows the line without waiting for the server
  void appendSystemItem(const std::string& text);  // shows a floating message and also adds it to the system tab
  void appendGain(const std::string& text);        // shows a gain of the player, and also adds it to the system tab
  // Announces "You got 50 honour", for example.
  void appendGain(int64_t gain, std::string_view unitKey, std::string_view colour = "[0xfff35b]");

  const Lines& getChatItemList(int channel) const;
  const Lines& getPrivateList(int64_t userId) const;
  void markRead(int64_t userId);
  // Marks the lines of former friends as read, because their chats can no longer be opened.
  void markStrangersRead();
  int getUnreadCount(int64_t userId) const;
  int getTotalUnreadCount() const;
  int64_t getAUnreadPlayerId() const;  // a player with unread messages, preferably a friend; 0 = none
  void clear();

  std::map<int64_t, std::string> drafts;  // texts not sent yet, by receiver id; the player's own id stands for the public channels

 private:
  std::map<int, Lines> channelList_;
  std::map<int64_t, Lines> privateChatList_;
};

namespace models {
extern Model<ChatItemList> chatItemList;
}
