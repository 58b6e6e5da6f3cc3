#pragma once
// Each hero's child, a companion that fights beside the hero: its activation, growth, costumes and attacks. Its skills and equipment are in
// child_training.cpp.
#include "data/static/child/child_rules.h"
#include "sandbox/kept.h"

struct AttackRequest;
struct ChildRecord;

namespace sandbox {

class Children : public Topic {
 public:
  struct Kept {
    ChildInfoRecord child;
    std::vector<ChildPiece> pieces;  // equipment that the child's level has unlocked
    void fields(auto& io) { io(child, pieces); }
  };
  explicit Children(World& theWorld);
  Kept& of(Player& player) { return kept_[player.id]; }
  void changed(Player& player);
  bool payOrBuy(Player& player, GoodsEntry need, Goods more = {});  // pays with items, and with gold for those that are missing
  void drawSuit(ChildPiece& piece);

 private:
  void loggedIn(Player& player) override;
  void appear(const Player& player, Appearance& seen) override;
  void did(Player& player, const Deed& deed) override;
  void addPowers(const Hero& hero, Attributes& sum) override { sum.addCombat(kept_.read(hero.id).child.fightNum); }

  void tell(Player& player);
  ChildValues valuesOf(const Hero& hero);
  bool isName(Player& player, const std::string& name);
  void activate(Player& player, const ChildName& request);
  void rename(Player& player, const ChildName& request);
  void levelUp(Player& player);
  void teach(Player& player);
  void raiseLook(Player& player, const ChildLookStep& step);
  void wear(Player& player, const ChildLookRequest& request);
  void attack(Player& player, const AttackRequest& request);
  ChildRecord onMap(int64_t heroId);

  PerHero<Kept> kept_{world, "children"};
};

}  // namespace sandbox
