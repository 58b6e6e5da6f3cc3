#include "ui/kit/windows/pop_up.h"

#include "core/events/scene.h"
#include "data/static/world/map_template.h"
#include "engine/app/touches.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_click_container.h"

PopUp::PopUp(std::string_view layout, std::string_view closeButton, Click click) : View(layout) {
  if (find(closeButton)) onClose(closeButton, [this] { dispose(); }, click);
  bus().addEventListener(GlobalEventType::scene_reConnect, &PopUp::dispose, this);
}

void PopUp::closeOnMapChange() { bus().addEventListener(GlobalEventType::scene_closeOtherPanel, &PopUp::dispose, this); }

// A pop-up that opens by itself, or during a fight or a dungeon, ignores touches for a moment, because the player may have meant to tap an
// enemy. Elsewhere the player has asked for the pop-up, and may tap in it immediately.
void PopUp::onSceneChange(bool onScene) {
  bool isOpenedByPlayer = !canOpenByItself() && !isInCopy() && layers().mayInterrupt();
  if (!onScene || isOpenedByPlayer) return;
  auto* stack = dynamic_cast<UIClickContainer*>(parent());  // touches beside the pop-up are ignored as well, because they may close it
  touches().onWindowChange(stack ? static_cast<Widget&>(*stack) : *this);
}

void PopUp::dispose() {
  if (auto* stack = dynamic_cast<UIClickContainer*>(parent())) stack->close(*this);
  View::dispose();
}
