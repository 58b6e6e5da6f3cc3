#pragma once
// Shows a special appearance of a companion or of the player's child in a list. The picture is named after the item that unlocks it.
#include "ui/kit/view.h"

std::string nameWithStars(std::string_view name, int stars);  // "仙·NAME" for two of the three stars; only the name for 0

class HuaXingItemView : public View {
 public:
  HuaXingItemView(int unlockingItemId, std::function<void()> tapped);
  void setHuaXingColor(bool owned);
  void setSelected(bool selected) { show("select_light", selected); }
};
