/*
 * Builds the widgets that the tutorial's screens share and turns a gift number into its companion.
 */
#include "features/tutorial/tutorial_parts.h"

#include "core/global_manager.h"
#include "data/static/world/effect_template.h"
#include "engine/base/find.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/palette.h"

Ref<ImageView> makeShade() {
  constexpr int OPACITY = 200;
  auto shade = make<ImageView>();
  shade->frame("board/ui_board5.png");
  shade->slice({5, 4, 2, 2});
  shade->anchor(0, 0);
  shade->size(0, 0);
  shade->opacity(OPACITY);
  return shade;
}

Ref<Label> makeCaption(std::string_view text, int fontSize) {
  auto label = make<RimLabel>();
  label->fontSize(fontSize);
  label->tint(palette::brightGold);
  label->anchor(0.5f, 0.5f);
  label->text(text);
  return label;
}

Ref<Effect> addFinger(Node& parent, Point tip, int z) {
  auto finger = globalManager.effectCreator->create(EffectTemplateList::finger, Effect::AtEnd::Stay);
  // The null result is passed on, so callers must test it before they move the finger.
  if (!finger) return nullptr;
  parent.add(*finger, z);
  moveFinger(*finger, tip);
  finger->play();
  return finger;
}

// Flips the y axis: a tip at (30, 40) puts the finger at (30, -40).
void moveFinger(Effect& finger, Point tip) { finger.move(tip.x, -tip.y); }

CompanionKind::Kind companionOfGift(int giftNumber) {
  using namespace CompanionKind;
  constexpr std::array GIFTS = {rider, pet, wing, god, sprite};
  // findNth counts from 1: gift 1 is the rider and 5 the sprite, while 0 or 6 finds nothing and
  // gives none.
  auto* kind = findNth(GIFTS, giftNumber);
  return kind ? *kind : none;
}
