#pragma once
// The daily treasure cards.
#include "protocol/copies.h"

struct CopyFindtreasureInfo {
  struct Card {
    enum MapType : int { chest = 1, monster = 2 };
    int position = 0;  // number of the card, counted from 1
    MapType mapType{};
    bool isDone = false;  // the player has taken what the card gives
    int icon = 0;
    void fields(auto& io) { io.byte(position).byte(mapType).boolean(isDone).int32(icon); }
  };
  std::vector<Card> cards;
  void fields(auto& io) { io.template list<uint8_t>(cards); }
};

struct CopyFindtreasureOpencard {
  int layer = 1, hard = 1;
  std::vector<int> cards;
  int openCardNum = 0;
  void fields(auto& io) {
    io.byte(layer).byte(hard).template list<uint8_t>(cards, [](auto& each, int& card) { each.byte(card); }).byte(openCardNum);
  }
};

struct CopyFindtreasureSaodand {  // goods from the open cards, which the player has cleared for gold without a fight
  std::vector<GoodsCount> goods;
  void fields(auto& io) { io.template list<uint8_t>(goods, EACH_DROP); }
};

MESSAGE(COPY_FINDTREASURE_ENTER, 20076, NoFields, NotSent)
MESSAGE(COPY_FINDTREASURE_INFO, 20077, NoFields, CopyFindtreasureInfo)
MESSAGE(COPY_FINDTREASURE_OPENCARD, 20078, CopyChoiceRequest, CopyFindtreasureOpencard)
MESSAGE(COPY_FINDTREASURE_SAODAND, 20079, NoFields, CopyFindtreasureSaodand)

namespace CommonMessageAdder {
inline void findTreasureInfo() { serverSocket().send(MessageType::COPY_FINDTREASURE_INFO); }
inline bool findTreasureOpenCard(int cardNumber) { return sendPaid(MessageType::COPY_FINDTREASURE_OPENCARD, {cardNumber}); }
inline void findTreasureNext() { serverSocket().send(MessageType::COPY_FINDTREASURE_ENTER); }
inline void findTreasureSaoDang() { sendPaid(MessageType::COPY_FINDTREASURE_SAODAND); }
}  // namespace CommonMessageAdder
