// Red packets (gifts of money) from other players float up in front of everything else. A tap on a packet claims a share.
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
