#pragma once
#include "pictures/world/pose.h"

namespace art {

enum class Hair { Knot, Long, Tail, Buns, Short, Bald };
enum class Hat { None, Straw, Cap, Horns };
enum class Costume { None, Immortal, Courtier, Dancer, Wanderer, Sovereign };

struct Look {
  Colour cloth, second, hair;
  Hair style = Hair::Knot;
  Arm arm = Arm::None;
  Hat hat = Hat::None;
  Costume costume = Costume::None;
  bool isWoman = false, hasArmour = false, hasRobe = false, hasBeard = false, isSkeleton = false;
  Colour skin = art::skin, trim = gold, plate = hex(0x6F7890);
};

Look heroLook(int number);                              // 1 to 3: warrior, mage, archer; 4 to 6: these careers with the other sex
Look heroInClothes(int career, std::string_view name);  // a hero in the clothes of this name, such as 青袍 (green robe)
Look npcLook(std::string_view name);                    // an NPC, whose clothes show the trade if the name contains a known one

}  // namespace art
