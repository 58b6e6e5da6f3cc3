#include "core/modules.h"

#include "core/texts.h"
#include "engine/base/log.h"

ModuleManager& modules() {
  static ModuleManager manager;
  return manager;
}

void ModuleManager::logUnheard(int event) { logLine(filled("nothing opens on event %s", event)); }

void ModuleManager::clear() {
  while (!modules_.empty()) modules_.pop_back();
}
