#pragma once
// The rewards of the butterfly hunt: the table of tiers, the pop-up for a reached tier, and the draw of a card for reaching the goal.
#include "core/count_down.h"
#include "core/goods_count.h"
#include "ui/kit/windows/pop_up.h"

struct YiChuiTemplateInfo;

class YiChuiRewardView : public PopUp {
 public:
  YiChuiRewardView();
  void hideFormClickContainer() override { dispose(); }

 private:
  void showTier(int row, const YiChuiTemplateInfo& tier);
};

class YiChuiReward2View : public PopUp {
 public:
  explicit YiChuiReward2View(const YiChuiTemplateInfo& tier);
};

class YiChuiReward3View : public PopUp {
 public:
  YiChuiReward3View();

 private:
  void chooseCard(int card);
  void revealPrize(const GoodsCount& goods);
  void closeAfter(int seconds);
  void onSceneClose();

  int chosenCard_ = 0;  // number of the chosen card, 1 to 4; 0 = none
  CountDown countDown_;
};
