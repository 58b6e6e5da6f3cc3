#include "features/outfits/fashion_view_panel.h"

#include "core/events/goods.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "ui/kit/figures/standing_figure.h"

namespace {

bool canRise(const Outfit& outfit) { return outfit.star < FashionViewItem::TOP_STAR; }
int64_t cardsFor(const Outfit& outfit) { return models::goodsInfoList->getGoodsCount(outfit.price.goodsTemplateId); }

class FashionViewAtrrItem : public View {
 public:
  FashionViewAtrrItem(const PropertyInfo& property, const Outfit& outfit) : View("fashionAtrrItem") {
    auto next = std::ranges::find(outfit.nextProperties, property.propertyId, &PropertyInfo::propertyId);
    set("AttributeLabel_Copy0", PropertyType::getNameByType(property.propertyId));
    set("valueLabel_Copy0", property.propertyValue);
    set("plus_label1_Copy0", next == outfit.nextProperties.end() ? 0 : next->propertyValue - property.propertyValue);
    for (auto name : {"up_icon1_Copy0", "plus_label1_Copy0"}) show(name, outfit.owned && canRise(outfit));
  }
};

}  // namespace

FashionViewPanel::FashionViewPanel(Wardrobe wardrobe, int64_t userId)
    : PopUp("fashionViewPanel", "close_btn"),
      wardrobe_(std::move(wardrobe)),
      own_(isSelf(userId)),
      chosenIcon_(put<BaseGrid>("chosenCell")),
      cards_(at<ListView>("ListView"), [this](int64_t index) { return makeCard(static_cast<size_t>(index)); }) {
  closeWithScene();
  set("titleLabel", wardrobe_.title);
  show("chosenCell", wardrobe_.career == 0);
  set("getBtn", texts("FabaoPanel.text3"));
  onTap("getBtn", [this] { payFor(wardrobe_.activate); });
  onTap("upBtn", [this] { payFor(wardrobe_.raise); });
  for (auto name : {"downBtn", "getBtn1"}) onTap(name, [this] { wardrobe_.wearOrHide(outfits_[index_]); });
  onTap("shopBtn", [this] { goToSource(); });
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &FashionViewPanel::showPrice, this);
  updateView();
}

void FashionViewPanel::updateView() {
  outfits_ = wardrobe_.outfits();
  std::vector<int64_t> order;
  int64_t fight = 0;
  for (bool owned : {true, false})
    for (size_t index = 0; index < outfits_.size(); ++index) {
      if (outfits_[index].owned != owned) continue;
      order.push_back(static_cast<int64_t>(index));
      if (owned) fight += outfits_[index].fight;
      if (auto* card = cards_.find<FashionViewItem>(order.back())) card->setData(outfits_[index]);
    }
  cards_.show(std::move(order));
  set("fightLabel", fight);
  show("chosen", !outfits_.empty());
  if (!outfits_.empty()) select(index_);
}

Ref<Widget> FashionViewPanel::makeCard(size_t index) {
  auto card = make<FashionViewItem>();
  card->setData(outfits_[index]);
  card->setSelected(index == index_);
  card->onTap("card", [this, index] { select(index); });
  return card;
}

void FashionViewPanel::select(size_t index) {
  index_ = index;
  for (int64_t each : cards_.ids())
    if (auto* card = cards_.find<FashionViewItem>(each)) card->setSelected(std::cmp_equal(each, index));
  auto& outfit = outfits_[index];
  set("chosenName", outfit.name);
  if (wardrobe_.career > 0) showFigure(at<Widget>("figurePlace"), costumeLook(wardrobe_.career, outfit.id));
  else chosenIcon_.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(outfit.iconItem));
  showOutfitStars(*this, outfit.owned, outfit.star);
  fillList<FashionViewAtrrItem>("ListView1", outfit.properties, outfit);
  showPrice();
  showButtons(outfit);
}

void FashionViewPanel::showPrice() {
  if (outfits_.empty()) return;
  auto& outfit = outfits_[index_];
  auto* card = allTemplates::goodsTemplateList->getTemplate(outfit.price.goodsTemplateId);
  show("priceRow", own_ && canRise(outfit));
  set("needCard", card ? card->name : "");
  set("cardNumLabel", "(", cardsFor(outfit), "/", outfit.price.count, ")");
  at<Widget>("cardNumLabel").tint(cardsFor(outfit) < outfit.price.count ? palette::vermilion : palette::jade);
}

void FashionViewPanel::showButtons(const Outfit& outfit) {
  bool mine = own_ && outfit.owned;
  show("getBtn", own_ && !outfit.owned);
  show("upBtn", mine && canRise(outfit));
  show("downBtn", mine && canRise(outfit));
  show("getBtn1", mine && !canRise(outfit));
  for (auto name : {"downBtn", "getBtn1"}) set(name, texts(outfit.worn ? "FashionViewPanel.text4" : "FashionViewPanel.text5"));
}

void FashionViewPanel::payFor(const std::function<void(const Outfit&)>& request) {
  auto& outfit = outfits_[index_];
  if (cardsFor(outfit) < outfit.price.count) notice().tip(texts("FashionViewPanel.text1"));
  else request(outfit);
}

void FashionViewPanel::goToSource() {
  auto deploy = outfits_[index_].deploy;
  if (deploy.empty()) return notice().tip(texts("HuaXingPanel.text2"));
  dispose();
  triggers().handlerList(deploy);
}
