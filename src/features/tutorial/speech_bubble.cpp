/*
 * Builds a bubble from a stretched board and a label, both placed around the tail's tip at the
 * node's origin.
 */
#include "features/tutorial/speech_bubble.h"

#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/palette.h"

SpeechBubble::SpeechBubble(std::string_view words, Side side, float maxTextWidth) {
  constexpr float TAIL_X = 16, TAIL_HEIGHT = 11, MARGIN_X = 14, MARGIN_Y = 10, MIN_WIDTH = 73;
  name("speechBubble");
  auto label = make<Label>();
  label->fontSize(20);
  label->tint(palette::ink);
  label->text(words);
  // Short text keeps its natural width, so the board can shrink to fit it.
  if (maxTextWidth > 0 && label->size().w > maxTextWidth) label->box(maxTextWidth, 0);
  Size body{std::max(MIN_WIDTH, label->size().w + 2 * MARGIN_X), label->size().h + 2 * MARGIN_Y};
  Point tailDirection{side.isRight ? 1.f : -1.f, side.isAbove ? 1.f : -1.f};

  auto board = make<ImageView>();
  board->frame("board/ui_chat_board.png");
  board->slice({36, 10, 1, 1});
  board->size(body.w, body.h + TAIL_HEIGHT);
  // With the anchor at the tail, a negative scale flips the board around its tip.
  board->anchor(TAIL_X / body.w, 0);
  board->scale(tailDirection.x, tailDirection.y);
  add(*board);
  label->anchor(0.5f, 0.5f);
  // The label is moved instead of flipped, or its text would be mirrored. A body 100 wide puts its
  // centre 34 points right or left of the tip.
  label->position(tailDirection.x * (body.w / 2 - TAIL_X), tailDirection.y * (TAIL_HEIGHT + body.h / 2));
  add(*label);
}
