#include "features/settings/install.h"

#include "core/module_type.h"
#include "core/modules.h"
#include "features/settings/open_today.h"
#include "features/settings/setting_module.h"

void installSettings(Game&) {
  modules().add<SettingModule>(ModuleType::setting);
  remindOfTasksAndCopies();
}
