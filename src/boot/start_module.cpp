/*
 * Builds the start screen, whose settings button opens the settings module. The view opens when
 * the module is configured.
 */
#include "boot/start_module.h"

#include "core/module_type.h"
#include "core/paths.h"
#include "ui/kit/container_manager.h"

StartView::StartView() : View("startView") {
  coverWindow();
  picture("bg", paths::getUISource("outPic/start_bg.png"));
  onTap("settingBtn", [] { modules().open(ModuleType::setting); });
}

StartModule::StartModule() : view_(onLayer(&ContainerManager::panelContainer)) {}
