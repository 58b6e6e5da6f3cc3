/*
 * Turns the reminders that are due into a list of rows to tap. A constant table links each
 * reminder to its text and to a page, an event or both; the constructor picks the due rows and
 * gives the list items pointers to them. A tap closes the list, dismisses the reminder and then
 * opens its target. The selection is made once, when the list opens.
 */
#include "hud/reminders/warm_tips_view.h"

#include "core/events/bonds.h"
#include "core/events/home.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/red_dots.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"

namespace {

using namespace GlobalEventType;
using namespace PanelTab;

// A row needs a page or an event, because openReminder() falls back on the event when there is no
// page.
struct ReminderRow {
  Reminder reminder;
  // Serves only to name the widget, as in "reminder7" for the forge, and is independent of the
  // position in the table.
  int id;
  const char* textKey;
  std::optional<WindowPage> page;  // nullopt: only the event opens the window
  // The number 0 means that there is no event.
  BusEvent<> event{0};
};

// The due rows are collected in this order.
constexpr ReminderRow REMINDERS[] = {
    {Reminder::skill, 1, "WarmTipsView.text1", skill},
    {Reminder::petOrMount, 2, "WarmTipsView.text2", rider},
    {Reminder::otherCompanion, 4, "WarmTipsView.text3", wing},
    {Reminder::forge, 7, "WarmTipsView.text4", furnaceStrength},
    {Reminder::lingmai, 9, "WarmTipsView.text5", lingmai},
    {Reminder::activity, 11, "WarmTipsView.text7", PanelTab::activity},
    {Reminder::sign, 12, "WarmTipsView.text8", welfare},
    {Reminder::lyGift, 13, "WarmTipsView.text9", CopyPage::purgatory},
    {Reminder::fabao, 15, "WarmTipsView.text10", fabao},
    {Reminder::riderTalent, 16, "WarmTipsView.text11", riderTalent},
    {Reminder::achievement, 17, "WarmTipsView.text12", DailyPage::achievements},
    {Reminder::petTalent, 18, "WarmTipsView.text13", petTanlent},
    {Reminder::taoYuan, 19, "WarmTipsView.text15", {}, showTaoYuanPanel},
    {Reminder::oath, 20, "WarmTipsView.text16", oath},
    {Reminder::lirevan, 21, "WarmTipsView.text17", lirevan},
    {Reminder::taoYuanCopy, 22, "WarmTipsView.text18", oath, showTaoYuanPanel},
    {Reminder::wakeUp, 23, "WarmTipsView.text19", property},
    {Reminder::homeUp, 24, "WarmTipsView.text20", home},
    {Reminder::luckTree, 25, "WarmTipsView.text21", home},
    {Reminder::wishPool, 26, "WarmTipsView.text22", home},
    {Reminder::waterTree, 27, "WarmTipsView.text23", home},
    {Reminder::factoryExchange, 28, "WarmTipsView.text24", home, farm_openFactoryExchangePanel},
    {Reminder::farm, 29, "WarmTipsView.text25", home, farm_openFarmPanel},
    {Reminder::peishi, 30, "WarmTipsView.text26", {}, scene_showPeiShiPanel},
    {Reminder::tieJiang, 31, "WarmTipsView.text27", home, openTieJiangPanel},
    {Reminder::wingRune, 32, "WarmTipsView.text28", wingTalent},
    {Reminder::child, 33, "WarmTipsView.text29", child},
    {Reminder::childSkillFree, 34, "WarmTipsView.text30", child},
};

// Three cases: skill opens just its page, taoYuan has no page and opens through its event, and
// farm opens the home page first and then sends the event for its panel.
void openReminder(const ReminderRow& row) {
  redDots().dismiss(row.reminder);
  if (!row.page) return modules().open(row.event);
  openPage(*row.page);
  if (row.event.number) bus().dispatch(row.event);
}

class WarmTipsItem : public View {
 public:
  WarmTipsItem(const ReminderRow* row, PopUp* list) : View("WarmTipsItem") {
    name("reminder" + std::to_string(row->id));
    set("title_label", texts(row->textKey));
    onTap(
        "bg",
        [row, list] {
          list->dispose();
          // The row lies in the constant table, so the pointer still holds after the list has
          // closed.
          openReminder(*row);
        },
        Click::Silent);
  }
};

}  // namespace

WarmTipsView::WarmTipsView() : PopUp("WarmTipsView") {
  set("LabelBMFont_8508_Copy0", texts("WarmTipsView.text14"));
  std::vector<const ReminderRow*> due;
  for (const ReminderRow& row : REMINDERS)
    if (redDots().isReminding(row.reminder)) due.push_back(&row);
  fillList<WarmTipsItem>("list_panel", due, this);
}
