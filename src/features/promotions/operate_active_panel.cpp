/*
 * Builds a window with tabs from the operators' table of events. The constructor adds a tab for
 * each row whose kind is running and then selects the first one. getPanel() supplies the page for
 * a kind, and showHeader() sets the time left and the button for the rules.
 */
#include "features/promotions/operate_active_panel.h"

#include "core/events/promotions.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/red_dots.h"
#include "data/model/server_clock.h"
#include "features/promotions/exchange_page.h"
#include "features/promotions/new_year_pages.h"
#include "features/promotions/plain_page.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/tips/tips_manager.h"

// The first row of a kind sets the period for the whole kind. `kind` must occur in the table,
// since the result is dereferenced unchecked.
static const OperateActiveTemplateInfo& firstRowOfKind(int kind) { return *allTemplates::operateActiveTemplateList->getTemplate(kind); }

OperateActivePanel::OperateActivePanel() : ActivityWindow("OpenPanel.text24") {
  if (!allTemplates::operateActiveTemplateList->isCanShow(serverCalendar())) {
    // With nothing to show, the window stays without tabs and leaves it to the listeners of this
    // event to react.
    bus().dispatch(GlobalEventType::checkOperate);
    return;
  }
  for (auto& row : allTemplates::operateActiveTemplateList->getTemplates()) {
    if (!firstRowOfKind(row.type).periodOnServer().runs(serverCalendar())) continue;
    // Must be filled in step with addTab(), because the tap on "contentBtn" uses the index of the
    // tab to find its row.
    runningRows_.push_back(&row);
    auto& tab = addTab(row.type, row.name);
    if (row.type == OperateActiveTemplateInfo::exchange) addRedDot(tab, {PopType::operate});
  }
  showTitle("outPic/operate_Active.png");
  onTap("contentBtn", [this] { globalManager.tipsManager->showString(runningRows_[currentIndex()]->conditionList); }, Click::Silent);
  // Comes last, because a tab can be selected only once it has been added.
  setIndex(0);
}

Ref<OpenPage> OperateActivePanel::getPanel(int kind) {
  switch (kind) {
    case OperateActiveTemplateInfo::exchange: return make<OpenView7>(OpenView7::ofOperators);
    case OperateActiveTemplateInfo::newYearGifts: return make<NewSpringOne>();
    case OperateActiveTemplateInfo::newYearWishes: return make<NewSpringTwo>();
    default: return make<BaseOperateActiveView>(firstRowOfKind(kind));
  }
}

void OperateActivePanel::showHeader(int kind) {
  show("contentBtn", kind == OperateActiveTemplateInfo::exchange);
  auto period = firstRowOfKind(kind).periodOnServer();
  if (period.runs(serverCalendar()) && period.isEndless()) set("timeLabel", texts(Word::permanent));
  else showTimeLeft(period.secondsLeft(serverCalendar()), Word::eventOver);
}
