#pragma once
#include <string>

// What an icon cell needs to know about an item, a skill, a buff or a piece of companion equipment.
struct BaseGoodsInfo {
  int templateId = 0;
  std::string picPath, iconPath;
};
