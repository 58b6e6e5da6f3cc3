#pragma once
// Steps the engine's services as the application does, in real time.
#include <unistd.h>

#include "engine/app/services_step.h"

template <class Reached>
bool stepUntil(Reached reached, int mostMs = 10000) {
  for (int ms = 0; ms < mostMs && !reached(); ++ms) {
    stepServices(false);
    usleep(1000);
  }
  return reached();
}
