/*
 * Matches each amount in the server's message to an offer by its price and remembers that offer's
 * id; amounts without a match are skipped.
 */
#include "features/recharge/pay_item_list.h"

#include "data/static/welfare/pay_template.h"
#include "protocol/system.h"

Model<PayItemList> models::payItemList;

void PayItemList::apply(const PayInfo& message) {
  auto list = allTemplates::payTemplateList->getPayList();
  for (int amount : message.amounts)
    if (auto* pay = firstWith(list, amount, [](auto* each) { return int64_t{each->money} * PayInfo::AMOUNT_PER_MONEY_UNIT; }))
      bought_.insert(pay->id);
}
