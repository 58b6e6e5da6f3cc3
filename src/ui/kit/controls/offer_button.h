#pragma once
// A button that cannot be used now is grey and takes no touch: offerButton(*this, "claimBtn", chestWaits, ButtonLook::reward);
#include "engine/scene/sprite.h"
#include "ui/kit/view.h"

enum class ButtonLook { usual, reward };

inline void offerButton(View& view, std::string_view button, bool usable, ButtonLook look = ButtonLook::usual) {
  view.frame(button, !usable ? "btn/ui_tabBtn1_5.png" : look == ButtonLook::reward ? "btn/ui_tabBtn1_4.png" : "btn/ui_tabBtn1_3.png");
  view.at<Widget>(button).touchable(usable);
}
