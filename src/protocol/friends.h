/*
 * Describes the player's friends and the actions on them: asking, accepting, deleting and sending
 * gold. FriendRecord holds the data that a list entry and a single update have in common, and the
 * two derived structs each put it into their own order. The whole list, the online states and the
 * requests of other players arrive without a request from the client. Asking and deleting each
 * send a relation bit that their structs fill in by default.
 */
#pragma once
// Messages about friends and friend requests.
#include <string>
#include <vector>

#include "core/career.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/values.h"

struct FriendRecord {
  // These are bits, so that a state can hold both: isFriend is 16384 and hasAsked is 32768. The
  // higher one does not fit into a signed 16-bit number, so state and relation travel as int32.
  enum State : int { isFriend = 1 << 14, hasAsked = 1 << 15 };

  int64_t userId = 0;
  int serverId = 0;
  std::string nick;
  int sex = 0;
  Career career{};
  int state = 0;  // bits of State
  int online = 0;
  int level = 0;
  int relationValue = 0, vipLevel = 0;
  int isWater = 0;  // above 0: by the player, today
};
struct FriendGetList {
  struct Friend : FriendRecord {
    void fields(auto& io) {
      // These locals stand for parts of the message that have no member. They must still be passed
      // to io, so that isWater, which lies between them, and the next friend are found at the
      // right place.
      bool unused = false;
      int number = 0;
      io.number(userId)
          .int16(serverId)
          .text(nick)
          .byte(sex)
          .byte(career)
          .int32(state)
          .int32(online)
          .int16(level)
          .int32(relationValue)
          .byte(vipLevel);
      io.boolean(unused).boolean(unused).int32(number).byte(isWater).int16(number);
    }
  };
  std::vector<Friend> friends;
  void fields(auto& io) { io.template list<int32_t>(friends); }
};
// Both keep their default 0 here, which means unknown rather than zero. Copying the whole record
// over a stored friend would lose the stored values.
struct FriendUpdate : FriendRecord {  // does not contain relationValue and isWater
  void fields(auto& io) {
    int unused = 0;
    io.number(userId).int32(state).int32(online).int16(serverId).text(nick).byte(sex).int16(level).byte(career).byte(vipLevel);
    io.byte(unused).byte(unused).int32(unused).int16(unused);
  }
};
struct FriendOnlineState {
  int64_t userId = 0;
  int online = 0;
  void fields(auto& io) { io.number(userId).byte(online); }
};
struct FriednWater {
  struct Friend {
    int64_t userId = 0;
    int isWater = 0;  // above 0: the player has watered this friend's tree today
    void fields(auto& io) { io.number(userId).byte(isWater); }
  };
  std::vector<Friend> friends;
  void fields(auto& io) { io.template list<int16_t>(friends); }
};
struct FriendResponse {  // another player asks to become a friend
  int64_t unused = 0;
  int serverId = 0;
  int64_t userId = 0;
  std::string nick;
  int vipLevel = 0, combat = 0;
  void fields(auto& io) { io.number(unused).int16(serverId).number(userId).text(nick).byte(vipLevel).int32(combat); }
};
struct FriendAcceptRequest {
  int64_t userId = 0;
  bool accept = false;
  void fields(auto& io) { io.number(userId).boolean(accept); }
};
struct FriendAddRequest {
  int serverId = 0;
  std::string nick;
  // sendAddFriend leaves this member out of its initializer, so the default 32768 goes out.
  int relation = FriendRecord::hasAsked;
  void fields(auto& io) { io.int16(serverId).text(nick).int32(relation); }
};
struct FriendDeleteRequest {
  int64_t userId = 0;
  int relation = FriendRecord::isFriend;
  void fields(auto& io) { io.number(userId).int32(relation); }
};

struct LetterSendRequest {  // sends gold to a friend
  static constexpr int MIN_GOLD = 50, MAX_GOLD = 5000;
  int serverId = 0, gold = 0;
  std::string nick;
  void fields(auto& io) { io.int16(serverId).int32(gold).text(nick); }
};
struct LetterSend {
  bool success = false;
  void fields(auto& io) { io.flag(success); }
};

// FRIEND_UPDATE has different contents in its two directions: the client asks for a friend with
// it, and the server reports a friend's record.
MESSAGE(FRIEND_ACCEPT, 20129, FriendAcceptRequest, NotSent)
MESSAGE(FRIEND_DELETE, 20130, FriendDeleteRequest, NotSent)
MESSAGE(FRIEND_GET_LIST, 20131, NotSent, FriendGetList)
MESSAGE(FRIEND_ONLINE_STATE, 20132, NotSent, FriendOnlineState)
MESSAGE(FRIEND_RESPONSE, 20133, NotSent, FriendResponse)
MESSAGE(FRIEND_UPDATE, 20134, FriendAddRequest, FriendUpdate)
MESSAGE(LETTER_SEND, 20184, LetterSendRequest, LetterSend)
MESSAGE(FRIEDN_WATER, 20427, NotSent, FriednWater)

namespace CommonMessageAdder {
// The nick is copied into a string because the request owns its text.
inline void sendAddFriend(int serverId, std::string_view nick) {
  serverSocket().send(MessageType::FRIEND_UPDATE, {serverId, std::string(nick)});
}
inline void sendGiveGoldToFriend(int serverId, int gold, const std::string& nick) {
  sendPaid(MessageType::LETTER_SEND, {serverId, gold, nick});
}
inline void sendDeleteFriend(int64_t userId) { serverSocket().send(MessageType::FRIEND_DELETE, {userId}); }
inline void sendAcceptFriend(int64_t userId, bool accept) { serverSocket().send(MessageType::FRIEND_ACCEPT, {userId, accept}); }
}  // namespace CommonMessageAdder
