#pragma once
// Distinguishes double taps from single ones, which are reported 300 ms late. A single tap on an item opens its tooltip, a double tap uses
// it, puts it on or takes it off.
#include <cstdint>
#include <functional>

#include "engine/scene/widget.h"

class DoubleClickManager : public Owner {  // the only instance is globalManager.doubleClickManager
 public:
  void addClick(Widget& object, std::function<void()> singleClick, std::function<void()> doubleClick);
  void clear();  // discards a tap that is not reported yet

 private:
  void tick();
  void reportSingleClick();
  WeakRef<Widget> lastClickObj_;
  int64_t lastClickTime_ = 0;  // in milliseconds
  std::function<void()> singleClick_;
};
