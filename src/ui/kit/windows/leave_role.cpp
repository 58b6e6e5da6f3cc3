/*
 * Windows close while their data still exists; clearing it comes second.
 */
#include "ui/kit/windows/leave_role.h"

#include "core/events/global.h"
#include "ui/kit/windows/container_manager.h"

void leaveRole() {
  layers().closeAllWindows();
  bus().dispatch(GlobalEventType::global_clearAllData);
}
