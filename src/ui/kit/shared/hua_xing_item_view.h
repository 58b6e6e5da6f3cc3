#pragma once
// A special look of a companion or of the child, for use in a list. Its picture is named after the item that unlocks it.
#include "ui/kit/view.h"

class HuaXingItemView : public View {
 public:
  HuaXingItemView(int unlockingItemId, std::function<void()> tapped);
  void setHuaXingColor(bool owned);
  void setSelected(bool selected) { show("select_light", selected); }
};
