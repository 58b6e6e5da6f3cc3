#include "ui/kit/windows/pop_up.h"

#include "core/events/scene.h"
#include "ui/kit/windows/ui_click_container.h"

PopUp::PopUp(std::string_view layout, std::string_view closeButton, Click click) : View(layout) {
  if (find(closeButton)) onClose(closeButton, [this] { dispose(); }, click);
  bus().addEventListener(GlobalEventType::scene_reConnect, &PopUp::dispose, this);
}

void PopUp::closeWithScene() { bus().addEventListener(GlobalEventType::scene_closeOtherPanel, &PopUp::dispose, this); }

void PopUp::dispose() {
  if (auto* stack = dynamic_cast<UIClickContainer*>(parent())) stack->close(*this);
  View::dispose();
}
