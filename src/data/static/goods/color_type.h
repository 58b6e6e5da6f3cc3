#pragma once
#include <string>
#include <string_view>

#include "engine/base/geometry.h"

namespace ColorType {

inline constexpr Colour COLORRED{255, 0, 0};
inline constexpr Colour COLORGREEN{0, 255, 0};
inline constexpr Colour COLORWHITE{255, 255, 255};
inline constexpr Colour COLORYELLOW{255, 244, 92};
inline constexpr Colour COLORGRAY_DEEP{55, 55, 55};
inline constexpr Colour COLORGRAY{204, 204, 204};
inline constexpr Colour COLORBLUE{0, 255, 255};
inline constexpr Colour COLORBLACK{0, 0, 0};
inline constexpr Colour COLORORANGE{255, 153, 0};
inline constexpr Colour COLORBLUE_DEEP{0, 101, 139};
inline constexpr Colour COLORPURPLE{240, 0, 214};

// Colours that differ between editions of the game. They are set once, at the start.
inline Colour ITEMCOLOR1;  // ITEMCOLOR1 to ITEMCOLOR7 are for items of quality 0 to 6
inline Colour ITEMCOLOR2;
inline Colour ITEMCOLOR3;
inline Colour ITEMCOLOR4;
inline Colour ITEMCOLOR5;
inline Colour ITEMCOLOR6;
inline Colour ITEMCOLOR7;
inline Colour TRUE_COLOR;   // a condition that is met
inline Colour FALSE_COLOR;  // a condition that is not met
inline Colour TAB_COLOR1;   // a tab that is not selected
inline Colour TAB_COLOR2;   // the selected tab
inline Colour EDITBOX_COLOR;
inline Colour MONEY_COLOR;         // prices
inline Colour PLAYERATTACK_COLOR;  // damage dealt by the player
inline Colour PETATTACK_COLOR;     // damage dealt by the pet
inline Colour CHILDATTACK_COLOR;
inline Colour BEHIT_COLOR;   // damage taken
inline Colour TIPACT_COLOR;  // active bonuses in tooltips
inline Colour TIPTITLE_COLOR;
inline Colour TIPUNACT_COLOR;  // inactive bonuses in tooltips, and unlit stars
inline Colour DEFAULT_COLOR;   // labels
inline Colour TRIGGER_COLOR;   // links
inline Colour NICK_COLOR;      // player names
inline Colour CHAT_COLOR;

// The same colours for rich text: "[" + TRUE_COLOR_STR + "]" + text + "[-]".
inline std::string_view ITEMCOLOR1_STR, ITEMCOLOR2_STR, ITEMCOLOR3_STR, ITEMCOLOR4_STR, ITEMCOLOR5_STR, ITEMCOLOR6_STR, ITEMCOLOR7_STR;
inline std::string_view TRUE_COLOR_STR, FALSE_COLOR_STR, TIPTITLE_COLOR_STR;

void setData(std::string_view trunkType);  // sets the colours: the edition "_vlmr" has its own, all others share one set

Colour getColorByQuality(int quality);
std::string_view getColorStrByQuality(int quality);
std::string colorToInt(Colour colour);  // "0xff0000"; unused

}  // namespace ColorType
