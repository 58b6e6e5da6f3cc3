#pragma once
#include <string>
#include <string_view>

// Pass every name of a player or guild through escapeMarkup() before putting it into rich text or a link. Otherwise its braces, brackets,
// "$" and "#" would act as markup. Parsers of rich text call unescapeMarkup() on each piece.
std::string escapeMarkup(std::string_view name);
std::string unescapeMarkup(std::string_view piece);
