/*
 * Builds small pictures for items, bars and state signs by painting layers onto a new Picture from
 * the bottom up, so the order of the calls decides what covers what. Item pictures, with or
 * without a cell, all go through drawItem, which lays the emblem, the look on a card and the kind
 * sign over one another. The item's name alone chooses these three, through the word matching in
 * Name. No state is kept between calls.
 */
#include <cmath>

#include "pictures/emblems.h"
#include "pictures/pieces.h"
#include "pictures/world/creature.h"

namespace art {

static void drawGoldCorners(cairo_t* pen, double near, double far) {
  for (int i = 0; i < 4; ++i)
    drawAt(pen, {i % 2 ? far : near, i / 2 ? far : near, i % 2 ? -.12 : .12, i / 2 ? -.12 : .12},
           [&] { drawParts(pen, "g M0 0 L100 0 Q92 40 40 40 Q40 92 0 100Z", gold, 5); });
}

Picture cell(int quality) {
  // Clamping protects only the table index; the tests below use the raw value. A quality of 9
  // takes colour 6 and gets corners, and -1 counts as plain.
  Colour colour = QUALITY_COLOURS[std::clamp(quality, 0, 6)];
  bool plain = quality <= 0;
  Picture p(80, 80, {39, 39, 2, 2});
  drawRelief(p.pen(), box(2, 2, 76, 76, 9), plain ? mix(walnut, clay, .6) : darken(colour, .08), 2);
  drawRelief(p.pen(), box(6, 6, 68, 68, 6), plain ? hex(0xDCC9A4) : mix(hex(0xE6D6B4), colour, .16), -2, 1.2);
  if (!plain) fillGradient(p.pen(), box(7, 7, 66, 66, 5), {fade(colour, 0), fade(colour, .12), fade(colour, .62)});
  // The corner pieces end 14.5 pixels from the edges, clear of the stretched middle that begins at
  // 39.
  if (quality > 2) drawGoldCorners(p.pen(), 2.5, 77.5);
  return p;
}

// Adds a small sign in the corner to items that share a drawing. It shows the kind of companion that the item is for, or the plant that
// grows from a seed.
static void drawKindSign(cairo_t* pen, const Name& item) {
  static constexpr std::pair<const char*, const char*> SEALS[] = {{"宠物", "red pet"},     {"坐骑", "horse"},  {"翅膀", "wing"},
                                                                  {"神兵", "sword"},       {"精灵", "精灵花"}, {"法阵", "magic_circle"},
                                                                  {"龙魂", "dragon_head"}, {"符文", "scroll"}};
  std::string sign;
  // The prefixes exclude one another, so at most one row matches. The two tests below overwrite
  // its result: a costume beats a seed, and a seed beats a prefix.
  for (auto [start, owner] : SEALS)
    if (item.text().starts_with(start) && !item.has("龙魂玉 精灵花")) sign = owner;  // the drawings of these two items are clear enough
  // If the name begins with 种子, nothing is left in front of it and `sign` becomes empty.
  if (size_t seed = item.text().find("种子"); seed != std::string::npos) sign = item.text().substr(0, seed);
  if (item.text().ends_with("图") && item.has("衣 袍")) sign = "scroll";  // an item that unlocks a costume
  if (sign.empty()) return;
  drawRelief(pen, disc(17, 55, 13), ivory, 1.5, 1.5);
  drawEmblem(pen, Name(sign), 17, 55, 20, 6);
}

// Draws an appearance on the card that unlocks it.
static void drawLookOnCard(cairo_t* pen, const Name& item) {
  if (!item.has("化形卡")) return;
  // A clip lasts until the state is restored. Without this pair, the kind sign that drawItem
  // paints next, centred at (17, 55), would be cut off outside the 26 by 44 window of the card.
  cairo_save(pen);
  box(23, 14, 26, 44, 3)(pen);
  cairo_clip(pen);
  if (item.has("翼")) drawEmblem(pen, Name("wing"), 36, 36, 24);
  else if (item.has("阵")) drawEmblem(pen, Name("magic_circle"), 36, 36, 24);
  else drawCreaturesHead(pen, {35, 39}, 11, pi / 5, creatureNamed(item.text()));
  cairo_restore(pen);
}

static void drawItem(cairo_t* pen, const Name& item) {
  drawEmblem(pen, item, 36, 36, 54);
  drawLookOnCard(pen, item);
  drawKindSign(pen, item);
}

Picture itemPicture(const Name& item) {
  Picture p(72, 72);
  drawItem(p.pen(), item);
  return p;
}

// The picture is a JPEG without transparency, so its corners have the colour of the cell's frame.
Picture itemInCell(const Name& item, int quality) {
  Colour colour = QUALITY_COLOURS[std::clamp(quality, 0, 6)];
  Path inside = box(3.5, 3.5, 65, 65, 5);
  Picture p(72, 72);
  fillPath(p.pen(), box(0, 0, 72, 72, 0), mix(walnut, clay, .3));
  drawRelief(p.pen(), box(0, 0, 72, 72, 7), quality > 0 ? colour : mix(clay, stone, .4), 1.5, 0);
  drawRelief(p.pen(), inside, mix(hex(0xE6D6B4), colour, quality > 0 ? .16 : .05), -1.5, 1);
  if (quality > 0) fillGradient(p.pen(), inside, {fade(colour, 0), fade(colour, .14), fade(colour, .62)});
  drawHalo(p.pen(), disc(36, 40, 14), fade(ivory, .3), 12);
  if (quality > 2) drawGoldCorners(p.pen(), .5, 71.5);
  drawItem(p.pen(), item);
  return p;
}

Picture barTrough() {
  Picture p(60, 20, {29, 9, 2, 2});
  drawRelief(p.pen(), box(1, 1, 58, 18, 9), darken(gold, .3), 1.5, 1.5);
  drawRelief(p.pen(), box(3.5, 3.5, 53, 13, 6.5), darken(night, .3), -1.5, 0);
  return p;
}

// Shares the size and Slice of barTrough, so both stay aligned when stretched alike. The filling
// begins at 4, half a pixel inside the hollow that begins at 3.5.
Picture barFilling(Colour colour) {
  Picture p(60, 20, {29, 9, 2, 2});
  drawRelief(p.pen(), box(4, 4, 52, 12, 6), colour, 2, 0);
  fillPath(p.pen(), box(7, 5.5, 46, 3, 1.5), fade(ivory, .4));
  return p;
}

Picture lifeTrough() {
  Picture p(80, 10);
  fillPath(p.pen(), box(0, 0, 80, 10, 5), fade(night, .8));
  drawLine(p.pen(), box(.5, .5, 79, 9, 4.5), fade(gold, .55), 1);
  return p;
}

// Leaves 2 pixels of lifeTrough free on each side when centred on it: 80 - 76 = 4 and 10 - 6 = 4.
Picture lifeFilling() {
  Picture p(76, 6);
  fillGradient(p.pen(), box(0, 0, 76, 6, 3), {lighten(vermilion, .35), vermilion, darken(vermilion, .2)});
  return p;
}

Picture groundRing(Colour colour) {
  Picture p(112, 50);
  drawHalo(p.pen(), disc(56, 25, 46, 17.5), colour, 6);
  drawLine(p.pen(), disc(56, 25, 46, 17.5), darken(colour, .45), 4.5);
  // Covers the middle 2.5 of the 4.5 dark pixels, which leaves a dark edge of 1 pixel on both
  // sides.
  drawLine(p.pen(), disc(56, 25, 46, 17.5), lighten(colour, .3), 2.5);
  drawLine(p.pen(), disc(56, 25, 39, 13.5), fade(lighten(colour, .5), .6), 1);
  return p;
}

Picture redDot() {
  Picture p(22, 22);
  drawRelief(p.pen(), disc(11, 11, 9), ivory, 1, 1);
  drawRelief(p.pen(), disc(11, 11, 7), vermilion, 1.5, 0);
  fillPath(p.pen(), disc(9, 8, 2.6, 1.8), fade(ivory, .8));
  return p;
}

Picture arrow(Colour colour, bool down) {
  Picture p(36, 36);
  drawAt(p.pen(), {18, 18, 1, down ? -1. : 1.}, [&] {
    Path body = outline("M0 -15 L14 0 L6 0 L6 14 L-6 14 L-6 0 L-14 0Z");
    // Half of this width lies outside the shape and remains as an outline of 2 pixels when the
    // relief covers the rest. The relief's depth changes its sign together with the vertical
    // scale.
    drawLine(p.pen(), body, ink, 4);
    drawRelief(p.pen(), body, lighten(colour, .15), down ? -1.5 : 1.5, 0);
  });
  return p;
}

Picture ribbon(Colour colour) {
  Picture p(58, 30, {28, 14, 2, 2});
  drawRelief(p.pen(), outline("M2 3 L56 3 L48 14 L56 26 L2 26Z"), colour);
  drawLine(p.pen(), outline("M4 7 L49 7 M4 22 L49 22"), fade(gold, .9), 1.2);
  return p;
}

Picture stateLabel(Colour colour) {
  Picture p(84, 28, {41, 13, 2, 2});
  drawRelief(p.pen(), box(2, 2, 80, 24, 12), colour, 1.5, 1.4);
  return p;
}

Picture seal(const Name& name) {
  // Without a slash, `npos + 1` wraps to 0 and the whole name is kept. With `state/doneflag`, the
  // sign becomes `done`.
  std::string sign = name.text().substr(name.text().find('/') + 1);
  size_t flag = sign.find("flag");  // left out, because "flag" is the kind of picture, not what it shows
  Picture p(44, 44);
  drawRelief(p.pen(), star(22, 21, 20, 16.5, 12), name.accent(), 1.5, 1.6);
  drawLine(p.pen(), disc(22, 21, 13.5), fade(ivory, .7), 1.2);
  drawEmblem(p.pen(), Name(flag == sign.npos ? sign : sign.substr(0, flag) + sign.substr(flag + 4)), 22, 21, 22, 8);
  return p;
}

Picture glowFrame(int size) {
  Picture p(size, size);
  cairo_save(p.pen());
  Path inside = box(1, 1, size - 2, size - 2, 5);
  inside(p.pen());
  // Keeps only the part of the halo that falls inside the box, so the light does not spill over
  // the edge.
  cairo_clip(p.pen());
  drawHalo(p.pen(), inside, hex(0xFFFFFF), 9);
  cairo_restore(p.pen());
  return p;
}

Picture badge(const Name& sign, int w, int h, Colour colour) {
  Picture p(w, h);
  drawRelief(p.pen(), box(1, 1, w - 2, h - 2, 5), darken(gold, .1), 1.2, 1.2);
  drawRelief(p.pen(), box(3, 3, w - 6, h - 6, 3), colour, 1.2, 0);
  // The shorter side sets the size: 40 by 30 gives an emblem of 24.
  drawEmblem(p.pen(), sign, w / 2., h / 2., std::min(w, h) * .8, 8);
  return p;
}

Picture digits(int cellW, int cellH, int first, int count) {
  Picture p(cellW * count, cellH);
  cairo_t* pen = p.pen();
  cairo_select_font_face(pen, "WenQuanYi Micro Hei", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
  cairo_set_font_size(pen, cellH * .98);
  // Under the even-odd rule, places where a glyph's outlines overlap would become holes.
  cairo_set_fill_rule(pen, CAIRO_FILL_RULE_WINDING);
  for (int digit = 0; digit < count; ++digit) {
    // `first + count` must not exceed 10, or the characters after '9' are drawn.
    const char text[] = {static_cast<char>('0' + first + digit), 0};
    cairo_text_extents_t size;
    cairo_text_extents(pen, text, &size);
    // Narrows a digit that is too wide but never widens one: 25 pixels in a cell of 20 give 17.5 /
    // 25 = .7.
    double wide = std::min(1., (cellW - 2.5) / size.width);
    Path shape = [&](cairo_t* c) {
      // The shape is drawn twice, and cairo_text_path starts at the current point and moves it on,
      // so each call has to return to the origin.
      cairo_new_path(c);
      cairo_move_to(c, 0, 0);
      cairo_text_path(c, text);
    };
    // Centres the visible ink, not the advance width: the bearing is scaled along with the glyph,
    // and the baseline lies half the glyph's height below the middle.
    drawAt(pen, {digit * cellW + cellW / 2. - (size.x_bearing + size.width / 2) * wide, cellH / 2. + size.height / 2, wide, 1}, [&] {
      drawLine(pen, shape, ink, cellH * .16);
      fillGradient(pen, shape, {lighten(brighten(gold), .5), brighten(gold), gold});
    });
  }
  return p;
}

Picture cooldown(int size, bool round) {
  Picture p(size, size, {size / 2, size / 2, 1, 1});
  double middle = size / 2.;
  fillPath(p.pen(), round ? disc(middle, middle - 1, middle - 3) : box(0, 0, size, size, size * .1), fade(night, .66));
  return p;
}

Picture rays(int size) {
  Picture p(size, size);
  double middle = size / 2.;
  drawHalo(p.pen(), disc(middle, middle, size * .18), fade(brighten(gold), .8), static_cast<int>(size * .16));
  for (int i = 0; i < 12; ++i)
    drawAt(p.pen(), {middle, middle, 1, 1, i * 30.}, [&] {
      // Reaches at most .24 + .22 = .46 of the size from the middle, so every turned ray stays
      // within the picture.
      fillGradient(p.pen(), star(0, -size * .24, size * .22, size * .025, 2),
                   {fade(brighten(gold), 0), fade(ivory, .7), fade(brighten(gold), 0)});
    });
  return p;
}

Picture foldButton() {
  Picture p(30, 34);
  drawRelief(p.pen(), plaque(2, 2, 26, 30, 5), mix(walnut, night, .3), 1.5);
  drawLine(p.pen(), outline("M9 20 L15 13 L21 20"), brighten(gold), 3);
  return p;
}

}  // namespace art
