/*
 * Opens the tooltips and keeps track of the current one, so that a new one replaces it. The show
 * functions choose between FiveEquipTip, for templates that pieceOf recognises, and GoodsTipII,
 * for other items. The sale variants only fill in a Sale and leave the choice to showSale. All of
 * them end in the private open, which closes the previous tooltip first.
 */
#include "ui/tips/tips_manager.h"

#include "core/events/goods.h"
#include "core/events/home.h"
#include "core/global_manager.h"
#include "data/static/goods/goods_template.h"
#include "protocol/home.h"
#include "protocol/shop.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/tips/five_equip_tip.h"
#include "ui/tips/goods_tip.h"
#include "ui/tips/string_tip.h"

TipsManager::TipsManager() {
  useNotice(this);
  bus().addEventListener(GlobalEventType::playerInfo_goodsQuery, &TipsManager::goodsQueryComplete, this);
}
TipsManager::~TipsManager() { useNotice(nullptr); }

void TipsManager::open(PopUp& tip) {
  // Must come before the assignment, or hide would dispose of the new tooltip.
  hide();
  tip_ = tip;
  globalManager.uiClickContainer->addItem(tip, {.dimmed = false});
}

void TipsManager::hide() {
  // tip_ does not own the tooltip, which may have closed by itself in the meantime; hence the
  // test.
  if (tip_) tip_->dispose();
}

void TipsManager::showString(std::string_view text, float width) { open<StringTip>(text, width); }

void TipsManager::showGoods(const Ref<GoodsInfo>& goods, GoodsTipType::Type tipType, int level) {
  // An item without a template opens nothing, and the previous tooltip stays. `level` matters only
  // to GoodsTipII.
  auto* row = goods->getTemplate();
  if (row && FiveEquipTip::pieceOf(*row)) open<FiveEquipTip>(goods, tipType);
  else if (row) open<GoodsTipII>(goods, tipType, level);
}

void TipsManager::showGoodsTemplate(const GoodsTemplateInfo& goods) {
  if (FiveEquipTip::pieceOf(goods)) open<FiveEquipTip>(goods);
  else open<GoodsTipII>(goods);
}

void TipsManager::showSale(int templateId, const Sale& sale) {
  // An unknown id is ignored, so callers need not check it.
  auto* goods = allTemplates::goodsTemplateList->getTemplate(templateId);
  if (goods && FiveEquipTip::pieceOf(*goods)) open<FiveEquipTip>(*goods, sale);
  else if (goods) open<GoodsTipII>(*goods, sale);
}

void TipsManager::showDoubleElevenGoods(int templateId, int count, int gold) {
  // Captures by value, because the purchase happens on a later tap, when this function has long
  // returned.
  auto buy = [=] { CommonMessageAdder::sendDoubleElevenThreeBuy(templateId); };
  showSale(templateId,
           {.count = count, .price = {PayType::GOLD, gold}, .shorten = Shorten::never, .staysOpenWithoutMoney = false, .buy = buy});
}

void TipsManager::showSeedGoods(int seedId, Price price, int landId) {
  // seedId is both the item shown and the seed requested for landId. The shop is told to close as
  // soon as the request has been sent, without waiting for an answer.
  auto buy = [=] {
    CommonMessageAdder::farmBuySeed(landId, seedId);
    bus().dispatch(GlobalEventType::farm_closeSeedShop);
  };
  showSale(seedId, {.price = price, .captionKey = "GoodsTipII.text21", .buy = buy});
}
