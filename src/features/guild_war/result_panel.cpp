/*
 * Shows the outcome of a guild war from the award message. The guilds are copied and sorted by
 * rank, and the rows then refer to them by index. The holder of the stone comes from the battle's
 * model and is read once, when the panel is made.
 */
#include "features/guild_war/result_panel.h"

#include <algorithm>

#include "core/words.h"
#include "data/model/copies/copy_bz_info.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"

namespace {
constexpr int REWARD_CELL_COUNT = 2;

struct BangZhanResultItemView : View {
  BangZhanResultItemView(const BangZhanClubRankInfo& club, int64_t stoneClubId) : View("LeagueWarResultItem") {
    showRank(*this, "rankIcon", "rankLabel", club.rank);
    show("stoneMark", club.clubId == stoneClubId);
    set("clubLabel", club.name);
    set("scoreLabel", club.score);
  }
};
}  // namespace

BangZhanResultPanel::BangZhanResultPanel(const GuildWarAward& award)
    : PopUp("LeagueWarResultPanel2", "backBtn"),
      clubs_(award.clubs),
      stoneClubId_(models::copyBZInfo->stoneClubId),
      rows_(at<ListView>("clubList"), [this](int64_t i) { return make<BangZhanResultItemView>(clubs_[i], stoneClubId_); }) {
  setCaptions(*this, {{"titleLabel", "BangZhanResultPanel.text1"},
                      {"clubRankCaption", "BangZhanResultPanel.text2"},
                      {"clubCaption", Word::guild},
                      {"clubScoreCaption", "BangZhanResultPanel.text4"},
                      {"ownRankCaption", "BangZhanResultPanel.text5"},
                      {"ownScoreCaption", "BangZhanResultPanel.text6"},
                      {"expCaption", "BangZhanResultPanel.text7"},
                      {"wealthCaption", "BangZhanResultPanel.text8"},
                      {"backBtn", Synonym::ok}});
  set("ownRankLabel", award.rank);
  set("ownScoreLabel", award.score);
  set("expLabel", award.exp);
  set("wealthLabel", award.wealth);
  fillCells(*this, "cell", REWARD_CELL_COUNT, award.goods);
  onTap("backBtn", [this] { dispose(); }, Click::Silent);

  // The sort must come before the rows are shown, because index 0 has to be the best guild: ranks
  // 3, 1, 2 become 1, 2, 3. Guilds of equal rank keep the order of the message.
  std::ranges::stable_sort(clubs_, {}, &BangZhanClubRankInfo::rank);
  rows_.show(allIndexes(clubs_.size()));
}
