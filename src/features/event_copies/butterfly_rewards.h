#pragma once
// What the butterfly hunt brings: the table of its tiers, a tier that was reached, and the draw of a card for its goal.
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
  void choose(int card);
  void reveal(const GoodsCount& goods);
  void closeIn(int seconds);
  void sceneCloses();

  int chosen_ = 0;  // from 1
  CountDown count_;
};
