#include "ui/rules/item_offers.h"

#include <set>

#include "core/events/goods.h"
#include "core/events/guild.h"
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
#include "engine/base/find.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/rules/offer_views.h"

namespace {

constexpr CategoryType::Category OFFERED_CATEGORIES[] = {CategoryType::REDINSTANT, CategoryType::Category{220}, CategoryType::Category{221},
                                                         CategoryType::CLUB_DAN, CategoryType::Category{264}};
constexpr double EMPTY_SLOT_GAIN = 1e12;  // more than any combat power, so that empty slots come first

WeakRef<GuideUseItemView> itemOffer;
Model<std::set<int64_t>> declinedIds{Lifetime::allRoles};  // items that the player has declined or taken off

// An offer gives way to one of higher priority: first to fill an empty slot, then to use an item, then to replace a worn piece.
double priority(const GoodsInfo& goods) { return GuideUseItemView::isToWear(goods) ? wearingGain(goods) : EMPTY_SLOT_GAIN / 2; }

struct Offers : Owner {
  Offers() {
    models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsGain, &Offers::onGoodsGained, this);
    selfInfo().addEventListener(GlobalEventType::league_idOrJobUpdate, &Offers::onGuildChanged, this);
    bus().addEventListener(GlobalEventType::scene_showTitleItemPanel, &Offers::showTitleItemPanel, this);
  }
  void onGoodsGained(const Ref<GoodsInfo>& goods) { GoodsInfoTester::checkAItemIsCanUse(goods); }
  void onGuildChanged() {  // also called after every change of the hero's appearance
    if (guildId_ == selfInfo().uniteId) return;
    guildId_ = selfInfo().uniteId;
    for (auto& pill : models::goodsInfoList->getGoodsByCategoryId(CategoryType::CLUB_DAN)) GoodsInfoTester::checkAItemIsCanUse(pill);
  }
  void showTitleItemPanel(int titleId) {
    if (auto* title = allTemplates::titleTemplateList->getTemplate(titleId))
      layers().offerContainer->add(*make<GuideTitleItemView>(*title));
  }
  int64_t guildId_ = 0;
};

}  // namespace

double fightOf(const GoodsInfo& equipment) { return equipment.fight(selfInfo().level, false); }

double wearingGain(const GoodsInfo& goods) {
  auto* row = goods.getTemplate();
  if (!row || !GoodsInfoTester::refusalToUse(goods).empty()) return 0;
  if (CategoryType::IsFiveEquip(row->categoryId)) {
    auto worn = models::fiveEquipList->findReplacedPiece(*row);
    if (!worn) return EMPTY_SLOT_GAIN;
    auto fight = [&](int stage) { return fiveEquipFight(row->companionOfPiece(), stage, worn->getTemplate()->place); };
    return fight(goods.stage) - fight(worn->stage);
  }
  int equipmentSlot = CategoryType::getEquipPlace(row->categoryId);
  if (equipmentSlot < 0) return 0;
  auto worn = models::goodsInfoList->getGoodsByPlace(equipmentSlot);
  return worn ? fightOf(goods) - fightOf(*worn) : EMPTY_SLOT_GAIN + fightOf(goods);
}

void showUseItemPanel(const Ref<GoodsInfo>& goods) {
  if (!goods || !goods->getTemplate()) return;
  if (itemOffer) {
    bool isStillOwned = itemOffer->enabled();
    if (isStillOwned && priority(*goods) <= priority(itemOffer->offered())) return;
    itemOffer->dispose();
  }
  auto offer = make<GuideUseItemView>(goods);
  itemOffer = offer;
  layers().offerContainer->add(*offer);
}

void decline(const GoodsInfo& goods) { declinedIds->insert(goods.goodsId); }
void offerAgain(const GoodsInfo& goods) { declinedIds->erase(goods.goodsId); }

void installOffers(Game& game) { game.install<Offers>(); }

void GoodsInfoTester::checkBetterEquip() {
  Ref<GoodsInfo> best;
  double maxGain = 0;
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList()) {
    double gain = declinedIds->contains(goods->goodsId) ? 0 : wearingGain(*goods);
    if (gain <= maxGain) continue;
    best = goods;
    maxGain = gain;
  }
  showUseItemPanel(best);
}

// Skips potions, because they are kept for fights and would be offered again after every change of the bag.
void GoodsInfoTester::checkCanUseItem() {
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList()) {
    bool isPotion = contains(CategoryType::HP_DRUG_IDS, goods->getTemplateId());
    if (isPotion || declinedIds->contains(goods->goodsId)) continue;
    if (checkAItemIsCanUse(goods)) return;
  }
  globalData.isCheckCanUseItem = false;
}

// Leaves out what would fill an empty slot: the player may have taken it off on purpose, and its offer puts it on without being asked.
void GoodsInfoTester::offerItemsAgain() {
  globalData.isCheckCanUseItem = true;
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList()) {
    bool fillsEmptySlot = GuideUseItemView::isToWear(*goods) && wearingGain(*goods) >= EMPTY_SLOT_GAIN;
    if (!fillsEmptySlot) offerAgain(*goods);
  }
}

bool GoodsInfoTester::checkAItemIsCanUse(const Ref<GoodsInfo>& goods) {
  auto* row = goods ? goods->getTemplate() : nullptr;
  if (!row || !contains(OFFERED_CATEGORIES, row->categoryId)) return false;
  if (!refusalToUse(*goods).empty()) return false;
  showUseItemPanel(goods);
  return true;
}
