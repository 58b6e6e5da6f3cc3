/*
 * Sums the stack sizes of the bag's goods whose template row passes a test. The public functions
 * differ only in the test they hand to one shared loop. Nothing is cached: each call walks the
 * whole goods list again, and goods without a template row are skipped.
 */
#include "guide/red_dots/bag_tally.h"

#include "data/model/goods/goods_info_list.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/goods/goods_template.h"

namespace BagTally {
namespace {

constexpr CategoryType::Category COMPANION_BOOK{298};

template <class Test>
int64_t tally(Test counts) {
  int64_t sum = 0;
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList())
    if (auto* row = goods->getTemplate(); row && counts(*row) && !goods->outOfDate()) sum += goods->count;
  return sum;
}

}  // namespace

int64_t ofCategory(CategoryType::Category categoryId) {
  return tally([=](auto& row) { return row.categoryId == categoryId; });
}

int64_t ofTemplate(int templateId) {
  return tally([=](auto& row) { return row.templateId == templateId; });
}

int64_t stageUpItems(CategoryType::Category categoryId, int stage) {
  // The stage limits only items of `categoryId`. Items of the universal category count at every
  // stage, because canAdvance() is not asked for them.
  return tally([=](auto& row) {
    return row.categoryId == CompanionFacts::UNIVERSAL_ADVANCE_CATEGORY || (row.categoryId == categoryId && row.canAdvance(stage));
  });
}

int64_t skillBooks(int grade) {
  return tally([=](auto& row) {
    return (row.categoryId == COMPANION_BOOK || row.categoryId == CompanionFacts::SKILL_BOOK_CATEGORY) && row.skillBookGrade() == grade;
  });
}

}  // namespace BagTally
