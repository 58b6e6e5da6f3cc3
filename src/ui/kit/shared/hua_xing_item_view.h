#pragma once
// Shows a special appearance of a companion or of the player's child in a list. The picture is named after the item that unlocks it.
#include "ui/kit/view.h"

class HuaXingItemView : public View {
 public:
  HuaXingItemView(int unlockingItemId, std::function<void()> tapped);
  void setHuaXingColor(bool owned);
  void setSelected(bool selected) { show("select_light", selected); }
};
