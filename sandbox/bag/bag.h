#pragma once
// What heroes carry and wear, and what lies on the ground.
#include "protocol/items.h"
#include "sandbox/kept.h"

namespace sandbox {

GoodsRecord describe(const Item& item, int place);

class Bag : public Topic {
 public:
  static constexpr int FIRST = GlobalData::EQUIPMENT_CAPCITY;  // place
  static constexpr int BOXES = 1001, BOXES_END = 1011;         // where treasure boxes wait, beside the bag
  explicit Bag(World& theWorld);
  int put(Player& player, const GoodsEntry& gift);                                 // returns how many did not fit; see World::give
  bool holds(const Hero& hero, const Goods& goods) const;                          // there is room for all of it
  void tell(Player& player, const std::vector<int>& places, bool gained = false);  // after the items there were changed
  bool take(Player& player, int templateId, int count);                            // false: it has less, and keeps it
  bool useUnheld(Player& player, const GoodsTemplateInfo& goods, int count);       // what was bought to be used; false: refused
  void drinkInNeed(Player& player);                                                // after a blow
  int count(const Hero& hero, int templateId) const;
  void leave(Field& field, const Monster& monster, const Player& winner);  // what a monster had on it
  void takeAlong(Field& instance, Player& player);                         // what lies there for him, before the place is gone

 private:
  void loggedIn(Player& player) override;
  void stepField(Field& field) override;  // old drops are for everybody, then gone
  Use use(Player& player, const GoodsTemplateInfo& goods, int count) override;
  void pickUp(Player& player, int dropId);
  Item* stackAt(Player& player, int place, int count);
  void useAt(Player& player, int place, int count, bool byItself = false);  // the last for what the server takes for him
  static bool fits(const Player& player, const Item& item, int place);
  void move(Player& player, const GoodsMoveRequest& request);
  void wear(Player& player, int place);
  void sell(Player& player, const GoodsSellRequest& request);
  void arrange(Player& player);
  int lastDrop_ = 0;
  PerVisit<int64_t> drinksAgainAt_, tapsPotionAt_;  // ms: by himself, when he is badly wounded; by his hand
};

}  // namespace sandbox
