#pragma once
// The players who have received the most flowers or fireworks today, and the prizes for each rank.
#include <map>

#include "features/bonds/present_kind.h"
#include "protocol/cross_rank.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/text/day_count_down.h"
#include "ui/kit/windows/panel_slot.h"

class PageDots;

class PresentRankItemView : public View {
 public:
  explicit PresentRankItemView(const PresentKind& kind);
  void setData(const CrossRank::Entry* entry);  // nullptr empties the row

 private:
  void givePresent();
  const PresentKind& kind_;
  int64_t userId_ = 0;
};

class PresentRankGiftView : public PopUp {
 public:
  explicit PresentRankGiftView(const PresentKind& kind);

 private:
  RowsById rows_;
};

class PresentRankPanel : public PopUp {
 public:
  explicit PresentRankPanel(const PresentKind& kind);

 private:
  void showCaptions();
  void showTopPrizes();
  void setPage(int page);
  void refreshPage();
  void onReply();
  void showOwnValue();
  void requestRanking();
  int ownTotal() const;

  const PresentKind& kind_;
  std::map<int, CrossRank::Entry> entries_;  // by rank; the panel's own copy, so that the screens of other rankings cannot clear it
  std::vector<PresentRankItemView*> rows_;
  PageDots& dots_;
  int page_ = 1;
  int pageCount_ = 0;         // 0 until the server has answered
  int64_t totalBeforeToday_;  // charm from flowers, or popularity from fireworks
  DayCountDown timeLeft_;
  ScreenPanelSlot<PresentRankGiftView> prizesPopUp_{*this};
};
