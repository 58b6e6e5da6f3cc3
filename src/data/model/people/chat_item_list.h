#pragma once
// What was said since the player came in: a list for each tab of the chat window and for each partner in private, the latest
// 30 lines of each. It outlasts a lost connection, since no message tells of it again.
#include <deque>
#include <map>
#include <string>
#include <string_view>

#include "core/event.h"
#include "data/model/model.h"
#include "engine/base/ref.h"

class BasePlayerInfo;

struct ChatItemInfo : RefCounted {
  Ref<BasePlayerInfo> playerInfo;  // who says it; none for the game itself
  int currentServerId = 0;         // where the speaker plays now
  int channel = 0;
  int64_t toUserId = 0;
  std::string message;  // rich text
  std::string time;
  int uniteJobId = 0;

  ChatItemInfo(int toChannel, std::string text);
  ~ChatItemInfo() override;
  void stamp();  // it was said just now
  bool getUnread() const { return unread_; }
  void setUnread(bool unread);

 private:
  bool unread_ = false;
};

class ChatItemList : public EventDispatcher {
 public:
  using Lines = std::deque<Ref<ChatItemInfo>>;  // the oldest first

  void appendChatItem(Ref<ChatItemInfo> line);
  void appendOwnLine(int channel, const std::string& text, int64_t toUserId);  // the server does not send it back
  void appendSystemItem(const std::string& text);                              // a tip that can also be read later
  void appendGain(const std::string& text);                                    // the same for what was gained
  // "You got" so many; the unit is a text's key.
  void appendGain(int64_t gain, std::string_view unit, std::string_view colour = "[0xfff35b]");

  const Lines& getChatItemList(int channel) const;
  const Lines& getPrivateList(int64_t userId) const;
  void markRead(int64_t userId);
  void forgetStrangers();  // who was a friend may have gone while the player was away, and nothing leads to his lines any more
  int getUnreadCount(int64_t userId) const;
  int getTotalUnreadCount() const;
  int64_t getAUnreadPlayerId() const;  // friends come first; 0 = none
  void clear();

  std::map<int64_t, std::string> drafts;  // typed and not sent yet, by receiver; the own id stands for all

 private:
  std::map<int, Lines> channelList_;
  std::map<int64_t, Lines> privateChatList_;
};

namespace models {
extern Model<ChatItemList> chatItemList;
}
