/*
 * Shows the chests for today's points together with one category at a time, which is either a list
 * of activities or the achievement panel. Rows are built in showCategory() alone, which also
 * records the category and the day they belong to. refreshOnNewDay() uses both to decide whether
 * to build them again, while awardUpdate() redraws the chests and the bar independently of the
 * category.
 */
#include "features/daily/activity_panel.h"

#include <algorithm>

#include "core/events/daily.h"
#include "core/events/global.h"
#include "core/texts.h"
#include "data/model/activities/activity_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/model/server_clock.h"
#include "data/static/activities/activity_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/effect_template.h"
#include "engine/base/find.h"
#include "engine/base/text.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "features/daily/achievement_panel.h"
#include "features/daily/activity_item.h"
#include "protocol/daily.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/window_pages.h"

namespace {

// The chests' items have consecutive ids, so chest 1 shows 103016 and chest 5 shows 103020.
constexpr int FIRST_CHEST_ITEM_ID = 103016;

// The bar ends at the furthest chest that the player's points suffice for, or, with more points, halfway to the next chest.
float barPercent(int points) {
  // Takes the first chest's points as the distance between chests, so the thresholds have to be
  // its multiples, and points serve directly as percent. If that distance were 20, 40 points would
  // give 40, while 47 would give 47 - 7 + 10 = 50.
  constexpr int POINTS_PER_CHEST = ActivityInfo::AWARD_POINTS.front();
  if (points < POINTS_PER_CHEST) return 0;
  int pointsPastChest = points % POINTS_PER_CHEST;
  return static_cast<float>(std::min(100, points - pointsPastChest + (pointsPastChest ? POINTS_PER_CHEST / 2 : 0)));
}

}  // namespace

ActivityPanel::ActivityPanel()
    : BasePanel("activityPanel"),
      categories_(put<TabGroup>("categories", TabGroup::Column)),
      rows_(at<ListView>("activityList"),
            [](int64_t id) { return make<ActivityItem>(*allTemplates::activityTemplateList->getTemplate(id)); }) {
  for (int i = 1; i <= 4; ++i) set(formatText("headLabel%s", i), texts(formatText("ActivityPanel.text%s", i)));
  for (auto [chest, points] : numbered(ActivityInfo::AWARD_POINTS)) {
    set(formatText("chestLabel%s", chest), points);
    // One tap serves two purposes: it claims a chest that can be taken and otherwise shows what is
    // inside. Both values are captured by copy because the loop variables are gone by the time of
    // the tap.
    onTap(formatText("chest%s", chest), [points, itemId = FIRST_CHEST_ITEM_ID + chest - 1] {
      if (models::activityInfo->canTakeAward(points)) CommonMessageAdder::sendAccept(points);
      else showGoodsTip(itemId);
    });
  }
  // A caption's position, counted from 1, is the category number passed to showCategory(), so the
  // order has to agree with DailyPage and with the types of the activity templates.
  categories_.setData(
      {texts("ActivityPanel.text7"), texts("ActivityPanel.text6"), texts("ActivityPanel.text5"), texts("ActivityPanel.text8"),
       texts("ActivityPanel.text9")},
      [this](int category) { showCategory(category); }, DailyPage::quests);
  addRedDot(categories_.button(DailyPage::achievements), {PopType::achievement});
  models::activityInfo->addEventListener(GlobalEventType::activity_award, &ActivityPanel::awardUpdate, this);
  models::activityInfo->addEventListener(GlobalEventType::activity_info, &ActivityPanel::refreshOnNewDay, this);
  bus().addEventListener(GlobalEventType::global_systemHour, &ActivityPanel::refreshOnNewDay, this);
  awardUpdate();
}

void ActivityPanel::jumpToTab(int category) {
  if (category >= 1 && category <= DailyPage::achievements) categories_.setIndex(category);
}

// Rebuilds the rows on a new day; otherwise, completed activities would stay marked. Two events call this, because the new counts may
// arrive before or after the client's midnight.
void ActivityPanel::refreshOnNewDay() {
  // shownDay_ changes only when rows are built. If midnight comes before the new counts, no row
  // has reopened yet and the day stays old, so the next activity_info event runs the check again
  // and finds the stale rows.
  if (shownDay_ == serverMidnight()) return;
  auto isStale = [this](int64_t id) {
    auto* row = rows_.find<ActivityItem>(id);
    return row && row->hasReopened();
  };
  if (std::ranges::any_of(rows_.ids(), isStale)) showCategory(category_);
}

void ActivityPanel::showCategory(int category) {
  category_ = category;
  shownDay_ = serverMidnight();
  // The list is emptied first so that rows are made anew. A row reused under the same id would
  // keep its completed mark.
  rows_.show({});
  clearArea(at<Widget>("achievementLayer"));
  show("activities", category != DailyPage::achievements);
  if (category == DailyPage::achievements) {
    put<ActivityAchievementPanel>("achievementLayer");
    return;
  }
  auto activities = allTemplates::activityTemplateList->getInfoByType(category);
  // Completed activities sink to the end, and within both groups the template order is kept.
  std::ranges::stable_partition(activities, [](auto* row) { return !ActivityItem::isComplete(*row); });
  std::vector<int64_t> ids;
  // Activities above the player's level are left out, so the empty label can appear even for a
  // category that has templates.
  for (auto* row : activities)
    if (row->level <= selfInfo().level) ids.push_back(row->templateId);
  show("emptyLabel", ids.empty());
  rows_.show(std::move(ids));
  at<ListView>("activityList").scrollToPercent(0, 0);
}

// A claimed chest is grey with a mark, one that can be taken glows, and any other is plain. Chests
// count from 1 and chestGlows_ from 0, hence the subtraction; the slot keeps hold of the running
// effect so that a later call can switch it off.
void ActivityPanel::awardUpdate() {
  auto& info = *models::activityInfo;
  for (auto [number, points] : numbered(ActivityInfo::AWARD_POINTS)) {
    std::string chest = formatText("chest%s", number);
    bool isClaimed = info.awardList.contains(points);
    showGrey(chest, isClaimed);
    show(formatText("claimed%s", number), isClaimed);
    switchEffect(chestGlows_[number - 1], info.canTakeAward(points), at<Sprite>(chest), EffectTemplateList::chestRing);
  }
  set("pointsNumber", info.activity);
  showPercent("pointsBar", barPercent(info.activity));
}
