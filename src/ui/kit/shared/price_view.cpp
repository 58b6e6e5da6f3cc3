/*
 * Draws an amount of money beside the picture of its currency, and opens the recharge. showPrice()
 * and showBalance() put the same MoneyView into the place and differ in whether they pass a price.
 * The MoneyView watches the purse and runs update() again when that changes.
 */
#include "ui/kit/shared/price_view.h"

#include <optional>

#include "core/events/welfare.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/place.h"

namespace {

class MoneyView : public Widget {
 public:
  // Without a price, shows how much of this currency the player has.
  MoneyView(Rect room, int payType, std::optional<int64_t> price, MoneyLook look)
      : room_(room), payType_(payType), price_(price), look_(look), label_(look.ink == palette::ivory ? make<RimLabel>() : make<Label>()) {
    auto icon = make<ImageView>();
    icon->frame(purse::getMoneyFrameName(payType));
    icon->size(ICON, ICON);
    icon->x(ICON / 2);
    add(*icon);
    label_->name("label");
    label_->anchor(0, 0.5f);
    label_->x(ICON + GAP);
    add(*label_);
    purse::watch(&MoneyView::update, this);
    update();
  }

 private:
  static constexpr float ICON = 28, GAP = 4;

  void update() {
    int64_t amount = price_.value_or(purse::balance(payType_));
    label_->text(look_.inFull ? std::to_string(amount) : price_ ? purse::priceText(amount) : purse::amountText(amount));
    // Red marks a price above what the player holds; with othersPay the purse is not asked at all.
    label_->tint(look_.othersPay || purse::has({payType_, amount}) ? look_.ink : palette::readable(palette::vermilion, look_.ink));
    // This comes after the text is set, because the width depends on it: a label 40 wide makes 28
    // + 4 + 40 = 72 to align within the room.
    position(alignedIn(room_, ICON + GAP + label_->size().w, look_.align), room_.y + room_.h / 2);
  }

  Rect room_;
  int payType_;
  std::optional<int64_t> price_;
  MoneyLook look_;
  Ref<Label> label_;
};

}  // namespace

// emptied() clears the place and returns its area before the new view is put there.
void showPrice(View& view, std::string_view place, Price price, MoneyLook look) {
  view.put<MoneyView>(place, emptied(view.at<Widget>(place)), price.payType, price.amount, look);
}

void showBalance(View& view, std::string_view place, int payType, MoneyLook look) {
  view.put<MoneyView>(place, emptied(view.at<Widget>(place)), payType, std::nullopt, look);
}

void openRecharge() {
  if (globalData.isPay) modules().open(GlobalEventType::scene_showPayPanel);
  else notice().tip(texts("common.btnlabel13"));
}
