#pragma once
// What boxes may hold, and what one has held.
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
