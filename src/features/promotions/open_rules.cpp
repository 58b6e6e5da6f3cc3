/*
 * Works out which rewards of the promotions a player can claim or exchange, from the tables of the
 * activities and the player's present state. claimableCount() picks the rule for a kind of page
 * and applies a test such as isStageReached() to its rows, together with how often each was
 * claimed. Nothing is stored here, so each call works on what the models hold at that moment.
 */
#include "features/promotions/open_rules.h"

#include <algorithm>

#include "data/model/activities/open_info.h"
#include "data/model/companions/companions.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/recharge_gifts.h"
#include "data/static/activities/open_pages.h"
#include "data/static/activities/operate_template.h"
#include "data/static/goods/category_type.h"
#include "engine/base/find.h"
#include "features/promotions/goods_exchange_list.h"
#include "protocol/promotions.h"

// The player's totals run on across activities, so `sign` is subtracted as the starting point:
// with payValue 500 and sign 300, 200 gold counts. Without a progress entry the two kinds differ:
// spending counts the whole total, while buying counts 0.
int64_t countedGold(const OpenTemplateInfo& row) {
  auto* progress = models::openInfo->getSelfInfoById(row.id);
  auto& money = selfInfo().moneyInfo;
  if (row.showType == OpenPageType::spending) return int64_t{money.payValue} - (progress ? progress->sign : 0);
  return progress ? int64_t{money.chargeValue} - progress->sign : 0;
}

int64_t claimableGiftCount(const OpenTemplateInfo& row) { return row.claimsEarned(countedGold(row)) - models::openInfo->timesClaimed(row); }

bool isStageReached(const OpenTemplateInfo& row) {
  auto* pages = companionPages(&CompanionPages::stages, row.showType);
  return pages && models::companions->of(pages->kind).stage >= row.condition();
}

// `tier` picks the VIP level and must lie between 1 and the size of GOAL_VIP_LEVELS. A kind that
// has no entry in stageList counts as not reached.
bool isGoalReached(const OpenTemplateInfo& row, int tier) {
  auto* playerCount = findIn(models::openInfo->stageList, row.type);
  return playerCount && *playerCount >= row.condition(1) && selfInfo().vipLevel >= OpenPageType::GOAL_VIP_LEVELS[tier - 1];
}

bool isTitleEarned(const OpenTemplateInfo& row) { return selfInfo().vipLevel >= row.condition(0) && selfInfo().combat >= row.condition(1); }

bool canAfford(const ExchangeTemplateInfo& recipe) {
  // all_of() is true for an empty list, so a recipe without materials has to be ruled out first.
  return !recipe.materialIds.empty() && std::ranges::all_of(recipe.materialIds, [](auto& material) {
    int id = material.goodsTemplateId;
    // Copper is money and not an item in the bag, so its amount comes from the purse.
    int64_t owned = id == CategoryType::copperItem ? selfInfo().moneyInfo.copper : models::goodsInfoList->getGoodsCount(id);
    return owned >= material.count;
  });
}

// Lists each kind once, in the order of the table, although several rows share a kind. Duplicates
// would make requestStageGoals() ask for the same kind again.
std::vector<int> stageGoalKinds() {
  std::vector<int> kinds;
  for (auto* row : models::openInfo->getInfoByShowType(OpenPageType::stageGoals))
    if (!contains(kinds, row->type)) kinds.push_back(row->type);
  return kinds;
}

void requestStageGoals() {
  for (int kind : stageGoalKinds()) CommonMessageAdder::sendGetStage(kind);
}

// Counts only the goals of the first kind that has any.
static int claimableGoalCount() {
  for (int kind : stageGoalKinds()) {
    auto rows = models::openInfo->getInfoByType(kind);
    int count = 0;
    // Only ever shortens the list. Each row's place becomes its tier, and a tier beyond
    // GOAL_VIP_LEVELS would read past its end in isGoalReached().
    rows.resize(std::min(rows.size(), OpenPageType::GOAL_VIP_LEVELS.size()));
    for (auto [tier, row] : numbered(rows))
      if (models::openInfo->timesClaimed(*row) < row->count && isGoalReached(*row, tier)) ++count;
    if (count > 0) return count;
  }
  return 0;
}

static bool canClaimGrowthStep() {
  // Until the list of taken steps is there, no step counts as claimable.
  auto& taken = models::rechargeGifts->hasGrowUpProjectList;
  return taken && std::ranges::any_of(allTemplates::growUpProjectTemplateList->getTemplates(),
                                      [&](auto& step) { return !taken->contains(step.growUpId) && step.condition <= selfInfo().level; });
}

static bool canExchangeAny(const ExchangeTemplateList::Rows& recipes) {
  return std::ranges::any_of(recipes,
                             [](auto* recipe) { return !models::goodsExchangeList->hasItemData(recipe->id) && canAfford(*recipe); });
}

// For exchange, titles and the growth plan the result is just 0 or 1, and for the other kinds it
// is a real count. Treat it as "is there anything" unless the kind is known.
int claimableCount(int showType) {
  constexpr int TITLE_ROW_TYPE = 60;
  auto& info = *models::openInfo;
  auto count = [](const OpenInfo::Rows& rows, auto isClaimable) { return static_cast<int>(std::ranges::count_if(rows, isClaimable)); };
  switch (showType) {
    case OpenPageType::recharge:
    case OpenPageType::spending: return count(info.getInfoByShowType(showType), [](auto* row) { return claimableGiftCount(*row) > 0; });
    case OpenPageType::stageGoals: return claimableGoalCount();
    case OpenPageType::exchange: return canExchangeAny(allTemplates::exchangeTemplateList->getCanExchangeTemp(1, serverTime()));
    case OpenPageType::prestigeTitle:
      return count(info.getInfoByType(TITLE_ROW_TYPE), [&](auto* row) { return info.timesClaimed(*row) == 0 && isTitleEarned(*row); }) > 0;
    case OpenPageType::growthPlan: return canClaimGrowthStep();
    default:
      // Kinds without companion pages end up here too and give 0, because isStageReached() is
      // false for them.
      return count(info.getInfoByShowType(showType), [&](auto* row) { return info.timesClaimed(*row) == 0 && isStageReached(*row); });
  }
}

bool canExchangeOperatorOffer() { return canExchangeAny(allTemplates::exchangeTemplateList->getOperateActiveLise(1, serverTime())); }
