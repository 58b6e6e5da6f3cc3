#include "features/companions/install.h"

#include "core/module_type.h"
#include "core/modules.h"
#include "features/companions/companion_checks.h"
#include "features/companions/xiaofei_module.h"

void installCompanions(Game&) {
  modules().add<XiaofeiModule>(ModuleType::xiaofei);
  addCompanionChecks();
}
