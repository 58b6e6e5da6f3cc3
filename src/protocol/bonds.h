#pragma once
// Marriage, the oath that binds three players, the peach garden that these share, and presents of flowers and fireworks.
#include <string>
#include <vector>

#include "core/career.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

// --- marriage

struct MarryInfoUpdate {
  int64_t marryId = 0;  // id of the partner; 0 = not married
  std::string marryName;
  int marryType = 0;  // grade of the ring, which is kept after a divorce; 0 = no ring
  int marryLevel = 0;
  void fields(auto& io) { io.number(marryId).text(marryName).byte(marryType).int16(marryLevel); }
};
struct MarryRequest {
  int64_t userId = 0;
  int grade = 0;
  void fields(auto& io) { io.number(userId).byte(grade); }
};
struct MarryResult {  // sent to the player who has proposed
  enum Code : int { sent, offline, married, taken, sameSex, tooLow, noGold, refused, noFriend, lapsed };
  Code code = sent;
  void fields(auto& io) { io.byte(code); }
};
struct MarryProposal {  // sent to the player who receives the proposal
  int64_t userId = 0;
  int grade = 0;  // of the ring
  std::string name;
  void fields(auto& io) { io.number(userId).byte(grade).text(name); }
};
struct MarryAnswer {
  bool accept = false;
  int grade = 0;
  int64_t userId = 0;
  void fields(auto& io) { io.boolean(accept).byte(grade).number(userId); }
};
struct MarryDivorce {
  enum Result : int { refused = 0, done = 1 };
  Result result = done;
  void fields(auto& io) { io.byte(result); }
};

struct PeiShiItemInfo {
  int id = 0, level = 0;
  void fields(auto& io) { io.byte(id).int32(level); }
};
struct PeiShiUpdate {  // the accessories that have changed
  std::vector<PeiShiItemInfo> accessories;
  void fields(auto& io) { io.template list<int16_t>(accessories); }
};
struct PeiShiRequest {
  int accessoryId = 0;
  void fields(auto& io) { io.byte(accessoryId); }
};

// --- the oath

struct OathState {
  int oathPosition = 0;  // the player's position among the three, 1 to 3; 0 = not sworn
  int oathType = 0;      // grade of the token, which is kept after the oath ends; 0 = no token
  int oathLevel = 0, oathValue = 0;
  std::string oathName;
};
struct OathInfoRecord : OathState {
  bool notify = false;  // the oath has just begun or ended
  void fields(auto& io) { io.flag(notify).byte(oathPosition).byte(oathType).int16(oathLevel).int32(oathValue).text(oathName); }
};
struct OathRequest {
  int64_t secondId = 0, thirdId = 0;
  int grade = 0;
  std::string name;
  void fields(auto& io) { io.number(secondId).number(thirdId).byte(grade).text(name); }
};
struct OathResult {  // sent to the player who has proposed
  enum Code : int { sent, offline, sworn, taken, noFriend, tooLow, noGold, refused, badName, notThree, lapsed, busy, noGrade };
  Code code = sent;
  void fields(auto& io) { io.byte(code); }
};
// Sent to both players who are asked to join. After ANSWER_SECONDS, the client refuses.
struct OathProposal {
  static constexpr int ANSWER_SECONDS = 15;
  int64_t userId1 = 0;
  std::string userId1Name;
  Career userId1Caree{};
  int64_t userId2 = 0;
  std::string userId2Name;
  Career userId2Caree{};
  int type = 0;      // grade of the token
  int position = 0;  // the receiver's seat among the three
  std::string name;  // of the oath
  void fields(auto& io) {
    io.number(userId1).text(userId1Name).byte(userId1Caree).number(userId2).text(userId2Name).byte(userId2Caree);
    io.byte(type).byte(position).text(name);
  }
};
struct OathAnswer {
  int64_t proposerId = 0;
  bool accept = false;
  int seat = 0;  // among the three, counted from 1
  void fields(auto& io) { io.number(proposerId).boolean(accept).byte(seat); }
};

