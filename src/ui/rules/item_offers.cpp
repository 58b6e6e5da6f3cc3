#include "ui/rules/item_offers.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/events/icons.h"
#include "core/events/player.h"
#include "core/game.h"
#include "core/global_data.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/title_template.h"
#include "engine/app/app.h"
#include "ui/kit/shared/offer_views.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/rules/goods_info_tester.h"

namespace {

constexpr int OFFERED_CATEGORIES[] = {CategoryType::REDINSTANT, 220, 221, CategoryType::CLUB_DAN, 264};

WeakRef<GuideUseItemView> itemOffer;

// Left of the skills, and below the tabbed window.
void placeOffer(PopUp& offer, float bottom) {
  constexpr float FROM_THE_RIGHT = 250;
  offer.position(app().windowSize().w - FROM_THE_RIGHT - offer.size().w, bottom);
  layers().panelContainer->add(offer, -1);
}

struct Offers : Owner {
  Offers() {
    models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsGain, &Offers::gained, this);
    bus().addEventListener(GlobalEventType::scene_showUseItemPanel, &Offers::foundBetter, this);
    bus().addEventListener(GlobalEventType::scene_showTitleItemPanel, &Offers::showTitleItemPanel, this);
  }
  void gained(const Ref<GoodsInfo>& goods) { GoodsInfoTester::checkAItemIsCanUse(goods); }
  void foundBetter(const Ref<GoodsInfo>& goods) { showUseItemPanel(goods); }
  void showTitleItemPanel(int titleId) {
    if (auto* title = allTemplates::titleTemplateList->getTemplate(titleId)) placeOffer(*make<GuideTitleItemView>(*title), 340);
  }
};

}  // namespace

bool isBetterThanWorn(const GoodsInfo& goods) {
  auto* row = goods.getTemplate();
  if (!row || !CategoryType::IsEquip(row->categoryId)) return false;
  if (row->needCareer != 0 && row->needCareer != CareerType::getCareer(selfInfo().career)) return false;
  auto worn = models::goodsInfoList->getGoodsByPlace(CategoryType::getEquipPlace(row->categoryId));
  return !worn || std::pair(worn->stage, worn->strengthLevel) < std::pair(goods.stage, goods.strengthLevel);
}

void showUseItemPanel(const Ref<GoodsInfo>& goods) {
  if (itemOffer || !goods || !goods->getTemplate()) return;
  if (CategoryType::IsEquip(goods->getCategoryId()) && GoodsInfoTester::isAskingToReplace()) return;  // or questions would pile up
  auto offer = make<GuideUseItemView>(goods);
  itemOffer = offer;
  placeOffer(*offer, 120);
}

void installOffers(Game& game) { game.keep<Offers>(); }

void GoodsInfoTester::checkBetterEquip() {
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList())
    if (isBetterThanWorn(*goods)) return showUseItemPanel(goods);
}

// Potions are kept for when they are needed: they would be offered again after every change of the bag.
void GoodsInfoTester::checkCanUseItem() {
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList())
    if (std::ranges::count(CategoryType::HP_DRUG_IDS, goods->getTemplateId()) == 0 && checkAItemIsCanUse(goods)) return;
  globalData.isCheckCanUseItem = false;
}

bool GoodsInfoTester::checkAItemIsCanUse(const Ref<GoodsInfo>& goods) {
  auto* row = goods ? goods->getTemplate() : nullptr;
  if (!row || std::ranges::count(OFFERED_CATEGORIES, row->categoryId) == 0) return false;
  if (!refusalToUse(*goods).empty()) return false;
  showUseItemPanel(goods);
  return true;
}
