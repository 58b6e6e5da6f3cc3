/*
 * Draws a tab as a picture with a label and two icons that share one corner. The look selects the
 * pictures, and selecting the tab swaps the picture and the label's colour. Both setWidth() and
 * setSelected() end in placeIcons(), because the icons depend on the button's size.
 */
#include "ui/kit/windows/tab_button.h"

#include "engine/scene/label.h"
#include "ui/kit/palette.h"

namespace {
struct Pictures {
  const char *normal, *selected;
  Rect middle;
};
// Indexed by Look, so the entries must keep the order of the enum.
constexpr Pictures PICTURES[] = {{"btn/ui_tabBtn1_1.png", "btn/ui_tabBtn1_2.png", {45, 34, 10, 10}},
                                 {"btn/ui_tabBtn2_1.png", "btn/ui_tabBtn2_2.png", {45, 25, 10, 4}},
                                 {"btn/ui_tabBtn3_1.png", "btn/ui_tabBtn3_2.png", {45, 34, 10, 10}}};
}  // namespace

TabButton::TabButton(std::string_view title, Look look) : look_(look), popIcon_(make<Sprite>()), giftIcon_(make<Sprite>()) {
  auto label = make<Label>();
  label->name("btnLabel");
  label->fontSize(20);
  label->text(title);
  add(*label);
  popIcon_->name("dot");
  popIcon_->frame("icon/ui_numTipIcon.png");
  add(*popIcon_);
  giftIcon_->frame("flag/openFlag.png");
  add(*giftIcon_);
  setShowPop(false);
  setShowGift(false);
  setSelected(false);
}

void TabButton::setWidth(float width) {
  width_ = width;
  slice(PICTURES[look_].middle);
  placeIcons();
}

void TabButton::setSelected(bool selected) {
  frame(selected ? PICTURES[look_].selected : PICTURES[look_].normal);
  at<Label>("btnLabel").tint(selected ? palette::ink : palette::ivory);
  placeIcons();
}

void TabButton::placeIcons() {
  // Without a width set, the size is left alone. Otherwise the height follows the picture shown
  // now, so this must run after the picture changes.
  if (width_ > 0) size(width_, shownFrame() ? shownFrame()->size.h : size().h);
  // For a button of 100 by 60, this gives (38, 22).
  popIcon_->position(size().w / 2 - 12, size().h / 2 - 8);
  giftIcon_->position(popIcon_->position());
}

void TabButton::setShowPop(bool shown) { popIcon_->enabled(shown); }
void TabButton::setShowGift(bool shown) { giftIcon_->enabled(shown); }
