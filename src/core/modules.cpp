/*
 * Holds the single module registry and its less frequent operations.
 */
#include "core/modules.h"

#include "core/texts.h"
#include "engine/base/log.h"

ModuleManager& modules() {
  static ModuleManager manager;
  return manager;
}

void ModuleManager::logMissingListener(int event) { logLine(formatText("nothing opens on event %s", event)); }

// Pops from the back so that the module added last is destroyed first.
void ModuleManager::clear() {
  while (!modules_.empty()) modules_.pop_back();
}
