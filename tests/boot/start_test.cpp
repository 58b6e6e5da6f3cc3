/*
 * Opens the start module, with the settings installed beside it, and takes its picture under the
 * name "start".
 */
#include "boot/start_module.h"
#include "core/module_type.h"
#include "features/settings/install.h"
#include "tests/support/screen_test.h"

namespace {
void installStart(Game&) { modules().add<StartModule>(ModuleType::startLib); }
}

TEST(StartPicture, Looks) { screenPicture("start", {installStart, installSettings}, [] { modules().open(ModuleType::startLib, 1); }); }
