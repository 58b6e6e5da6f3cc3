/*
 * Holds the rules for a hero's money and points, and for paying and receiving goods. pay checks
 * the whole price before it takes anything, from balances or from the bag. give sends experience
 * to growth, money to the balances and items to the bag, and mails the rest; parcels that no
 * feature accepts wait in pendingParcels, where onSecond tries them again. Balances change through
 * changeBalance, which informs the client and the features; takeGoldForTransfer is the exception.
 */
#include "sandbox/bag/purse.h"

#include <climits>

#include "data/static/goods/goods_template.h"
#include "data/static/welfare/vip_template.h"
#include "protocol/hero.h"
#include "protocol/player.h"
#include "sandbox/bag/bag.h"
#include "sandbox/character/growth.h"
#include "sandbox/within_range.h"
#include "sandbox/world.h"

namespace sandbox {

namespace {

// Returns a reference, so the caller can change the balance in place. ANY_GOLD leads to bound
// gold, so a gift of it is credited there. Other ids are kept as points.
int& balanceOf(Hero& hero, int id) {
  switch (id) {
    case CategoryType::goldItem: return hero.gold;
    case CategoryType::bindGoldItem:
    case ANY_GOLD: return hero.boundGold;
    case CategoryType::copperItem: return hero.copper;
  }
  return hero.points[id];
}

std::string lackText(int id) {
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(id)) return goods->name + "不足";
  return id < 0 ? "积分不足" : "材料不足";
}

}  // namespace

// Depends on the gold bought, so gold received in other ways does not raise it.
int Hero::vipLevel() const { return allTemplates::vipTemplateList->getLevel(boughtGold); }

MoneyRecord Purse::describe(const Hero& hero) {
  return {.gold = hero.gold,
          .bindGold = hero.boundGold,
          .copper = hero.copper,
          .chargeValue = hero.boughtGold,
          .payValue = hero.spentGold,
          .honour = valueAt(hero.points, CategoryType::honourItem),
          .prestige = valueAt(hero.points, CategoryType::featItem)};
}

int64_t Purse::countOwned(const Hero& hero, int id) const {
  switch (id) {
    case CategoryType::goldItem: return hero.gold;
    case CategoryType::bindGoldItem: return hero.boundGold;
    // Widened first, because two large balances together could exceed an int.
    case ANY_GOLD: return int64_t{hero.gold} + hero.boundGold;
    case CategoryType::copperItem: return hero.copper;
  }
  return isMoney(id) ? valueAt(hero.points, id) : world.bag.count(hero, id);
}

void Purse::changeBalance(Player& player, int id, int64_t amount) {
  int& balance = balanceOf(player.hero, id);
  int previousBalance = balance;
  addWithinRange(balance, amount);
  if (id == CategoryType::goldItem && amount < 0) addWithinRange(player.hero.spentGold, -amount);
  if (id == CategoryType::honourItem) player.send(MessageType::UPDATE_PLAYER_HONOUR, {balance});
  else player.send(MessageType::UPDATE_SELF_MONEY, describe(player.hero));
  // Reports the difference that really took effect, which the range limit can make smaller than
  // the amount asked for.
  world.callHook(&Feature::onMoneyChanged, player, id == ANY_GOLD ? CategoryType::bindGoldItem : id, balance - previousBalance);
}

bool Purse::pay(Player& player, const Goods& price) {
  std::map<int, int64_t> costs;  // by id
  for (auto& entry : price) {
    // changeBalance would turn a negative cost into a gain, so one such entry refuses the whole
    // price.
    if (entry.count < 0) {
      world.reportInvalidRequest(player, "offers a price below nothing");
      return false;
    }
    // Summed by id, so that 60 and 60 copper are compared as 120 with a balance of 100, instead of
    // passing one by one.
    costs[entry.goodsTemplateId] += entry.count;
  }
  if (auto anyGoldCost = costs.extract(ANY_GOLD)) {
    // Uses bound gold first, but sets aside what the price asks for in bound gold itself. With 100
    // bound gold and a price of 30 bound and 150 of any kind, 70 of the 150 are paid bound and 80
    // in gold.
    int64_t boundGoldPart = std::clamp<int64_t>(player.hero.boundGold - costs[CategoryType::bindGoldItem], 0, anyGoldCost.mapped());
    costs[CategoryType::bindGoldItem] += boundGoldPart;
    costs[CategoryType::goldItem] += anyGoldCost.mapped() - boundGoldPart;
  }
  // The lookups above may have created entries of 0, which would send pointless balance messages.
  std::erase_if(costs, [](auto& entry) { return entry.second == 0; });
  for (auto [id, count] : costs) {
    if (countOwned(player.hero, id) >= count) continue;
    world.refuse(player, lackText(id));
    return false;
  }
  for (auto [id, count] : costs) {
    if (isMoney(id)) changeBalance(player, id, -count);
    else world.bag.remove(player, id, static_cast<int>(count));
  }
  return true;
}

