/*
 * Builds the pop-up that sells extra combat power and the one that reports a challenge. Both read
 * the live ArenaInfo and redraw when it signals a change, the result only after a victory.
 * BriefResultPanel gives the result its countdown: button and timeout both end in close(), which
 * runs the caller's callback.
 */
#include "features/arena/arena_pop_ups.h"

#include "core/events/arena.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/activity_info.h"
#include "data/model/goods/purse.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/text/captions.h"

ArenaAlertPanel::ArenaAlertPanel(ArenaInfo& arena) : PopUp("ArenaAlertPanel", "nomalBtn2_Copy0"), arena_(arena) {
  setCaptions(*this,
              {{"titleLabel_Copy1", Word::hint}, {"contentLabel", "ArenaAlertPanel.text2"}, {"contentLabel1", "ArenaAlertPanel.text4"}});
  set("contentLabel2", texts(arena.type == ArenaKind::honour ? "ArenaAlertPanel.text5" : "ArenaAlertPanel.text9"));
  set("contentLabel3", texts("ArenaAlertPanel.text6"));
  set("goldLabel", ArenaInfo::ACTIVE_COST, texts(Word::diamonds));
  set("nomalBtn2_Copy0", texts(Word::cancel));
  set("nomalBtn1_Copy0", texts("ArenaAlertPanel.text7"));
  onTap("nomalBtn1_Copy0", [this] { buy(); });
  for (auto event : {GlobalEventType::arenaInfo_scucessUpdate, GlobalEventType::arenaInfo_update})
    arena.addEventListener(event, &ArenaAlertPanel::initView, this);
  initView();
}

void ArenaAlertPanel::initView() { set("numLabel", arena_.activeTimes, "/", ArenaInfo::ACTIVE_MAX); }

void ArenaAlertPanel::buy() {
  if (arena_.activeTimes >= ArenaInfo::ACTIVE_MAX) return notice().showTip(texts("ArenaAlertPanel.text8"));
  // No count changes here; the new number appears through the events that call initView().
  if (purse::check({PayType::GOLD, ArenaInfo::ACTIVE_COST})) CommonMessageAdder::sendActive(arena_.type);
}

BriefResultPanel::BriefResultPanel(std::string_view layout, std::string_view firstCaptionKey, std::function<void()> afterClose)
    : PopUp(layout), afterClose_(std::move(afterClose)) {
  constexpr int CLOSE_TIMEOUT_SECONDS = 5;
  auto showLeft = [this](int secondsLeft) { set("quitBtn", texts(Word::ok), secondsLeft); };
  set("quitBtn", texts(firstCaptionKey));
  countDown_.pauseWhileCovered(at<Button>("quitBtn"));
  countDown_.start(CLOSE_TIMEOUT_SECONDS, showLeft, [this] { close(); });
  onClose("quitBtn", [this] { close(); });
}

void BriefResultPanel::close() {
  // The callback is taken out first, because the panel's members must not be relied on after
  // dispose(). Emptying the member also keeps the callback from running twice.
  auto afterClose = std::exchange(afterClose_, {});
  dispose();
  if (afterClose) afterClose();
}

ArenaResultPanel::ArenaResultPanel(const ArenaFight& fight, ArenaInfo& arena, std::function<void()> afterClose)
    : BriefResultPanel("ArenaResultPanel", "ArenaResultPanel.text8", std::move(afterClose)), arena_(arena) {
  bool won = fight.sign == ArenaFight::won, honour = arena.type == ArenaKind::honour;
  // While awards are doubled, the honour shown is twice the value in the result: 30 becomes 60.
  bool doubled = models::activityInfo->isDoubled(honour ? DoubleWelfare::honour : DoubleWelfare::prestige);
  showFrame("signImg", won ? "icon/ui_league_result2.png" : "icon/ui_league_result1.png");
  set("rankDesLabel", texts(won ? "ArenaResultPanel.text1" : "ArenaResultPanel.text6"));
  set("rankLabel_Copy1", texts("ArenaResultPanel.text2"));
  set("expLabel", texts("ArenaResultPanel.text3"), fight.exp);
  set("honourLabel", texts(honour ? "ArenaResultPanel.text4" : "ArenaResultPanel.text7"), int64_t{fight.honour} * (doubled ? 2 : 1));
  if (!won) return;
  showRank();
  // The new rank may arrive while the panel is open, since the arena's state is requested again
  // after each result.
  arena.addEventListener(GlobalEventType::arenaInfo_update, &ArenaResultPanel::showRank, this);
}

void ArenaResultPanel::showRank() {
  set("rankLabel", arena_.rank);
  // A rank with more digits is wider, so the row is centred again after each change.
  lineUp(at<Widget>("verdictRow"), 8, Align::Centre);
}
