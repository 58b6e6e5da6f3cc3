#pragma once
// Text with markup, as used in notices, help texts and chat lines:
//
//   [0xffa200]coloured[-]     #05 an emoji     {7$2003$0$玄铁剑$5001} a link: its text, and the numbers of the action that a touch runs
//
// Names chosen by players must be passed through escapeMarkup().
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/triggers.h"
#include "engine/base/geometry.h"

enum class Links {
  All,
  FromPlayers,  // for text by other players: a link may only show something or walk to a point
  None,         // links keep their colour, but do nothing
};

struct RichPiece {
  enum Kind { Text, Break, Face, Icon } kind = Text;
  std::string text = {};
  int face = 0;                                     // number of the emoji; 0 = an empty space
  std::optional<Colour> colour = {};                // nullopt = same as the rest of the text
  std::shared_ptr<const TriggerInfo> trigger = {};  // action of a link or an icon; all pieces of a link share it
};

std::vector<RichPiece> parseRichText(std::string_view text, Links links = Links::All);
