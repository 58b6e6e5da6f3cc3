/*
 * Draws an icon and an amount in a named area of a view, either a fixed price or the player's
 * balance. Both functions clear the area and put the same widget there; the missing price is what
 * marks a balance. The widget watches the purse and redraws itself, so callers need not refresh
 * it.
 */
#include "ui/kit/prices/price_view.h"

#include <optional>

#include "core/events/recharge.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/place.h"

namespace {

class MoneyView : public Widget {
 public:
  // Without a price, shows how much of this currency the player has.
  MoneyView(Rect area, PayType::Type payType, std::optional<int64_t> price, MoneyLook look)
      : area_(area), payType_(payType), price_(price), look_(look), label_(look.ink == palette::ivory ? make<RimLabel>() : make<Label>()) {
    auto icon = make<ImageView>();
    icon->frame(purse::getMoneyFrameName(payType));
    icon->size(ICON_SIZE, ICON_SIZE);
    icon->x(ICON_SIZE / 2);
    add(*icon);
    label_->name("label");
    label_->anchor(0, 0.5f);
    label_->x(ICON_SIZE + GAP);
    add(*label_);
    // The watch covers later changes of the purse; the first amount is drawn by the direct call
    // after it.
    purse::watch(&MoneyView::update, this);
    update();
  }

 private:
  static constexpr float ICON_SIZE = 28, GAP = 4;

  void update() {
    int64_t amount = price_.value_or(purse::balance(payType_));
    // A price keeps all its decimals, while a balance is given one.
    label_->text(amountText(amount, price_ ? ALL_DECIMALS : 1, look_.shorten));
    // A balance is compared with itself, so it is the price that can turn red here: with 20 gold,
    // a price of 30 is not covered.
    bool isCovered = look_.isPaidByOther || purse::has({payType_, amount});
    label_->tint(isCovered ? look_.ink : palette::readable(palette::vermilion, look_.ink));
    // Comes after the text is set, because the alignment needs the new width of the label.
    position(alignedLeft(area_, ICON_SIZE + GAP + label_->size().w, look_.align), area_.y + area_.h / 2);
  }

  Rect area_;
  PayType::Type payType_;
  std::optional<int64_t> price_;
  MoneyLook look_;
  Ref<Label> label_;
};

}  // namespace

void showPrice(View& view, std::string_view widgetName, Price price, MoneyLook look) {
  view.put<MoneyView>(widgetName, clearArea(view.at<Widget>(widgetName)), price.payType, price.amount, look);
}

void showBalance(View& view, std::string_view widgetName, PayType::Type payType, MoneyLook look) {
  view.put<MoneyView>(widgetName, clearArea(view.at<Widget>(widgetName)), payType, std::nullopt, look);
}

void openRecharge() {
  if (globalData.isPay) modules().open(GlobalEventType::scene_showPayPanel);
  else notice().showTip(texts(Word::rechargeClosed));
}
