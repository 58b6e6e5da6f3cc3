/*
 * Runs the lobby: it asks the server for the arena's state and ranking, shows what arena_ holds,
 * and sends the player's requests. Events of arena_ lead back to updateView(), updateAttempts()
 * and updateOpponents(), which redraw the window. The selection is a number rather than a pointer,
 * and findSelected() looks it up in the current ranking. challenge() prepares replay_ before
 * sending, so that floating messages are held back in time.
 */
#include "features/arena/arena_panel.h"

#include "core/events/arena.h"
#include "core/events/guide.h"
#include "core/events/modules.h"
#include "core/events/player.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/activity_info.h"
#include "data/model/goods/purse.h"
#include "data/model/server_clock.h"
#include "data/static/world/effect_template.h"
#include "data/static/world/map_template.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

ArenaPanel::ArenaPanel(ArenaInfo& arena, ArenaFightBehavior& replay)
    : BasePanel("ArenaPanel"),
      arena_(arena),
      replay_(replay),
      ownCard_(put<ArenaItemView>("item1", arena.type)),
      nextAttemptCountDown_(at<Label>("countDownLabel")),
      awardCountDown_(at<Label>("rankCountDownLabel")),
      awardGlow_(at<Widget>("awardBtn"), EffectTemplateList::datiEffect, 1.4f) {
  using namespace GlobalEventType;
  // The player's own card is "item1", so opponent 1 sits in "item2". Taps on a card without an
  // opponent are ignored.
  for (int number = 1; number <= ArenaRank::OPPONENT_COUNT; ++number) {
    std::string widgetName = formatText("item%s", number + 1);
    opponentCards_[number - 1] = &put<ArenaItemView>(widgetName, arena.type);
    onTap(widgetName, [this, number] {
      if (findNth(arena_.rankData, number)) select(number);
    });
  }
  showDaily([this] { showKind(); });
  addButtons();
  CommonMessageAdder::sendArenaInfo(arena.type);
  CommonMessageAdder::sendArenaRank(0, arena.type);
  // Shows the state already known until the answers come. The opponents' cards are filled only on
  // arenaInfo_rankUpdate.
  updateView();
  arena.addEventListener(arenaInfo_update, &ArenaPanel::updateView, this);
  selfInfo().addEventListener(playerInfo_combat, &ArenaPanel::showOwnCard, this);
  arena.addEventListener(arenaInfo_max, &ArenaPanel::updateAttempts, this);
  arena.addEventListener(arenaInfo_rankUpdate, &ArenaPanel::updateOpponents, this);
  bus().addEventListener(newly_arenaSelect, &ArenaPanel::arenaSelectTarget, this);
  bus().addEventListener(newly_arenaFight, &ArenaPanel::arenaFightTarget, this);
}

void ArenaPanel::showKind() {
  bool prestige = arena_.type == ArenaKind::prestige;
  bool doubled = models::activityInfo->isDoubled(prestige ? DoubleWelfare::prestige : DoubleWelfare::honour);
  showArt("background", prestige ? "outPic/arena_bg1.png" : "outPic/arena_bg.png");
  show("doubleMark", doubled);
  if (doubled) showArt("doubleImg", prestige ? "outPic/ui_doublePre.png" : "outPic/ui_doubleHor.png");
  if (prestige) showFrame("shopBtn", "icon/ui_shopIcon3.png");
  setCaptions(*this, {{"triesLabel", "ArenaPanel.text1"},
                      {"awardLabel", "ArenaPanel.text2"},
                      {"refreshBtn", "ArenaPanel.text3"},
                      {"fightBtn", "ArenaPanel.text4"}});
}

void ArenaPanel::addButtons() {
  onTap("fightBtn", [this] { challenge(); });
  onTap("refreshBtn", [this] { requestOpponents(); });
  onTap("speedBtn", [this] { offerSpeedup(); });
  onTap("awardBtn", [this] { claimOrShowAwards(); });
  onTap("activeBtn", [this] { boostPanel_.open(arena_); });
  onTap("shopBtn",
        [page = arena_.type == ArenaKind::prestige ? ShopPage::prestige : ShopPage::honour] { modules().open(ModuleType::shop, page); });
  onTap("postsBtn", [] { openPage(PanelTab::shenbang); });
  onTap("duelBtn", [] {
    if (PanelTab::getCanSelect(PanelTab::zhanXian)) openPage(PanelTab::zhanXian);
  });
}

void ArenaPanel::showOwnCard() { ownCard_.showSelf(arena_.rank, arena_.activeFightValue); }

void ArenaPanel::updateView() {
  showOwnCard();
  // Undoes the lock that challenge() puts on the button.
  at<Widget>("fightBtn").touchable(true);
  updateAttempts();
  awardGlow_.show(arena_.canGainAward);
  // Stopped first, so that a running countdown can't overwrite the caption of a waiting award.
  // Without an award, the time to midnight replaces that caption.
  awardCountDown_.stop();
  set("rankCountDownLabel", texts(Word::claimable));
  if (!arena_.canGainAward) awardCountDown_.showAndStart(secondsToMidnight());
}

