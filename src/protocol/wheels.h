// The wheels of fortune. The server answers a draw with what was won; the client claims the prize when the wheel has stopped.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/goods_count.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

struct DrawRequest {
  int count = 0;
  void fields(auto& io) { io.byte(count); }
};
struct WheelOffered {
  bool offered = false;
  void fields(auto& io) { io.boolean(offered); }
};
struct WheelPrizes {
  std::vector<GoodsCount> prizes;
  void fields(auto& io) {
    io.template list<uint8_t>(prizes, [](auto& each, GoodsCount& prize) { each.int32(prize.templateId).int32(prize.count); });
  }
};

// --- The daily wheel

struct ZhuanpanPick {
  static constexpr int SPINS_PER_DAY = 240;
  int cell = 0;   // 0: nothing was drawn
  int count = 0;  // spins of today
  int score = 0;
  void fields(auto& io) { io.byte(cell).int16(count).int16(score); }
};
struct ZhuanpanAward {
  std::vector<GoodsCount> prizes;
  void fields(auto& io) {
    io.template list<uint8_t>(prizes, [](auto& each, GoodsCount& prize) { each.int32(prize.templateId).int16(prize.count); });
  }
};
struct ZhuanpanExchange {
  struct Offer {
    int number = 0, templateId = 0, count = 0, price = 0, maxExchanges = 0;
    void fields(auto& io) { io.byte(number).int32(templateId).int16(count).int16(price).byte(maxExchanges); }
  };
  int score = 0;
  std::vector<GoodsCount> exchangeCounts;  // how often the player has exchanged points for each item
  std::vector<Offer> offers;
  void fields(auto& io) {
    io.int16(score).template list<uint8_t>(exchangeCounts,
                                           [](auto& each, GoodsCount& times) { each.int32(times.templateId).int16(times.count); });
    io.template list<uint8_t>(offers);
  }
};
struct ZhuanpanExchangeRequest {
  int wheelId = 0, templateId = 0;
  void fields(auto& io) { io.int16(wheelId).int32(templateId); }
};

// --- The gold wheel

struct YuanbaoPick {
  static constexpr int GOLD_PER_CHANCE = 500, PRICE = 300;
  int rechargeGold = 0;
  int position = 0;  // 0: nothing was drawn
  int hasCount = 0;  // chances used
  void fields(auto& io) { io.int32(rechargeGold).byte(position).int16(hasCount); }
};
struct YuanbaoWinners {
  static constexpr size_t MAX_WINNERS = 11;
  struct Winner {
    int order = 0;  // the latest winner has the highest number
    int templateId = 0, count = 0;
    std::string name;
    void fields(auto& io) { io.int32(order).int32(templateId).int16(count).text(name); }
  };
  std::vector<Winner> winners;
  void fields(auto& io) { io.template list<uint8_t>(winners); }
};

// --- The gold-washing wheel, with amounts of gold among its prizes

struct WashTimes {
  static constexpr int PRICE = 30, PRICE_OF_TEN = 270;
  int drawsLeft = 0;
  void fields(auto& io) { io.int32(drawsLeft); }
};
struct WashInfo {
  int topPrize = 0;  // gold
  void fields(auto& io) { io.int32(topPrize); }
};
struct WashIndex {
  int cell = 0;
  void fields(auto& io) { io.byte(cell); }
};
struct WashBigAwardList {
  static constexpr size_t MAX_LATEST = 5, MAX_GOLD = 3;
  struct Win {
    int templateId = 0, amount = 0;
    std::string name;
    int serverId = 0;
  };
  std::vector<Win> latest, gold;
  void fields(auto& io) {
    io.template list<uint8_t>(
        latest, [](auto& each, Win& win) { each.int32(win.templateId).int32(win.amount).text(win.name).int16(win.serverId); });
    io.template list<uint8_t>(
        gold, [](auto& each, Win& win) { each.int32(win.templateId).int16(win.amount).text(win.name).int16(win.serverId); });
  }
};

