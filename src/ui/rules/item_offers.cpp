#include "ui/rules/item_offers.h"

#include <algorithm>
#include <limits>

#include "core/events/goods.h"
#include "core/events/player.h"
#include "core/game.h"
#include "core/global_data.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/title_template.h"
#include "ui/kit/shared/offer_views.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/rules/goods_info_tester.h"

namespace {

constexpr int OFFERED_CATEGORIES[] = {CategoryType::REDINSTANT, 220, 221, CategoryType::CLUB_DAN, 264};

WeakRef<GuideUseItemView> itemOffer;

// Below the tabbed window.
void add(PopUp& offer) { layers().panelContainer->add(offer, -1); }

// Of the piece alone: the gems belong to the place.
double fightOf(const GoodsInfo& equipment) {
  auto piece = equipment.getClone();
  piece->position = GoodsInfoList::BAG;
  piece->resetScore();
  return piece->score;
}

struct Offers : Owner {
  Offers() {
    models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsGain, &Offers::gained, this);
    bus().addEventListener(GlobalEventType::scene_showTitleItemPanel, &Offers::showTitleItemPanel, this);
  }
  void gained(const Ref<GoodsInfo>& goods) { GoodsInfoTester::checkAItemIsCanUse(goods); }
  void showTitleItemPanel(int titleId) {
    if (auto* title = allTemplates::titleTemplateList->getTemplate(titleId)) add(*make<GuideTitleItemView>(*title));
  }
};

}  // namespace

double gainOfWearing(const GoodsInfo& goods) {
  constexpr double EMPTY_PLACE = std::numeric_limits<double>::infinity();
  auto* row = goods.getTemplate();
  if (!row || !GoodsInfoTester::refusalToUse(goods).empty()) return 0;
  if (CategoryType::IsFiveEquip(row->categoryId)) {
    auto worn = models::fiveEquipList->getWornInPlaceOf(*row);
    if (!worn) return EMPTY_PLACE;
    auto fight = [&](int stage) { return fiveEquipFight(row->property[1], stage, worn->getTemplate()->place); };
    return fight(goods.stage) - fight(worn->stage);
  }
  int place = CategoryType::getEquipPlace(row->categoryId);
  if (place < 0) return 0;
  auto worn = models::goodsInfoList->getGoodsByPlace(place);
  return worn ? fightOf(goods) - fightOf(*worn) : EMPTY_PLACE;
}

void showUseItemPanel(const Ref<GoodsInfo>& goods) {
  if (!goods || !goods->getTemplate()) return;
  if (itemOffer) {
    bool stands = itemOffer->enabled();  // its item is there
    if (stands && (GuideUseItemView::isToWear(itemOffer->offered()) || !GuideUseItemView::isToWear(*goods))) return;
    itemOffer->dispose();
  }
  auto offer = make<GuideUseItemView>(goods);
  itemOffer = offer;
  add(*offer);
}

void installOffers(Game& game) { game.keep<Offers>(); }

void GoodsInfoTester::checkBetterEquip() {
  Ref<GoodsInfo> best;
  double most = 0;
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList())
    if (double gain = gainOfWearing(*goods); gain > most) best = goods, most = gain;
  showUseItemPanel(best);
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
