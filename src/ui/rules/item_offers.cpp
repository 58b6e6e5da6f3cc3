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
#include "core/split.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/title_template.h"
#include "engine/base/text.h"
#include "engine/services/services.h"
#include "ui/kit/shared/offer_views.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/rules/goods_info_tester.h"

namespace {

constexpr int OFFERED_CATEGORIES[] = {CategoryType::REDINSTANT, 220, 221, CategoryType::CLUB_DAN, 264};

WeakRef<GuideUseItemView> itemOffer;

// Shows an offer behind the tabbed window.
void add(PopUp& offer) { layers().panelContainer->add(offer, -1); }

void offerBest(const std::function<bool(const GoodsInfo&)>& comesInto) {
  Ref<GoodsInfo> best;
  double most = 0;
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList())
    if (double gain = comesInto(*goods) ? gainOfWearing(*goods) : 0; gain > most) best = goods, most = gain;
  showUseItemPanel(best);
}

// Ids of new equipment for the hero, and of equipment that a new level has made wearable, until the player puts it on or declines it.
// checkNewEquip() offers no other equipment for the hero, because the player may have taken it off on purpose. Companions' equipment cannot
// be taken off, so all of it is offered. The ids are saved, in case the player closes the game before deciding.
Model<std::set<int64_t>> newPieces{Lasts::allRoles};

std::string keyOfNewPieces() { return filled("newPieces_%s", selfInfo().userId); }

void keepNewPieces() {
  std::string ids;
  for (int64_t id : *newPieces) ids += std::to_string(id) + ",";
  if (storage().text(keyOfNewPieces()) == ids) return;
  storage().text(keyOfNewPieces(), ids);
  storage().flush();
}

Model<std::set<int64_t>> passedOver{Lasts::allRoles};  // items to be skipped until all other usable ones have been offered

// The equipment that the hero owned before the connection was lost. No message announces what the hero gains while disconnected, so the
// client finds new equipment by comparing the bag with this list.
struct Held {
  std::pair<int64_t, std::string> by;
  std::set<int64_t> pieces;
  bool seen = false;  // the bag has been compared since the hero entered the world
};
Model<Held> held{Lasts::allRoles};

void findWhatCameUnseen() {
  if (models::goodsInfoList->getGoodsList().empty()) return;  // the contents of the bag have not arrived yet
  Held now{.by = {selfInfo().userId, selfInfo().nick}, .seen = true};
  bool returns = !held->seen && held->by == now.by;
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList()) {
    if (!CategoryType::IsEquip(goods->getCategoryId())) continue;
    now.pieces.insert(goods->goodsId);
    if (returns && !held->pieces.contains(goods->goodsId)) newPieces->insert(goods->goodsId);
  }
  *held = std::move(now);
  keepNewPieces();
}

