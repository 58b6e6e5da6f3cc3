#pragma once
// What heroes carry and wear, and what lies on the ground.
#include "protocol/items.h"
#include "sandbox/figures.h"

namespace sandbox {

class World;

class Bag {
 public:
  static constexpr int FIRST = GlobalData::EQUIPMENT_CAPCITY, SIZE = 60;  // places
  explicit Bag(World& world);
  void show(Player& player);
  bool give(Player& player, int templateId, int count, bool bound = false);  // money goes to the purse; false: the bag is full
  bool take(Player& player, int templateId, int count);                      // false: it has less, and keeps it
  int count(const Hero& hero, int templateId) const;
  void leave(Field& field, const Monster& monster, const Player& winner);  // what a monster had on it
  void step(Field& field);                                                 // old drops are for everybody, then gone

 private:
  void pickUp(Player& player, int dropId);
  void use(Player& player, int place, int count);
  void move(Player& player, const GoodsMoveRequest& request);
  void wear(Player& player, int place);
  void sell(Player& player, const GoodsSellRequest& request);
  void arrange(Player& player);
  void tell(Player& player, const std::vector<int>& places, bool gained = false);
  World& world_;
  int lastDrop_ = 0;
};

}  // namespace sandbox
