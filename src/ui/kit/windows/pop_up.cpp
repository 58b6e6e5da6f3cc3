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

// In a fight or a copy his finger is on the way to his foe. Elsewhere he has asked for the window, and a quick player goes on there at
// once.
void PopUp::shown(bool onScene) {
  bool asked = !comesByItself() && globalData.currentCopyId <= 0 && layers().mayInterrupt();
  if (!onScene || asked) return;
  auto* stack = dynamic_cast<UIClickContainer*>(parent());  // a touch beside it may close it, too
  touches().changes(stack ? static_cast<Widget&>(*stack) : *this);
}

void PopUp::dispose() {
  if (auto* stack = dynamic_cast<UIClickContainer*>(parent())) stack->close(*this);
  View::dispose();
}
