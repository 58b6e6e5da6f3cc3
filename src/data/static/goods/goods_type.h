#pragma once
#include <string_view>

// File names of the icons in the folder of an item or a skill.
namespace GoodsIconPathType {
inline constexpr std::string_view GOODS_ICON = "icon.jpg", SKILL_ICON = "skillIcon.png";
}

// Where an item's tooltip was opened. This decides which buttons the tooltip offers.
namespace GoodsTipType {
enum Type : int { OTHER_TIP = 1, EQUIP = 2, BAG = 3, FIRE = 4, STORE = 8, EXCHANGE_STORE = 9, CLUB_WAREHOUSE = 10 };
}
