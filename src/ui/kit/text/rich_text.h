#pragma once
// Text with markup, as notices, help and chat lines carry it:
//
//   [0xffa200]coloured[-]     #05 a face     {7$2003$0$玄铁剑$5001} a link: the trigger that a touch sets off
//
// A name that a player chose goes in through escapeMarkup().
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/triggers.h"
#include "engine/base/geometry.h"

enum class Links {
  All,
  FromPlayers,  // another player wrote it: links only look at something or walk somewhere
  None,         // keep their colour, and nothing more
};

struct RichPiece {
  enum Kind { Text, Break, Face, Icon } kind = Text;
  std::string text = {};
  int face = 0;                                     // its number; 0 = a gap
  std::optional<Colour> colour = {};                // none = as the rest of the text
  std::shared_ptr<const TriggerInfo> trigger = {};  // of a link, one for all its pieces; of an icon
};

std::vector<RichPiece> parseRichText(std::string_view text, Links links = Links::All);
