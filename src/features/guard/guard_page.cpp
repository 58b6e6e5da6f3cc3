/*
 * Offers the two ways into the guard dungeon and answers whether it is open and how many entries
 * are left. Both buttons pass the same check of level, entries and opening hours before they hand
 * over to GuardLobby, which owns the windows that follow. The page holds the lobby only weakly,
 * but closes the lobby's windows when it is disposed.
 */
#include "features/guard/guard_page.h"

#include "core/events/copies.h"
#include "core/events/guide.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/copy_template.h"
#include "features/guard/guard_lobby.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/figures/standing_figure.h"
#include "ui/kit/text/captions.h"

// A negative count becomes 0, so callers can test for exactly 0.
int guardEntriesLeft() { return std::max(0, models::copyInfo->getCopyLeftCount(CopyId::DEFENED)); }

// Closed from 1:00:00 to 10:00:00, both included: second 3599 is open, 3600 and 36000 are closed,
// 36001 is open again. secondsAhead asks about a later moment, so at second 36000 a value of 1
// already gives true. A sum that runs past midnight, such as 86400, still counts as open.
bool isGuardOpen(int secondsAhead) {
  constexpr int CLOSING_SECONDS = 1 * 3600, OPENING_SECONDS = 10 * 3600;
  int64_t secondOfDay = models::systemDateInfo->getZeroPassTime() + secondsAhead;
  return globalData.eventsAlwaysOpen || secondOfDay < CLOSING_SECONDS || secondOfDay > OPENING_SECONDS;
}

// Returns nullptr when the dungeon has no template; callers have to check.
static const CopyMissionTemplateInfo* guardMission() {
  auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::DEFENED);
  return copy ? copy->getFirstMission() : nullptr;
}

static bool checkGuardEntry() {
  // Without a mission the minimum level is 0, which leaves only the entries and the hours to
  // decide. The tests stop at the first failure, so the player sees one tip at a time.
  int minLevel = guardMission() ? guardMission()->needLevel : 0;
  if (selfInfo().level < minLevel) notice().showTip(texts("SceneTryCopySHPanel.text1", minLevel));
  else if (guardEntriesLeft() == 0) notice().showTip(texts("SceneTryCopySHPanel.text2"));
  else if (!isGuardOpen()) notice().showTip(texts("SceneTryCopySHPanel.text3"));
  else return true;
  return false;
}

SceneTryCopySHPanel::SceneTryCopySHPanel(GuardLobby* lobby) : View("DefenedHeroContentPanel"), lobby_(*lobby) {
  showArt("img_bg", "outPic/copyMaterialBg.png");
  setCaptions(*this, {{"nameLabel", "SceneTryCopySHPanel.text5"},
                      {"txtCount0", "SceneTryCopySHPanel.text6"},
                      {"explainLabel", "SceneTryCopySHPanel.text7"},
                      {"tipsLabel", "SceneTryCopySHPanel.text8"},
                      {"txtCount1", "SceneTryCopySHPanel.text9"},
                      {"awardLabel", "SceneTryCopySHPanel.text10"},
                      {"tipsLabel2", "SceneTryCopySHPanel.text11"},
                      {"singlerEnter", "SceneTryCopySHPanel.text12"},
                      {"teamEnter", "SceneTryCopySHPanel.text13"}});
  // Must come after setCaptions(), which writes the normal text into the same label.
  if (globalData.eventsAlwaysOpen) set("tipsLabel", texts("SceneTryCopySHPanel.allDay"));
  showFigure(at<Widget>("figurePlace"), "102023");
  if (auto* mission = guardMission()) showRewards(*this, "awardCell_panel", Rewards(mission->getRewardItems()).glance(4));
  onTap("singlerEnter", [this] {
    if (checkGuardEntry()) lobby_->createRoom();
  });
  onTap("teamEnter", [this] {
    if (checkGuardEntry()) lobby_->startMatching();
  });
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyDataUpdate, &SceneTryCopySHPanel::updateCount, this);
  bus().addEventListener(GlobalEventType::newly_shouhuCopyEnter, &SceneTryCopySHPanel::matchForTutorial, this);
  // Shows the current number at once; the listener above only covers later changes.
  updateCount();
}

void SceneTryCopySHPanel::dispose() {
  // The lobby may be gone before the page, hence the check on the weak reference.
  if (lobby_) lobby_->close();
  View::dispose();
}

void SceneTryCopySHPanel::updateCount() { set("numLabel", texts(Word::entriesLeftToday, guardEntriesLeft())); }

// Starts matching straight from the tutorial event. Unlike the button, it tests only the entries
// and shows no tip when none are left.
void SceneTryCopySHPanel::matchForTutorial() {
  if (guardEntriesLeft() > 0) lobby_->startMatching();
}
