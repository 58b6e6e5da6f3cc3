#include "ui/kit/shared/offer_views.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/events/hud.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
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
#include "protocol/looks.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/shared/title_item_view.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/rules/item_offers.h"

namespace {
constexpr int BRIGHTEST_QUALITY = 6;
}

OfferView::OfferView(std::string_view layout, std::string_view closeButton) : PopUp(layout, closeButton) {
  bus().addEventListener(GlobalEventType::scene_showMainMenuBtn, &OfferView::place, this);
  place(globalData.isShowMainmenuBtn);
}

void OfferView::place(bool aboveTheMenu) {
  // FROM_BELOW keeps the lower edge free, where messages appear while a window is open.
  constexpr float FROM_THE_RIGHT = 250, FROM_BELOW = 32, MENU_HEIGHT = 66;
  position(app().windowSize().w - FROM_THE_RIGHT - size().w, FROM_BELOW + (aboveTheMenu ? MENU_HEIGHT : 0));
}

void OfferView::countDown(std::string_view button, std::function<void()> ended) {
  constexpr int SECONDS = 5;
  auto showLeft = [this, name = std::string(button)](int left) { set(name, texts("common.btnlabel23"), left); };
  showLeft(SECONDS);
  count_.restWithout(at<Button>(button));
  count_.start(SECONDS, showLeft, std::move(ended));
}

// Name of the worn piece of equipment that this item would replace; empty if there is none.
static std::string nameOfReplaced(const GoodsInfo& goods) {
  auto& row = *goods.getTemplate();
  if (CategoryType::IsFiveEquip(row.categoryId)) {
    auto worn = models::fiveEquipList->getWornInPlaceOf(row);
    return worn ? stageText(worn->stage) + row.name : "";
  }
  auto worn = models::goodsInfoList->getGoodsByPlace(CategoryType::getEquipPlace(row.categoryId));
  return worn ? worn->getFullName() : "";
}

// Whether the worn piece has been forged further. On some servers, this is lost when the piece is replaced.
static bool replacesFurtherForged(const GoodsInfo& goods) {
  auto worn = models::goodsInfoList->getGoodsByPlace(CategoryType::getEquipPlace(goods.getCategoryId()));
  return worn && (worn->stage > goods.stage || worn->strengthLevel > goods.strengthLevel);
}

GuideUseItemView::GuideUseItemView(const Ref<GoodsInfo>& goods) : OfferView("guideUseItemView", "close_btn"), info_(goods) {
  bool toWear = isToWear(*goods);
  showGoodsName(at<Label>("name_label"), *goods->getTemplate(), palette::ivory);
  cell_ = &showReward(*this, "item_panel", {goods->getTemplateId(), goods->count});
  cell_->setGoodsInfo(goods);
  cell_->setQualityEffect(BRIGHTEST_QUALITY);

  show("close_btn", !toWear || replacesFurtherForged(*goods));
  onClose("close_btn", [this] {
    decline(*info_);
    dispose();
  });
  onTap("use_btn", [this] { accept(); });
  if (toWear) {
    auto replaced = nameOfReplaced(*goods);
    set("name_label", goods->getFullName());
    set("equip_label", replaced.empty() ? texts("GuideUseItemView.text2") : texts("GuideUseItemView.text3", replaced));
    countDown("use_btn", [this] {
      if (!replacesFurtherForged(*info_)) return accept();  // the worn piece may have been forged since the offer
      passOver(*info_);                                     // otherwise the item would be offered again at every pick-up
      dispose();
    });
  } else {
    showCount();
    set("use_btn", texts("common.btnlabel8"));
  }
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &GuideUseItemView::follow, this);
}

void GuideUseItemView::showCount() { set("equip_label", texts("GuideUseItemView.text1"), info_->count); }

// Closes when the item has left the bag, but not immediately: a server may remove an item in one message and add it again in the next.
void GuideUseItemView::follow() {
  constexpr int SECONDS_TO_COME_BACK = 3;
  auto held = GoodsInfoTester::findInBag(info_);
  if (enabled() && !held) gone_.start(SECONDS_TO_COME_BACK, {}, [this] { dispose(); });
  if (held) gone_.stop();
  enabled(held != nullptr);
  if (!held || isToWear(*held) || held->count == info_->count) return;
  info_ = held;
  cell_->setCount(held->count);
  showCount();
}

bool GuideUseItemView::isToWear(const GoodsInfo& goods) {
  return CategoryType::IsEquip(goods.getCategoryId()) || CategoryType::IsFiveEquip(goods.getCategoryId());
}

// Checks the item again, because the bag, the worn equipment or the player's level may have changed since the offer.
void GuideUseItemView::accept() {
  Ref<Node> held(this);
  dispose();
  auto goods = GoodsInfoTester::findInBag(info_);
  if (!goods) return;
  auto& row = *goods->getTemplate();
  if (CategoryType::IsEquip(row.categoryId)) {
    if (gainOfWearing(*goods) > 0) GoodsInfoTester::wear(*goods);
  } else if (auto refusal = GoodsInfoTester::refusalToUse(*goods); !refusal.empty()) notice().tip(refusal);
  else if (row.canUse && row.canBatch) CommonMessageAdder::goodsBatchUse(goods->position, std::min(info_->count, goods->count));
  else if (row.canUse) CommonMessageAdder::goodsUse(goods->position);
}

GuideTitleItemView::GuideTitleItemView(const TitleTemplateInfo& title) : OfferView("guideTitleItemView") {
  set("titleLabel", texts("GuideTitleItemView.text2"));
  put<TitleItemView>("titlePlace").setTitleId(title.id);
  countDown("useBtn", [this] { dispose(); });
  onTap("useBtn", [this, &title] {
    bool isMaster = selfInfo().titleInfo.getCurrentTitleId() >= TitleTemplateInfo::GAME_MASTER;  // game masters cannot change their title
    if (!isMaster) CommonMessageAdder::sendTitleChange(title.type, title.id);
    dispose();
  });
}
