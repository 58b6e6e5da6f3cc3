#pragma once
// Names that players chose, inside rich text.
#include <string>
#include <string_view>

// Every name of a player or a guild goes through escapeMarkup() before it enters rich text or a link, so that its
// braces, "$", brackets and "#" stay characters. Whoever parses rich text calls unescapeMarkup() on the pieces.
std::string escapeMarkup(std::string_view name);
std::string unescapeMarkup(std::string_view piece);
