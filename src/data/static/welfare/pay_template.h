#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// What the player can buy for money.
struct PayTemplateInfo {
  static constexpr int HIDDEN_CARD = 2;  // a month card that has a place of its own

  int id = 0;
  int type = 0;
  int money = 0;  // the price, in whole units
  int yuanbao = 0, gift_yuanbao = 0;
  int first_yuanbao = 0;  // on top when it is bought for the first time
  int sort = 0;           // place in the list
  std::string pic;
  int monthCardType = 0;  // 0 = no month card
  std::string name;
  std::vector<std::string> describe;  // of the gift; the second one for the first time
  int returnNum = 0;                  // above 0: marked while gold is given back
  std::string productId;              // in the store
  int sdkId = 0;                      // the channel that it is for; 0 = all that have none of their own

  void fields(auto& io) {
    io.int32(id)
        .byte(type)
        .int32(money)
        .int32(yuanbao)
        .int32(gift_yuanbao)
        .int32(first_yuanbao)
        .int32(sort)
        .text(pic)
        .byte(monthCardType)
        .text(name);
    column::pieces(io, describe, '#');
    io.int32(returnNum).text(productId).int16(sdkId);
  }
};

class PayTemplateList : public TemplateList<PayTemplateInfo, &PayTemplateInfo::id> {
 public:
  std::vector<const PayTemplateInfo*> getPayList() const;  // for the channel of this login, in order
  const PayTemplateInfo* getTemplate(int64_t id) const;    // of these
};

namespace allTemplates {
extern Table<PayTemplateList> payTemplateList;
}
