/*
 * Produces the looks of people in two ways. career() picks from a fixed table by number, while
 * passer() derives a look from the hash of a name and then lets known words in the name override
 * it.
 */
#include "pictures/world/look.h"

#include "pictures/name.h"

namespace art {

// Any number other than 1 to 5 gets the last look. Fields not named here keep the defaults of
// Look.
Look career(int number) {
  const Colour black = hex(0x3A2A2C), silver = hex(0xC9C6D6), chestnut = hex(0x7A4527);
  switch (number) {
    case 1: return {.cloth = vermilion, .second = hex(0x5A3A3A), .hair = black, .style = Hair::Knot, .arm = Arm::Sword, .armour = true};
    case 2: return {.cloth = hex(0x4D6FA3), .second = ivory, .hair = silver, .style = Hair::Long, .arm = Arm::Staff, .robe = true};
    case 3: return {.cloth = jade, .second = hex(0xF0DFC0), .hair = chestnut, .style = Hair::Tail, .arm = Arm::Bow, .woman = true};
    case 4:
      return {.cloth = hex(0xD2523A),
              .second = ivory,
              .hair = hex(0x5B2B2B),
              .style = Hair::Tail,
              .arm = Arm::Spear,
              .woman = true,
              .armour = true};
    case 5:
      return {.cloth = hex(0x9C7CC0),
              .second = hex(0xFBEFF0),
              .hair = hex(0x3B2F4A),
              .style = Hair::Buns,
              .arm = Arm::Staff,
              .woman = true,
              .robe = true};
    default: return {.cloth = hex(0x3B7F6E), .second = walnut, .hair = hex(0x4A3328), .style = Hair::Short, .arm = Arm::Bow};
  }
}

Look passer(std::string_view text) {
  const Name name(text);
  static constexpr Colour cloths[] = {hex(0x6C8E7C), hex(0xB0674E), hex(0x6F7FA8), hex(0xC29A52), hex(0x8C6E9C), hex(0x7F8B5A)};
  static constexpr Colour hairs[] = {hex(0x3A2A2C), hex(0x4A3328), hex(0x5B3B2B)};
  // Different bits of one hash choose cloth, hair, sex and robe, so the same text gives the same
  // person each time.
  const unsigned hash = hashOf(name.text());
  Look look{.cloth = cloths[hash % 6], .second = hash >> 4 & 1 ? ivory : hex(0xE6D2AE), .hair = hairs[(hash >> 6) % 3]};
  // A female word decides first, then a male word rules it out; bit 9 settles names with neither.
  look.woman = name.has("woman girl lady 娘 女 姑 婆 婶 姐 仙") || (!name.has("man elder 翁 公 爷 叔 伯 僧 匠 将") && (hash >> 9 & 1));
  look.style = look.woman ? (hash >> 11 & 1 ? Hair::Buns : Hair::Long) : Hair::Knot;
  look.robe = hash >> 13 & 1;
  // The order of these tests matters, as later ones overwrite earlier ones: an old smith loses the
  // robe set here but keeps the white hair. The beard needs `woman` to be settled already.
  if (name.has("elder old 翁 老 长者 婆")) look.hair = hex(0xD8D4CC), look.beard = !look.woman, look.robe = true;
  if (name.has("monk 僧 和尚")) look.style = Hair::Bald, look.cloth = hex(0xD08A3C), look.robe = true;
  if (name.has("smith guard 匠 卫 兵 将")) look.armour = true, look.robe = false, look.arm = Arm::Spear;
  if (name.has("farmer fisher 农 渔 樵")) look.hat = Hat::Straw, look.robe = false;
  if (name.has("mage 仙 道 法师")) look.arm = Arm::Fan, look.robe = true, look.cloth = hex(0x8FA9C8);
  return look;
}

}  // namespace art
