#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// What the player can buy for real money.
struct PayTemplateInfo {
  static constexpr int HIDDEN_CARD_TYPE = 2;  // a monthCardType that the payment window does not show

  int id = 0;
  int type = 0;
  int money = 0;  // price in whole units of the currency
  int yuanbao = 0, gift_yuanbao = 0;
  int first_yuanbao = 0;  // bonus for the first purchase
  int sort = 0;           // position in the list
  std::string pic;
  int monthCardType = 0;  // 0 = no month card
  std::string name;
  std::vector<std::string> describe;  // texts about the gift; the second one is for the first purchase
  int returnNum = 0;                  // above 0: the offer takes part in events that give gold back, and is marked during these
  std::string productId;              // id of the product in the app store
  int sdkId = 0;                      // distribution channel that the row is for; 0 = all channels without rows of their own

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
  std::vector<const PayTemplateInfo*> getPayList() const;  // offers for the app's distribution channel, sorted
  const PayTemplateInfo* getTemplate(int64_t id) const;    // searches only the offers of getPayList()
};

namespace allTemplates {
extern Table<PayTemplateList> payTemplateList;
}
