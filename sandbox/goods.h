#pragma once
// Prices and rewards are lists of goods, as the tables have them. Money and experience are goods too:
//
//   world.pay(player, {copper(500), {STONE, 3}});
#include <string>
#include <vector>

#include "data/model/goods/rewards.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/shop_type.h"
#include "data/static/hero/property_info.h"

struct GoodsTemplateInfo;

namespace sandbox {

struct Hero;
struct Item;

using Goods = std::vector<GoodsEntry>;

// Currencies without a template id. A server feature may define its own points with any other id below 0.
enum : int { ANY_GOLD = -1, VIP_SCORE = -2 };

// Items that several server features give.
constexpr int STRENGTH_STONE_ID = 101001, AWAKENING_STONE_ID = 712001;

inline GoodsEntry gold(int count) { return {CategoryType::goldItem, count}; }
inline GoodsEntry boundGold(int count) { return {CategoryType::bindGoldItem, count}; }
inline GoodsEntry anyGold(int count) { return {ANY_GOLD, count}; }  // a price in either kind of gold; bound gold is taken first
inline GoodsEntry copper(int count) { return {CategoryType::copperItem, count}; }
inline GoodsEntry honour(int count) { return {CategoryType::honourItem, count}; }
inline GoodsEntry prestige(int count) { return {CategoryType::featItem, count}; }
inline GoodsEntry contribution(int count) { return {CategoryType::leagueDevote, count}; }
inline GoodsEntry experience(int count) { return {CategoryType::expItem, count}; }
inline GoodsEntry copperFound(int level) { return copper(10 + 5 * level); }  // for a kill or for gathering
GoodsEntry money(PayType::Type payType, int count);                          // the currency of a PayType

inline bool isMoney(int id) { return id < 0 || (id >= CategoryType::copperItem && id <= CategoryType::bindGoldItem); }
Goods times(Goods goods, int factor);  // multiplies each count, within the range of int
void append(Goods& goods, const Goods& more);
Goods goodsOf(const Rewards& rewards);
Goods goodsFor(const Hero& hero, const std::vector<CareerReward>& rewards);  // those for the hero's career

const GoodsTemplateInfo* rowOf(const Item& item);              // nullptr if the tables no longer have it
bool canWear(const Hero& hero, const GoodsTemplateInfo& row);  // whether the hero has the profession and the level for it

struct Parcel {
  std::string title, text;
  Goods goods;
  bool isMergeable = false;  // true = added to an unclaimed mail with the same text, if there is one
  void fields(auto& io) { io(title, text, goods); }
};

}  // namespace sandbox
