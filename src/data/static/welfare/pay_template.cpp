/*
 * Selects the purchase offers for the app's distribution channel and looks up single offers among
 * just those.
 */
#include "data/static/welfare/pay_template.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/static/table/define_table.h"

Table<PayTemplateList> allTemplates::payTemplateList{67, "pay"};

std::vector<const PayTemplateInfo*> PayTemplateList::getPayList() const {
  using ByPosition = std::map<int, const PayTemplateInfo*>;  // if two rows have the same position, the later one counts
  // The keys of these maps put the offers in order.
  ByPosition common, ofAgent;
  for (auto& pay : getTemplates()) {
    if (pay.sdkId == 0) common[pay.sort] = &pay;
    else if (pay.sdkId == globalData.agentId) ofAgent[pay.sort] = &pay;
  }
  std::vector<const PayTemplateInfo*> list;
  // A single row of the channel's own replaces the whole common list; the two are not merged.
  for (auto& [position, pay] : ofAgent.empty() ? common : ofAgent) list.push_back(pay);
  return list;
}

const PayTemplateInfo* PayTemplateList::getTemplate(int64_t id) const { return firstWith(getPayList(), id, &PayTemplateInfo::id); }
