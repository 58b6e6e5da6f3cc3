#include "sandbox/bag/purse.h"

#include <climits>

#include "data/static/goods/goods_template.h"
#include "data/static/welfare/vip_template.h"
#include "protocol/hero.h"
#include "protocol/player.h"
#include "sandbox/bag/bag.h"
#include "sandbox/hero/growth.h"
#include "sandbox/within_range.h"
#include "sandbox/world.h"

namespace sandbox {

namespace {

int& balanceOf(Hero& hero, int id) {
  switch (id) {
    case CategoryType::goldItem: return hero.gold;
    case CategoryType::bindGoldItem:
    case ANY_GOLD: return hero.boundGold;
    case CategoryType::copperItem: return hero.copper;
  }
  return hero.points[id];
}

int pointsOf(const Hero& hero, int id) {
  auto found = hero.points.find(id);
  return found == hero.points.end() ? 0 : found->second;
}

std::string wordOfLack(int id) {
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(id)) return goods->name + "不足";
  return id < 0 ? "积分不足" : "材料不足";
}

}  // namespace

int Hero::vipLevel() const { return allTemplates::vipTemplateList->getLevel(charged); }

MoneyRecord Purse::describe(const Hero& hero) {
  return {hero.gold,
          hero.boundGold,
          hero.copper,
          hero.charged,
          hero.spent,
          pointsOf(hero, CategoryType::honourItem),
          pointsOf(hero, CategoryType::featItem)};
}

int64_t Purse::owns(const Hero& hero, int id) const {
  switch (id) {
    case CategoryType::goldItem: return hero.gold;
    case CategoryType::bindGoldItem: return hero.boundGold;
    case ANY_GOLD: return int64_t{hero.gold} + hero.boundGold;
    case CategoryType::copperItem: return hero.copper;
  }
  return isMoney(id) ? pointsOf(hero, id) : world.bag.count(hero, id);
}

void Purse::change(Player& player, int id, int64_t amount) {
  int& balance = balanceOf(player.hero, id);
  int before = balance;
  addWithinRange(balance, amount);
  if (id == CategoryType::goldItem && amount < 0) addWithinRange(player.hero.spent, -amount);
  if (id == CategoryType::honourItem) player.send(MessageType::UPDATE_PLAYER_HONOUR, PlayerValueRecord{balance});
  else player.send(MessageType::UPDATE_SELF_MONEY, describe(player.hero));
  world.raise(&Topic::moneyChanged, player, id == ANY_GOLD ? CategoryType::bindGoldItem : id, balance - before);
}

bool Purse::pay(Player& player, const Goods& price) {
  std::map<int, int64_t> due;
  for (auto& entry : price) {
    if (entry.count < 0) return world.complain(player, "offers a price below nothing"), false;
    due[entry.goodsTemplateId] += entry.count;
  }
  if (auto either = due.extract(ANY_GOLD)) {
    int64_t bound = std::clamp<int64_t>(player.hero.boundGold - due[CategoryType::bindGoldItem], 0, either.mapped());
    due[CategoryType::bindGoldItem] += bound;
    due[CategoryType::goldItem] += either.mapped() - bound;
  }
  std::erase_if(due, [](auto& entry) { return entry.second == 0; });
  for (auto [id, count] : due)
    if (owns(player.hero, id) < count) return world.refuse(player, wordOfLack(id)), false;
  for (auto [id, count] : due) {
    if (isMoney(id)) change(player, id, -count);
    else world.bag.take(player, id, static_cast<int>(count));
  }
  return true;
}

bool Purse::handOver(Player& player, int gold) {
  if (player.hero.gold < gold) return world.refuse(player, wordOfLack(CategoryType::goldItem)), false;
  player.hero.gold -= gold;
  player.send(MessageType::UPDATE_SELF_MONEY, describe(player.hero));
  return true;
}

Goods Purse::putAway(Player& player, const Goods& goods) {
  Goods left;
  for (auto entry : goods) {
    int id = entry.goodsTemplateId;
    if (entry.count <= 0) continue;
    if (id == CategoryType::expItem) world.growth.gain(player, entry.count);
    else if (isMoney(id)) change(player, id, entry.count);
    else if (!allTemplates::goodsTemplateList->getTemplate(id)) world.complaints.add("there is no item " + std::to_string(id) + " to give");
    else if ((entry.count = world.bag.put(player, entry)) > 0) left.push_back(entry);
  }
  return left;
}

void Purse::give(Player& player, const Goods& goods) {
  auto left = putAway(player, goods);
  if (left.empty()) return;
  auto chests = std::ranges::stable_partition(left, [](auto& entry) {
    return allTemplates::goodsTemplateList->getTemplate(entry.goodsTemplateId)->categoryId != CategoryType::BOX_TYPES;
  });
  if (chests.begin() != left.begin()) {
    world.tip(player, "背包已满，放不下的物品已通过邮件寄出");
    mail(player.id, {"背包已满", "背包里放不下这些物品，请清理背包后领取。", {left.begin(), chests.begin()}, true});
  }
  if (chests.empty()) return;
  world.tip(player, "宝箱栏已满，放不下的宝箱已通过邮件寄出");
  mail(player.id, {"宝箱栏已满", "宝箱栏里放不下这些宝箱，请先开启宝箱，再来领取。", {chests.begin(), chests.end()}, true});
}

bool Purse::post(int64_t heroId, const Parcel& parcel) {
  return std::ranges::any_of(world.topics(), [&](auto& topic) { return topic->deliver(heroId, parcel); });
}

void Purse::mail(int64_t heroId, const Parcel& parcel) {
  auto* hero = world.hero(heroId);
  if (hero && heroId < FIRST_BOT && !post(heroId, parcel)) hero->owed.push_back(parcel);
}

// Delivers parcels that did not fit into the mail, as soon as there is room in the mail or in the bag.
void Purse::everySecond() {
  for (auto* player : world.people())
    for (auto& parcel : std::exchange(player->hero.owed, {})) {
      if (post(player->id, parcel)) continue;
      parcel.goods = putAway(*player, parcel.goods);
      if (!parcel.goods.empty()) player->hero.owed.push_back(parcel);
    }
}

void Purse::recharge(Player& player, int amount) {
  addWithinRange(player.hero.charged, amount);
  change(player, CategoryType::goldItem, amount);
  world.refresh(player);
  world.did(player, {Deed::recharged, amount});
}

}  // namespace sandbox
