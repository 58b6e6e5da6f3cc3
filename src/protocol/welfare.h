// Rewards that players claim: for signing in, for login days, levels and bought gold, from the month card and from red packets.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/values.h"

// Days and the ids of gifts are sent as bytes.
inline constexpr auto EACH_BYTE = [](auto& io, int& value) { io.byte(value); };

struct GiftRequest {
  int number = 0;  // a day, a VIP level, a kind of gift or the number of a pack, depending on the message
  void fields(auto& io) { io.byte(number); }
};

// --- The welfare centre

struct DayAwardInfo {
  int loginDays = 0;
  std::vector<int> claimedDays;
  void fields(auto& io) { io.byte(loginDays).template list<uint8_t>(claimedDays, EACH_BYTE); }
};

struct MonthAwardInfo {
  std::vector<int> signedDays;      // days of the month on which the player has signed in
  std::vector<int> claimedNumbers;  // the first signing earns reward number 1
  void fields(auto& io) { io.template list<uint8_t>(signedDays, EACH_BYTE).template list<uint8_t>(claimedNumbers, EACH_BYTE); }
};

struct LossInfo {  // experience that can be bought back
  int exp = 0;
  void fields(auto& io) { io.int32(exp); }
};
struct LossFetchRequest {
  bool forGold = false;
  void fields(auto& io) { io.boolean(forGold); }
};

struct LevelAwardInfo {
  std::vector<int> claimedLevels;
  void fields(auto& io) { io.template list<uint8_t>(claimedLevels, EACH_SHORT); }
};
struct LevelAwardRequest {
  int level = 0;
  void fields(auto& io) { io.int16(level); }
};

struct MonthCard {
  static constexpr int KIND = 2, PRICE = 600, DAILY_REWARD = 120;
  enum State : int { notBought, ready, takenToday };
  int kind = 0, daysLeft = 0;
  State state = notBought;
  void fields(auto& io) { io.byte(kind).int16(daysLeft).byte(state); }
};
struct MonthCardInfo {
  std::vector<MonthCard> cards;
  void fields(auto& io) { io.template list<uint8_t>(cards); }
};

struct WelfareExpInfo {
  int isCan = 0;  // 0: the offer is open
  int worldLevel = 0;
  int64_t addExp = 0;
  void fields(auto& io) { io.byte(isCan).int16(worldLevel).number(addExp); }
};

// The result of entering a gift code.
struct ActiveCode {
  enum Result : int { granted = 0, unknown = 1, usedBefore = 2, giftClaimed = 4 };  // 3 means unknown, too
  Result result{};
  void fields(auto& io) { io.ubyte(result); }
};
struct ActiveCodeRequest {
  std::string code;
  void fields(auto& io) { io.text(code); }
};

// --- Buying and spending gold

struct RechargeGift {
  static constexpr int FIRST_TIER = 1, CLAIMED = 2;  // FIRST_TIER is a type, CLAIMED is a state; types 2 to 4 are the later tiers
  int id = 0, type = FIRST_TIER, state = 0;
  int base = 0;  // gold that the player had bought when this gift began to count
  void fields(auto& io) { io.int16(id).byte(type).int16(state).int32(base); }
};
struct DayPayUpdate {
  std::vector<RechargeGift> gifts;
  void fields(auto& io) { io.template list<uint8_t>(gifts); }
};

struct GrowUpProject {
  std::vector<int> claimedSteps;
  void fields(auto& io) { io.template list<uint8_t>(claimedSteps, EACH_BYTE); }
};

struct ConsumenGiftShow {  // events missing in this list stay as they are
  enum Kind : int {
    spendingGift = 19,
    rechargeGift = 25,
    crossRecharge = 26,
    flowerRank = 27,
    washGold = 30,
    pointsMall = 32,
    backGold = 33,
    doubleEleven = 34,
    spendingRank = 35,
    fireworkRank = 36,
    freeMarriage = 37,
    redBag = 43,
    childDiscount = 44,
  };
  struct Event {
    Kind kind{};
    bool shown = false;
    ServerTime endTime{};
    void fields(auto& io) { io.byte(kind).boolean(shown).int32(endTime); }
  };
  std::vector<Event> events;
  void fields(auto& io) { io.template list<uint8_t>(events); }
};

