// The progress to a VIP level, at the top of the VIP window and of the page where gold is bought.
#pragma once

class View;
struct VipTemplateInfo;

void showVipProgress(View& view, const VipTemplateInfo* target);  // nullptr shows that the player has the highest level
