#include "features/home/factory_exchange_panel.h"

#include "core/events/goods.h"
#include "core/events/home.h"
#include "core/events/player.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/goods_template.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "features/home/home_info.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/shared/furnace_grid.h"
#include "ui/kit/windows/number_panel.h"
#include "ui/kit/windows/tab_button.h"
#include "ui/kit/windows/tab_group.h"
#include "ui/rules/goods_info_tester.h"

namespace {
int mostExchanges(const FactoryExchange& exchange) {
  int64_t most = NumberPanel::MOST;
  for (auto [id, need] : exchange.materials) most = std::min(most, need > 0 ? models::goodsInfoList->getGoodsCount(id) / need : 0);
  return static_cast<int>(most);
}

class FactoryExchangeItem : public View {
 public:
  FactoryExchangeItem(const FactoryExchange* exchange, int factoryLevel) : View("factoryExchangeItem"), exchange_(*exchange) {
    int cell = 0;
    for (auto [id, need] : exchange_.materials) put<FurnaceGrid>(filled("materialCell%s", ++cell)).showNeed(id, need);
    showReward(*this, "productCell", {exchange_.product.goodsId, exchange_.product.count});
    if (product()) showGoodsName(at<Label>("nameLabel"), *product());
    bool locked = exchange_.needLevel > factoryLevel;
    set("exchangeBtn", texts("FactoryExchangeItem.text1"));
    show("exchangeBtn", !locked);
    set("lockLabel", locked ? texts("FactoryExchangeItem.text2", exchange_.needLevel) : "");
    onTap("exchangeBtn", [this] { askHowMany(); });
    models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &FactoryExchangeItem::updateButton, this);
    updateButton();
  }

 private:
  const GoodsTemplateInfo* product() const { return allTemplates::goodsTemplateList->getTemplate(exchange_.product.goodsId); }
  void updateButton() { setUsable(at<Button>("exchangeBtn"), mostExchanges(exchange_) > 0); }
  void askHowMany() {
    int most = mostExchanges(exchange_);
    NumberPanel::ask({.goods = product(), .most = most, .preset = most, .confirmed = [&exchange = exchange_](int count) {
                        bool sent = count <= 0 || HomeMessageSender::factoryExchange({exchange.category, exchange.entry, count});
                        return GoodsInfoTester::refusalUnless(sent);
                      }});
  }
  const FactoryExchange& exchange_;
};
}  // namespace

bool canExchange(int category) {
  return std::ranges::any_of(models::homeInfo->hall().exchanges, [=](auto& exchange) {
    return (category == 0 || exchange.category == category) && exchange.marked && mostExchanges(exchange) > 0;
  });
}

FactoryExchangePanel::FactoryExchangePanel()
    : BuildingPanel("factoryExchange", Building::factory, "FactoryExchangePanel.text5"),
      hall_(models::homeInfo->hall()),
      tabs_(put<TabGroup>("tabs", TabGroup::Column)) {
  constexpr int NAMED = 3, MOST_CATEGORIES = 5;
  set("titleLabel", texts("FactoryExchangePanel.text1"), " Lv.", hall_.factorylevel);
  set("farmBtn", texts("FactoryExchangePanel.text6"));
  onTap("farmBtn", [this] {
    dispose();
    bus().dispatch(GlobalEventType::farm_openFarmPanel);
  });
  for (auto& exchange : hall_.exchanges) categories_ = std::clamp(exchange.category, categories_, MOST_CATEGORIES);
  if (categories_ == 0) return;
  std::vector<std::string> labels;
  for (int category = 1; category <= categories_; ++category)
    labels.push_back(category <= NAMED ? texts(filled("FactoryExchangePanel.text%s", category + 1)) : texts("FactoryExchangePanel.other"));
  tabs_.setData(labels, [this](int category) { showCategory(category); });
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &FactoryExchangePanel::updateDots, this);
  bus().addEventListener(GlobalEventType::factory_exchange_panel_update, &FactoryExchangePanel::updateDots, this);
  updateDots();
}

void FactoryExchangePanel::showCategory(int category) {
  std::vector<const FactoryExchange*> shown;
  for (auto& exchange : hall_.exchanges)
    if (exchange.category == category) shown.push_back(&exchange);
  fillList<FactoryExchangeItem>("exchangeList", shown, hall_.factorylevel);
}

void FactoryExchangePanel::updateDots() {
  for (int category = 1; category <= categories_; ++category) tabs_.button(category).setShowPop(canExchange(category));
}
