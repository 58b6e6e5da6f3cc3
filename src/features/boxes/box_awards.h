#pragma once
// Two pop-ups: the possible rewards of every kind of treasure box, and the reward from a box that the player has opened.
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
