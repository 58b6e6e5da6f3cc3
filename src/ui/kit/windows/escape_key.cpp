/*
 * Handles Escape for as long as an EscapeKey exists. It looks for a reachable close button on
 * tipContainer, then on panelContainer, and taps it. Failing that, it closes the top pop-up, and
 * the HUD comes last.
 */
#include "ui/kit/windows/escape_key.h"

#include "engine/app/text_input.h"
#include "engine/app/touches.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_click_container.h"

namespace {
Widget* topmostCloseButton(Node& node) {
  // Goes from the last child to the first, and into the children before the view itself, so the
  // innermost button on top wins. A button that cannot be touched is passed over.
  for (auto child = node.children().rbegin(); child != node.children().rend(); ++child)
    if (Widget* found = topmostCloseButton(**child)) return found;
  auto* view = dynamic_cast<View*>(&node);
  Widget* button = view ? view->closeButton() : nullptr;
  return button && touches().canReach(*button) ? button : nullptr;
}

bool closeTopmostOn(Node& layer) {
  Widget* button = topmostCloseButton(layer);
  if (!button) return false;
  touches().acceptNextTouch();  // a quick second press of the key is intended, not an accidental double tap
  touches().press(Touches::KEY, Touches::middle(*button));
  touches().lift(Touches::KEY);
  return true;
}

void closeTopmost() {
  if (closeTopmostOn(*layers().tipContainer) || closeTopmostOn(*layers().panelContainer)) return;
  // Reached only if neither layer above had a button to press.
  if (Ref<PopUp> top = globalManager.uiClickContainer->top(); top && top->onScene()) top->hideFormClickContainer();
  else closeTopmostOn(*layers().fixUIContainer);
}
}  // namespace

EscapeKey::EscapeKey() { textInput().onEscape = closeTopmost; }
EscapeKey::~EscapeKey() { textInput().onEscape = {}; }
