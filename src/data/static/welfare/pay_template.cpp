#include "data/static/welfare/pay_template.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/static/table/define_table.h"

Table<PayTemplateList> allTemplates::payTemplateList{67, "pay"};

std::vector<const PayTemplateInfo*> PayTemplateList::getPayList() const {
  std::map<int, const PayTemplateInfo*> common, own;  // by place in the list; if two rows have the same place, the later one counts
  for (auto& pay : getTemplates()) {
    if (pay.sdkId == 0) common[pay.sort] = &pay;
    else if (pay.sdkId == globalData.agentId) own[pay.sort] = &pay;
  }
  std::vector<const PayTemplateInfo*> list;
  for (auto& [place, pay] : own.empty() ? common : own) list.push_back(pay);
  return list;
}

const PayTemplateInfo* PayTemplateList::getTemplate(int64_t id) const {
  auto list = getPayList();
  auto tier = std::ranges::find(list, id, &PayTemplateInfo::id);
  return tier == list.end() ? nullptr : *tier;
}
