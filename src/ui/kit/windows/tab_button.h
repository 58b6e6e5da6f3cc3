#pragma once
// The button of a tab, for a row of tabs at the top or a column at the side.
#include "engine/scene/sprite.h"

class TabButton : public Button {
 public:
  enum Look { Top, Side, Tall };
  explicit TabButton(std::string_view title, Look look = Top);
  void setWidth(float width);
  void setSelected(bool selected);
  void setShowPop(bool shown);   // red: there is something to do on this tab
  void setShowGift(bool shown);  // a gift icon, for tabs with a daily sale

 private:
  void placeIcons();
  Look look_;
  float width_ = 0;
  Ref<Sprite> popIcon_, giftIcon_;
};
