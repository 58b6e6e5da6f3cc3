/*
 * Shows a badge with the level or, in an Inviting view without a level, the invitation instead of
 * the number.
 */
#include "ui/kit/shared/vip_icon_view.h"

#include <algorithm>

#include "core/texts.h"
#include "engine/scene/sprite.h"

void VipIconView::setLevel(int level) {
  constexpr int LEVELS_PER_BADGE = 4, BADGE_COUNT = 5;
  bool showsInvitation = type_ == Inviting && level <= 0;
  show("chargeIcon", showsInvitation);
  show("vipLevelLabel", !showsInvitation);
  show("vipLetterImg", !showsInvitation);
  set("vipLevelLabel", level);
  // Four levels share a badge: 4 gives 1, 5 gives 2, and from 17 on it stays 5.
  showFrame("vipIconImg", formatText("icon/ui_vipicon%s.png", std::clamp((level - 1) / LEVELS_PER_BADGE + 1, 1, BADGE_COUNT)));
  at<Sprite>("vipIconImg").grey(level <= 0 && !showsInvitation);
}
