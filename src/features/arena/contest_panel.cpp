/*
 * Runs the contest lobby from two events of starcraftInfo. One brings a ranking page with the
 * player's own rank, score and the contest's progress; the other brings the answer to a search for
 * a fight. That answer either opens the search window or shows a refusal, and in both cases it
 * starts the countdown on the match button. Rewards come from the static template table and need
 * no server data.
 */
#include "features/arena/contest_panel.h"

#include "core/events/arena.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/inspection.h"
#include "data/static/arena/arena_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/world/effect_template.h"
#include "engine/base/find.h"
#include "features/arena/contest.h"
#include "hud/copies/team_seats.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/text/captions.h"

// A rank span without a row in the table gives an empty list, so callers needn't handle a null
// template.
static Rewards findContestAward(int first, int last) {
  auto* row = allTemplates::starcraftTemplateList->getTemplateByCondition(StarcraftTemplateInfo::LAST_STAGE, first, last);
  return row ? Rewards(row->awardList) : Rewards{};
}

StarcraftInfoItem::StarcraftInfoItem() : View("starcraftInfoItem") {
  // Reads userId_ at the moment of the tap, so after another setData the button queries the player
  // now shown.
  onTap("queryBtn", [this] { CommonMessageAdder::infoQuery(userId_); });
}

void StarcraftInfoItem::setData(const StarcraftRankInfo& player) {
  userId_ = player.userId;
  // Only players of the local player's own server can be queried.
  show("queryBtn", player.serverId == selfInfo().serverId);
  showRank(*this, "rankImg", "rankLabel", player.rank);
  set("nameLabel", player.nick);
  set("levelLabel", player.level);
  set("careerLabel", CareerType::getCareerName(player.career));
  set("fightLabel", player.fight);
  set("scoreLabel", player.score);
}

// The ranking gets getRankInfo as its way to request pages, and the answers come back through
// updateInfo.
StarcraftPanel::StarcraftPanel() : BasePanel("starcraftPanel"), ranking_(*this, StarcraftRankPage::ROWS, CommonMessageAdder::getRankInfo) {
  constexpr size_t PREVIEW_COUNT = 3;
  showRichText("description", descriptions("10027"));
  // Previews up to three of the rewards for first place.
  showRewards(*this, "awardArea", firstRewards(findContestAward(1, 1), PREVIEW_COUNT));
  playEffectOn(at<Widget>("marker"), EffectTemplateList::chestRing);
  // The marker stays hidden until showProgress has a position for it.
  show("marker", false);
  showCaptions();
  // The search request is handed to askToLeave as a callback instead of being sent at once. The
  // server's answer is handled in updateState.
  onTap("matchBtn", [] { TeamSeats::askToLeave(CommonMessageAdder::sendMatching); });
  onTap("awardBtn", [this] { showAwards(); });
  models::starcraftInfo->addEventListener(GlobalEventType::starcraftInfo_update, &StarcraftPanel::updateInfo, this);
  models::starcraftInfo->addEventListener(GlobalEventType::starcraftState_update, &StarcraftPanel::updateState, this);
}

void StarcraftPanel::showCaptions() {
  setCaptions(*this, {{"rankCaptionLabel", Word::rank},
                      {"nameCaptionLabel", Word::player},
                      {"levelCaptionLabel", Word::levelCaption},
                      {"careerCaptionLabel", "StarcraftPanel.text10"},
                      {"fightCaptionLabel", "StarcraftPanel.text11"},
                      {"scoreCaptionLabel", "StarcraftPanel.text12"},
                      {"time1", "StarcraftPanel.text13"},
                      {"time2", "StarcraftPanel.text14"},
                      {"time3", "StarcraftPanel.text15"},
                      {"time4", "StarcraftPanel.text16"},
                      {"ownRankCaptionLabel", Word::ownRank},
                      {"ownScoreCaptionLabel", "StarcraftPanel.text18"},
                      {"awardCaptionLabel", "StarcraftPanel.text19"},
                      {"rulesCaptionLabel", "StarcraftPanel.text21"},
                      {"awardBtn", "StarcraftPanel.text20"},
                      {"matchBtn", "StarcraftPanel.text22"}});
}

