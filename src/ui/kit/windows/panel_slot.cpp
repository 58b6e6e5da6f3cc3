/*
 * Builds the functions that PanelSlot::open() calls each time, even for a panel that is already
 * open, so they have to cope with repeated calls.
 */
#include "ui/kit/windows/panel_slot.h"

#include "core/global_manager.h"
#include "engine/app/app.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_panel_container.h"

std::function<void(PopUp&)> onStack(StackLook look) {
  return [look](PopUp& panel) { globalManager.uiClickContainer->addItem(panel, look); };
}

std::function<void(BasePanel&)> inTab(PanelTab::Id tab) {
  return [tab](BasePanel& panel) { globalManager.uiPanelContainer->addPanel(tab, panel); };
}

std::function<void(View&)> onLayer(Ref<Node> ContainerManager::* layer, Point at, int z) {
  return [=](View& panel) {
    // A panel that already has a parent is neither moved nor added twice.
    if (panel.parent()) return;
    panel.position(at);
    (layers().*layer)->add(panel, z);
  };
}

std::function<void(View&)> inMiddleOf(Ref<Node> ContainerManager::* layer, int z) {
  return [=](View& panel) {
    // Measured at each call, not when the slot is created. A panel 400 wide in a window 1000 wide
    // gets x = 300.
    Size window = app().windowSize();
    onLayer(layer, {(window.w - panel.size().w) / 2, (window.h - panel.size().h) / 2}, z)(panel);
  };
}
