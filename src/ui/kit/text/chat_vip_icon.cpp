/*
 * Draws a VIP badge from an icon and atlas digits, sized so that text can continue beside it.
 */
#include "ui/kit/text/chat_vip_icon.h"

#include "core/paths.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"

ChatVipIcon::ChatVipIcon(int level) {
  // The digits start at 26 and take 12 each: 26 + 12 = 38, 26 + 24 = 50.
  size(level < 10 ? 38 : 50, 16);
  auto icon = make<Sprite>();
  icon->frame("icon/ui_vipIcon.png");
  icon->anchor(0, 0);
  icon->position(0, 5);
  icon->scale(0.8f);
  add(*icon);
  auto number = make<AtlasLabel>(paths::getUISource("number/ui_number3.png"), 12, 15);
  number->anchor(0, 0);
  number->position(26, 5);
  number->text(std::to_string(level));
  add(*number);
}
