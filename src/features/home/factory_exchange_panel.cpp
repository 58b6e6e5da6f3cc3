/*
 * Lists the exchanges that the player's hall offers, one tab per category, and sends the chosen
 * one to the server. The rows come from the hall's entry in the home table, and the stock of
 * materials from models::goodsInfoList. maxExchangeCount joins the two, and the buttons, the
 * number prompt and the red dots all rest on it. When goods change, the items update their buttons
 * and the panel its dots, so both follow the stock without a rebuild of the list.
 */
#include "features/home/factory_exchange_panel.h"

#include "core/events/goods.h"
#include "core/events/home.h"
#include "core/events/player.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "features/home/home_info.h"
#include "ui/kit/cells/furnace_grid.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/windows/number_panel.h"
#include "ui/kit/windows/tab_button.h"
#include "ui/kit/windows/tab_group.h"
#include "ui/rules/goods_info_tester.h"

namespace {
int maxExchangeCount(const FactoryExchange& exchange) {
  int64_t maxCount = FactoryExchangeRequest::MAX_COUNT;
  // The scarcest material sets the limit: with 7 of a material that needs 2 and 10 of one that
  // needs 5, the quotients are 3 and 2, so the result is 2. A need of zero or less gives 0, which
  // also avoids a division by zero. The result never exceeds MAX_COUNT, which keeps the cast to
  // int below within range.
  for (auto [id, need] : exchange.materials) maxCount = std::min(maxCount, need > 0 ? models::goodsInfoList->getGoodsCount(id) / need : 0);
  return static_cast<int>(maxCount);
}

class FactoryExchangeItem : public View {
 public:
  FactoryExchangeItem(const FactoryExchange* exchange, int factoryLevel) : View("factoryExchangeItem"), exchange_(*exchange) {
    for (auto [number, material] : numbered(exchange_.materials))
      put<FurnaceGrid>(formatText("materialCell%s", number)).showNeed(material.templateId, material.count);
    showReward(*this, "productCell", {exchange_.product.templateId, exchange_.product.count});
    if (product()) showGoodsName(at<Label>("nameLabel"), *product());
    bool isLocked = exchange_.needLevel > factoryLevel;
    set("exchangeBtn", texts("FactoryExchangeItem.text1"));
    show("exchangeBtn", !isLocked);
    set("lockLabel", isLocked ? texts("FactoryExchangeItem.text2", exchange_.needLevel) : "");
    onTap("exchangeBtn", [this] { askCount(); });
    // The item shows the stock of its materials, so a purchase or an exchange made while the list
    // is open can change whether the button is usable.
    models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &FactoryExchangeItem::updateButton, this);
    updateButton();
  }

 private:
  const GoodsTemplateInfo* product() const { return allTemplates::goodsTemplateList->getTemplate(exchange_.product.templateId); }
  void updateButton() { showUsable("exchangeBtn", maxExchangeCount(exchange_) > 0); }
  void askCount() {
    int maxCount = maxExchangeCount(exchange_);
    // The callback binds the exchange row itself rather than this item, so it doesn't need the
    // item to exist when the player confirms. A count of zero or less sends nothing but passes as
    // sent, so it isn't treated as a refusal.
    NumberPanel::ask({.goods = product(), .max = maxCount, .initial = maxCount, .onConfirm = [&exchange = exchange_](int count) {
                        bool wasSent = count <= 0 || HomeMessageSender::factoryExchange({exchange.category, exchange.entry, count});
                        return GoodsInfoTester::refusalUnless(wasSent);
                      }});
  }
  const FactoryExchange& exchange_;
};
}  // namespace

bool canExchange(int category) {
  return std::ranges::any_of(models::homeInfo->hall().exchanges, [=](auto& exchange) {
    bool isInCategory = category == 0 || exchange.category == category;
    // A dot needs both the mark in the table and enough materials for at least one exchange.
    return isInCategory && exchange.hasRedDot && maxExchangeCount(exchange) > 0;
  });
}

FactoryExchangePanel::FactoryExchangePanel()
    : BuildingPanel("factoryExchange", Building::factory, "FactoryExchangePanel.text5"),
      hall_(models::homeInfo->hall()),
      tabs_(put<TabGroup>("tabs", TabGroup::Column)) {
  constexpr int MAX_CATEGORY = 5;
  constexpr const char* CATEGORY_KEYS[] = {"FactoryExchangePanel.text2", "FactoryExchangePanel.text3", "FactoryExchangePanel.text4"};
  set("titleLabel", texts("FactoryExchangePanel.text1"), " Lv.", hall_.factorylevel);
  set("farmBtn", texts("FactoryExchangePanel.text6"));
  onTap("farmBtn", [this] {
    dispose();
    modules().open(GlobalEventType::farm_openFarmPanel);
  });
  // Keeps the highest category seen so far, capped at MAX_CATEGORY: categories 2, 4 and 7 give 2,
  // 4 and then 5. The count so far is the lower bound, so a smaller category can't reduce it.
  for (auto& exchange : hall_.exchanges) categoryCount_ = std::clamp(exchange.category, categoryCount_, MAX_CATEGORY);
  if (categoryCount_ == 0) return;
  std::vector<std::string> labels;
  for (int category = 1; category <= categoryCount_; ++category) {
    // Categories count from 1. The fourth and fifth have no key of their own, so findNth gives
    // null and they get the shared label.
    auto* key = findNth(CATEGORY_KEYS, category);
    labels.push_back(texts(key ? *key : "FactoryExchangePanel.other"));
  }
  tabs_.setData(labels, [this](int category) { showCategory(category); });
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &FactoryExchangePanel::updateRedDots, this);
  bus().addEventListener(GlobalEventType::factory_exchange_panel_update, &FactoryExchangePanel::updateRedDots, this);
  updateRedDots();
}

void FactoryExchangePanel::showCategory(int category) {
  std::vector<const FactoryExchange*> shown;
  for (auto& exchange : hall_.exchanges)
    if (exchange.category == category) shown.push_back(&exchange);
  fillList<FactoryExchangeItem>("exchangeList", shown, hall_.factorylevel);
}

// Uses the same 1-based numbers as the tabs, so it must run after setData has created the buttons.
void FactoryExchangePanel::updateRedDots() {
  for (int category = 1; category <= categoryCount_; ++category) tabs_.button(category).setShowPop(canExchange(category));
}