// Bypasses changeBalance, so the gold does not count as spent and onMoneyChanged is not called.
bool Purse::takeGoldForTransfer(Player& player, int gold) {
  if (player.hero.gold < gold) {
    world.refuse(player, lackText(CategoryType::goldItem));
    return false;
  }
  player.hero.gold -= gold;
  player.send(MessageType::UPDATE_SELF_MONEY, describe(player.hero));
  return true;
}

// Returns only items that found no room, with their remaining counts. Money and experience are
// credited at once and never come back.
Goods Purse::addToBag(Player& player, const Goods& goods) {
  Goods unplaced;
  for (auto entry : goods) {
    int id = entry.goodsTemplateId;
    if (entry.count <= 0) continue;
    if (id == CategoryType::expItem) world.growth.addExperience(player, entry.count);
    else if (isMoney(id)) changeBalance(player, id, entry.count);
    else if (!allTemplates::goodsTemplateList->getTemplate(id)) world.complaints.add("there is no item " + std::to_string(id) + " to give");
    else {
      entry.count = world.bag.addAndReturnRest(player, entry);
      if (entry.count > 0) unplaced.push_back(entry);
    }
  }
  return unplaced;
}

void Purse::give(Player& player, const Goods& goods) {
  auto unplaced = addToBag(player, goods);
  if (unplaced.empty()) return;
  // The template is certain to exist, because addToBag does not return unknown ids.
  auto isOrdinary = [](auto& entry) {
    return allTemplates::goodsTemplateList->getTemplate(entry.goodsTemplateId)->categoryId != CategoryType::BOX_TYPES;
  };
  // Ordinary items move to the front and the result is the range of chests behind them. They are
  // mailed separately, because each needs room in a different place.
  auto chests = std::ranges::stable_partition(unplaced, isOrdinary);
  if (chests.begin() != unplaced.begin()) {
    world.showTip(player, "背包已满，放不下的物品已通过邮件寄出");
    mail(player.id, {"背包已满", "背包里放不下这些物品，请清理背包后领取。", {unplaced.begin(), chests.begin()}, true});
  }
  if (chests.empty()) return;
  world.showTip(player, "宝箱栏已满，其余已寄到邮箱。请在右上角开启宝箱");
  mail(player.id, {"宝箱栏已满",
                   "宝箱栏里放不下这些宝箱。请先开启几只，再来领取：点右上角的“宝箱”，它也可能收在“更多”里。",
                   {chests.begin(), chests.end()},
                   true});
}

bool Purse::deliver(int64_t heroId, const Parcel& parcel) {
  // Stops at the first feature that accepts the parcel, so it is not delivered twice.
  return std::ranges::any_of(world.features(), [&](auto& feature) { return feature->deliverParcel(heroId, parcel); });
}

void Purse::mail(int64_t heroId, const Parcel& parcel) {
  auto* hero = world.hero(heroId);
  // Parcels for unknown heroes and bots are dropped. For others, an undelivered parcel waits with
  // the hero.
  if (hero && heroId < FIRST_BOT_ID && !deliver(heroId, parcel)) hero->pendingParcels.push_back(parcel);
}

// Delivers parcels that did not fit into the mail, as soon as there is room in the mail or in the bag.
void Purse::onSecond() {
  // The exchange takes the old list away, so parcels that still do not fit go into a new one and
  // not into the list being walked through.
  for (auto* player : world.onlinePlayers())
    for (auto& parcel : std::exchange(player->hero.pendingParcels, {})) {
      if (deliver(player->id, parcel)) continue;
      // The parcel keeps only what is left, so a partly emptied one does not give the same goods
      // again.
      parcel.goods = addToBag(*player, parcel.goods);
      if (!parcel.goods.empty()) player->hero.pendingParcels.push_back(parcel);
    }
}

void Purse::recharge(Player& player, int amount) {
  // Raised before refreshHero, because vipLevel is calculated from it.
  addWithinRange(player.hero.boughtGold, amount);
  changeBalance(player, CategoryType::goldItem, amount);
  world.refreshHero(player);
  world.reportDeed(player, {Deed::recharged, amount});
}

}  // namespace sandbox
