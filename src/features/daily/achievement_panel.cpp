/*
 * Shows the achievement rows and the title tiers, and redraws both whenever
 * activity_achievement_info arrives. Rows are kept by achievement type and updated in place,
 * whereas the tiers are thrown away and built again. A row stores just its type: what it shows and
 * what its button does come from currentAchievementStep(), which is asked anew at each update and
 * each tap.
 */
#include "features/daily/achievement_panel.h"

#include <algorithm>

#include "core/events/daily.h"
#include "core/texts.h"
#include "core/triggers.h"
#include "core/words.h"
#include "data/model/activities/activity_info.h"
#include "data/model/goods/rewards.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/activities/activity_template.h"
#include "data/static/hero/title_template.h"
#include "engine/base/text.h"
#include "engine/scene/scroll.h"
#include "features/daily/achievement_rules.h"
#include "protocol/daily.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/people/title_item_view.h"
#include "ui/kit/rewards/claim.h"

namespace {

class ActivityAchievementItem : public View {
 public:
  explicit ActivityAchievementItem(int type) : View("activityAchivementItem"), type_(type) {
    set("rewardCaption", texts("ActivityAchievementItem.text4"));
    onTap("claimBtn", [this] { claimOrOpenSource(); }, Click::Silent);
    update();
  }

  // Needs a type that has at least one step, because the step is read without a null check. Once
  // the steps are all claimed, the last one stays on display.
  void update() {
    auto [step, state] = currentAchievementStep(type_);
    set("nameLabel", step->achievementName);
    set("contentLabel", step->contentDes);
    Rewards rewards = step->awardList;
    // Only the first reward of a step has a place in the row.
    if (!rewards.empty()) {
      showReward(*this, "rewardCell", {rewards.front().templateId});
      set("countLabel", "x", rewards.front().count);
    }
    showButton(state);
  }

 private:
  // Caption and button style are chosen separately, each from a default that later lines replace.
  // An open step gets the caption that leads to its source, a claimable one the claim caption, and
  // a finished one the done caption with Claim::notYet.
  void showButton(AchievementStep::State state) {
    std::string_view captionKey = Word::claim;
    if (state == AchievementStep::finished) captionKey = Word::done;
    if (state == AchievementStep::open) captionKey = "ActivityAchievementItem.text3";
    set("claimBtn", texts(captionKey));
    Claim claim = Claim::leads;
    if (state == AchievementStep::finished) claim = Claim::notYet;
    if (state == AchievementStep::claimable) claim = Claim::ready;
    showClaim(*this, "claimBtn", "", claim);
  }

  // Asks for the state again instead of keeping the one last drawn, so a tap acts on the current
  // data. A finished step does nothing.
  void claimOrOpenSource() const {
    auto [step, state] = currentAchievementStep(type_);
    if (state == AchievementStep::claimable) CommonMessageAdder::sendAchievementFetch(*step);
    else if (state == AchievementStep::open) triggers().handlerList(step->depoly);
  }

  int type_;
};

class ActivityAchievementTitle : public View {
 public:
  // The title depends on the player's career, and without a template for it the view stays empty.
  // With 120 points and a condition of 200, the label reads "120/200" in vermilion; from 200
  // points on it is gold, and after the claim it shows the claimed text in leaf green.
  explicit ActivityAchievementTitle(const ActivityAchievementTemplateInfo& step) : View("activityAchivementTitleItem") {
    int titleId = step.titleIdFor(selfInfo().career), points = models::activityInfo->achievementCount;
    if (!allTemplates::titleTemplateList->getTemplate(titleId)) return;
    put<TitleItemView>("titlePlace").setTitleId(titleId);
    bool isReached = points >= step.condition;
    bool isClaimed = isReached && isAchievementClaimed(step);
    set("countLabel", isClaimed ? texts(Word::claimed) : formatText("%s/%s", points, step.condition));
    Colour colour = isReached ? palette::brightGold : palette::brightVermilion;
    if (isClaimed) colour = palette::brightLeaf;
    showColour("countLabel", colour);
  }
};

}  // namespace

ActivityAchievementPanel::ActivityAchievementPanel()
    : View("activityAchivementPanel"),
      rows_(at<ListView>("achievementList"), [](int64_t type) { return make<ActivityAchievementItem>(static_cast<int>(type)); }) {
  models::activityInfo->addEventListener(GlobalEventType::activity_achievement_info, &ActivityAchievementPanel::infoUpdate, this);
  infoUpdate();
}

// Rows that already exist are updated here. Those missing are created by rows_.show() and draw
// themselves in their constructor, so they need no update.
void ActivityAchievementPanel::infoUpdate() {
  std::vector<int64_t> types;
  for (int type : allTemplates::activityAchievementTemplateList->getTypes()) {
    types.push_back(type);
    if (auto* row = rows_.find<ActivityAchievementItem>(type)) row->update();
  }
  // Moves claimable achievements to the top while both groups keep their order: of types 1, 2, 3,
  // 4 with only 3 claimable, the result is 3, 1, 2, 4.
  std::ranges::stable_partition(
      types, [](int64_t type) { return currentAchievementStep(static_cast<int>(type)).state == AchievementStep::claimable; });
  rows_.show(std::move(types));
  showTitles();
}

// Shows the first four steps of the total points type, or fewer if the table is shorter. Each
// place is cleared before a new tier goes in, as the one from the previous update would otherwise
// remain beneath it.
void ActivityAchievementPanel::showTitles() {
  constexpr size_t TITLE_COUNT = 4;
  auto steps = allTemplates::activityAchievementTemplateList->getInfoByType(ActivityAchievementTemplateInfo::TOTAL_POINTS_TYPE);
  for (size_t i = 0; i < std::min(TITLE_COUNT, steps.size()); ++i) {
    std::string widgetName = formatText("tierLayer%s", i + 1);
    clearArea(at<Widget>(widgetName));
    put<ActivityAchievementTitle>(widgetName, *steps[i]);
  }
}
