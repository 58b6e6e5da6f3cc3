#pragma once
// A box's possible rewards, and the reward of one that was opened.
#include "data/model/goods/goods_info.h"
#include "ui/kit/windows/pop_up.h"

class BoxAwardView : public PopUp {
 public:
  BoxAwardView();
};

class GetBoxAwardView : public PopUp {
 public:
  explicit GetBoxAwardView(const Ref<GoodsInfo>& award);
};
