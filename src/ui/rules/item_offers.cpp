#include "ui/rules/item_offers.h"

#include <algorithm>
#include <limits>
#include <set>
#include <utility>

#include "core/events/goods.h"
#include "core/events/league.h"
#include "core/events/player.h"
#include "core/game.h"
#include "core/global_data.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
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

// Shows an offer behind the tabbed window.
void add(PopUp& offer) { layers().panelContainer->add(offer, -1); }

// Items that are not offered again: the player has declined or already worn them, or left them in the bag when he emptied their place.
Model<std::set<int64_t>> declined{Lasts::allRoles};

struct Offers : Owner {
  Offers() {
    auto& goods = *models::goodsInfoList;
    goods.addEventListener(GlobalEventType::playerInfo_goodsGain, &Offers::gained, this);
    goods.addEventListener(GlobalEventType::playerInfo_equipmentUpdate, &Offers::wornChanged, this);
    selfInfo().addEventListener(GlobalEventType::league_idOrJobUpdate, &Offers::guildChanged, this);
    bus().addEventListener(GlobalEventType::scene_showTitleItemPanel, &Offers::showTitleItemPanel, this);
  }
  void gained(const Ref<GoodsInfo>& goods) {
    declined->erase(goods->goodsId);
    GoodsInfoTester::checkAItemIsCanUse(goods);
  }
  void guildChanged() {  // some items can be used only in a guild; at login the event comes before the bag
    if (!models::goodsInfoList->getGoodsList().empty()) GoodsInfoTester::checkCanUseItem();
  }
  void wornChanged(const std::vector<int>& places) {
    for (auto& [position, goods] : models::goodsInfoList->getGoodsList()) {
      int place = CategoryType::getEquipPlace(goods->getCategoryId());
      if (place < 0 || std::ranges::count(places, place) == 0 || !GoodsInfoTester::refusalToUse(*goods).empty()) continue;
      if (!models::goodsInfoList->getGoodsByPlace(place) || gainOfWearing(*goods) <= 0) declined->insert(goods->goodsId);
    }
  }
  void showTitleItemPanel(int titleId) {
    if (auto* title = allTemplates::titleTemplateList->getTemplate(titleId)) add(*make<GuideTitleItemView>(*title));
  }
};

}  // namespace

double fightOf(const GoodsInfo& equipment) { return equipment.fight(selfInfo().level, false); }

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

bool isWornAutomatically(const GoodsInfo& goods) {
  int category = goods.getCategoryId();
  auto worn = models::goodsInfoList->getGoodsByPlace(CategoryType::getEquipPlace(category));
  bool loses = worn && (worn->stage > goods.stage || worn->strengthLevel > goods.strengthLevel);
  return CategoryType::IsFiveEquip(category) || (CategoryType::IsEquip(category) && !loses);
}

void showUseItemPanel(const Ref<GoodsInfo>& goods) {
  if (!goods || !goods->getTemplate()) return;
  if (itemOffer) {
    if (isWornAutomatically(itemOffer->offered()) || !isWornAutomatically(*goods)) return;
    itemOffer->dispose();
  }
  auto offer = make<GuideUseItemView>(goods);
  itemOffer = offer;
  add(*offer);
}

void decline(const GoodsInfo& goods) { declined->insert(goods.goodsId); }

void installOffers(Game& game) { game.keep<Offers>(); }

void GoodsInfoTester::checkBetterEquip() {
  Ref<GoodsInfo> best;
  std::pair most{false, 0.0};  // pieces that are worn automatically come first, because the others may wait long for the player
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList()) {
    std::pair value{isWornAutomatically(*goods), declined->contains(goods->goodsId) ? 0 : gainOfWearing(*goods)};
    if (value.second > 0 && value > most) best = goods, most = value;
  }
  showUseItemPanel(best);
}

// Potions are not offered, because they are kept for fights and would be offered again after every change of the bag.
void GoodsInfoTester::checkCanUseItem() {
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList())
    if (std::ranges::count(CategoryType::HP_DRUG_IDS, goods->getTemplateId()) == 0 && !declined->contains(goods->goodsId) &&
        checkAItemIsCanUse(goods))
      return;
  globalData.isCheckCanUseItem = false;
}

bool GoodsInfoTester::checkAItemIsCanUse(const Ref<GoodsInfo>& goods) {
  auto* row = goods ? goods->getTemplate() : nullptr;
  if (!row || std::ranges::count(OFFERED_CATEGORIES, row->categoryId) == 0) return false;
  if (!refusalToUse(*goods).empty()) return false;
  showUseItemPanel(goods);
  return true;
}
