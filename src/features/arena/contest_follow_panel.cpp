#include "features/arena/contest_follow_panel.h"

#include "core/events/arena.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "engine/scene/label.h"
#include "engine/scene/scroll.h"
#include "features/arena/contest.h"

namespace {
struct StarcraftFollowItem : View {
  StarcraftFollowItem() : View("starcraftFollowItem") {}
  void setInfo(const StarcraftItemInfo& player) {
    bool present = player.state == StarcraftItemInfo::PRESENT;
    set("nameLabel", "[", player.serverId, "]", player.nick);
    set("scoreLabel", player.score);
    if (!present) set("revivalLabel", texts("StarcraftFollowItem.text3"));
    else if (player.revival < 0) set("revivalLabel", texts("StarcraftFollowItem.text2"));
    else set("revivalLabel", player.revival, texts("StarcraftFollowItem.text1"));
    at<Label>("revivalLabel").tint(present && player.revival > 0 ? palette::brightLeaf : palette::brightVermilion);
  }
};
}  // namespace

StarcraftFollowPanel::StarcraftFollowPanel()
    : CopyFollowPanel("starsratfFollowPanel"),
      ready_(at<Label>("timeDownLayer"), CountDownLabel::Words),
      fight_(at<Label>("time_layer"), CountDownLabel::Words, RED_FROM) {
  showCaptions();
  showPhase(false);
  CommonMessageAdder::sendReadZoneTime();
  models::starcraftCopyInfo->addEventListener(GlobalEventType::starcraftReadZoneTime_update, &StarcraftFollowPanel::readZoneTimeUpdate,
                                              this);
  models::starcraftCopyInfo->addEventListener(GlobalEventType::starcraftCopyInfo_update, &StarcraftFollowPanel::followUpdate, this);
}

void StarcraftFollowPanel::showCaptions() {
  set("nameCaptionLabel", texts("StarcraftFollowPanel.text1"));
  set("scoreCaptionLabel", texts("StarcraftFollowPanel.text2"));
  set("revivalCaptionLabel", texts("StarcraftFollowPanel.text3"));
  set("timeCaptionLabel", texts("StarcraftFollowPanel.text4"));
  set("ownScoreCaptionLabel", texts("StarcraftFollowPanel.text5"));
  set("readyLabel", texts("StarcraftFollowPanel.text6"));
  set("readyCaptionLabel", texts("StarcraftFollowPanel.text7"));
}

void StarcraftFollowPanel::showPhase(bool fighting) {
  show("readyPanel", !fighting);
  show("inCopyLayer", fighting);
}

void StarcraftFollowPanel::readZoneTimeUpdate() {
  int seconds = std::max(0, models::starcraftCopyInfo->timeDown);
  showPhase(false);
  set("timeDownLayer", models::systemDateInfo->secondsToDateString2(seconds, false));
  ready_.start(seconds);
}

// Rows are made once and written anew: the board changes with every death.
void StarcraftFollowPanel::followUpdate() {
  auto& contest = *models::starcraftCopyInfo;
  auto& list = at<ListView>("rank_panel_Copy0");
  showPhase(true);
  int rows = 0;
  for (auto& player : contest.infoList) {
    if (rows == list.count()) list.push(*make<StarcraftFollowItem>());
    static_cast<StarcraftFollowItem*>(list.item(rows++))->setInfo(player);
    if (isSelf(player.userId)) set("score", player.score);
  }
  while (list.count() > rows) list.remove(rows);
  at<Label>("time_layer").tint(contest.time > RED_FROM ? palette::brightLeaf : palette::vermilion);
  set("time_layer", models::systemDateInfo->secondsToDateString2(std::max(0, contest.time), false));
  fight_.start(contest.time);
}
