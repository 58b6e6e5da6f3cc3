// The top of the recharge list and of the VIP window: the progress to a VIP level.
#pragma once

class View;
struct VipTemplateInfo;

void showVipProgress(View& view, const VipTemplateInfo* target);  // nullptr if the player has the highest level
