#include "ui/kit/windows/pop_up.h"

#include "core/events/scene.h"
#include "core/global_data.h"
#include "engine/app/touches.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_click_container.h"

PopUp::PopUp(std::string_view layout, std::string_view closeButton, Click click) : View(layout) {
  if (find(closeButton)) onClose(closeButton, [this] { dispose(); }, click);
  bus().addEventListener(GlobalEventType::scene_reConnect, &PopUp::dispose, this);
}

void PopUp::closeWithScene() { bus().addEventListener(GlobalEventType::scene_closeOtherPanel, &PopUp::dispose, this); }

// In a fight or a dungeon, the player may be about to tap an enemy, so a touch right after opening must not hit the pop-up. Elsewhere the
// player has asked for the window, and may tap in it at once.
void PopUp::shown(bool onScene) {
  bool asked = !comesByItself() && globalData.currentCopyId <= 0 && layers().mayInterrupt();
  if (!onScene || asked) return;
  auto* stack = dynamic_cast<UIClickContainer*>(parent());  // a touch outside the pop-up may close it, too
  touches().changes(stack ? static_cast<Widget&>(*stack) : *this);
}

void PopUp::dispose() {
  if (auto* stack = dynamic_cast<UIClickContainer*>(parent())) stack->close(*this);
  View::dispose();
}
