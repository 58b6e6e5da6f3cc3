#include "ui/tips/tips_manager.h"

#include "core/events/goods.h"
#include "core/global_manager.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/tips/goods_tip.h"
#include "ui/tips/string_tip.h"

TipsManager::TipsManager() {
  useNotice(this);
  bus().addEventListener(GlobalEventType::playerInfo_goodsQuery, &TipsManager::goodsQueryComplete, this);
}
TipsManager::~TipsManager() { useNotice(nullptr); }

void TipsManager::open(PopUp& tip) {
  hide();
  tip_ = tip;
  globalManager.uiClickContainer->addItem(tip, {.dimmed = false});
}

void TipsManager::hide() {
  if (tip_) tip_->dispose();
}

void TipsManager::showString(std::string_view text, float width) { open<StringTip>(text, width); }

void TipsManager::showGoods(const Ref<GoodsInfo>& goods, int tipType, int level) {
  if (goods->getTemplate()) open<GoodsTipII>(goods, tipType, level);
}

void TipsManager::showGoodsTemplate(const GoodsTemplateInfo& goods) { open<GoodsTipII>(goods); }