// Shows the attempts left and counts down to the next one. At zero, the client adds the attempt without waiting for the server, and sets
// the time of the following one, because otherwise the regular check in watchArena() would add the same attempt again.
void ArenaPanel::updateAttempts() {
  constexpr int LONG_WAIT_SECONDS = 1800;
  // With all attempts available there is nothing to wait for, whatever cdTime says.
  int64_t secondsLeft = arena_.times < ArenaInfo::MAX_ATTEMPTS ? secondsUntil(arena_.cdTime) : 0;
  showAttemptsLeft(*this, arena_.times);
  showColour("countDownLabel", secondsLeft >= LONG_WAIT_SECONDS ? palette::vermilion : palette::jade);
  nextAttemptCountDown_.showAndStart(secondsLeft, [this] { arena_.addAttempt(serverTime() + ArenaInfo::ATTEMPT_RECOVERY_SECONDS); });
}

void ArenaPanel::updateOpponents() {
  for (auto [number, card] : numbered(opponentCards_)) card->showOpponent(findNth(arena_.rankData, number));
  // A kept selection may have no opponent in a shorter list: number 4 is dropped when only three
  // arrive.
  if (!findSelected()) select(0);
  at<Widget>("fightBtn").touchable(true);
}

void ArenaPanel::select(int number) {
  selectedNumber_ = number;
  // Cards count from 1, so 0 clears every mark.
  for (auto [each, card] : numbered(opponentCards_)) card->setSelected(each == number);
}

const ArenaRankItemInfo* ArenaPanel::findSelected() const { return findNth(arena_.rankData, selectedNumber_); }

void ArenaPanel::challenge() {
  auto* opponent = findSelected();
  // The order decides which reason the player sees first. Running out of attempts also leads
  // straight to the offer of a speed-up.
  if (isInCopy()) return notice().showTip(texts("ArenaPanel.text5"));
  if (!opponent) return notice().showTip(texts("ArenaPanel.text6"));
  if (arena_.times <= 0) {
    notice().showTip(texts("ArenaPanel.text7"));
    return offerSpeedup();
  }
  if (isSelf(opponent->playerInfo->userId)) return notice().showTip(texts("ArenaPanel.text8"));
  // The button stays locked until updateView() or updateOpponents() runs, which keeps a second tap
  // from sending another challenge. Messages are held back before sending, and the selection is
  // cleared only afterwards, because arenaFightTarget() reads it.
  at<Widget>("fightBtn").touchable(false);
  replay_.suppressTips(arena_.type);
  arenaFightTarget();
  select(0);
  if (closesOnChallenge_) closeWindow();
}

void ArenaPanel::requestOpponents() {
  constexpr int REFRESH_COOLDOWN_SECONDS = 5;
  auto showCooldown = [this](int secondsLeft) {
    // The call with 0 enables the button and restores its caption.
    showUsable("refreshBtn", secondsLeft == 0);
    set("refreshBtn", secondsLeft ? texts("ArenaPanel.text10") + std::to_string(secondsLeft) : texts("ArenaPanel.text3"));
  };
  CommonMessageAdder::sendArenaRank(0, arena_.type);
  showUsable("refreshBtn", false);
  set("refreshBtn", texts("ArenaPanel.text9"));
  refreshCountDown_.start(REFRESH_COOLDOWN_SECONDS, showCooldown);
}

void ArenaPanel::offerSpeedup() {
  if (arena_.times >= ArenaInfo::MAX_ATTEMPTS) return notice().showTip(texts("ArenaPanel.text11"));
  // The price is checked before the question appears, and the request goes out only after the
  // player agrees.
  if (!purse::check({PayType::GOLD, ArenaInfo::ADD_TIME_COST})) return;
  Alert::ask(*this, {.text = texts("ArenaPanel.text12", ArenaInfo::ADD_TIME_COST),
                     .noAlertKey = NoAlertUtils::ARENA_SPEEDUP,
                     .onOk = [this] { CommonMessageAdder::sendCDSpeedup(arena_.type); }});
}

void ArenaPanel::claimOrShowAwards() {
  if (arena_.canGainAward) {
    // A waiting award keeps the list closed, even if no row fits the rank and nothing is sent.
    if (ArenaInfo::awardRow(arena_.type, arena_.awardRank)) CommonMessageAdder::sendAward(arena_.type);
    return;
  }
  constexpr int SHARED_CAPTIONS = 3;
  bool honour = arena_.type == ArenaKind::honour;
  std::vector<AwardRow> rows;
  for (int row = 1; row <= ArenaInfo::AWARD_ROW_COUNT; ++row) {
    // The first three captions serve both arenas. Row 4 uses text4 for prestige but text6 for
    // honour.
    int caption = honour && row > SHARED_CAPTIONS ? row + 2 : row;
    rows.push_back(
        {texts(formatText("ArenaRankAwardItemView.text%s", caption)), row, ArenaInfo::awards(arena_.type, row, selfInfo().level)});
  }
  awardList_.open(texts(honour ? "ArenaRankAwardPanel.text1" : "ArenaRankAwardPanel.text2"), std::move(rows));
}

void ArenaPanel::arenaSelectTarget() {
  closesOnChallenge_ = true;
  // Number 2 is the card in "item3". Nothing is sent until newly_arenaFight arrives or the player
  // taps the button.
  select(2);
}

void ArenaPanel::arenaFightTarget() {
  // Serves both challenge() and the event newly_arenaFight. Rank and user id come from the same
  // entry, and without a selection nothing is sent.
  if (auto* opponent = findSelected()) CommonMessageAdder::sendFight(opponent->rank, opponent->playerInfo->userId, arena_.type);
}