struct ConsumenGiftRecord {
  struct Progress {
    int type = 0;  // type of the gift's rows in the table
    int base = 0;  // gold that the player had bought or spent when the event began
    std::vector<int> claimedIds;
    void fields(auto& io) { io.byte(type).int32(base).template list<uint8_t>(claimedIds, EACH_BYTE); }
  };
  std::vector<Progress> gifts;
  void fields(auto& io) { io.template list<uint8_t>(gifts); }
};
struct ConsumenGiftRequest {
  int type = 0, id = 0;
  void fields(auto& io) { io.byte(type).byte(id); }
};

struct NewServerGiftRecord {
  bool offered = false;
  int chargeNum = 0;
  std::vector<int> claimedPacks;  // their numbers; the first pack is 1
  void fields(auto& io) {
    int count = static_cast<int>(claimedPacks.size());
    io.ubyte(count).boolean(offered).int32(chargeNum);
    io.entries(claimedPacks, count, EACH_BYTE);
  }
};

// --- Red packets

struct RedPacketRequest {
  static constexpr int GOLD[] = {200, 500, 1000};  // contents of packets 1 to 3
  static constexpr int KINDS = 3;
  enum Target : int { guild = 1, world = 2 };
  Target target = world;
  int packet = 1;
  void fields(auto& io) { io.byte(target).byte(packet); }
};
struct RedPacketInfo {
  int64_t userId = 0;
  int serverId = 0;
  std::string nickName;
  int64_t clubId = 0;
  int stageType = 0;  // number of the red packet, 1 to 3
  void fields(auto& io) { io.number(userId).int32(serverId).text(nickName).number(clubId).ubyte(stageType); }
};
struct RedPacketGetRequest {
  int64_t userId = 0, clubId = 0;  // as in the RedPacketInfo that announced the packet
  void fields(auto& io) { io.number(userId).number(clubId); }
};
struct RedPacketScore {
  int score = 0;
  void fields(auto& io) { io.int32(score); }
};

MESSAGE(ACTIVE_CODE, 20003, ActiveCodeRequest, ActiveCode)
MESSAGE(DAY_AWARD_FETCH, 20094, GiftRequest, NotSent)
MESSAGE(DAY_AWARD_INFO, 20095, NoFields, DayAwardInfo)
MESSAGE(GROWUPPROJECT_BUY, 20160, NoFields, NotSent)
MESSAGE(GROWUPPROJECT_GET, 20161, NotSent, GrowUpProject)
MESSAGE(GROWUPPROJECT_PLAN, 20162, GiftRequest, NotSent)
MESSAGE(LOSS_FETCH, 20195, LossFetchRequest, Unread)
MESSAGE(LOSS_INFO, 20196, NoFields, LossInfo)
MESSAGE(MONTH_AWARD_FETCH, 20203, GiftRequest, NotSent)
MESSAGE(MONTH_AWARD_INFO, 20204, NoFields, MonthAwardInfo)
MESSAGE(MONTH_AWARD_SIGN, 20205, NoFields, NotSent)
MESSAGE(MONTH_AWARD_SIGN_ALL, 20206, NoFields, NotSent)
MESSAGE(MONTH_CARD_FETCH, 20207, GiftRequest, NotSent)
MESSAGE(MONTH_CARD_INFO, 20208, GiftRequest, MonthCardInfo)
MESSAGE(PAY_VALUE_UPDATE, 20225, NotSent, NotSent)
MESSAGE(PP_DAY_PAY_FETCH, 20243, GiftRequest, NotSent)
MESSAGE(PP_DAY_PAY_UPDATE, 20244, NotSent, DayPayUpdate)
MESSAGE(PP_LEVEL_AWARD_FETCH, 20245, LevelAwardRequest, NotSent)
MESSAGE(PP_LEVEL_AWARD_INFO, 20246, NotSent, LevelAwardInfo)
MESSAGE(RED_PACKET_GET, 20247, RedPacketGetRequest, NotSent)
MESSAGE(RED_PACKET_INFO, 20248, RedPacketRequest, RedPacketInfo)
MESSAGE(RED_PACKET_SCORE, 20249, NoFields, RedPacketScore)
MESSAGE(VIP_WEEK_AWARD, 20344, GiftRequest, NotSent)
MESSAGE(WELFARE_EXP_BUY, 20352, NoFields, NotSent)
MESSAGE(WELFARE_EXP_INFO, 20353, NoFields, WelfareExpInfo)
MESSAGE(BUY_MOTH_CARD, 20410, NoFields, NotSent)
MESSAGE(CONSUMENEWSERVERGIFT, 20417, GiftRequest, NewServerGiftRecord)
MESSAGE(CONSUMENGIFTGET, 20418, ConsumenGiftRequest, NotSent)
MESSAGE(CONSUMENGIFTINFO, 20419, NotSent, ConsumenGiftRecord)
MESSAGE(CONSUMENGIFTSHOW, 20420, NotSent, ConsumenGiftShow)

