/*
 * Defines the data of four festival offers (flash sale, group purchase, card flipping and
 * gold-buying tiers) and the calls that send the client's requests. A struct's fields method lists
 * its members in the order in which they travel, so reordering those calls changes the format.
 * Each MESSAGE line ties a number to the struct that the client sends and then to the one that the
 * server sends, with NotSent where a direction is unused. Purchases and card flips go through
 * sendPaid, the other requests directly to the socket.
 */
#pragma once
// Messages of the shopping festival.
#include <string>
#include <vector>

#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

struct FlashSaleRequest {
  int slotNumber = 0;
  void fields(auto& io) { io.byte(slotNumber); }
};

struct FlashSaleInfo {
  struct Buyer {
    int64_t userId = 0;
    std::string nick;
    int serverId = 0;
    void fields(auto& io) { io.number(userId).text(nick).int16(serverId); }
  };
  struct Slot {
    int number = 0;
    std::vector<Buyer> buyers;
    void fields(auto& io) { io.byte(number).template list<uint8_t>(buyers); }
  };
  std::vector<Slot> slots;
  void fields(auto& io) { io.template list<uint8_t>(slots); }
};

struct GroupBuyInfo {
  static constexpr int REBATE_PERCENT = 10;  // share of the price that is paid back once enough players have bought
  struct Offer {
    int number = 0;
    bool bought = false;
    int count = 0;
    void fields(auto& io) { io.byte(number).flag(bought).int32(count); }
  };
  std::vector<Offer> offers;
  void fields(auto& io) { io.template list<uint8_t>(offers); }
};

struct GroupBuyRequest {
  int periodId = 0, number = 0;
  void fields(auto& io) { io.byte(periodId).byte(number); }
};

struct GroupBuyResult {
  // The values count up from 101, so noRow is 102 and boughtBefore is 105. A name inserted in the
  // middle would shift the numbers after it.
  enum Code : int { done = 101, noRow, otherPeriod, tooLittleGold, boughtBefore };
  Code code = done;
  void fields(auto& io) { io.int16(code); }
};

struct CardHand {
  static constexpr int CARD_COUNT = 12, MAX_FLIPS = 9, GOLD_PER_FLIP = 30;
  struct Card {
    int templateId = 0, count = 0, position = 0;
    void fields(auto& io) { io.int32(templateId).int32(count).byte(position); }
  };
  int restTimes = MAX_FLIPS;
  ServerTime endTimes{};
  std::vector<Card> itemList;  // the cards that were turned over
  void fields(auto& io) {
    // The number of cards travels before restTimes and endTimes, apart from the cards themselves,
    // so it needs a local variable instead of a plain list. It starts as the size of itemList, and
    // entries then uses the value that ubyte has handled.
    int count = static_cast<int>(itemList.size());
    io.ubyte(count).byte(restTimes).int32(endTimes);
    io.entries(itemList, count, [](auto& each, Card& card) { card.fields(each); });
  }
};

struct CardFlipRequest {
  int position = 0;
  void fields(auto& io) { io.byte(position); }
};

// Has the end time without the cards. The client has no request for it, so it arrives unasked.
struct CardHandEnd {
  ServerTime endTimes{};
  void fields(auto& io) { io.int32(endTimes); }
};

struct RechargeTierInfo {
  struct Tier {
    int id = 0;
    std::vector<int> record;  // days of the festival on which the tier's gold was claimed
    void fields(auto& io) {
      // The days are plain integers without a fields method, so the lambda says how one is
      // transferred: as a byte, although it is an int in memory.
      io.byte(id).template list<uint8_t>(record, [](auto& each, int& day) { each.byte(day); });
    }
  };
  std::vector<Tier> tiers;  // tiers that the player has reached by buying gold
  void fields(auto& io) { io.template list<uint8_t>(tiers); }
};

struct RechargeTierRequest {
  int tierId = 0;
  void fields(auto& io) { io.byte(tierId); }
};

MESSAGE(DOUBLE_ELEVEN_FOUR_INFOR, 20096, NoFields, CardHand)
MESSAGE(DOUBLE_ELEVEN_ONE_BUY, 20097, FlashSaleRequest, NotSent)
MESSAGE(DOUBLE_ELEVEN_ONE_INFO, 20098, FlashSaleRequest, FlashSaleInfo)
MESSAGE(DOUBLE_ELEVEN_OPENCARD, 20099, CardFlipRequest, NotSent)
MESSAGE(DOUBLE_ELEVEN_OPENCARD_TIME, 20100, NotSent, CardHandEnd)
MESSAGE(DOUBLE_ELEVEN_TWO_BUY, 20102, GroupBuyRequest, GroupBuyResult)
MESSAGE(DOUBLE_ELEVEN_TWO_INFO, 20103, NoFields, GroupBuyInfo)
MESSAGE(DOUBLE12_RECHARGE_GET, 20104, RechargeTierRequest, NotSent)
MESSAGE(DOUBLE12_RECHARGE_INFO, 20105, NotSent, RechargeTierInfo)

namespace CommonMessageAdder {
inline void sendDoubleElevenOneInfo(int slotNumber) { serverSocket().send(MessageType::DOUBLE_ELEVEN_ONE_INFO, {slotNumber}); }
inline void sendDoubleElevenOneBuy(int slotNumber) { sendPaid(MessageType::DOUBLE_ELEVEN_ONE_BUY, {slotNumber}); }
inline void sendDoubleElevenTwoInfo() { serverSocket().send(MessageType::DOUBLE_ELEVEN_TWO_INFO); }
inline void sendDoubleElevenTwoBuy(int id, int number) { sendPaid(MessageType::DOUBLE_ELEVEN_TWO_BUY, {id, number}); }
inline void doubleElevenFourInfor() { serverSocket().send(MessageType::DOUBLE_ELEVEN_FOUR_INFOR); }
// Hands on the result of sendPaid, which the two buying calls above drop.
inline bool doubleElevenOpenCard(int position) { return sendPaid(MessageType::DOUBLE_ELEVEN_OPENCARD, {position}); }
inline void sendDouble12GetAward(int tierId) { serverSocket().send(MessageType::DOUBLE12_RECHARGE_GET, {tierId}); }
}  // namespace CommonMessageAdder
