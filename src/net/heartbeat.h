#pragma once
// Sends a keep-alive every half minute, so that the server does not drop an idle player. Warns the player when the server is silent.
#include <cstdint>

#include "engine/base/ref.h"

class Heartbeat : public Owner {
 public:
  void start();  // called after every successful connection

 private:
  void tick();
  int64_t nextSendMs_ = 0;  // of ticks().currentTime(), because the server's clock may be set back
};
