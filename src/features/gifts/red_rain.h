// Red packets (gifts of money) from other players float up in front of everything else. A tap on a packet claims a share.
#pragma once
#include <deque>

#include "engine/scene/widget.h"

struct RedPacketInfo;

class RedRain {
 public:
  static constexpr size_t MAX_OVERLAYS = 10;  // the oldest are removed
  void showPackets(const RedPacketInfo& packet);

 private:
  std::deque<WeakRef<Widget>> overlays_;
};
