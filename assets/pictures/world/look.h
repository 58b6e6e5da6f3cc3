#pragma once
#include "pictures/world/pose.h"

namespace art {

enum class Hair { Knot, Long, Tail, Buns, Short, Bald };
enum class Hat { None, Straw, Cap, Horns, Official, Helmet, Cloth };
enum class Beard { None, Stubble, Moustache, Pointed, Full, Long };
enum class Mood { Friendly, Merry, Calm, Grave, Weary, Fierce };
enum class Costume { None, Immortal, Courtier, Dancer, Wanderer, Sovereign };

struct Look {
  Colour cloth, second, hair;
  Hair style = Hair::Knot;
  Arm arm = Arm::None;
  Hat hat = Hat::None;
  Costume costume = Costume::None;
  Mood mood = Mood::Friendly;
  Beard beard = Beard::None;
  bool isWoman = false, hasArmour = false, hasRobe = false, isSkeleton = false;
  double age = 0;  // 0 is young, 1 very old: smaller eyes, thicker brows and wrinkles
  double girth = 1, height = 1;
  Colour skin = art::skin, trim = gold, plate = hex(0x6F7890);
  Colour headwear = {0, 0, 0, 0};  // transparent: has the colour of the clothes
};

Look heroLook(int number);                              // 1 to 3: warrior, mage, archer; 4 to 6: these careers with the other sex
Look heroInClothes(int career, std::string_view name);  // a hero in the clothes of this name, such as 青袍 (green robe)
Look npcLook(std::string_view name);                    // people.cpp: an NPC, found by its name or trade

}  // namespace art
