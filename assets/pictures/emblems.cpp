/*
 * Turns the text form of an emblem into painted shapes. drawEmblem() looks for the row that fits
 * the name, or takes one by the name's hash after a warning, and lays out its field of 100 x 100.
 * materialOf() may then replace the accent, and drawParts() reads the parts and paints them. The
 * set of names already warned of is shared between calls and guarded by a mutex.
 */
#include "pictures/emblems.h"

#include <cstring>
#include <iostream>
#include <mutex>
#include <set>
#include <sstream>
#include <string>
#include <utility>

namespace art {

// The first letter picks the colour and the last character the shade, so "l+" is a lighter leaf,
// while for a single "l" both are the same letter and the shade stays. A letter outside the table,
// such as "*", keeps the accent. `letters` must not be empty.
static Colour partColour(const std::string& letters, Colour accent) {
  static constexpr std::pair<char, Colour> COLOURS_BY_LETTER[] = {
      {'i', ivory}, {'w', walnut}, {'j', jade}, {'g', gold},  {'v', vermilion}, {'k', ink}, {'n', night},
      {'a', azure}, {'p', violet}, {'l', leaf}, {'s', steel}, {'e', skin},      {'c', clay}};
  Colour colour = accent;
  for (auto& [letter, named] : COLOURS_BY_LETTER)
    if (letter == letters[0]) colour = named;
  if (letters.back() == '+') return lighten(colour, .38);
  return letters.back() == '-' ? darken(colour, .35) : colour;
}

void drawParts(cairo_t* pen, const char* parts, Colour accent, double rim) {
  std::vector<std::pair<Colour, Path>> all;
  std::istringstream in(parts);
  // Reads the colour up to the blank, then the outline up to ";". The last part needs no ";",
  // because getline() also succeeds at the end of the text if it has read something.
  for (std::string letters, shape; in >> letters && std::getline(in, shape, ';');)
    all.emplace_back(partColour(letters, accent), outline(shape));
  // A separate pass, because otherwise the dark line of a front part would cross the parts behind
  // it.
  for (auto& [colour, path] : all) drawLine(pen, path, ink, rim);
  for (auto& [colour, path] : all) drawRelief(pen, path, colour, 2.6, 1.6);
}

static const Colour* materialOf(const Name& name) {
  struct Material {
    const char* words;
    Colour colour;
  };
  static constexpr Material MATERIALS[] = {{"翠竹 青涩", leaf},
                                           {"沧浪 流霜 穿云 流云", lighten(azure, .15)},
                                           {"昆仑 逐日 金箱 金桃 万年 锦袍", gold},
                                           {"青铜 铜箱 皮甲 皮裙", mix(clay, gold, .3)},
                                           {"玄铁 玄木 铁胎 玄夜", mix(night, steel, .3)},
                                           {"寒铁 寒月", mix(steel, azure, .45)},
                                           {"白银 银箱 白玉 傲霜", lighten(steel, .5)},
                                           {"赤金", mix(vermilion, gold, .4)},
                                           {"紫玉 紫藤 紫叶 千年", violet},
                                           {"碧落 玉箱", jade},
                                           {"霓裳 初熟", rose}};
  const Material* found = bestMatch(MATERIALS, name);
  return found ? &found->colour : nullptr;
}

// Returns the emblem's parts. Those in the colour `letter` get the accent colour instead.
static std::string withAccent(std::string parts, char letter) {
  std::replace(parts.begin(), parts.end(), letter, '*');  // changes no outline, because outlines have only capital letters
  return parts;
}

// Warns of a name that contains no known word, so that its hash chooses the emblem. Ignores short names such as "icon" or a number, because
// they say nothing.
static void warnOfUnknownName(const std::string& name) {
  static std::mutex mutex;
  static std::set<std::string> told;
  std::string stem = name.substr(0, name.rfind('.'));
  std::lock_guard lock(mutex);
  if (stem.size() > std::strlen("icon") && told.insert(stem).second)
    std::cerr << "warning: assets/pictures/emblem_list.cpp: no word of \"" + stem + "\" is there, so chance chooses its emblem\n";
}

void drawEmblem(cairo_t* pen, const Name& name, double x, double y, double size, double rim) {
  Name own = name.afterFolder();
  const Emblem* found = bestMatch(emblems(), own);
  if (!found) {
    warnOfUnknownName(own.text());
    // The list of emblems must not be empty, or this would divide by zero.
    found = &emblems()[own.hash() % emblems().size()];
  }
  drawAt(pen, {x, y, size / 100, size / 100, found->tilt}, [&] {
    // Puts the middle of the field at (x, y), so that the tilt turns the emblem around its own
    // middle.
    cairo_translate(pen, -50, -50);
    // The material is passed as the accent, so parts marked "*" take it as well as the body.
    // Shades survive: with the body "w", "w-" becomes "*-", a darker tone of the material.
    if (const Colour* material = materialOf(own)) drawParts(pen, withAccent(found->parts, found->body).c_str(), *material, rim);
    else drawParts(pen, found->parts, own.accent(), rim);
  });
}

}  // namespace art
