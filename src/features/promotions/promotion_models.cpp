/*
 * Keeps what the server reported about the two promotions and tells the pages about it. The update
 * methods first store the new values and then dispatch an event, so listeners can read the model
 * at once. Clearing sends no event.
 */
#include "features/promotions/promotion_models.h"

#include <cmath>

#include "core/events/promotions.h"
#include "data/static/activities/operate_template.h"
#include "engine/base/log.h"

Model<CombinedActiveInfo> models::combinedActiveInfo;
Model<OperateInfo> models::operateInfo;

void CombinedActiveInfo::infoReturn(const CombinedActiveRecord& record) {
  static_cast<CombinedActiveRecord&>(*this) = record;
  dispatch(GlobalEventType::combined_Active_Info);
}

void CombinedActiveInfo::pickReturn(int slotNumber) { dispatch(GlobalEventType::zhuanpan_XunBao_pick, slotNumber); }

// A guild's award can be claimed while clubSign differs from clubAward: with award 2, sign 0
// allows it and sign 2 does not.
bool CombinedActiveInfo::canClaim(int kind) const {
  if (kind == rebate) return recharge >= GOLD_PER_REBATE;
  if (kind == guildRanking) return clubAward >= 1 && clubAward <= GUILD_TIERS && clubSign != clubAward;
  return kind == mergeGift && mergeAward == 0;
}

void OperateInfo::updatePercent(int count) {
  // The score of the last stage is the goal that counts as 100 percent.
  auto* last = allTemplates::newYearTemplateList->getAwardByIndex(NewYearTemplateInfo::STAGES);
  handedInCount = count;
  bool hasGoal = last && last->score > 0;
  // Cuts instead of rounding: 2 gifts of 3 give floor(6666.67) / 100 = 66.66. Without a goal above
  // 0 the division is skipped and the result is 0.
  percent = hasGoal ? std::floor(count * 10000.0 / last->score) / 100 : 0;
  dispatch(GlobalEventType::newYearGiven);
}

void OperateInfo::updateAwardList(const NewYearWishInfo& board) {
  if (board.offered.empty()) logLine("服务端返回许愿物品列表长度为0");
  awardList.clear();
  // If two prizes share a position, the later one replaces the earlier.
  for (auto& prize : board.offered) awardList[prize.position] = prize;
  wishList = board.wished;
  dispatch(GlobalEventType::newYearWish);
}

void OperateInfo::clearAllData() {
  // An empty value means that no count is known, which differs from a count of 0.
  handedInCount.reset();
  unconfirmedGifts = 0;
  percent = 0;
  awardList.clear();
  wishList.clear();
}
