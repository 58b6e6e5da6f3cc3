/*
 * Fills the row of one activity and keeps it current through two events of the activity model, one
 * for the counts and one for doubled rewards. The model holds the times left, so the row derives
 * the times done from them. A completed activity is remembered in isMarkedComplete_, and
 * hasReopened() compares that with newer counts to tell ActivityPanel that the row is out of date.
 */
#include "features/daily/activity_item.h"

#include "core/events/daily.h"
#include "core/texts.h"
#include "core/triggers.h"
#include "data/model/activities/activity_info.h"
#include "engine/base/find.h"
#include "features/daily/quick_finish.h"

namespace {

struct DoubleMark {
  int type, templateId;
  DoubleWelfare::Reward reward;
  const char* picture;
};

// An activity is found by type and templateId together, and one without an entry here never
// touches its double mark.
constexpr DoubleMark DOUBLE_MARKS[] = {{4, 22, DoubleWelfare::treasureDigExp, "outPic/ui_doubleExp.png"},
                                       {4, 23, DoubleWelfare::butterflyExp, "outPic/ui_doubleExp.png"},
                                       {4, 16, DoubleWelfare::honour, "outPic/ui_doubleHor.png"},
                                       {1, 21, DoubleWelfare::fortune, "outPic/ui_doubleFortune.png"},
                                       {3, 28, DoubleWelfare::expPurchase, "outPic/ui_doubleExp.png"}};

}  // namespace

// Keeps a reference to the template, which therefore has to outlive the row.
ActivityItem::ActivityItem(const ActivityTemplateInfo& info) : View("activityItem"), info_(info) {
  bool hasQuickFinish = canBeFinishedQuickly(info.templateId);
  set("nameLabel", info.name);
  set("pointsLabel", info.activity);
  set("goBtn", texts(hasQuickFinish ? "ActivityItem.text8" : "ActivityAchievementItem.text3"));
  if (hasQuickFinish) showFrame("goBtn", "btn/ui_tabBtn1_4.png");
  // Without a quick finish or a target to open, a tap would lead nowhere, so the button is hidden.
  show("goBtn", hasQuickFinish || !info.depoly.empty());
  onTap("goBtn", [this] { openActivity(); });
  models::activityInfo->addEventListener(GlobalEventType::activity_info, &ActivityItem::updateInfo, this);
  models::activityInfo->addEventListener(GlobalEventType::doubleWelfareShow, &ActivityItem::showUpdate, this);
  // The events report later changes only, so the first state is drawn by hand.
  updateInfo();
  showUpdate();
}

// An activity without an entry in infoList counts as not complete; only an explicit zero does.
bool ActivityItem::isComplete(const ActivityTemplateInfo& info) {
  auto* timesLeft = findIn(models::activityInfo->infoList, info.templateId);
  return timesLeft && *timesLeft == 0;
}

// Never removes the mark of a completed activity, because ActivityPanel makes new rows on a new day.
void ActivityItem::updateInfo() {
  // With a count of 5 and 2 times left, the label reads "3/5". Without an entry it reads "0/5".
  auto* timesLeft = findIn(models::activityInfo->infoList, info_.templateId);
  set("countLabel", timesLeft ? int64_t{info_.count} - *timesLeft : 0, "/", info_.count);
  if (!isComplete(info_)) return;
  isMarkedComplete_ = true;
  for (auto label : {"nameLabel", "countLabel", "pointsLabel"}) showColour(label, palette::jade);
  show("goBtn", false);
  show("completeMark", true);
}

void ActivityItem::showUpdate() {
  for (auto& mark : DOUBLE_MARKS) {
    if (mark.type != info_.type || mark.templateId != info_.templateId) continue;
    showArt("doubleImg", mark.picture);
    show("doubleMark", models::activityInfo->isDoubled(mark.reward));
  }
}

// The quick finish takes precedence, even if the activity also has a target to open.
void ActivityItem::openActivity() {
  if (canBeFinishedQuickly(info_.templateId)) askToFinishQuickly(*this, info_.templateId);
  else triggers().handlerList(info_.depoly);
}
