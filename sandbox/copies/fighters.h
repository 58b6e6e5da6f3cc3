#pragma once
// Bots inside a dungeon, as team-mates or opponents. They attack whichever enemy is nearest, player or monster.
//
//   world.topic<Fighters>().bring(run.field, *world.bots.near(player.level, 1)[0], {.side = RED, .place = camp});
#include <optional>

#include "sandbox/topic.h"

namespace sandbox {

class Fighters : public Topic {
 public:
  struct Order {
    int side = 0;
    MapPoint place;             // where the bot begins, waits and revives
    int64_t risesAfter = 8000;  // ms until the bot revives, 0 = never
    int64_t waits = 1500;       // ms before the bot's first action
    bool fights = true;         // false: the bot only goes where it is sent
    bool onlyMonsters = false;  // does not attack players
  };
  using Topic::Topic;

  // Adds a hero as a bot. A free bot comes itself; for a human player's hero or a busy bot, a double with another id comes.
  Player& bring(Field& field, const Hero& hero, Order order);
  std::vector<Player*> standingOn(const Field& field);
  void walkTo(Player& player, MapPoint place);
  void setGoal(Player& player, std::optional<MapPoint> goal) { all_.at(player.id).goal = goal; }  // with nullopt, the bot fights again
  void dismiss(Player& player);         // must not be called while an attack is being handled
  void dismissAll(const Field& field);  // called whenever a dungeon closes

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

  std::map<int64_t, One> all_;  // by player id
  int64_t lastDouble_ = 0;
};

}  // namespace sandbox
