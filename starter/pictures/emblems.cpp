/*
 * Finds the emblem for a name and draws it from its line of text. The name picks a row of the
 * table and the accent colour, the pen is moved so that the row's field of 100 x 100 lies centred
 * on the wanted spot, and the text is then split into coloured outlines that are drawn in two
 * rounds. Nothing is kept between calls, so a picture depends on the name and the table alone.
 */
#include "pictures/emblems.h"

#include <sstream>
#include <utility>

namespace art {

// The first character picks the colour and the last one its shade: g is plain gold, g+ a lighter
// gold, g- a darker one. The letters must not be empty, which the reading loop in paint makes sure
// of.
static Colour partColour(const std::string& letters, Colour accent) {
  static constexpr std::pair<char, Colour> inks[] = {{'i', ivory}, {'w', walnut}, {'j', jade},  {'g', gold},   {'v', vermilion},
                                                     {'k', ink},   {'n', night},  {'a', azure}, {'p', violet}, {'l', leaf},
                                                     {'s', steel}, {'e', skin},   {'c', clay}};
  // The star has no entry among the inks, so it keeps the accent, and so does a letter that is not
  // listed.
  Colour colour = accent;
  // The loop may run to its end because no letter is listed twice, so at most one entry replaces
  // the accent.
  for (auto& [letter, named] : inks)
    if (letter == letters[0]) colour = named;
  // With a single letter the last character is also the first, so neither sign is found and the
  // colour stays as it is.
  return letters.back() == '+' ? light(colour, .38) : letters.back() == '-' ? dark(colour, .35) : colour;
}

// Works in the units of the field, with no scaling of its own; emblem sets the pen up before the
// call. An empty text draws nothing.
void paint(cairo_t* pen, const char* parts, Colour accent, double rim) {
  // The parts are gathered before any drawing because each is needed twice, and the vector keeps
  // their order from back to front.
  std::vector<std::pair<Colour, Path>> all;
  std::istringstream in(parts);
  // The first read skips blanks and stops at the next one, the second takes the rest up to the
  // semicolon. From "s M50 0 L60 14Z; g O50 50 7" come s with " M50 0 L60 14Z", then g with " O50
  // 50 7". The last part needs no semicolon, and one at the very end does no harm, as the next
  // read of letters finds nothing and ends the loop. The blank after the letters is required:
  // without it the outline would be read as part of them.
  for (std::string letters, shape; in >> letters && std::getline(in, shape, ';');)
    all.emplace_back(partColour(letters, accent), outline(shape));
  // All rims come before any filling. Drawn part by part, the rim of a later part would run across
  // the filling of an earlier one, and the emblem would fall apart into separate pieces.
  for (auto& [colour, path] : all) line(pen, path, ink, rim);
  // Same order as in the text, so a later part covers an earlier one where they overlap.
  for (auto& [colour, path] : all) relief(pen, path, colour, 2.6, 1.6);
}

// Looks for a row by the words in the name, falls back on the hash, then draws the row around (x,
// y).
void emblem(cairo_t* pen, const Name& name, double x, double y, double size, double rim) {
  // The choice by hash reaches rows 0 to 23 only, so a row for one special thing belongs after
  // them. The table must never have fewer rows than this number.
  constexpr size_t general = 24;  // the first of the list suit any name
  // Words, hash and accent are all taken from this shortened name, so that the folder has no say
  // in the emblem or its colour.
  const Name own = name.afterFolder();
  const Emblem* found = bestMatch(emblems(), own);
  // The hash is unsigned, so the remainder is a valid index: a hash of 47 gives 47 % 24 = 23, the
  // copper coin. The same name therefore gets the same emblem each time.
  if (!found) found = &emblems()[own.hash() % general];
  // The field is 100 wide, so dividing by 100 gives the scale: a size of 50 halves every measure
  // in the text.
  at(pen, {x, y, size / 100, size / 100, found->tilt}, [&] {
    // Puts the middle of the field, (50, 50), on the origin that was just set. Being the innermost
    // step, it also makes the tilt turn the emblem about its own middle instead of its corner. At
    // size 50 without tilt, the field point (100, 50) becomes (50, 0) here and ends up 25 to the
    // right of x.
    cairo_translate(pen, -50, -50);
    // The accent reaches only the parts marked with a star; a row without one, such as the fire,
    // looks the same for every name that finds it.
    paint(pen, found->parts, own.accent(), rim);
  });
}

}  // namespace art
