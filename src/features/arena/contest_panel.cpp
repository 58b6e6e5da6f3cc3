#include "features/arena/contest_panel.h"

#include "core/events/arena.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/inspection.h"
#include "data/static/arena/arena_template.h"
#include "data/static/hero/career_type.h"
#include "features/arena/contest.h"
#include "hud/copies/team_seats.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/shared/rank_medal.h"

static Rewards findContestAward(int first, int last) {
  auto* row = allTemplates::starcraftTemplateList->getTemplateByCondition(StarcraftTemplateInfo::LAST_STAGE, first, last);
  return row ? Rewards(row->awardList) : Rewards{};
}

StarcraftInfoItem::StarcraftInfoItem() : View("starcraftInfoItem") {
  onTap("queryBtn", [this] { CommonMessageAdder::infoQuery(userId_); });
}

void StarcraftInfoItem::setData(const StarcraftRankInfo& player) {
  userId_ = player.userId;
  show("queryBtn", player.serverId == selfInfo().serverId);
  showRank(*this, "rankImg", "rankLabel", player.rank);
  set("nameLabel", player.nick);
  set("levelLabel", player.level);
  set("careerLabel", CareerType::getCareerName(player.career));
  set("fightLabel", player.fight);
  set("scoreLabel", player.score);
}

StarcraftPanel::StarcraftPanel() : BasePanel("starcraftPanel"), ranking_(*this, StarcraftRankPage::ROWS, CommonMessageAdder::getRankInfo) {
  constexpr size_t PREVIEW_COUNT = 3;
  constexpr int STAGE_EFFECT = 38;
  showRichText("description", descriptions("10027"));
  showRewards(*this, "awardArea", firstRewards(findContestAward(1, 1), PREVIEW_COUNT));
  playEffectOn(at<Widget>("marker"), STAGE_EFFECT);
  show("marker", false);
  showCaptions();
  onTap("matchBtn", [] { TeamSeats::askToLeave(CommonMessageAdder::sendMatching); });
  onTap("awardBtn", [this] { showAwards(); });
  models::starcraftInfo->addEventListener(GlobalEventType::starcraftInfo_update, &StarcraftPanel::updateInfo, this);
  models::starcraftInfo->addEventListener(GlobalEventType::starcraftState_update, &StarcraftPanel::updateState, this);
}

void StarcraftPanel::dispose() {
  awardList_.close();
  BasePanel::dispose();
}

void StarcraftPanel::showCaptions() {
  set("rankCaptionLabel", texts("StarcraftPanel.text7"));
  set("nameCaptionLabel", texts("StarcraftPanel.text8"));
  set("levelCaptionLabel", texts("FiveEquipTip.text11"));
  set("careerCaptionLabel", texts("StarcraftPanel.text10"));
  set("fightCaptionLabel", texts("StarcraftPanel.text11"));
  set("scoreCaptionLabel", texts("StarcraftPanel.text12"));
  set("time1", texts("StarcraftPanel.text13"));
  set("time2", texts("StarcraftPanel.text14"));
  set("time3", texts("StarcraftPanel.text15"));
  set("time4", texts("StarcraftPanel.text16"));
  set("ownRankCaptionLabel", texts("StarcraftPanel.text17"));
  set("ownScoreCaptionLabel", texts("StarcraftPanel.text18"));
  set("awardCaptionLabel", texts("StarcraftPanel.text19"));
  set("rulesCaptionLabel", texts("StarcraftPanel.text21"));
  set("awardBtn", texts("StarcraftPanel.text20"));
  set("matchBtn", texts("StarcraftPanel.text22"));
}

void StarcraftPanel::updateInfo() {
  constexpr int LAST_RANK = 60;
  auto& page = models::starcraftInfo->page;
  show("tipsLabel", false);
  ranking_.add(page.rows, page.totalPage);
  set("ownRankLabel", page.rank < 1 || page.rank > LAST_RANK ? "60+" : std::to_string(page.rank));
  set("ownScoreLabel", page.score);
  showProgress(page.progress);
}

void StarcraftPanel::showProgress(int progress) {
  constexpr int FIRST_STEP_PROGRESS = 4;
  constexpr float STEP_PERCENT[] = {0, 33, 67, 100};
  if (progress > StarcraftTemplateInfo::LAST_STAGE) return;
  int step = std::max(0, progress - FIRST_STEP_PROGRESS);
  at<Widget>("marker").position(at<Widget>(formatText("progress%s", step + 1)).position());
  show("marker", true);
  showPercent("LoadingBar", STEP_PERCENT[step]);
}

void StarcraftPanel::updateState() {
  constexpr const char* REFUSALS[] = {"StarcraftPanel.text1", "StarcraftPanel.text2", "PopupTriggerHandler.text9", "StarcraftPanel.text4",
                                      "StarcraftPanel.text5"};
  auto [state, seconds] = models::starcraftInfo->matching;
  if (state == StarcraftMatching::searching)
    search_.open(MatchingPanel::Search{.captionKey = "StarcraftMacthingPanel.text1",
                                       .cancel = CommonMessageAdder::sendQuitMatch,
                                       .firstTimeKey = "ChaosMatchingPanel.text1"});
  if (state >= StarcraftMatching::tooSoon && state <= StarcraftMatching::roundOver) {
    notice().showTip(texts(REFUSALS[state - StarcraftMatching::tooSoon]));
    setUsable(at<Button>("matchBtn"), false);
  }
  searchCooldown_.start(seconds, [this](int secondsLeft) {
    set("matchBtn", secondsLeft > 0 ? std::to_string(secondsLeft) : texts("StarcraftPanel.text6"));
    if (secondsLeft == 0) setUsable(at<Button>("matchBtn"), true);
  });
}

void StarcraftPanel::showAwards() {
  std::vector<AwardRow> rows;
  for (auto [first, last] : {std::pair{1, 1}, {2, 2}, {3, 3}, {4, 10}, {11, 20}}) {
    int row = static_cast<int>(rows.size()) + 1;
    rows.push_back({texts(formatText("StarcraftAwardItem.text%s", row)), row, findContestAward(first, last)});
  }
  awardList_.open(texts("StarcraftAwardPanel.text1"), std::move(rows));
}