// --- The wheel that rewards time spent online

struct OnlineAwardInfo {
  int num = 0;   // number of the next draw
  int time = 0;  // seconds that the player has been online today
  void fields(auto& io) { io.byte(num).int32(time); }
};

MESSAGE(ONLINE_AWARD_GET, 20220, NoFields, NotSent)
MESSAGE(ONLINE_AWARD_INFO, 20221, NoFields, OnlineAwardInfo)
MESSAGE(ONLINE_AWARD_ITEM, 20222, NotSent, WheelPrizes)
MESSAGE(WASH_BIGAWARDLIST, 20347, NotSent, WashBigAwardList)
MESSAGE(WASH_INDEX, 20348, DrawRequest, WashIndex)
MESSAGE(WASH_INFO, 20349, NoFields, WashInfo)
MESSAGE(WASH_REWARD_LIST, 20350, NoFields, WheelPrizes)
MESSAGE(WASH_TIMES, 20351, NotSent, WashTimes)
MESSAGE(ZHUANPAN_AWARD, 20375, NoFields, ZhuanpanAward)
MESSAGE(ZHUANPAN_EXCHANGE, 20376, ZhuanpanExchangeRequest, ZhuanpanExchange)
MESSAGE(ZHUANPAN_INFO, 20377, NotSent, WheelOffered)
MESSAGE(ZHUANPAN_PICK, 20378, DrawRequest, ZhuanpanPick)
MESSAGE(ZHUANPAN_YUANBAO_GET, 20382, NoFields, NotSent)
MESSAGE(ZHUANPAN_YUANBAO_INFO, 20383, NoFields, YuanbaoWinners)
MESSAGE(ZHUANPAN_YUANBAO_ISOPEN, 20384, NotSent, WheelOffered)
MESSAGE(ZHUANPAN_YUANBAO_PICK, 20385, NoFields, YuanbaoPick)

namespace ZhuanpanMessageSender {
inline void requestState() {  // of the wheel and of its offers
  serverSocket().send(MessageType::ZHUANPAN_PICK, DrawRequest{});
  serverSocket().send(MessageType::ZHUANPAN_EXCHANGE, {});
}
inline void sendPick(int count) { sendPaid(MessageType::ZHUANPAN_PICK, {count}); }
inline void sendExchange(int wheelId, int templateId) {
  ZhuanpanExchangeRequest request{wheelId, templateId};
  if (wheelId) sendPaid(MessageType::ZHUANPAN_EXCHANGE, request);
  else serverSocket().send(MessageType::ZHUANPAN_EXCHANGE, request);  // only asks for the offers, because there is no wheel today
}
inline void sendGetAward() { serverSocket().send(MessageType::ZHUANPAN_AWARD); }
inline void sendYuanbaoPickAward() { sendPaid(MessageType::ZHUANPAN_YUANBAO_PICK); }
inline void sendYuanbaoGetAward() { serverSocket().send(MessageType::ZHUANPAN_YUANBAO_GET); }
inline void sendYuanbaoGetInfo() { serverSocket().send(MessageType::ZHUANPAN_YUANBAO_INFO); }
}  // namespace ZhuanpanMessageSender

namespace WashGoldMessageSender {
inline void sendPick(int count) { sendPaid(MessageType::WASH_INDEX, {count}); }
inline void sendGetAward() { serverSocket().send(MessageType::WASH_REWARD_LIST); }
inline void sendForWashGoldInfo() { serverSocket().send(MessageType::WASH_INFO); }
}  // namespace WashGoldMessageSender

namespace OnlineRewardsMessageSender {
inline void sendGetAwardInfo() { sendUnconfirmed(MessageType::ONLINE_AWARD_INFO); }  // makes a draw, which may cost gold
inline void sendGetAward() { serverSocket().send(MessageType::ONLINE_AWARD_GET); }
}  // namespace OnlineRewardsMessageSender
