/*
 * Implements the page of stage goals and the page of the prestige title. The first groups the
 * template rows of each goal kind into goals of up to three VIP tiers, asks the server how many
 * players have reached each goal, and draws its rows only when those counts arrive. The second
 * takes a single template row and compares its two conditions with the player's own values. Both
 * read past claims from models::openInfo and send a claim as the id of a template row.
 */
#include "features/promotions/goal_pages.h"

#include <algorithm>

#include "core/events/promotions.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/rewards.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/activities/open_pages.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/table/columns.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "features/promotions/open_rules.h"
#include "protocol/activities.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/people/title_item_view.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/rewards/showcase.h"

// The constructor cuts the rows into goals of this size, and fillTier() indexes its three text
// keys by tier, so a further VIP level needs a further key there.
constexpr int GOAL_TIER_COUNT = OpenPageType::GOAL_VIP_LEVELS.size();

// A row may be claimable more than once: with a count of 2 it is used up after the second claim.
static bool isUsedUp(const OpenTemplateInfo& info) { return models::openInfo->timesClaimed(info) >= info.count; }

OpenView8::OpenView8() : BaseOpenView("openView8Item", 2) {
  for (int kind : stageGoalKinds()) {
    // Skipping unknown kinds here lets fillRow() dereference the result of the same lookup without
    // a check.
    if (!companionPages(&CompanionPages::goal, kind)) {
      logLine(formatText("A stage goal of the unknown kind %s", kind));
      continue;
    }
    auto rows = models::openInfo->getInfoByType(kind);
    for (size_t i = 0; i < rows.size(); ++i) {
      // Rows 0 to 2 form one goal, rows 3 to 5 the next. The index restarts for each kind, so a
      // goal never mixes kinds, but a leftover row makes a goal with fewer tiers.
      if (i % GOAL_TIER_COUNT == 0) goals_.emplace_back();
      goals_.back().push_back(rows[i]);
    }
  }
  // Sorting within a goal puts the tier with the highest third condition at the back, where
  // getIsAccept() looks for it.
  for (auto& tiers : goals_) std::ranges::stable_sort(tiers, {}, [](auto* row) { return row->condition(2); });
  // Listening starts before the request, so the answer cannot be missed.
  models::openInfo->addEventListener(GlobalEventType::playerInfo_rechargeStage, &OpenView8::rechargeStageUpdateHandler, this);
  requestStageGoals();
}

void OpenView8::rechargeStageUpdateHandler() {
  showRows(goals_.size());
  BaseOpenView::setScroll();  // this page's own setScroll() does nothing
}

// Only the last tier is checked, and a goal with fewer than three tiers never counts as accepted.
bool OpenView8::getIsAccept(size_t index) const { return goals_[index].size() == GOAL_TIER_COUNT && isUsedUp(*goals_[index].back()); }

void OpenView8::fillRow(View& row, size_t index) {
  auto& tiers = goals_[index];
  auto& first = *tiers.front();
  // There is no count for a goal that the server has not reported. Its row then stays hidden and
  // unfilled.
  auto* playerCount = findIn(models::openInfo->stageList, first.type);
  row.show("goal", playerCount);
  if (!playerCount) return;
  int stage = static_cast<int>(first.condition(0));
  row.set("kindLabel", companionFacts(companionPages(&CompanionPages::goal, first.type)->kind).name(),
          numeral(CompanionStage::grade(stage)), texts("OpenView8Item.text7", CompanionStage::star(stage), first.condition(1)));
  row.set("progressCaption", texts("OpenView8Item.text1"));
  row.set("progressLabel", *playerCount, "/", first.condition(1));
  for (int tier = 1; tier <= GOAL_TIER_COUNT; ++tier) {
    // A goal with two tiers hides "tier3", and nothing is read past the end of the list.
    bool exists = tier <= std::ssize(tiers);
    row.show(formatText("tier%s", tier), exists);
    if (exists) fillTier(row, *tiers[tier - 1], tier);
  }
}

void OpenView8::fillTier(View& row, const OpenTemplateInfo& info, int tier) {
  constexpr const char* VIP_KEYS[] = {"OpenView8Item.text2", "OpenView8Item.text3", "OpenView8Item.text4"};
  std::string button = formatText("claimBtn%s", tier);
  auto rewards = Rewards::ofAllCareers(info.itemList);
  if (!rewards.empty()) showReward(row, formatText("cell%s", tier), rewards.front());
  row.set(formatText("vipLabel%s", tier), texts(VIP_KEYS[tier - 1]));
  row.set(button, texts(Word::claim));
  showClaim(row, button, formatText("takenMark%s", tier), claimState(isGoalReached(info, tier), isUsedUp(info)));
  auto& claim = row.at<Widget>(button);
  claim.touchable(true);  // a tap on a locked button explains why it is locked
  // The conditions are tested at the tap, not taken from the drawing, because the state may have
  // changed in between.
  row.onTap(button, [&info, &claim, tier] {
    if (!isGoalReached(info, tier) || isUsedUp(info))
      return notice().showTip(texts("OpenView8Item.text6", OpenPageType::GOAL_VIP_LEVELS[tier - 1], info.condition(1)));
    // Prevents a second request while the first is on its way. The next fillTier() makes the
    // button touchable again.
    claim.touchable(false);
    CommonMessageAdder::getOpenAward(info.id);
  });
}

OpenView11::OpenView11() : OpenPage("openView11Item") {
  auto rows = models::openInfo->getInfoByShowType(OpenPageType::prestigeTitle);
  // Without a row info_ stays null, the page stays unfilled and updateItem() returns at once.
  if (rows.empty()) return;
  info_ = rows.front();
  auto profession = CareerType::getCareerNoSex(selfInfo().career);
  for (auto& entry : info_->itemList) {
    auto* goods = allTemplates::goodsTemplateList->getTemplate(entry.templateId);
    // The gift lists an item for several careers. Only the one for the player's career, regardless
    // of sex, supplies the title.
    if (goods && CareerType::Profession{entry.career} == profession) put<TitleItemView>("titlePlace").setTitleId(goods->titleId());
  }
  showRays(at<Widget>("raysPlace"));
  set("vipNumber", info_->condition(0));
  set("combatNumber", info_->condition(1));
  set("claimBtn", texts(Word::claim));
  onTap("claimBtn", [id = info_->id] { CommonMessageAdder::getOpenAward(id); });
  updateItem();
}

// Runs at the end of the constructor, and again when OpenPanel::onProgress() reports progress on a
// row of this page.
void OpenView11::updateItem() {
  if (!info_) return;
  // Both limits are inclusive: VIP level 6 meets a condition of 6.
  bool hasVipLevel = selfInfo().vipLevel >= info_->condition(0);
  bool hasCombatPower = selfInfo().combat >= info_->condition(1);
  show("vipMet", hasVipLevel);
  show("vipNotMet", !hasVipLevel);
  show("combatMet", hasCombatPower);
  show("combatNotMet", !hasCombatPower);
  showClaim(*this, "claimBtn", "takenMark", claimState(hasVipLevel && hasCombatPower, models::openInfo->timesClaimed(*info_) > 0));
  at<Widget>("claimBtn").touchable(true);  // even if a condition is not met, because the server decides
}
