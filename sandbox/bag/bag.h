#pragma once
// The items that heroes carry and wear, and the drops on the ground.
#include "data/model/goods/goods_info_list.h"
#include "protocol/items.h"
#include "sandbox/saved_data.h"

namespace sandbox {

GoodsRecord describe(const Item& item, int slot);

class Bag : public Feature {
 public:
  static constexpr int FIRST_BAG_SLOT = GlobalData::EQUIPMENT_CAPCITY;  // where the bag begins; worn items have lower slots
  // Treasure boxes have their own space beside the bag:
  static constexpr int FIRST_BOX_SLOT = GoodsInfoList::BOX, BOX_SLOTS_END = GoodsInfoList::BOX_END;
  explicit Bag(World& theWorld);
  int addAndReturnRest(Player& player, GoodsEntry gift);  // unlike World::give, does not mail what does not fit
  bool hasRoomFor(const Hero& hero, const Goods& goods) const;
  void sendSlots(Player& player, const std::vector<int>& slots, bool areGained = false);
  bool remove(Player& player, int templateId, int count);  // returns false and removes nothing if the bag holds fewer
  // Uses items that are not in the bag, because they were bought for immediate use. Returns false if refused.
  bool useImmediately(Player& player, const GoodsTemplateInfo& goods, int count);
  void drinkPotionIfWeak(Player& player);  // call it after a monster's hit
  int count(const Hero& hero, int templateId) const;
  void dropLoot(Zone& zone, const Monster& monster, const Player& winner);
  void collectDrops(Zone& instance, Player& player);  // gives a player who leaves the dungeon their reserved drops

 private:
  void onLogin(Player& player) override;
  void stepMap(Zone& zone) override;  // after a while, anybody may pick up a drop; later it disappears
  UseResult useItem(Player& player, const GoodsTemplateInfo& goods, int count) override;
  Item makeItem(const Hero& hero, const GoodsTemplateInfo& goods, const GoodsEntry& gift);
  std::vector<int> placeItems(Hero& hero, const GoodsTemplateInfo& goods, GoodsEntry& gift);
  void addDrop(Zone& zone, const Monster& monster, const Player& winner, const GoodsEntry& goods, TargetDropitemAdd& message);
  bool isUsefulLoot(const GoodsTemplateInfo& goods, const Monster& monster, const Player& winner) const;
  void pickUp(Player& player, const PlayerGetDropitemRequest& request);
  Item* requireStack(Player& player, int slot, int count);
  void useAt(Player& player, int slot, int count, bool isAutomatic = false);
  bool startPotionCooldown(Player& player, const GoodsTemplateInfo& potion);  // if it is too early, tells the player and returns false
  static bool canBeAt(const Player& player, const Item& item, int slot);
  void move(Player& player, const GoodsMoveRequest& request);
  void wear(Player& player, const GoodsFusionRequest& request);
  void sell(Player& player, const GoodsSellRequest& request);
  void sort(Player& player);
  int lastDropId_ = 0;
  PerVisit<int64_t> nextAutomaticPotionAtMs_, nextPotionAtMs_;
};

}  // namespace sandbox