void StarcraftPanel::updateInfo() {
  constexpr int LAST_RANK = StarcraftRankPage::LAST_RANK;
  auto& page = models::starcraftInfo->page;
  show("tipsLabel", false);
  ranking_.add(page.rows, page.totalPage);
  // A rank below 1 or beyond LAST_RANK is shown as LAST_RANK followed by a plus sign instead of a
  // number.
  bool isListed = page.rank >= 1 && page.rank <= LAST_RANK;
  set("ownRankLabel", isListed ? std::to_string(page.rank) : formatText("%s+", LAST_RANK));
  set("ownScoreLabel", page.score);
  showProgress(page.progress);
}

// Turns the progress into one of four steps, each with a marker position and a bar length.
// Progress 6 gives step 2, so the marker moves to "progress3" and the bar shows 67 percent; 4 or
// less gives step 0.
void StarcraftPanel::showProgress(int progress) {
  constexpr int FIRST_STEP_PROGRESS = 4;
  constexpr float STEP_PERCENT[] = {0, 33, 67, 100};
  // Larger values leave the marker and the bar as they are. LAST_STAGE must not exceed 7, because
  // STEP_PERCENT has four entries and the index is the progress minus 4.
  if (progress > StarcraftTemplateInfo::LAST_STAGE) return;
  int step = std::max(0, progress - FIRST_STEP_PROGRESS);
  at<Widget>("marker").position(at<Widget>(formatText("progress%s", step + 1)).position());
  show("marker", true);
  showPercent("LoadingBar", STEP_PERCENT[step]);
}

void StarcraftPanel::updateState() {
  // The order must follow the refusal states of StarcraftMatching, beginning with tooSoon.
  constexpr const char* REFUSAL_KEYS[] = {"StarcraftPanel.text1", "StarcraftPanel.text2", Word::eventNotRunning, "StarcraftPanel.text4",
                                          "StarcraftPanel.text5"};
  auto [state, seconds] = models::starcraftInfo->matching;
  if (state == StarcraftMatching::searching)
    search_.open(MatchingPanel::Search{.captionKey = "StarcraftMacthingPanel.text1",
                                       .cancel = CommonMessageAdder::sendQuitMatch,
                                       .firstTimeKey = Word::matching,
                                       .cancelsOnMapChange = true});
  // tooSoon becomes 1, the position of the first key. When findNth yields no key, there is neither
  // a tip nor a locked button.
  if (auto* refusalKey = findNth(REFUSAL_KEYS, state - StarcraftMatching::tooSoon + 1)) {
    notice().showTip(texts(*refusalKey));
    showUsable("matchBtn", false);
  }
  // Shows the remaining seconds on the button and puts its caption back at 0. This is also where a
  // button locked by a refusal becomes usable again.
  searchCooldown_.start(seconds, [this](int secondsLeft) {
    set("matchBtn", secondsLeft > 0 ? std::to_string(secondsLeft) : texts("StarcraftPanel.text6"));
    if (secondsLeft == 0) showUsable("matchBtn", true);
  });
}

void StarcraftPanel::showAwards() {
  std::vector<AwardRow> rows;
  // The spans ascend by rank, and their order also picks the captions.
  for (auto [first, last] : {std::pair{1, 1}, {2, 2}, {3, 3}, {4, 10}, {11, 20}}) {
    // Counted before the row is added: for ranks 4 to 10 three rows exist, so the number is 4 and
    // the caption is "StarcraftAwardItem.text4". Reordering the spans means reordering these texts
    // as well.
    int row = static_cast<int>(rows.size()) + 1;
    rows.push_back({texts(formatText("StarcraftAwardItem.text%s", row)), row, findContestAward(first, last)});
  }
  awardList_.open(texts("StarcraftAwardPanel.text1"), std::move(rows));
}
