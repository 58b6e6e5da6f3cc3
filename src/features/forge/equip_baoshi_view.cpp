/*
 * Shows the gems of one equipment slot and sends the requests that raise them.
 * findNextGemUpgrade() is asked afresh for each display and each request, so the arrows, the price
 * and the button follow its current answer. setup() has to work out the arrows before it chooses a
 * slot, because the choice rests on slotsWithArrow_. upgrade() only sends messages; the new state
 * comes back through the events bound in initEvent(), which redraw the page or play the effects.
 */
#include "features/forge/equip_baoshi_view.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/gem_template.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "features/forge/forge_rules.h"
#include "features/forge/gem_cells.h"
#include "protocol/forge.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/text/captions.h"
#include "ui/tips/forge_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int AMBIENT_EFFECT = 25;
constexpr float AMBIENT_SCALE = 1.9f;
}  // namespace

EquipBaoshiView::EquipBaoshiView()
    : ForgeTab("EquipJewelView"), selectedSlotCell_(put<BaoshiStoneItemView>("equipGrid")), materialCell_(put<BaseGrid>("materialGrid")) {
  for (int slot : FORGE_SLOTS) {
    itemList_[slot] = &put<BaoshiStoneItemView>(formatText("equipCell%s", slot));
    itemList_[slot]->setClickHandler([this, slot] { setSelectBaoshi(slot); });
  }
  // Gem numbers start at 1, as in the widget names, so gem 1 is baoshiList_[0].
  for (int gemNumber = 1; gemNumber <= SlotGems::GEM_COUNT; ++gemNumber)
    baoshiList_.push_back(&put<BaoshiItemView>(formatText("itemPos%s", gemNumber), gemNumber));
  showPurse(*this);
  if (auto ambient = playEffectOn(at<Widget>("equipGrid"), AMBIENT_EFFECT, -1)) ambient->scale(AMBIENT_SCALE);
  setCaptions(*this, {{"materialGrid/caption", "EquipBaoshiView.text6"},
                      {"getHelpLabel", "EquipBaoshiView.text1"},
                      {"Label_5473_Copy0", Word::costs},
                      {"Label_5473_Copy1", "EquipBaoshiView.text9"}});
  onTap("oneKeyUpgradeBtn", [this] { upgrade(); });
  onTap("info_btn", [] { globalManager.tipsManager->open<BaoshiDesTip>(*models::baoshiInfo); });
  onTap("additionBtn", [] { globalManager.tipsManager->open<BaoshiAdditionTip>(*models::baoshiInfo); });
}

void EquipBaoshiView::initEvent() {
  listenWhileShown(*models::baoshiInfo, GlobalEventType::playerInfo_baoshiUpdate, &EquipBaoshiView::setup, this);
  listenWhileShown(*models::baoshiInfo, GlobalEventType::playerInfo_baoshiUpgrade, &EquipBaoshiView::baoshiUpgradeHandler, this);
  listenWhileShown(*models::goodsInfoList, GlobalEventType::playerInfo_goodsUpdate, &EquipBaoshiView::onBagChange, this);
  listenWhileShown(bus(), GlobalEventType::newly_baoshiUpdate, &EquipBaoshiView::upgrade, this);
  listenWhileShown(bus(), GlobalEventType::newly_baoshiClick, &EquipBaoshiView::setSelectBaoshi, this);
}

void EquipBaoshiView::setup() {
  showArrows();
  // A selected slot with an arrow stays selected. If no slot has an arrow, the current one stays
  // too, and only a page without a selection (-1) falls back to the first slot.
  if (!slotsWithArrow_.empty() && !contains(slotsWithArrow_, currentSelectPlace_)) setSelectBaoshi(slotsWithArrow_.front());
  else if (currentSelectPlace_ < 0) setSelectBaoshi(FORGE_SLOTS.front());
  updateView();
}

// Keeps the selected equipment slot, unless the material for its next gem upgrade has been used up.
void EquipBaoshiView::onBagChange() {
  // showArrows() has not run yet, so slotsWithArrow_ still tells the state before the change. A
  // slot that had an arrow goes through setup(), which may move on; one that had none stays
  // selected.
  if (contains(slotsWithArrow_, currentSelectPlace_)) return setup();
  showArrows();
  updateView();
}

