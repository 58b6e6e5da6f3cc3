#pragma once
// The items that heroes carry and wear, and the drops on the ground.
#include "protocol/items.h"
#include "sandbox/kept.h"

namespace sandbox {

GoodsRecord describe(const Item& item, int place);

class Bag : public Topic {
 public:
  static constexpr int FIRST = GlobalData::EQUIPMENT_CAPCITY;  // position where the bag begins; worn items have lower ones
  static constexpr int BOXES = 1001, BOXES_END = 1011;         // positions of treasure boxes, which have their own space beside the bag
  explicit Bag(World& theWorld);
  int put(Player& player, const GoodsEntry& gift);         // returns how many did not fit; unlike World::give, does not mail them
  bool holds(const Hero& hero, const Goods& goods) const;  // whether the bag has room for all of them
  void tell(Player& player, const std::vector<int>& places, bool gained = false);  // tells the client of changed items at these positions
  bool take(Player& player, int templateId, int count);                            // returns false and takes nothing if the bag holds fewer
  // Uses items that are not in the bag, because they were bought for immediate use. Returns false if refused.
  bool useUnheld(Player& player, const GoodsTemplateInfo& goods, int count);
  void drinkInNeed(Player& player);  // uses a potion if the player's health is low; call it after a monster's hit
  int count(const Hero& hero, int templateId) const;
  void leave(Field& field, const Monster& monster, const Player& winner);  // drops the monster's loot
  void takeAlong(Field& instance, Player& player);                         // gives a player who leaves the dungeon their reserved drops

 private:
  void loggedIn(Player& player) override;
  void stepField(Field& field) override;  // after a while, anybody may pick up a drop; later it disappears
  Use use(Player& player, const GoodsTemplateInfo& goods, int count) override;
  void pickUp(Player& player, int dropId);
  Item* stackAt(Player& player, int place, int count);
  // Uses items from this position. `byItself` is true when drinkInNeed() uses a potion, and false when the player asks for it.
  void useAt(Player& player, int place, int count, bool byItself = false);
  static bool fits(const Player& player, const Item& item, int place);
  void move(Player& player, const GoodsMoveRequest& request);
  void wear(Player& player, int place);
  void sell(Player& player, const GoodsSellRequest& request);
  void arrange(Player& player);
  int lastDrop_ = 0;
  PerVisit<int64_t> drinksAgainAt_, tapsPotionAt_;  // time in ms when the player can drink again: automatically, and by a tap
};

}  // namespace sandbox
