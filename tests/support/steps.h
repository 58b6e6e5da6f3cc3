#pragma once
// Runs the engine's services in real time, without an application, until `reached()`. Returns false after `mostMs`.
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