void EquipBaoshiView::showArrows() {
  slotsWithArrow_.clear();
  for (int slot : FORGE_SLOTS) {
    auto next = findNextGemUpgrade(slot);
    // The arrow has a threshold of its own, materialForArrow, while upgrade() compares with
    // materialNeeded.
    bool hasArrow = next && next->materialForArrow <= next->ownedMaterialCount;
    itemList_[slot]->setUpIcon(hasArrow);
    if (hasArrow) slotsWithArrow_.push_back(slot);
  }
}

void EquipBaoshiView::setSelectBaoshi(int slot) {
  // Selecting the same slot again must not replay the slide, and a number that is no forge slot is
  // ignored.
  if (slot == currentSelectPlace_ || !itemList_.contains(slot)) return;
  currentSelectPlace_ = slot;
  moveItems();
  updateView();
}

void EquipBaoshiView::updateView() {
  selectedSlotCell_.showSlot(currentSelectPlace_);
  for (auto [slot, cell] : itemList_) {
    cell->showSlot(slot);
    cell->showSelectedIcon(slot == currentSelectPlace_);
  }
  for (auto* gem : baoshiList_) gem->setPlace(currentSelectPlace_);
  set("additionLevelLabel", "Lv.", std::max(0, models::baoshiInfo->getAdditionLevel()));
  showUpgrade();
}

void EquipBaoshiView::showUpgrade() {
  auto next = findNextGemUpgrade(currentSelectPlace_);
  show("compareCon", next.has_value());
  materialCell_.setGoodsTempInfo(next ? next->material : nullptr);
  showPercent("expBar", next ? percentOf(next->ownedMaterialCount, next->materialNeeded) : 100);
  set("txtPb", next ? formatText("%s/%s", next->ownedMaterialCount, next->materialNeeded) : "");
  showCopperPrice("cost_copperLabel", next ? next->copper : 0);
  set("oneKeyUpgradeBtn", texts(next ? "EquipBaoshiView.text8" : Word::atTopLevel));
  greyUnless(at<Button>("oneKeyUpgradeBtn"), next.has_value());
  // Without a next upgrade the bar is full, the price is 0 and the button is grey; the lines below
  // read `next` and must not run.
  if (!next) return;
  set("compareCon/label", allTemplates::baoshiTemplateList->getPropertyName(currentSelectPlace_), "+", next->propertyGain);
  if (!next->material) logOnce("gem material", formatText("宝石需要物品为空：%s", currentSelectPlace_));
}

// Each gem slides in from the position of the one before it.
void EquipBaoshiView::moveItems() {
  // Starting with the last gem closes the ring: with three gems, gem 1 comes from the place of gem
  // 3, and gem 2 from that of gem 1. The list must not be empty here; the constructor fills it.
  auto* previous = baoshiList_.back();
  for (auto* gem : baoshiList_) {
    gem->slideFrom(previous->parent()->position() - gem->parent()->position());
    previous = gem;
  }
}

// One upgrade is split into messages of at most MAX_STEPS steps. If the limit were 100, 250 steps
// would go out as 100, 100 and 50. Material and copper are checked once, for the whole upgrade,
// before the first message.
void EquipBaoshiView::upgrade() {
  constexpr int64_t MAX_STEPS = BaoshiUpgradeRequest::MAX_STEPS;
  auto next = findNextGemUpgrade(currentSelectPlace_);
  if (!next) refuse("EquipBaoshiView.text10");
  else if (!next->material || next->ownedMaterialCount < next->materialNeeded) refuse("EquipBaoshiView.text11");
  else if (checkCopper(next->copper))
    for (int64_t stepsLeft = next->steps; stepsLeft > 0; stepsLeft -= MAX_STEPS)
      FurnaceMessageSender::upgradeBaoshi(static_cast<int>(std::min(stepsLeft, MAX_STEPS)), currentSelectPlace_, next->gemNumber);
}

void EquipBaoshiView::baoshiUpgradeHandler() {
  showSuccessEffect();
  moveItems();
}
