#include "core/modules.h"

#include "core/texts.h"
#include "engine/base/log.h"

ModuleManager& modules() {
  static ModuleManager manager;
  return manager;
}

void BaseModule::logOtherData(const std::any& given, const std::type_info& wanted) {
  logLine(filled("a module that takes %s was opened with %s", wanted.name(), given.type().name()));
}

void ModuleManager::openWith(int type, std::any data) {
  if (auto found = modules_.find(type); found != modules_.end()) return found->second->open(data, false);
  auto maker = makers_.find(type);
  if (maker == makers_.end()) return logLine(filled("no module of type %s", type));
  BaseModule& made = *(modules_[type] = maker->second());  // kept first: it may open itself again from within
  made.open(data, true);
}

void ModuleManager::logUnheard(int event) { logLine(filled("no panel opens on event %s", event)); }

void ModuleManager::clear() {
  modules_.clear();
  makers_.clear();
}
