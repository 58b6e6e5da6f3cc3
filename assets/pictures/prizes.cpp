/*
 * Draws prizes and rewards, each on a new Picture that is filled from back to front and then
 * returned. The functions share no state and can be called in any order. Sizes are fixed in
 * pixels, and numbers passed in choose a colour, a count or a table entry. dayGift only picks a
 * name and leaves the drawing to itemPicture.
 */
#include <cmath>

#include "pictures/emblems.h"
#include "pictures/pieces.h"
#include "pictures/world/creature.h"
#include "pictures/world/figure.h"

namespace art {

Picture wheelDisc(Colour colour) {
  constexpr double MIDDLE = 220, SECTORS = 8, RADIUS = 198, TURN = 2 * M_PI;
  Picture p(2 * MIDDLE, 2 * MIDDLE);
  drawRelief(p.pen(), disc(MIDDLE, MIDDLE, 217), gold, 3);
  drawRelief(p.pen(), disc(MIDDLE, MIDDLE, 212), darken(colour, .15), 2);
  // Angles grow clockwise on the screen from the right, so sector 0 covers 0 to 45 degrees.
  // SECTORS must stay even, or the first and the last sector, which touch, would both get the
  // tinted colour.
  for (int i = 0; i < SECTORS; ++i) {
    Path sector = [=](cairo_t* pen) {
      cairo_move_to(pen, MIDDLE, MIDDLE);
      cairo_arc(pen, MIDDLE, MIDDLE, RADIUS, TURN * i / SECTORS, TURN * (i + 1) / SECTORS);
      cairo_close_path(pen);
    };
    fillPath(p.pen(), sector, i % 2 ? ivory : mix(ivory, colour, .28));
    drawLine(p.pen(), sector, gold, 2);
  }
  for (int i = 0; i < 24; ++i)
    drawAt(p.pen(), {MIDDLE, MIDDLE, 1, 1, i * 15.}, [&] { fillPath(p.pen(), disc(0, -205, 3.5), brighten(gold)); });
  return p;
}

Picture wheelPointer() {
  Picture p(84, 200);
  drawRelief(p.pen(), outline("M42 4 L60 84 L24 84Z"), vermilion, 2);
  drawRelief(p.pen(), disc(42, 100, 38), gold, 3);
  drawMedalBody(p.pen(), 42, 100, 30, vermilion);
  drawEmblem(p.pen(), Name("star"), 42, 99, 36);
  return p;
}

Picture redPacket(int size) {
  Picture p(96, 128);
  drawRelief(p.pen(), box(4, 4, 88, 120, 10), vermilion, 2);
  drawRelief(p.pen(), outline("M5 14 Q5 5 14 5 L82 5 Q91 5 91 14 L91 36 Q48 66 5 36Z"), darken(vermilion, .15), 1.5);
  drawEmblem(p.pen(), Name("copper"), 48, 50, 34);
  // The stars stay centred for each size: with 3 they stand at x = 24, 48 and 72, and with 0 or
  // less none is drawn.
  for (int i = 0; i < size; ++i) drawEmblem(p.pen(), Name("star"), 48 + (i - (size - 1) / 2.) * 24, 96, 22);
  return p;
}

Picture vipBadge(int rank) {
  constexpr Colour COLOURS[] = {jade, azure, violet, vermilion, night};
  Picture p(120, 52);
  drawRelief(p.pen(), plaque(14, 6, 102, 40, 7), gold, 2);
  // A rank outside 1 to 5 takes the nearest colour, so 0 gives jade and 9 gives night.
  drawRelief(p.pen(), plaque(18, 10, 94, 32, 5), COLOURS[std::clamp(rank, 1, 5) - 1], 1.5);
  drawEmblem(p.pen(), Name("crown"), 20, 25, 36);
  return p;
}

Picture showpiece(const Name& name) {
  constexpr const char* KEEPSAKES[] = {"gift", "ring", "pagoda", "fan", "necklace", "chest", "lantern", "crown"};
  constexpr const char* COMPANIONS[] = {"gift", "pet", "horse", "wing", "sword"};
  constexpr std::pair<const char*, const char*> WEAPONS[] = {
      {"流霜剑", "碧落剑"}, {"流云扇", "紫藤杖"}, {"逐日弓", "穿云弓"}};  // for women and for men
  int number = name.number();
  if (number > 590) {
    // The last digit of number + 2 picks the pair: 591 gives 3 % 3 = 0, 592 gives 1 and 593 gives
    // 2.
    auto [hers, his] = WEAPONS[(number + 2) % 10 % 3];
    Picture p(300, 190);
    drawAt(p.pen(), {82, 95, -1, 1}, [&, hers] { drawEmblem(p.pen(), Name(hers), 0, 0, 156, 3); });
    drawEmblem(p.pen(), Name(his), 218, 95, 156, 3);
    return p;
  }
  Picture p(160, 160);
  if (name.has("item_")) {
    Point foot{74, 144};
    castShadow(p.pen(), foot, 1.5);
    drawCreature(p.pen(), foot, pi / 5, creatureNamed(number == 3 ? "金钱鼠" : "碧水麒麟"), {}, number == 3 ? 1.8 : 1.3);
  } else {
    drawEmblem(p.pen(), Name(name.has("vipaward") ? KEEPSAKES[number % 8] : COMPANIONS[number % 5]), 80, 80, 136, 4);
  }
  return p;
}

Picture dayGift(int day) {
  constexpr const char* GIFTS[] = {"小还丹", "大还丹", "金钱鼠化形卡", "铜币", "传音螺", "强化石", "碧水麒麟化形卡"};
  return itemPicture(Name(GIFTS[std::clamp(day, 1, 7) - 1]));
}

}  // namespace art