struct Offers : Owner {
  Offers() {
    auto& goods = *models::goodsInfoList;
    goods.addEventListener(GlobalEventType::playerInfo_goodsGain, &Offers::gained, this);
    goods.addEventListener(GlobalEventType::playerInfo_equipmentUpdate, &Offers::wornChanged, this);
    selfInfo().addEventListener(GlobalEventType::playerInfo_level, &Offers::levelUp, this);
    selfInfo().addEventListener(GlobalEventType::league_idOrJobUpdate, &Offers::guildChanged, this);
    bus().addEventListener(GlobalEventType::playerInfo_selfInfo, &Offers::entered, this);
    bus().addEventListener(GlobalEventType::scene_showTitleItemPanel, &Offers::showTitleItemPanel, this);
  }
  void entered() {
    level_ = selfInfo().level;
    held->seen = false;
    auto ids = splitStringToInt(storage().text(keyOfNewPieces()), ",");
    *newPieces = {ids.begin(), ids.end()};
  }
  void gained(const Ref<GoodsInfo>& goods) {
    if (CategoryType::IsEquip(goods->getCategoryId())) {
      std::erase_if(*newPieces, [](int64_t id) { return !models::goodsInfoList->getItemByGoodsId(id); });
      newPieces->insert(goods->goodsId);
      keepNewPieces();
    }
    GoodsInfoTester::checkAItemIsCanUse(goods);
  }
  void guildChanged() {  // also called after every change of the hero's appearance, and at login before the bag arrives
    bool isNew = std::exchange(guildId_, selfInfo().uniteId) != selfInfo().uniteId;
    // Some items can be used only in a guild.
    if (isNew && !models::goodsInfoList->getGoodsList().empty()) GoodsInfoTester::checkCanUseItem();
  }
  void levelUp() {
    int before = std::exchange(level_, selfInfo().level);
    for (auto& [position, goods] : models::goodsInfoList->getGoodsList()) {
      auto* row = goods->getTemplate();
      bool opens = row && row->needLevel > before && row->needLevel <= level_;
      if (opens && CategoryType::IsEquip(row->categoryId)) newPieces->insert(goods->goodsId);
    }
    keepNewPieces();
    GoodsInfoTester::checkNewEquip();
  }
  // Forgets new equipment for slots that the player has emptied, and new equipment that is no better than what the hero wears now. So
  // equipment that the player takes off, or replaces by something weaker, is not offered again.
  void wornChanged(const std::vector<int>& places) {
    for (auto& [position, goods] : models::goodsInfoList->getGoodsList()) {
      int place = CategoryType::getEquipPlace(goods->getCategoryId());
      if (std::ranges::count(places, place) == 0) continue;
      if (!models::goodsInfoList->getGoodsByPlace(place) || gainOfWearing(*goods) <= 0) newPieces->erase(goods->goodsId);
    }
    keepNewPieces();
  }
  void showTitleItemPanel(int titleId) {
    if (auto* title = allTemplates::titleTemplateList->getTemplate(titleId)) add(*make<GuideTitleItemView>(*title));
  }
  int level_ = 0;
  int64_t guildId_ = 0;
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

void showUseItemPanel(const Ref<GoodsInfo>& goods) {
  if (!goods || !goods->getTemplate()) return;
  if (itemOffer) {
    bool stands = itemOffer->enabled();  // the player still has the offered item
    if (stands && (GuideUseItemView::isToWear(itemOffer->offered()) || !GuideUseItemView::isToWear(*goods))) return;
    itemOffer->dispose();
  }
  auto offer = make<GuideUseItemView>(goods);
  itemOffer = offer;
  add(*offer);
}

void passOver(const GoodsInfo& goods) { passedOver->insert(goods.goodsId); }

void decline(const GoodsInfo& goods) {
  passOver(goods);
  newPieces->erase(goods.goodsId);
  keepNewPieces();
}

void installOffers(Game& game) { game.keep<Offers>(); }

void GoodsInfoTester::checkBetterEquip() {
  offerBest([](auto&) { return true; });
}

void GoodsInfoTester::checkNewEquip() {
  findWhatCameUnseen();
  offerBest([](auto& goods) {
    bool isNew = CategoryType::IsFiveEquip(goods.getCategoryId()) || newPieces->contains(goods.goodsId);
    return isNew && !passedOver->contains(goods.goodsId);
  });
}

// Skips potions, because they are kept for fights and would be offered again after every change of the bag.
void GoodsInfoTester::checkCanUseItem() {
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList())
    if (std::ranges::count(CategoryType::HP_DRUG_IDS, goods->getTemplateId()) == 0 && !passedOver->contains(goods->goodsId) &&
        checkAItemIsCanUse(goods))
      return;
  passedOver->clear();
  globalData.isCheckCanUseItem = false;
}

bool GoodsInfoTester::checkAItemIsCanUse(const Ref<GoodsInfo>& goods) {
  auto* row = goods ? goods->getTemplate() : nullptr;
  if (!row || std::ranges::count(OFFERED_CATEGORIES, row->categoryId) == 0) return false;
  if (!refusalToUse(*goods).empty()) return false;
  showUseItemPanel(goods);
  return true;
}
