/*
 * Chooses how a player's hero looks: a career number gives the basic outfit, and the name of the
 * clothes then recolours it and may change its cut. heroInClothes starts from heroLook, looks for
 * a colour in the name, and then lets applyCostume overwrite part of the result. A name without a
 * known colour returns the basic outfit before any cut is looked up.
 */
#include "pictures/world/look.h"

#include "pictures/name.h"

namespace art {

Look heroLook(int number) {
  Colour black = hex(0x3A2A2C), silver = hex(0xC9C6D6), chestnut = hex(0x7A4527);
  Look look;
  switch (number) {
    case 1: look = {.cloth = vermilion, .second = hex(0x5A3A3A), .hair = black, .style = Hair::Knot, .arm = Arm::Sword}; break;
    case 2: look = {.cloth = hex(0x4D6FA3), .second = ivory, .hair = silver, .style = Hair::Long, .arm = Arm::Staff}; break;
    case 3: look = {.cloth = jade, .second = hex(0xF0DFC0), .hair = chestnut, .style = Hair::Tail, .arm = Arm::Bow}; break;
    case 4: look = {.cloth = hex(0xD2523A), .second = ivory, .hair = hex(0x5B2B2B), .style = Hair::Tail, .arm = Arm::Sword}; break;
    case 5: look = {.cloth = hex(0x9C7CC0), .second = hex(0xFBEFF0), .hair = hex(0x3B2F4A), .style = Hair::Buns, .arm = Arm::Fan}; break;
    default: look = {.cloth = hex(0x3B7F6E), .second = walnut, .hair = hex(0x4A3328), .style = Hair::Short, .arm = Arm::Bow}; break;
  }
  // These flags must follow the switch, because each case replaces the whole Look. Number 4 gives
  // a woman with armour (4 % 3 is 1), number 5 a woman with a robe.
  look.isWoman = number >= 3 && number <= 5;
  look.hasArmour = number % 3 == 1;
  look.hasRobe = number % 3 == 2;
  return look;
}

// Gives a costume its cut, which is the same for all careers. Only the fairy's dress has a second one, for men.
static void applyCostume(Look& look, const Name& name) {
  struct Cut {
    const char* words;
    Costume costume;
    Colour second;
    bool robe, coversHair;
  };
  static constexpr Cut CUTS[] = {{"仙衣", Costume::Immortal, violet, true, false},
                                 {"锦袍", Costume::Courtier, ivory, true, true},
                                 {"羽衣", Costume::Dancer, ivory, false, false},
                                 {"雪衣", Costume::Wanderer, ivory, false, true},
                                 {"龙袍", Costume::Sovereign, gold, true, true}};
  const Cut* cut = bestMatch(CUTS, name);
  if (!cut) return;
  look.costume = cut->costume;
  look.hasArmour = false;
  // The cut decides about the robe both ways: a mage loses it in 羽衣, and a warrior gains one in
  // 龙袍.
  look.hasRobe = cut->robe;
  look.second = cut->second;
  if (look.costume == Costume::Immortal && !look.isWoman) look.cloth = mix(look.cloth, violet, .7);
  // Tails (heroes 3 and 4) stay; knots, buns and short hair become long.
  if (cut->coversHair && look.style != Hair::Tail) look.style = Hair::Long;
}

Look heroInClothes(int number, std::string_view text) {
  struct NamedColour {
    const char* words;
    Colour cloth, trim;
  };
  static constexpr NamedColour NAMED_COLOURS[] = {
      {"皮 猎 leather", hex(0x9A6A42), hex(0xD9B27A)}, {"铁 劲 iron", hex(0x5C6B84), hex(0xC8D0D6)},
      {"银 轻 silver", hex(0x8FA3B8), hex(0xEDF0F2)},  {"青 碧 green", hex(0x3F8F7B), gold},
      {"紫 purple", hex(0x7F5FA6), hex(0xF0D48A)},     {"紫霞 dawn", hex(0xF4C3CF), gold},
      {"金 锦 gold", hex(0xD9A441), hex(0xFFF0C0)},    {"霓 rose", hex(0xE08AA0), hex(0xFFF0F0)},
      {"霜 frost", hex(0xDCE8F0), hex(0x4A86B8)},      {"玄 黑 black", hex(0x4A4458), gold}};
  Look look = heroLook(number);
  const NamedColour* namedColour = bestMatch(NAMED_COLOURS, Name(text));
  if (!namedColour) return look;  // the clothes in which heroes of this career begin
  look.cloth = mix(namedColour->cloth, look.cloth, .15);
  look.trim = namedColour->trim;
  look.plate = mix(namedColour->cloth, hex(0x6F7890), .4);
  // Must come after the cloth is set, since the men's fairy dress tints that colour towards
  // violet.
  applyCostume(look, Name(text));
  return look;
}

}  // namespace art
