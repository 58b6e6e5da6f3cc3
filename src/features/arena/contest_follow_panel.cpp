/*
 * Shows the waiting time before the fight and then a live board of scores and revivals. The panel
 * holds no player data itself: each event makes it read starcraftCopyInfo again. A ready time
 * switches to the waiting phase and a fight update to the fighting phase, so the latest event
 * decides which half is visible. New rows are spread over several ticks to keep a large board from
 * stalling one frame.
 */
#include "features/arena/contest_follow_panel.h"

#include "core/events/arena.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "engine/scene/label.h"
#include "engine/scene/scroll.h"
#include "features/arena/contest.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/text/wording.h"

namespace {
struct StarcraftFollowItem : View {
  StarcraftFollowItem() : View("starcraftFollowItem") {}
  void setInfo(const StarcraftItemInfo& player) {
    bool isPresent = player.state == StarcraftItemInfo::present;
    set("nameLabel", withServer(player.serverId, player.nick));
    set("scoreLabel", player.score);
    // Absence is tested first, so an absent player gets text3 whatever the revival count. A
    // negative count has its own text, and zero is shown as a number but in red.
    if (!isPresent) set("revivalLabel", texts("StarcraftFollowItem.text3"));
    else if (player.revival < 0) set("revivalLabel", texts("StarcraftFollowItem.text2"));
    else set("revivalLabel", player.revival, texts("StarcraftFollowItem.text1"));
    bool canRevive = isPresent && player.revival > 0;
    showColour("revivalLabel", canRevive ? palette::brightLeaf : palette::brightVermilion);
  }
};
}  // namespace

StarcraftFollowPanel::StarcraftFollowPanel()
    : CopyFollowPanel("starsratfFollowPanel"),
      startCountDown_(at<Label>("timeDownLayer"), CountDownLabel::Words),
      fightCountDown_(at<Label>("time_layer"), CountDownLabel::Words, RED_FROM_SECONDS) {
  showCaptions();
  showPhase(false);
  // Asks for the ready time, whose answer reaches readZoneTimeUpdate through the model. Until then
  // the panel stays in the waiting phase.
  CommonMessageAdder::sendReadZoneTime();
  models::starcraftCopyInfo->addEventListener(GlobalEventType::starcraftReadZoneTime_update, &StarcraftFollowPanel::readZoneTimeUpdate,
                                              this);
  models::starcraftCopyInfo->addEventListener(GlobalEventType::starcraftCopyInfo_update, &StarcraftFollowPanel::followUpdate, this);
}

void StarcraftFollowPanel::showCaptions() {
  setCaptions(*this, {{"nameCaptionLabel", "StarcraftFollowPanel.text1"},
                      {"scoreCaptionLabel", "StarcraftFollowPanel.text2"},
                      {"revivalCaptionLabel", "StarcraftFollowPanel.text3"},
                      {"timeCaptionLabel", "StarcraftFollowPanel.text4"},
                      {"ownScoreCaptionLabel", "StarcraftFollowPanel.text5"},
                      {"readyLabel", "StarcraftFollowPanel.text6"},
                      {"readyCaptionLabel", "StarcraftFollowPanel.text7"}});
}

void StarcraftFollowPanel::showPhase(bool fighting) {
  show("readyPanel", !fighting);
  show("inCopyLayer", fighting);
}

void StarcraftFollowPanel::readZoneTimeUpdate() {
  // A negative time counts as 0 for both the label and the countdown.
  int seconds = std::max(0, models::starcraftCopyInfo->timeDown);
  showPhase(false);
  set("timeDownLayer", models::systemDateInfo->secondsToDateString2(seconds));
  startCountDown_.start(seconds);
}

void StarcraftFollowPanel::followUpdate() {
  auto& contest = *models::starcraftCopyInfo;
  showPhase(true);
  // Only the local player's row feeds the separate score label. If the list lacks that player, the
  // label keeps its last value.
  for (auto& player : contest.infoList)
    if (isSelf(player.userId)) set("score", player.score);
  // The tick adds the rows that the direct call below can't yet create, and showRows removes it
  // once the board is complete.
  ticks().addTick(&StarcraftFollowPanel::showRows, this);
  showRows();
  // At exactly RED_FROM_SECONDS the label is already red.
  showColour("time_layer", contest.time > RED_FROM_SECONDS ? palette::brightLeaf : palette::brightVermilion);
  set("time_layer", models::systemDateInfo->secondsToDateString2(std::max(0, contest.time)));
  fightCountDown_.start(contest.time);
}

// Rows are created once, a few per frame, and then reused, because the board changes with every death.
void StarcraftFollowPanel::showRows() {
  constexpr int NEW_ROWS_PER_FRAME = 8;
  auto& players = models::starcraftCopyInfo->infoList;
  auto& list = at<ListView>("rank_panel_Copy0");
  // Growth is limited but shrinking isn't. With 20 players and an empty list, successive calls
  // reach 8, 16 and 20 rows; if the players then drop to 5, the surplus rows go in one call.
  int rowCount = std::min(static_cast<int>(players.size()), list.count() + NEW_ROWS_PER_FRAME);
  while (list.count() > rowCount) list.remove(rowCount);
  while (list.count() < rowCount) list.push(*make<StarcraftFollowItem>());
  // Refills the existing rows too, since sorting may have put another player at the same index.
  // rowCount never exceeds players.size(), so the index stays in range.
  for (int i = 0; i < rowCount; ++i) static_cast<StarcraftFollowItem*>(list.item(i))->setInfo(players[i]);
  if (rowCount == std::ssize(players)) ticks().removeTick(&StarcraftFollowPanel::showRows, this);
}
