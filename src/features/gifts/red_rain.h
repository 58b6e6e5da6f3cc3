// Red packets of other players rise over everything; each that is tapped claims a share.
#pragma once
#include <deque>

#include "engine/scene/widget.h"

struct RedPacketInfo;

class RedRain {
 public:
  static constexpr size_t MOST_ANNOUNCEMENTS = 10;  // on the screen; older ones make room
  void announce(const RedPacketInfo& packet);

 private:
  std::deque<WeakRef<Widget>> overlays_;
};