namespace WelfareMessageSender {
inline void gainDayAward(int day) { serverSocket().send(MessageType::DAY_AWARD_FETCH, {day}); }
inline void gainMonthAward(int ordinal) { serverSocket().send(MessageType::MONTH_AWARD_FETCH, {ordinal}); }
inline void monthAwardSign() { serverSocket().send(MessageType::MONTH_AWARD_SIGN); }
inline void monthAwardResign() { serverSocket().send(MessageType::MONTH_AWARD_SIGN_ALL); }
inline void buyMothCard() { sendPaid(MessageType::BUY_MOTH_CARD); }
inline void getLossInfo() { serverSocket().send(MessageType::LOSS_INFO); }
inline void getLossExp(bool forGold) { sendPaid(MessageType::LOSS_FETCH, {forGold}); }
inline void getMonthCardAward(int kind) { serverSocket().send(MessageType::MONTH_CARD_FETCH, {kind}); }
}  // namespace WelfareMessageSender

namespace CommonMessageAdder {
inline void sendReadPacketScore() { serverSocket().send(MessageType::RED_PACKET_SCORE); }
inline void getDayAwardInfo() { serverSocket().send(MessageType::DAY_AWARD_INFO); }
inline void getMonthAwardInfo() { serverSocket().send(MessageType::MONTH_AWARD_INFO); }
inline void getMonthInfo(int kind) { serverSocket().send(MessageType::MONTH_CARD_INFO, {kind}); }
inline void senderFirstReward(int type) { serverSocket().send(MessageType::PP_DAY_PAY_FETCH, {type}); }
inline void senderWelfareLevel(int level) { serverSocket().send(MessageType::PP_LEVEL_AWARD_FETCH, {level}); }
inline void sendExpInfo() { serverSocket().send(MessageType::WELFARE_EXP_INFO); }
inline void sendExpBuy() { sendPaid(MessageType::WELFARE_EXP_BUY); }
inline void sendVipWeekAward(int vipLevel) { serverSocket().send(MessageType::VIP_WEEK_AWARD, {vipLevel}); }
inline void sendGrowUpBuy() { sendPaid(MessageType::GROWUPPROJECT_BUY); }
inline void sendGrowUpPlane(int step) { serverSocket().send(MessageType::GROWUPPROJECT_PLAN, {step}); }
inline void getNewServerGift(int pack) { serverSocket().send(MessageType::CONSUMENEWSERVERGIFT, {pack}); }
inline void sendConsumenGet(int type, int id) { serverSocket().send(MessageType::CONSUMENGIFTGET, {type, id}); }
inline void sendActiveCode(const std::string& code) { serverSocket().send(MessageType::ACTIVE_CODE, {code}); }
inline bool sendReadPacketInfo(RedPacketRequest::Target target, int packet) {
  return sendPaid(MessageType::RED_PACKET_INFO, {target, packet});
}
inline void sendReadPacketGet(int64_t userId, int64_t clubId) { serverSocket().send(MessageType::RED_PACKET_GET, {userId, clubId}); }
}  // namespace CommonMessageAdder
