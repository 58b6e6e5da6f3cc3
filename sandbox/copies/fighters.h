#pragma once
// Bots inside a copy, as team-mates or opponents. They attack the nearest enemy player, and monsters.
//
//   world.topic<Fighters>().bring(run.field, *world.folk.near(player.level, 1)[0], {.side = RED, .place = camp});
#include <optional>

#include "sandbox/topic.h"

namespace sandbox {

class Fighters : public Topic {
 public:
  struct Order {
    int side = 0;
    MapPoint place;             // where he begins, waits and rises
    int64_t risesAfter = 8000;  // ms; 0: he stays down
    int64_t waits = 1500;       // ms before his first step
    bool fights = true;         // else he only goes where he is sent
    bool onlyMonsters = false;  // are his enemies
  };
  using Topic::Topic;

  // Any hero. One of the folk comes in person; for a person's hero, or one who fights elsewhere, a double with another id.
  Player& bring(Field& field, const Hero& hero, Order order);
  std::vector<Player*> standingOn(const Field& field);
  void walkTo(Player& player, MapPoint place);
  void setGoal(Player& player, std::optional<MapPoint> goal) { all_.at(player.id).goal = goal; }  // he fights again when he has none
  void dismiss(Player& player);                                                                   // not from within a blow
  void dismissAll(const Field& field);                                                            // done for a run when it ends

 private:
  struct One {
    Order order;
    Walk walk;
    int64_t actsAt = 0;
    std::optional<MapPoint> goal = {};
  };
  void step() override;
  void died(Player& player, Fighter& by) override;
  void act(Player& player, One& one);
  void rise(Player& player, One& one);
  Fighter* nearestEnemy(Player& player);

  std::map<int64_t, One> all_;  // by player
  int64_t lastDouble_ = 0;
};

}  // namespace sandbox
