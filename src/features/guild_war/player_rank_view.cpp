/*
 * Shows the players' ranking as a snapshot. The constructor starts to listen and then sends the
 * request; the first event copies the players out of the model, fills the list and ends the
 * listening.
 */
#include "features/guild_war/player_rank_view.h"

#include "core/events/guild_war.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_bz_info.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/rankings/rank_medal.h"

namespace {
struct BangZhanPlayerRankItem : View {
  explicit BangZhanPlayerRankItem(const BangZhanPlayerRankInfo& player) : View("LeagueWarCountItem") {
    showRank(*this, "rankIcon", "rankLabel", player.rank);
    set("nameLabel", player.name);
    set("levelLabel", player.level, texts(Word::level));
    set("clubLabel", player.clubName);
    set("scoreLabel", player.score, texts(Word::points));
  }
};
}  // namespace

// The row ids are indexes into players_, so the vector must be filled before the rows are shown.
BangZhanPlayerRankView::BangZhanPlayerRankView()
    : PopUp("LeagueWarCountPanel"),
      rows_(at<ListView>("playerList"), [this](int64_t i) { return make<BangZhanPlayerRankItem>(players_[i]); }) {
  set("titleLabel", texts("BangZhanPlayerRankView.text1"));
  closeOnMapChange();
  bus().addEventListener(GlobalEventType::bangzhan_rank, &BangZhanPlayerRankView::bangZhanRankUpdate, this);
  CommonMessageAdder::sendBangZhanRank();
}

void BangZhanPlayerRankView::bangZhanRankUpdate() {
  bus().removeEventListener(GlobalEventType::bangzhan_rank, &BangZhanPlayerRankView::bangZhanRankUpdate, this);
  // A copy of its own keeps the indexes valid when a later message changes the model's list.
  players_ = models::copyBZInfo->playerRankInfos;
  rows_.show(allIndexes(players_.size()));
}
