/*
 * Counts the characters in the game's language file and draws the most frequent ones ahead of
 * time. Reading and counting run as a background task, and the chosen characters are then drawn in
 * small portions, frame by frame.
 */
#include "boot/common_letters.h"

#include <algorithm>
#include <vector>

#include "core/paths.h"
#include "engine/app/app.h"
#include "engine/base/background.h"
#include "engine/base/text.h"
#include "engine/draw/canvas.h"
#include "engine/services/files.h"

namespace {
constexpr size_t MAX_PREPARED_CHARACTERS = 400;
constexpr int CHARACTERS_PER_FRAME = 10;
constexpr TextStyle STYLES[] = {{.fontSize = 18}, {.fontSize = 20, .rim = true}};  // the styles of labels and of buttons
}  // namespace

std::string mostFrequentCharacters(std::string_view text, size_t maxCount) {
  struct Letter {
    char32_t character;
    int count;
  };
  // One counter for each character up to 0xFFFF. Until the sort, the index is the character
  // itself.
  std::vector<Letter> letters(0x10000);
  for (char32_t i = 0; i < letters.size(); ++i) letters[i] = {i, 0};
  for (size_t at = 0; at < text.size();) {
    char32_t character = utf8::readCharacter(text, at);
    // Leaves out spaces, control characters and anything above 0xFFFF, such as most emoji, which
    // has no counter.
    if (character > ' ' && character < letters.size()) ++letters[character].count;
  }
  // Keeps the middle iterator of the sort within the vector.
  maxCount = std::min(maxCount, letters.size());
  // Only the first maxCount places need an order. Characters with equal counts may come in any
  // order.
  std::partial_sort(letters.begin(), letters.begin() + static_cast<std::ptrdiff_t>(maxCount), letters.end(),
                    [](const Letter& a, const Letter& b) { return a.count > b.count; });
  std::string commonest;
  // Stops at the first unused character: "aab" gives "ab", even if maxCount is 5.
  for (size_t i = 0; i < maxCount && letters[i].count > 0; ++i) utf8::append(commonest, letters[i].character);
  return commonest;
}

void prepareCommonGlyphs(Owner& owner) {
  auto choose = [path = paths::getLanguagePath()] {
    return mostFrequentCharacters(files::read(path).value_or(""), MAX_PREPARED_CHARACTERS);
  };
  background::run(background::Lane::files, owner, choose, [&owner](std::string chosen) {
    // `at` moves on by 10 in each call, so 400 characters take 40 frames. The next portion is
    // empty, and returning false then ends the work.
    app().runEveryFrame(owner, [letters = std::move(chosen), at = 0]() mutable {
      std::string next = utf8::substring(letters, at, CHARACTERS_PER_FRAME);
      for (const TextStyle& style : STYLES) prepareGlyphs(next, style);
      at += CHARACTERS_PER_FRAME;
      return !next.empty();
    });
  });
}
