/*
 * Shows one leaderboard at a time under a column of tab buttons. Choosing a tab rebuilds the frame
 * and the rows for that board, then asks for page 1. A page is drawn from the shared model if its
 * first entry is there; otherwise a request is sent and the model's update event draws it.
 */
#include "features/leaderboards/rank_panel.h"

#include "core/events/leaderboards.h"
#include "core/texts.h"
#include "data/model/rank/rank_info.h"
#include "engine/base/find.h"
#include "engine/scene/scroll.h"
#include "features/leaderboards/rank_views.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/windows/tab_button.h"

namespace {
constexpr int PAGE_SIZE = 5;
constexpr int MAX_PAGES = 51;      // the server sends a rank as one byte, so the last rank is 255
constexpr size_t FIRST_BOARD = 1;  // index of the board for combat power
constexpr float TAB_WIDTH = 142;
// Pages and ranks both count from 1, so page 3 starts at (3 - 1) * 5 + 1 = 11.
int firstRankOf(int page) { return (page - 1) * PAGE_SIZE + 1; }
}  // namespace

RankPanel::RankPanel() : BasePanel("rankPanel"), dots_(putPageDots(*this, "pageList")) {
  for (auto& board : rankBoards()) {
    auto button = make<TabButton>(texts(formatText("RankPanel.text%s", board.kind)), TabButton::Side);
    button->setWidth(TAB_WIDTH);
    // The size is read before the push_back below, so it equals the index this button will have.
    button->onTap([this, index = btnList_.size()] { setIndex(index); });
    at<ListView>("btn_list_Copy0").push(*button);
    btnList_.push_back(button.get());
  }
  onSwipe(at<Widget>("itemList"), [this](int step) { turnPage(step); });
  models::rankInfo->addEventListener(GlobalEventType::rankInfo_update, &RankPanel::rankInfoUpdate, this);
  // The first run finds no board and opens the default one. A later run requests the current page
  // again, even if the model already holds it.
  showDaily([this] {
    if (board_) CommonMessageAdder::sendNewRankInfo(board_->kind, currentPage_, PAGE_SIZE);
    else setIndex(FIRST_BOARD);
  });
}

void RankPanel::setIndex(size_t index) {
  // Compares addresses, so rankBoards() has to return the same storage on each call.
  if (board_ == &rankBoards()[index]) return;
  board_ = &rankBoards()[index];
  for (auto* button : btnList_) button->setSelected(button == btnList_[index]);
  if (ownView_) ownView_->dispose();
  ownView_ = &put<RankOwnView>("panel_layer", *board_);
  for (auto* row : itemList_) row->dispose();
  itemList_.clear();
  for (int number = 1; number <= PAGE_SIZE; ++number) itemList_.push_back(&put<RankItemView>(formatText("slot%s", number), *board_));
  // 0 means that the page count is not known yet. Until an update fills it in, turnPage() accepts
  // no page.
  totalPage_ = 0;
  show("emptyLabel", false);
  setPage(1);
}

void RankPanel::setPage(int page) {
  // Must be set before rankInfoUpdate(), which works out the ranks to draw from it.
  currentPage_ = page;
  if (models::rankInfo->entry(board_->kind, firstRankOf(page))) return rankInfoUpdate(board_->kind);
  dots_.show(totalPage_, page);
  CommonMessageAdder::sendNewRankInfo(board_->kind, page, PAGE_SIZE);
}

void RankPanel::turnPage(int step) {
  if (int page = currentPage_ + step; page >= 1 && page <= totalPage_) setPage(page);
}

void RankPanel::rankInfoUpdate(RankKind kind) {
  auto* ranking = models::rankInfo->board(board_->kind);
  // Updates also arrive for boards the player has already left; those must not touch the rows.
  if (kind != board_->kind || !ranking) return;
  // Taken once per chosen board and capped, so 60 pages become 51.
  if (totalPage_ == 0) totalPage_ = std::min(ranking->pages, MAX_PAGES);
  dots_.show(totalPage_, currentPage_);
  int firstRank = firstRankOf(currentPage_);
  // Numbers start at 1: on page 2 the third row shows rank 6 + 3 - 1 = 8. A rank without an entry
  // yields nullptr, which hides its row.
  for (auto [number, row] : numbered(itemList_)) row->setData(models::rankInfo->entry(board_->kind, firstRank + number - 1));
  show("emptyLabel", ranking->entries.empty());
  ownView_->setRank(ranking->ownRank);
}
