#include "data/static/companions/lingshi_template.h"

#include "data/model/goods/goods_info.h"
#include "data/static/table/define_table.h"

Table<ChildLingshiUpdateTemplateList> allTemplates::childLingshiUpdateTemplateList{141, "childLingshiUpdate"};

std::optional<PropertyInfo> ChildLingshiUpdateTemplateList::getPropertyByGoodsInfo(const GoodsInfo& stone) const {
  auto* row = getTemplate(stone.stage, stone.strengthLevel, stone.strengthTimes);
  if (!row || row->atrrList.empty()) return {};
  return row->atrrList[0];
}
