// The head of the recharge list and of the VIP window: how far it is to a VIP level.
#pragma once

class View;
struct VipTemplateInfo;

void showVipProgress(View& view, const VipTemplateInfo* target);  // none: the player has the highest level
