// Red packets of other players rise over everything else on the screen. A tap on one claims a share of it.
#pragma once
#include <deque>

#include "engine/scene/widget.h"

struct RedPacketInfo;

class RedRain {
 public:
  static constexpr size_t MOST_ANNOUNCEMENTS = 10;  // on the screen at a time; the oldest are removed
  void announce(const RedPacketInfo& packet);

 private:
  std::deque<WeakRef<Widget>> overlays_;
};
