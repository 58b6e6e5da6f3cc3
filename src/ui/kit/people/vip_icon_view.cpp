/*
 * Picks the badge picture for a VIP level and switches between the level and the invitation.
 */
#include "ui/kit/people/vip_icon_view.h"

#include <algorithm>

#include "engine/base/divide.h"

void VipIconView::setLevel(int level) {
  constexpr int LEVELS_PER_BADGE = 4, BADGE_COUNT = 5;
  bool showsInvitation = type_ == Inviting && level <= 0;
  show("chargeIcon", showsInvitation);
  show("vipLevelLabel", !showsInvitation);
  show("vipLetterImg", !showsInvitation);
  set("vipLevelLabel", level);
  // Four levels share a picture: 4 gives 1, 5 gives 2. The clamp keeps level 0 on picture 1 and
  // levels above 20 on picture 5.
  showFrame("vipIconImg", formatText("icon/ui_vipicon%s.png", std::clamp(divideUp(level, LEVELS_PER_BADGE), 1, BADGE_COUNT)));
  showGrey("vipIconImg", level <= 0 && !showsInvitation);
}
