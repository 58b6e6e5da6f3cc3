/*
 * Builds one row for each award, with a caption, a medal picture and no more than five goods. The
 * pop-up owns the awards, and its rows look them up by index.
 */
#include "features/arena/award_list_panel.h"

#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/list_rows.h"

namespace {
struct ArenaRankAwardItemView : View {
  explicit ArenaRankAwardItemView(const AwardRow& row) : View("ArenaRankAwardItemView") {
    constexpr size_t CELLS = 5;
    set("rankLabel", row.caption);
    showFrame("awardImg", formatText("icon/ui_arenaNo%s.png", row.medal));
    showRewards(*this, "awardArea", firstRewards(row.goods, CELLS));
  }
};
}  // namespace

AwardListPanel::AwardListPanel(const std::string& title, std::vector<AwardRow> awards)
    : PopUp("ArenaRankAwardPanel"),
      awards_(std::move(awards)),
      rows_(at<ListView>("listView"), [this](int64_t index) { return make<ArenaRankAwardItemView>(awards_[index]); }) {
  set("title_label", title);
  rows_.show(allIndexes(awards_.size()));
}

// Takes the goods by value, so shortening them leaves the caller's list as it was. With a maxCount
// of 5, 7 goods become 5 and 3 stay 3.
Rewards firstRewards(Rewards goods, size_t maxCount) {
  goods.resize(std::min(maxCount, goods.size()));
  return goods;
}
