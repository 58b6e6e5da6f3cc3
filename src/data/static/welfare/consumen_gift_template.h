#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A gift for buying, or spending, a certain amount of gold.
struct ConsumenGiftTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  enum Type : int { charge = 1, spending = 2 };
  Type type{};
  int id = 0;
  int consumen = 0;  // amount of gold that earns the gift
  std::vector<CareerReward> itemList;

  void fields(auto& io) {
    io.byte(type).byte(id).int32(consumen);
    column::rewards(io, itemList);
  }
};

class ConsumenGiftTemplateList
    : public TemplateGrid<ConsumenGiftTemplateInfo, &ConsumenGiftTemplateInfo::type, &ConsumenGiftTemplateInfo::id> {};

namespace allTemplates {
extern Table<ConsumenGiftTemplateList> consumenGiftTemplateList;
}
