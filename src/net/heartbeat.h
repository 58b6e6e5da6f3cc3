#pragma once
// Sends a keep-alive every half minute, so that the server does not drop an idle player, and tells him when the line is silent.
#include <cstdint>

#include "engine/base/ref.h"

class Heartbeat : public Owner {
 public:
  void start();  // after every successful connection

 private:
  void tick();
  int64_t due_ = 0;  // on the frame clock: the server's may be set back
};