struct OathMember {
  int seat = 0;
  Career career{};
  int contribution = 0;
  int64_t userId = 0;
  int online = 0;
  std::string nick;
  void fields(auto& io) { io.byte(seat).byte(career).int32(contribution).number(userId).byte(online).text(nick); }
};
struct TaoYuanRecord {
  std::vector<OathMember> members;
  std::vector<int> pickedFruits;  // the first fruit is 1
  void fields(auto& io) { io.template list<uint8_t>(members).template list<uint8_t>(pickedFruits, EACH_SHORT); }
};
struct TaoYuanPickRequest {
  int fruit = 0;  // the first one is 1
  void fields(auto& io) { io.int16(fruit); }
};

// --- presents

struct PresentRequest {
  int64_t userId = 0;
  int templateId = 0;
  void fields(auto& io) { io.number(userId).int32(templateId); }
};
struct ReceivedPresent {
  int64_t userId = 0;  // the friend who has given it
  int templateId = 0;
  std::string name;
  void fields(auto& io) { io.number(userId).int32(templateId).text(name); }
};

MESSAGE(MARRY_DIVORCE, 20197, NoFields, MarryDivorce)
MESSAGE(MARRY_INFOUPDATE, 20198, NotSent, MarryInfoUpdate)
MESSAGE(MARRY_REPLEY, 20199, MarryAnswer, MarryProposal)
MESSAGE(MARRY_REQUEST, 20200, MarryRequest, MarryResult)
MESSAGE(OATH_DEVOICE, 20214, NoFields, Unread)
MESSAGE(OATH_INFO, 20215, NotSent, OathInfoRecord)
MESSAGE(OATH_REPLAY, 20217, OathAnswer, OathProposal)
MESSAGE(OATH_REQUEST, 20218, OathRequest, OathResult)
MESSAGE(OATH_UPDATE, 20219, NoFields, NotSent)
MESSAGE(PEISHI_UPDATE, 20226, NotSent, PeiShiUpdate)
MESSAGE(PEISHI_UPGRAD, 20227, PeiShiRequest, NotSent)
MESSAGE(SEND_FLOWER, 20261, PresentRequest, NotSent)
MESSAGE(SEND_YANHUA, 20262, PresentRequest, ReceivedPresent)
MESSAGE(TAOYUAN_INFO, 20302, NoFields, TaoYuanRecord)
MESSAGE(TAOYUAN_PICK, 20303, TaoYuanPickRequest, TaoYuanRecord)
MESSAGE(TAOYUAN_UPDATE, 20304, NoFields, Unread)
MESSAGE(LR_UP_LEVEL, 20436, NoFields, NotSent)
MESSAGE(RECEIVE_FLOWER, 20440, NotSent, ReceivedPresent)

namespace BondMessageSender {
inline void sendMarry(int64_t userId, int grade) { serverSocket().send(MessageType::MARRY_REQUEST, {userId, grade}); }
inline void repleyMarry(const MarryAnswer& answer) { serverSocket().send(MessageType::MARRY_REPLEY, answer); }
inline void divorceMarry() { serverSocket().send(MessageType::MARRY_DIVORCE); }
inline void sendLRUpLevel() { serverSocket().send(MessageType::LR_UP_LEVEL); }
inline void sendPeiShiUpgrad(int accessoryId) { serverSocket().send(MessageType::PEISHI_UPGRAD, {accessoryId}); }
inline void sendOath(const OathRequest& request) { serverSocket().send(MessageType::OATH_REQUEST, request); }
inline void repleyOath(const OathAnswer& answer) { serverSocket().send(MessageType::OATH_REPLAY, answer); }
inline void divorceOath() { serverSocket().send(MessageType::OATH_DEVOICE); }
inline void sendOathUpLevel() { serverSocket().send(MessageType::OATH_UPDATE); }
inline void sendTaoYuanUpdate() { serverSocket().send(MessageType::TAOYUAN_UPDATE); }
inline void sendTaoYuanPick(int fruit) { serverSocket().send(MessageType::TAOYUAN_PICK, {fruit}); }
}  // namespace BondMessageSender

namespace CommonMessageAdder {
inline void sendTaoYuanInfo() { serverSocket().send(MessageType::TAOYUAN_INFO); }
}  // namespace CommonMessageAdder
