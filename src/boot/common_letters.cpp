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
constexpr size_t LETTERS = 400;
constexpr int A_FRAME = 10;
constexpr TextStyle STYLES[] = {{.fontSize = 18}, {.fontSize = 20, .rim = true}};  // the styles of labels and of buttons
}  // namespace

std::string commonLetters(std::string_view text, size_t most) {
  struct Letter {
    char32_t character;
    int count;
  };
  std::vector<Letter> letters(0x10000);
  for (char32_t i = 0; i < letters.size(); ++i) letters[i] = {i, 0};
  for (size_t at = 0; at < text.size();) {
    char32_t character = utf8::next(text, at);
    if (character > ' ' && character < letters.size()) ++letters[character].count;
  }
  most = std::min(most, letters.size());
  std::partial_sort(letters.begin(), letters.begin() + static_cast<std::ptrdiff_t>(most), letters.end(),
                    [](const Letter& a, const Letter& b) { return a.count > b.count; });
  std::string found;
  for (size_t i = 0; i < most && letters[i].count > 0; ++i) utf8::append(found, letters[i].character);
  return found;
}

void prepareLetters(Owner& owner) {
  auto choose = [path = paths::getLanguagePath()] { return commonLetters(files::read(path).value_or(""), LETTERS); };
  background::run(background::Lane::files, owner, choose, [&owner](std::string chosen) {
    app().schedule(owner, [letters = std::move(chosen), at = 0]() mutable {
      std::string next = utf8::part(letters, at, A_FRAME);
      for (const TextStyle& style : STYLES) prepareGlyphs(next, style);
      at += A_FRAME;
      return !next.empty();
    });
  });
}
