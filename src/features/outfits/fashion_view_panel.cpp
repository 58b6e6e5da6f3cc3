/*
 * Shows a wardrobe as a list of cards with the details of the selected one, and sends the player's
 * requests. What differs between costumes and footprints comes in through the Wardrobe's functions
 * and its career. Cards are identified by their index in outfits_, which updateView() replaces as
 * a whole. Selecting a card redraws the right side; a change in the player's goods redraws just
 * the price.
 */
#include "features/outfits/fashion_view_panel.h"

#include "core/events/goods.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "engine/base/find.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/figures/standing_figure.h"

namespace {

bool hasNextStar(const Outfit& outfit) { return outfit.star < FashionViewItem::MAX_STARS; }
int64_t countCards(const Outfit& outfit) { return models::goodsInfoList->getGoodsCount(outfit.price.goodsTemplateId); }

class FashionViewAtrrItem : public View {
 public:
  FashionViewAtrrItem(const PropertyInfo& property, const Outfit& outfit) : View("fashionAtrrItem") {
    // A property missing from the next star's list shows a gain of 0. With 100 now and 130 at the
    // next star the gain is 30.
    auto* next = findBy(outfit.nextProperties, property.propertyId, &PropertyInfo::propertyId);
    set("AttributeLabel_Copy0", PropertyType::getNameByType(property.propertyId));
    set("valueLabel_Copy0", property.propertyValue);
    set("plus_label1_Copy0", next ? next->propertyValue - property.propertyValue : 0);
    for (auto name : {"up_icon1_Copy0", "plus_label1_Copy0"}) show(name, outfit.owned && hasNextStar(outfit));
  }
};

}  // namespace

FashionViewPanel::FashionViewPanel(Wardrobe wardrobe, int64_t userId)
    : PopUp("fashionViewPanel", "close_btn"),
      wardrobe_(std::move(wardrobe)),
      isOwn_(isSelf(userId)),
      selectedIcon_(put<BaseGrid>("chosenCell")),
      cards_(at<ListView>("ListView"), [this](int64_t index) { return makeCard(index); }) {
  closeOnMapChange();
  set("titleLabel", wardrobe_.title);
  // A wardrobe without a career shows the selected outfit as an icon; one with a career shows it
  // on a figure.
  show("chosenCell", wardrobe_.career == 0);
  set("getBtn", texts(Synonym::activate));
  onTap("getBtn", [this] { requestIfAffordable(wardrobe_.activate); });
  onTap("upBtn", [this] { requestIfAffordable(wardrobe_.addStar); });
  // Two buttons for one action: downBtn stands beside the star button, and getBtn1 takes over at
  // the highest star. The outfit is looked up at the tap because updateView() replaces the list.
  for (auto name : {"downBtn", "getBtn1"}) onTap(name, [this] { wardrobe_.wearOrHide(outfits_[selectedIndex_]); });
  onTap("shopBtn", [this] { openSource(); });
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &FashionViewPanel::showPrice, this);
  updateView();
}

void FashionViewPanel::updateView() {
  outfits_ = wardrobe_.outfits();
  std::vector<int64_t> order;
  int64_t fight = 0;
  // Two passes put the owned outfits first and keep the table order within both groups. If just 1
  // and 3 of four are owned, the order is 1, 3, 0, 2. The total combat power counts the owned ones
  // alone.
  for (bool owned : {true, false})
    for (int64_t index : allIndexes(outfits_.size())) {
      if (outfits_[index].owned != owned) continue;
      order.push_back(index);
      if (owned) fight += outfits_[index].fight;
      // Refreshes the cards that exist already; makeCard() fills the others from the same list.
      if (auto* card = cards_.find<FashionViewItem>(index)) card->setData(outfits_[index]);
    }
  cards_.show(std::move(order));
  set("fightLabel", fight);
  show("chosen", !outfits_.empty());
  // Keeps the player's selection over an update. This relies on wardrobe_.outfits() returning the
  // same outfits in the same order as before.
  if (!outfits_.empty()) select(selectedIndex_);
}

Ref<Widget> FashionViewPanel::makeCard(int64_t index) {
  auto card = make<FashionViewItem>();
  card->setData(outfits_[index]);
  card->setSelected(index == selectedIndex_);
  card->onTap("card", [this, index] { select(index); });
  return card;
}

void FashionViewPanel::select(int64_t index) {
  selectedIndex_ = index;
  for (int64_t each : cards_.ids())
    if (auto* card = cards_.find<FashionViewItem>(each)) card->setSelected(each == index);
  auto& outfit = outfits_[index];
  set("chosenName", outfit.name);
  if (wardrobe_.career > 0) showFigure(at<Widget>("figurePlace"), costumeLook(Career{wardrobe_.career}, outfit.id));
  else selectedIcon_.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(outfit.iconItem));
  showOutfitStars(*this, outfit.owned, outfit.star);
  fillList<FashionViewAtrrItem>("ListView1", outfit.properties, outfit);
  showPrice();
  showButtons(outfit);
}

void FashionViewPanel::showPrice() {
  // The goods event can arrive while the collection is empty, and then there is no selected outfit
  // to read.
  if (outfits_.empty()) return;
  auto& outfit = outfits_[selectedIndex_];
  auto* card = allTemplates::goodsTemplateList->getTemplate(outfit.price.goodsTemplateId);
  show("priceRow", isOwn_ && hasNextStar(outfit));
  set("needCard", card ? card->name : "");
  set("cardNumLabel", "(", countCards(outfit), "/", outfit.price.count, ")");
  // Vermilion if the player has fewer cards than needed: 3 of 5 is short, 5 of 5 is enough.
  showColour("cardNumLabel", countCards(outfit) < outfit.price.count ? palette::vermilion : palette::jade);
}

// An outfit not yet owned offers activation. An owned one offers wearing or hiding, and also the
// next star if there is one. In another player's collection all four buttons stay hidden.
void FashionViewPanel::showButtons(const Outfit& outfit) {
  bool canWear = isOwn_ && outfit.owned;
  show("getBtn", isOwn_ && !outfit.owned);
  show("upBtn", canWear && hasNextStar(outfit));
  show("downBtn", canWear && hasNextStar(outfit));
  show("getBtn1", canWear && !hasNextStar(outfit));
  for (auto name : {"downBtn", "getBtn1"}) set(name, texts(outfit.worn ? Word::hide : Word::wear));
}

// Serves both activation and a new star, as either is paid with the cards in outfit.price. With
// too few cards the player gets a tip and nothing is sent.
void FashionViewPanel::requestIfAffordable(const std::function<void(const Outfit&)>& request) {
  auto& outfit = outfits_[selectedIndex_];
  if (countCards(outfit) < outfit.price.count) notice().showTip(texts("FashionViewPanel.text1"));
  else request(outfit);
}

void FashionViewPanel::openSource() {
  // Copied rather than referenced, because it is still needed after dispose() has closed the panel
  // that owns the list.
  auto deploy = outfits_[selectedIndex_].deploy;
  if (deploy.empty()) return notice().showTip(texts(Word::notAvailableYet));
  dispose();
  triggers().handlerList(deploy);
}
