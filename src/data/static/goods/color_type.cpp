/*
 * Sets the client's shared colour variables to the values for the running edition, and offers
 * colours by item quality and as hex text. PALETTE ties each variable to its two possible values,
 * and setData() copies one of them into it. This happens once during start-up; the quality
 * functions then read the variables through the same table.
 */
#include "data/static/goods/color_type.h"

#include <array>

#include "core/global_data.h"

namespace ColorType {

namespace {

struct Shade {
  Colour colour;
  // Stays empty for colours that have no text variable.
  std::string_view text = {};
};
struct Entry {
  // A reference, so that setData() can write to the variable although the entries themselves are
  // const.
  Colour& colour;
  // Null if the colour has no text form.
  std::string_view* text;
  Shade vlmr, other;
};

// The first seven entries must stay in this order and must have texts, because itemColour() uses
// the quality as an index here. Colour and text are not derived from each other, so change both
// together: {40, 183, 40} is 0x28b728.
const std::array PALETTE = {
    // The colour in the edition "_vlmr", then the colour in all other editions.
    Entry{ITEMCOLOR1, &ITEMCOLOR1_STR, {{255, 255, 255}, "0xFFFFFF"}, {{255, 255, 255}, "0xFFFFFF"}},
    Entry{ITEMCOLOR2, &ITEMCOLOR2_STR, {{40, 183, 40}, "0x28b728"}, {{0, 255, 0}, "0x00FF00"}},
    Entry{ITEMCOLOR3, &ITEMCOLOR3_STR, {{52, 193, 236}, "0x34c1ec"}, {{0, 255, 255}, "0x00FFFF"}},
    Entry{ITEMCOLOR4, &ITEMCOLOR4_STR, {{240, 0, 214}, "0xF000D6"}, {{240, 0, 214}, "0xF000D6"}},
    Entry{ITEMCOLOR5, &ITEMCOLOR5_STR, {{255, 162, 0}, "0xffa200"}, {{255, 153, 0}, "0xFF9900"}},
    Entry{ITEMCOLOR6, &ITEMCOLOR6_STR, {{255, 202, 18}, "0xffca12"}, {{255, 244, 92}, "0xFFF45C"}},
    Entry{ITEMCOLOR7, &ITEMCOLOR7_STR, {{255, 0, 0}, "0xFF0000"}, {{255, 0, 0}, "0xFF0000"}},
    Entry{TRUE_COLOR, &TRUE_COLOR_STR, {{0, 127, 0}, "0x007F00"}, {{0, 255, 0}, "0x00FF00"}},
    Entry{FALSE_COLOR, &FALSE_COLOR_STR, {{193, 0, 0}, "0xC10000"}, {{255, 0, 0}, "0xFF0000"}},
    Entry{TAB_COLOR1, nullptr, {{255, 255, 255}}, {{255, 245, 100}}},
    Entry{TAB_COLOR2, nullptr, {{255, 255, 255}}, {{255, 240, 0}}},
    Entry{EDITBOX_COLOR, nullptr, {{87, 51, 24}}, {{255, 255, 255}}},
    Entry{MONEY_COLOR, nullptr, {{87, 51, 24}}, {{255, 244, 92}}},
    Entry{PLAYERATTACK_COLOR, nullptr, {{239, 191, 77}}, {{239, 191, 77}}},
    Entry{PETATTACK_COLOR, nullptr, {{242, 102, 33}}, {{242, 102, 33}}},
    Entry{CHILDATTACK_COLOR, nullptr, {{174, 93, 161}}, {{174, 93, 161}}},
    Entry{BEHIT_COLOR, nullptr, {{249, 27, 27}}, {{249, 27, 27}}},
    Entry{TIPACT_COLOR, nullptr, {{87, 51, 24}}, {{255, 255, 255}}},
    Entry{TIPTITLE_COLOR, &TIPTITLE_COLOR_STR, {{153, 95, 0}, "0x995F00"}, {{255, 244, 92}, "0xFFF45C"}},
    Entry{TIPUNACT_COLOR, nullptr, {{204, 204, 204}}, {{204, 204, 204}}},
    Entry{DEFAULT_COLOR, nullptr, {{87, 51, 24}}, {{255, 255, 255}}},
    Entry{TRIGGER_COLOR, nullptr, {{0, 255, 0}}, {{0, 255, 0}}},
    Entry{NICK_COLOR, nullptr, {{255, 204, 0}}, {{255, 244, 92}}},
    Entry{CHAT_COLOR, nullptr, {{255, 255, 255}}, {{255, 255, 255}}},
};

// Exists for its initializer, which calls setData() at start-up. It must stay below PALETTE,
// because variables of one file are initialized from top to bottom.
const bool CHOSEN = (setData(globalData.trunkType), true);

}  // namespace

// Any edition other than "_vlmr", even an empty name, gets the second colour. A later call
// overwrites all the variables again.
void setData(std::string_view trunkType) {
  for (const Entry& entry : PALETTE) {
    const Shade& shade = trunkType == "_vlmr" ? entry.vlmr : entry.other;
    entry.colour = shade.colour;
    if (entry.text) *entry.text = shade.text;
  }
}

// Quality 0 is ITEMCOLOR1 and quality 6 is ITEMCOLOR7. Values outside this range fall back to the
// first, which keeps the index away from the entries that have no text.
static const Entry& itemColour(int quality) {
  bool isKnown = quality >= 0 && quality < 7;
  return PALETTE[isKnown ? quality : 0];
}
Colour getColorByQuality(int quality) { return itemColour(quality).colour; }
std::string_view getColorStrByQuality(int quality) { return *itemColour(quality).text; }

// Despite its name, returns text with two lower-case digits per channel: {255, 153, 0} becomes
// "0xff9900", since 153 is 9 * 16 + 9. PALETTE has some texts in upper case, so the two may differ
// as strings. Channels must be 0 to 255, or the index leaves DIGITS.
std::string colorToInt(Colour colour) {
  static constexpr char DIGITS[] = "0123456789abcdef";
  std::string text = "0x";
  for (int channel : {colour.r, colour.g, colour.b}) {
    text += DIGITS[channel / 16];
    text += DIGITS[channel % 16];
  }
  return text;
}

}  // namespace ColorType
