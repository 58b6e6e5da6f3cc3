/*
 * Works from the REALM_CHOICES table: a choice's position, counted from 1, is also its number in
 * widget names, in selectIndex_ and in the select_lingjingBtn event. updateCount() redraws the
 * attempts, the refill time and the races from spiritRealm() whenever the copy data changes, while
 * setBtnSelect() moves the selection and shows its rewards. enter() then acts on the selection: it
 * offers a purchase when no attempts are left, and otherwise enters a mission or asks for a race
 * match.
 */
#include "features/copies/spirit_realm_page.h"

#include "core/events/copies.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_template.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/windows/alert.h"

namespace {
// raceEndsAt points to the field of LingJINGInfo that holds the end of the race, so the table can
// be constant while the times change. A null pointer marks a mission, which has no closing time
// and therefore no closedText.
struct RealmChoice {
  int copyId, missionNumber;
  ServerTime LingJINGInfo::* raceEndsAt = nullptr;
  const char* closedText = nullptr;
};
constexpr RealmChoice REALM_CHOICES[] = {
    {CopyId::QIN_QI_LINGJING, 1},
    {CopyId::QIN_QI_LINGJING, 2},
    {CopyId::SHU_LINGJING, 1, &LingJINGInfo::lJShuTime, "挑战琴灵境有机会触发(跨服)"},
    {CopyId::HUA_LINGJING, 1, &LingJINGInfo::lJHuaTime, "挑战棋灵境有机会触发(跨服)"},
};
// The races have to stay together at the end of the table, because loops run from FIRST_RACE to
// LAST_CHOICE and raceTimers_ is indexed by the distance from FIRST_RACE. Another race would also
// need another timer in that array.
constexpr int FIRST_RACE = 3, LAST_CHOICE = std::size(REALM_CHOICES);

LingJINGInfo& spiritRealm() { return models::copyInfo->lingjingInfo; }
}  // namespace

SceneTryCopyLJPanel::SceneTryCopyLJPanel()
    : View("copyView7"),
      refillTimer_(at<Label>("txtTime"), CountDownLabel::WordsLeft),
      raceTimers_{CountDownLabel(at<Label>("windowLabel3")), CountDownLabel(at<Label>("windowLabel4"))} {
  showArt("background", "outPic/ui_LGbg.png");
  showPrice(*this, "priceView", {PayType::GOLD, LingJINGInfo::GOLD_PER_PURCHASE}, {.align = Align::Centre, .ink = palette::ivory});
  for (int choice = 1; choice <= LAST_CHOICE; ++choice) onTap(formatText("choice%s", choice), [this, choice] { setBtnSelect(choice); });
  onTap("enterBtn", [this] { enter(); });
  updateCount();
  setBtnSelect(1);

  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyDataUpdate, &SceneTryCopyLJPanel::updateCount, this);
  bus().addEventListener(GlobalEventType::select_lingjingBtn, &SceneTryCopyLJPanel::setBtnSelect, this);
}

// With no attempts left, the button loses its caption and the price is shown instead, which tells
// the player that a tap now leads to a purchase.
void SceneTryCopyLJPanel::updateCount() {
  int attempts = spiritRealm().count;
  set("countLabel",
      attempts > 0 ? texts("SceneTryCopyLJPanel.text1", attempts) : texts("SceneTryCopyLJPanel.buys", LingJINGInfo::ATTEMPTS_PER_PURCHASE));
  set("enterBtn", attempts > 0 ? texts("SceneTryCopyMaterialPanel.text8") : "");
  show("priceView", attempts <= 0);

  // The old countdown is stopped and its text cleared before the test, so nothing remains on
  // screen when the attempts are full or the refill time has passed.
  refillTimer_.stop();
  set("txtTime", "");
  if (int64_t seconds = secondsUntil(spiritRealm().time); attempts < LingJINGInfo::MAXCOUNT && seconds > 0)
    refillTimer_.showAndStart(seconds, [this] { set("txtTime", ""); });
  for (int choice = FIRST_RACE; choice <= LAST_CHOICE; ++choice) showRace(choice);
}

