#include "ui/kit/shared/vip_icon_view.h"

#include <algorithm>

#include "core/texts.h"
#include "engine/scene/sprite.h"

void VipIconView::setLevel(int level) {
  constexpr int LEVELS_A_BADGE = 4, BADGES = 5;
  bool invites = type_ == Inviting && level <= 0;
  show("chargeIcon", invites);
  show("vipLevelLabel", !invites);
  show("vipLetterImg", !invites);
  set("vipLevelLabel", level);
  frame("vipIconImg", filled("icon/ui_vipicon%s.png", std::clamp((level - 1) / LEVELS_A_BADGE + 1, 1, BADGES)));
  at<Sprite>("vipIconImg").grey(level <= 0 && !invites);
}
