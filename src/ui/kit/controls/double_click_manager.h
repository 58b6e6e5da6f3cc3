#pragma once
// Tells a double tap from a single one, which it reports 300 ms late: item cells open on one and equip on the other.
#include <cstdint>
#include <functional>

#include "engine/scene/widget.h"

class DoubleClickManager : public Owner {  // globalManager.doubleClickManager
 public:
  void addClick(Widget& object, std::function<void()> singleClick, std::function<void()> doubleClick);
  void clear();  // forgets the tap that still waits

 private:
  void tick();
  void report();  // the waiting tap was a single one
  WeakRef<Widget> lastClickObj_;
  int64_t lastClickTime_ = 0;
  std::function<void()> singleClick_;
};
