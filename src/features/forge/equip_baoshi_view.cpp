#include "features/forge/equip_baoshi_view.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/gem_template.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/log.h"
#include "features/forge/forge_rules.h"
#include "features/forge/gem_cells.h"
#include "protocol/forge.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/tips/forge_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int GEMS = 3;
constexpr int AMBIENT_EFFECT = 25;
constexpr float AMBIENT_SCALE = 1.9f;
}  // namespace

EquipBaoshiView::EquipBaoshiView()
    : ForgeTab("EquipJewelView"), placeCell_(put<BaoshiStoneItemView>("equipGrid")), materialCell_(put<BaseGrid>("materialGrid")) {
  for (int place : FORGE_PLACES) {
    itemList_[place] = &put<BaoshiStoneItemView>(filled("equipCell%s", place));
    itemList_[place]->setClickHandler([this, place] { setSelectBaoshi(place); });
  }
  for (int index = 1; index <= GEMS; ++index) baoshiList_.push_back(&put<BaoshiItemView>(filled("itemPos%s", index), index));
  showPurse(*this);
  if (auto ambient = playEffectOn(at<Widget>("equipGrid"), AMBIENT_EFFECT, -1)) ambient->scale(AMBIENT_SCALE);
  set("materialGrid/caption", texts("EquipBaoshiView.text6"));
  set("getHelpLabel", texts("EquipBaoshiView.text1"));
  set("Label_5473_Copy0", texts("NumberPanel.text5"));
  set("Label_5473_Copy1", texts("EquipBaoshiView.text9"));
  onTap("oneKeyUpgradeBtn", [this] { upgrade(); });
  onTap("info_btn", [] { globalManager.tipsManager->open<BaoshiDesTip>(*models::baoshiInfo); });
  onTap("additionBtn", [] { globalManager.tipsManager->open<BaoshiAdditionTip>(*models::baoshiInfo); });
}

void EquipBaoshiView::initEvent() {
  hear(*models::baoshiInfo, GlobalEventType::playerInfo_baoshiUpdate, &EquipBaoshiView::setup, this);
  hear(*models::baoshiInfo, GlobalEventType::playerInfo_baoshiUpgrade, &EquipBaoshiView::baoshiUpgradeHandler, this);
  hear(*models::goodsInfoList, GlobalEventType::playerInfo_goodsUpdate, &EquipBaoshiView::bagChanged, this);
  hear(bus(), GlobalEventType::newly_baoshiUpdate, &EquipBaoshiView::upgrade, this);
  hear(bus(), GlobalEventType::newly_baoshiClick, &EquipBaoshiView::setSelectBaoshi, this);
}

void EquipBaoshiView::setup() {
  showArrows();
  if (!arrows_.empty() && std::ranges::count(arrows_, currentSelectPlace_) == 0) setSelectBaoshi(arrows_.front());
  else if (currentSelectPlace_ < 0) setSelectBaoshi(FORGE_PLACES.front());
  updateView();
}

// Keeps the selected equipment slot, unless the material for its next gem upgrade has been used up.
void EquipBaoshiView::bagChanged() {
  if (std::ranges::count(arrows_, currentSelectPlace_) > 0) return setup();
  showArrows();
  updateView();
}

void EquipBaoshiView::showArrows() {
  arrows_.clear();
  for (int place : FORGE_PLACES) {
    auto next = nextGemUpgrade(place);
    bool arrow = next && next->neededForArrow <= next->held;
    itemList_[place]->setUpIcon(arrow);
    if (arrow) arrows_.push_back(place);
  }
}

void EquipBaoshiView::setSelectBaoshi(int place) {
  if (place == currentSelectPlace_ || !itemList_.contains(place)) return;
  currentSelectPlace_ = place;
  moveItems();
  updateView();
}

void EquipBaoshiView::updateView() {
  placeCell_.showPlace(currentSelectPlace_);
  for (auto [place, cell] : itemList_) {
    cell->showPlace(place);
    cell->showSelectedIcon(place == currentSelectPlace_);
  }
  for (auto* gem : baoshiList_) gem->setPlace(currentSelectPlace_);
  set("additionLevelLabel", "Lv.", std::max(0, models::baoshiInfo->getAdditionLevel()));
  showUpgrade();
}

void EquipBaoshiView::showUpgrade() {
  auto next = nextGemUpgrade(currentSelectPlace_);
  show("compareCon", next.has_value());
  materialCell_.setGoodsTempInfo(next ? next->material : nullptr);
  percent("expBar", next ? percentOf(next->held, next->needed) : 100);
  set("txtPb", next ? filled("%s/%s", next->held, next->needed) : "");
  showCopperPrice("cost_copperLabel", next ? next->copper : 0);
  set("oneKeyUpgradeBtn", texts(next ? "EquipBaoshiView.text8" : "SkillPanel.text4"));
  lookUsable(at<Button>("oneKeyUpgradeBtn"), next.has_value());
  if (!next) return;
  set("compareCon/label", allTemplates::baoshiTemplateList->getPropertyName(currentSelectPlace_), "+", next->gain);
  if (!next->material) logOnce("gem material", filled("宝石需要物品为空：%s", currentSelectPlace_));
}

// Each gem slides in from the position of the one before it.
void EquipBaoshiView::moveItems() {
  for (size_t i = 0; i < GEMS; ++i)
    baoshiList_[i]->slideFrom(baoshiList_[(i + GEMS - 1) % GEMS]->parent()->position() - baoshiList_[i]->parent()->position());
}

void EquipBaoshiView::upgrade() {
  constexpr int64_t MOST = BaoshiUpgradeRequest::MOST_STEPS;
  auto next = nextGemUpgrade(currentSelectPlace_);
  if (!next) refuse("EquipBaoshiView.text10");
  else if (!next->material || next->held < next->needed) refuse("EquipBaoshiView.text11");
  else if (hasCopper(next->copper))
    for (int64_t left = next->steps; left > 0; left -= MOST)
      FurnaceMessageSender::upgradeBaoshi(static_cast<int>(std::min(left, MOST)), currentSelectPlace_, next->index);
}

void EquipBaoshiView::baoshiUpgradeHandler() {
  celebrate();
  moveItems();
}
