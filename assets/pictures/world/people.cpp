// The people whom players talk to.
#include "pictures/name.h"
#include "pictures/world/look.h"

namespace art {

// In the table hair follows age: black or brown up to .55, greying at .6, grey at .8 and white
// from .9. The fallback in npcLook uses black too.
static constexpr Colour black = hex(0x3A2A2C), brown = hex(0x5B3B2B), greying = hex(0x7C7470), grey = hex(0xAFA8A0), white = hex(0xE4E0D8);
// Skin for people who differ from the default; rows without .skin keep the one from Look.
static constexpr Colour tanned = hex(0xE8B98E), ruddy = hex(0xEFC09C);

// One row of the table: the words that select it and the complete look that they give. Fields that
// a row leaves out keep the defaults of Look, so a short row means a friendly young adult of
// normal build with a knot and no weapon. The fields that are named must stand in the order in
// which Look declares them, or the row doesn't compile.
struct NamedLook {
  // Words are separated by spaces and may contain words of other rows: 老板 is part of 老板娘, and 掌柜
  // of 药铺掌柜. More than one row can therefore fit a name, and bestMatch has to settle which one
  // wins. Check such overlaps when adding a short word.
  const char* words;  // the person's name, and trades of strangers who look alike
  Look look;
};
// clang-format off
static const NamedLook PEOPLE[] = {
    // the town
    {"陆青山 镇长 长老", {.cloth = hex(0x76588E), .second = ivory, .hair = grey, .hat = Hat::Official,
                          .beard = Beard::Long, .hasRobe = true, .age = .8, .headwear = hex(0x4A3A58)}},
    {"苏婉 药铺掌柜",    {.cloth = hex(0x5E9C8A), .second = ivory, .hair = black, .style = Hair::Long,
                          .mood = Mood::Calm, .isWoman = true, .hasRobe = true}},
    {"石大锤 匠",        {.cloth = hex(0x8A5A3C), .second = walnut, .hair = greying, .style = Hair::Short,
                          .mood = Mood::Merry, .beard = Beard::Full, .age = .6, .girth = 1.15, .skin = tanned, .headwear = vermilion}},
    {"钱多多 掌柜 老板", {.cloth = hex(0xC9973F), .second = hex(0x7A3F33), .hair = black, .hat = Hat::Cap,
                          .mood = Mood::Merry, .beard = Beard::Moustache, .hasRobe = true, .age = .3, .girth = 1.28, .headwear = hex(0x7A3F33)}},
    {"锦娘 老板娘 婶",   {.cloth = hex(0xB5527A), .second = hex(0xF6DDE0), .hair = brown,
                          .mood = Mood::Merry, .isWoman = true, .hasRobe = true, .age = .2}},
    {"赵铁衣 捕",        {.cloth = hex(0xA23B34), .second = hex(0x3A3440), .hair = black, .arm = Arm::Sword, .hat = Hat::Official,
                          .mood = Mood::Grave, .beard = Beard::Moustache, .age = .5, .skin = ruddy, .headwear = hex(0x2E2A36)}},
    {"秦镖头 总镖头",    {.cloth = hex(0x3F5580), .second = hex(0xC7B58E), .hair = black, .arm = Arm::Sword,
                          .mood = Mood::Grave, .beard = Beard::Full, .age = .55, .girth = 1.1, .skin = tanned}},
    {"小石头 孩子",      {.cloth = hex(0xD9A441), .second = ivory, .hair = black, .style = Hair::Short, .mood = Mood::Merry, .height = .7}},
    // the woods, the valley and the marsh
    {"老樵夫 樵 农",     {.cloth = hex(0xB58A45), .second = hex(0xE6D2AE), .hair = white, .hat = Hat::Straw,
                          .mood = Mood::Merry, .beard = Beard::Long, .age = .9, .skin = tanned}},
    {"小莲 采药 姑娘",   {.cloth = hex(0xD98E4F), .second = ivory, .hair = black, .style = Hair::Buns,
                          .isWoman = true, .hasRobe = true, .height = .92}},
    {"猎户老周 猎",      {.cloth = hex(0x6E7A46), .second = hex(0x6B4B3A), .hair = greying, .style = Hair::Short, .arm = Arm::Bow,
                          .mood = Mood::Calm, .beard = Beard::Full, .age = .6, .skin = tanned, .headwear = hex(0x8A5A3C)}},
    {"玄清道人 道",      {.cloth = hex(0x8FA9C8), .second = hex(0x3D4A66), .hair = black, .arm = Arm::Fan,
                          .mood = Mood::Calm, .beard = Beard::Pointed, .hasRobe = true, .age = .4}},
    {"受伤的镖师 镖师",  {.cloth = hex(0x3F5580), .second = hex(0xC7B58E), .hair = brown, .style = Hair::Short,
                          .mood = Mood::Weary, .beard = Beard::Stubble, .age = .1, .headwear = ivory}},
    {"竹隐翁 隐士 翁",   {.cloth = hex(0x6E9C66), .second = ivory, .hair = white,
                          .mood = Mood::Merry, .beard = Beard::Long, .hasRobe = true, .age = 1}},
    {"阿秀 船娘 渔",     {.cloth = hex(0x4F8FA6), .second = ivory, .hair = brown, .style = Hair::Tail, .hat = Hat::Straw, .isWoman = true}},
    // the camp on the red ridge
    {"岳镇山 将 兵 卫",  {.cloth = hex(0x9C3F35), .second = hex(0x5A4638), .hair = black, .arm = Arm::Spear, .hat = Hat::Helmet,
                          .mood = Mood::Grave, .beard = Beard::Full, .hasArmour = true, .age = .5, .girth = 1.1, .skin = ruddy}},
    {"沈伯安 军医 书生", {.cloth = hex(0xDCD8C6), .second = jade, .hair = black, .hat = Hat::Official,
                          .mood = Mood::Calm, .beard = Beard::Moustache, .hasRobe = true, .age = .2, .headwear = hex(0x44705F)}},
    {"燕七 斥候",        {.cloth = hex(0x57704A), .second = walnut, .hair = brown, .style = Hair::Short, .arm = Arm::Bow}},
    {"马大勺 伙夫 厨",   {.cloth = hex(0xC27A4A), .second = ivory, .hair = brown, .style = Hair::Bald, .hat = Hat::Cloth,
                          .mood = Mood::Merry, .beard = Beard::Full, .age = .4, .girth = 1.32, .skin = ruddy, .headwear = ivory}},
    // the snowy mountain
    {"瑶池仙子 仙",      {.cloth = hex(0x9DB9DC), .second = hex(0xF8F4FF), .hair = black, .style = Hair::Long, .costume = Costume::Immortal,
                          .mood = Mood::Calm, .isWoman = true, .hasRobe = true}},
    {"白芷 童",          {.cloth = hex(0x7DB79A), .second = ivory, .hair = black, .mood = Mood::Merry, .hasRobe = true, .height = .8}},
    {"守碑翁 老人 僧",   {.cloth = hex(0x8A8478), .second = hex(0xD8D0BE), .hair = white, .style = Hair::Bald,
                          .mood = Mood::Calm, .beard = Beard::Long, .hasRobe = true, .age = 1, .height = .94}},
};
// clang-format on

Look npcLook(std::string_view text) {
  // Tries the table first and otherwise makes up a plain villager from the text, so that a name
  // nobody has listed still gets a usable look. The same Name serves both the table and the test
  // for a woman.
  Name name(text);
  // Returned by value, so a caller can change its look without touching the table.
  if (const NamedLook* person = bestMatch(PEOPLE, name)) return person->look;
  // The count of these colours is repeated as % 6 below. With fewer colours the index could run
  // past the end; an added one would not be picked until that number grows too.
  static constexpr Colour CLOTH_COLOURS[] = {hex(0x6C8E7C), hex(0xB0674E), hex(0x6F7FA8), hex(0xC29A52), hex(0x8C6E9C), hex(0x7F8B5A)};
  // Reached only by names without a row. The answer sets both the flag and the hair: buns for a
  // woman, a knot for anyone else.
  bool isWoman = name.has("woman girl 娘 女 姑 婆 姐");
  // The colour depends on the text alone, so a stranger keeps the same clothes whenever the name
  // is drawn. A seed of 20, for example, gives index 2, the blue 0x6F7FA8.
  return {.cloth = CLOTH_COLOURS[seedOf(text) % 6],
          .second = ivory,
          .hair = black,
          .style = isWoman ? Hair::Buns : Hair::Knot,
          .isWoman = isWoman};
}

}  // namespace art
