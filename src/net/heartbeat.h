#pragma once
// A word to the server every half minute, so that it does not take a quiet player for gone.
#include <cstdint>

#include "engine/base/ref.h"

class Heartbeat : public Owner {
 public:
  void start();  // after every successful connection

 private:
  void tick();
  int64_t due_ = 0;  // on the frame clock: the server's may be set back
};
