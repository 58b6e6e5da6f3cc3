#include "ui/rules/offer_views.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/events/hud.h"
#include "core/events/player.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/title_template.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "engine/scene/sprite.h"
#include "protocol/items.h"
#include "protocol/outfits.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/people/title_item_view.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/rules/item_offers.h"

namespace {
constexpr int BRIGHTEST_QUALITY = 6;
}

OfferView::OfferView(std::string_view layout, std::string_view closeButton) : PopUp(layout, closeButton) {
  bus().addEventListener(GlobalEventType::scene_showMainMenuBtn, &OfferView::updatePosition, this);
  updatePosition(globalData.isShowMainmenuBtn);
}

void OfferView::updatePosition(bool isAboveMenu) {
  // BOTTOM_MARGIN keeps the lower edge free, where messages appear while a window is open.
  constexpr float RIGHT_MARGIN = 250, BOTTOM_MARGIN = 32, MENU_HEIGHT = 66;
  position(app().windowSize().w - RIGHT_MARGIN - size().w, BOTTOM_MARGIN + (isAboveMenu ? MENU_HEIGHT : 0));
}

void OfferView::countDown(std::string_view button, std::function<void()> ended) {
  constexpr int COUNT_DOWN_SECONDS = 5;
  auto showLeft = [this, name = std::string(button)](int count) { set(name, texts(Word::equip), count); };
  showLeft(COUNT_DOWN_SECONDS);
  count_.pauseWhileCovered(at<Button>(button));
  count_.start(COUNT_DOWN_SECONDS, showLeft, std::move(ended));
}

// Name of the worn piece of equipment that this item would replace. nullopt if its slot is empty, and for items that are not worn.
static std::optional<std::string> replacedPieceName(const GoodsInfo& goods) {
  auto& row = *goods.getTemplate();
  if (CategoryType::IsFiveEquip(row.categoryId)) {
    auto worn = models::fiveEquipList->findReplacedPiece(row);
    return worn ? std::optional(stageText(worn->stage) + row.name) : std::nullopt;
  }
  auto worn = models::goodsInfoList->getGoodsByPlace(CategoryType::getEquipPlace(row.categoryId));
  return worn ? std::optional(worn->getFullName()) : std::nullopt;
}

GuideUseItemView::GuideUseItemView(const Ref<GoodsInfo>& goods)
    : OfferView("guideUseItemView", "close_btn"), info_(goods), replacedPiece_(replacedPieceName(*goods)) {
  bool fillsEmptySlot = isToWear(*goods) && !replacedPiece_;
  showGoodsName(at<Label>("name_label"), *goods->getTemplate(), palette::ivory);
  cell_ = &showReward(*this, "item_panel", {goods->getTemplateId(), goods->count});
  cell_->setGoodsInfo(goods);
  cell_->setQualityEffect(BRIGHTEST_QUALITY);

  show("close_btn", !fillsEmptySlot);
  onClose("close_btn", [this] {
    decline(*info_);
    dispose();
  });
  onTap("use_btn", [this] { accept(); });
  if (isToWear(*goods)) {
    set("name_label", goods->getFullName());
    set("equip_label", replacedPiece_ ? texts("GuideUseItemView.text3", *replacedPiece_) : texts("GuideUseItemView.text2"));
    set("use_btn", texts(Word::equip));
    if (fillsEmptySlot) countDown("use_btn", [this] { accept(); });
  } else {
    showCount();
    set("use_btn", texts("common.btnlabel8"));
  }
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &GuideUseItemView::onBagChanged, this);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_equipmentUpdate, &GuideUseItemView::onWornChanged, this);
}

void GuideUseItemView::showCount() { set("equip_label", texts("GuideUseItemView.text1"), info_->count); }

// The offered item in its current state. nullptr if it has left the bag, or if the hero now wears another piece than the offer says.
Ref<GoodsInfo> GuideUseItemView::findOffered() const {
  auto current = GoodsInfoTester::findInBag(info_);
  bool isSameOffer = current && replacedPieceName(*current) == replacedPiece_;
  return isSameOffer ? current : nullptr;
}

// Closes when the offer has ended, but not immediately: a server may remove an item in one message and add it again in the next.
void GuideUseItemView::onBagChanged() {
  constexpr int CLOSE_DELAY_SECONDS = 3;
  auto current = findOffered();
  if (enabled() && !current) closeDelay_.start(CLOSE_DELAY_SECONDS, {}, [this] { dispose(); });
  if (current) closeDelay_.stop();
  enabled(current != nullptr);
  if (!current || isToWear(*current) || current->count == info_->count) return;
  info_ = current;
  cell_->setCount(current->count);
  showCount();
}

// Offers anew, because the worn piece may have been forged without any change of the bag, with stones that were bought for it.
void GuideUseItemView::onWornChanged() {
  if (!replacedPiece_ || !GoodsInfoTester::findInBag(info_) || findOffered()) return;
  dispose();
  GoodsInfoTester::checkBetterEquip();
}

bool GuideUseItemView::isToWear(const GoodsInfo& goods) {
  return CategoryType::IsEquip(goods.getCategoryId()) || CategoryType::IsFiveEquip(goods.getCategoryId());
}

void GuideUseItemView::accept() {
  dispose();
  auto goods = findOffered();
  if (!goods) return;
  auto& row = *goods->getTemplate();
  if (CategoryType::IsEquip(row.categoryId)) GoodsInfoTester::wear(*goods);
  else if (auto refusal = GoodsInfoTester::refusalToUse(*goods); !refusal.empty()) notice().showTip(refusal);
  else if (row.canUse && row.canBatch) CommonMessageAdder::goodsBatchUse(goods->position, std::min(info_->count, goods->count));
  else if (row.canUse) CommonMessageAdder::goodsUse(goods->position);
}

GuideTitleItemView::GuideTitleItemView(const TitleTemplateInfo& title) : OfferView("guideTitleItemView"), titleId_(title.id) {
  selfInfo().titleInfo.addEventListener(GlobalEventType::playerInfo_changeTitle, &GuideTitleItemView::onTitleChanged, this);
  set("titleLabel", texts("GuideTitleItemView.text2"));
  put<TitleItemView>("titlePlace").setTitleId(title.id);
  countDown("useBtn", [this] { dispose(); });
  onTap("useBtn", [this, &title] {
    bool isMaster = selfInfo().titleInfo.getCurrentTitleId() >= TitleTemplateInfo::GAME_MASTER;  // game masters cannot change their title
    if (!isMaster) CommonMessageAdder::sendTitleChange(title.type, title.id);
    dispose();
  });
}