// Choice 3 reads REALM_CHOICES[2] and uses raceTimers_[0]. The lock and the time label are
// opposites, so one helper switches both, now and again when the timer runs out; the page thus
// locks a race without waiting for new data.
void SceneTryCopyLJPanel::showRace(int choice) {
  auto showWhetherOpen = [this, choice](bool isOpen) {
    show(formatText("lockCover%s", choice), !isOpen);
    show(formatText("windowLabel%s", choice), isOpen);
  };
  int64_t seconds = secondsUntil(spiritRealm().*REALM_CHOICES[choice - 1].raceEndsAt);
  showWhetherOpen(seconds > 0);
  if (seconds <= 0) return;
  set(formatText("windowLabel%s", choice), models::systemDateInfo->secondsToDateString(seconds));
  raceTimers_[choice - FIRST_RACE].start(static_cast<double>(seconds), [showWhetherOpen] { showWhetherOpen(false); });
}

// Also called by the bus event, so a number outside the table is ignored. A closed race cannot be
// newly selected and gives a tip instead, but selecting the current choice again goes through and
// redraws it.
void SceneTryCopyLJPanel::setBtnSelect(int choice) {
  auto* selected = findNth(REALM_CHOICES, choice);
  if (!selected) return;
  bool isClosed = selected->raceEndsAt && secondsUntil(spiritRealm().*selected->raceEndsAt) < 0;
  if (isClosed && choice != selectIndex_) return notice().showTip(selected->closedText);
  selectIndex_ = choice;
  for (int each = 1; each <= LAST_CHOICE; ++each) show(formatText("selectMark%s", each), each == choice);

  auto* copy = allTemplates::copyTemplateList->getTemplate(selected->copyId);
  auto* mission = copy ? copy->findMission(selected->missionNumber) : nullptr;
  // An unknown dungeon or mission gives an empty set of rewards rather than a null access.
  showRewards(*this, "awardArea", mission ? Rewards::ofAllCareers(mission->todayFirstAwards).glance(4) : Rewards{});
}

// Buying and entering are separate taps: after the question this returns, and buyAttempts() does
// not enter anything.
void SceneTryCopyLJPanel::enter() {
  if (spiritRealm().count <= 0) {
    Alert::ask(*this, {.text = texts("SceneTryCopyLJPanel.text2", LingJINGInfo::GOLD_PER_PURCHASE),
                       .noAlertKey = NoAlertUtils::LINGJING_BUY_COUNT,
                       .onOk = [this] { buyAttempts(); }});
    return;
  }
  auto& selected = REALM_CHOICES[selectIndex_ - 1];
  // A mission needs its number as well, because both missions share one dungeon id. A race is
  // known by its dungeon id alone.
  if (!selected.raceEndsAt) return bus().dispatch(GlobalEventType::playerInfo_enterCopy, {selected.copyId, selected.missionNumber});
  // The race may have ended since the player selected it.
  if (secondsUntil(spiritRealm().*selected.raceEndsAt) <= 0) return notice().showTip(selected.closedText);
  bus().dispatch(GlobalEventType::copy_raceMatching, selected.copyId);
  CommonMessageAdder::sendSanDaMatching(selected.copyId);
}

void SceneTryCopyLJPanel::buyAttempts() {
  if (!purse::check({PayType::GOLD, LingJINGInfo::GOLD_PER_PURCHASE})) return;
  CommonMessageAdder::getTimes();
  // The raised count also lets the next enter() get past the purchase question. The price and the
  // button caption follow at the next updateCount().
  spiritRealm().count = LingJINGInfo::ATTEMPTS_PER_PURCHASE;  // so that a second tap does not buy again
  set("countLabel", texts("SceneTryCopyLJPanel.text1", spiritRealm().count));
}
