#pragma once
// Runs the engine's services in real time, without an application, until `isDone()`. Returns false after `timeoutMs`.
#include <unistd.h>

#include "engine/app/services_step.h"

template <class IsDone>
bool runServicesUntil(IsDone isDone, int timeoutMs = 10000) {
  for (int ms = 0; ms < timeoutMs && !isDone(); ++ms) {
    stepServices(false);
    usleep(1000);
  }
  return isDone();
}
