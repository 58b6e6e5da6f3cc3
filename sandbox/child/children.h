#pragma once
// Each hero's child, a companion that fights beside the hero: its activation, growth, costumes and attacks. Its skills and equipment are in
// child_training.cpp.
#include "data/static/child/child_rules.h"
#include "sandbox/saved_data.h"

struct AttackRequest;
struct ChildRecord;

namespace sandbox {

class Children : public Feature {
 public:
  struct State {
    ChildInfoRecord child;
    std::vector<ChildPiece> pieces;  // equipment that the child's level has unlocked
    void fields(auto& io) { io(child, pieces); }
  };
  explicit Children(World& theWorld);
  State& stateOf(Player& player) { return states_[player.id]; }
  void refresh(Player& player);
  bool payWithItemsOrGold(Player& player, GoodsEntry need, Goods more = {});  // with gold for missing items
  void randomizeSuit(ChildPiece& piece);

 private:
  void onLogin(Player& player) override;
  void fillAppearance(const Player& player, Appearance& appearance) override;
  void onDeed(Player& player, const Deed& deed) override;
  void addAttributes(const Hero& hero, Attributes& sum) override { sum.addCombat(states_.read(hero.id).child.fightNum); }

  void sendState(Player& player);
  ChildProperties propertiesOf(const Hero& hero);
  bool checkName(Player& player, const std::string& name);
  void activate(Player& player, const ChildName& request);
  void rename(Player& player, const ChildName& request);
  void levelUp(Player& player);
  void teach(Player& player);
  void raiseLook(Player& player, const ChildLookStep& step);
  void wear(Player& player, const ChildLookRequest& request);
  void attack(Player& player, const AttackRequest& request);
  ChildRecord describe(int64_t heroId);

  PerHero<State> states_{world, "children"};
};

}  // namespace sandbox
