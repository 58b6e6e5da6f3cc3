/*
 * Replaces the content of a badge with a centred ribbon whose picture and text depend on the
 * discount.
 */
#include "ui/kit/prices/discount_badge.h"

#include "core/texts.h"
#include "core/words.h"
#include "engine/base/find.h"
#include "engine/base/text.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/view.h"

void showDiscount(View& view, std::string_view widgetName, int64_t tenths) {
  // Ordered by discount, starting at 1: 1 takes picture 5, 5 takes picture 0 and 9 takes picture
  // 4.
  constexpr int PICTURES[] = {5, 6, 7, 8, 0, 1, 2, 3, 4};
  auto& badge = view.at<Widget>(widgetName);
  Rect area = clearArea(badge);
  auto* picture = findNth(PICTURES, tenths);
  // The area is already cleared here, so a value out of range also removes an earlier ribbon.
  if (!picture) return;
  auto ribbon = make<Sprite>();
  ribbon->frame(*picture == 0 ? "flag/ui_discountIco0.png" : formatText("flag/ui_discountIcon%s.png", *picture));
  ribbon->position(area.x + area.w / 2, area.y + area.h / 2);
  badge.add(*ribbon);
  auto label = make<RimLabel>();
  label->anchor(0.5f, 0.5f);
  label->fontSize(16);
  label->text(texts(Word::discount, tenths));
  ribbon->add(*label);
}
