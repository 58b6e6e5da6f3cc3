#pragma once
// Bots inside a dungeon, as team-mates or opponents. They attack whichever enemy is nearest, player or monster.
//
//   world.feature<DungeonBots>().addBot(run.zone, *world.bots.nearLevel(player.level, 1)[0], {.side = RED, .place = camp});
#include <optional>

#include "sandbox/feature.h"

namespace sandbox {

class DungeonBots : public Feature {
 public:
  struct Orders {
    int side = 0;
    MapPoint place;                 // where the bot begins, waits and revives
    int64_t revivalDelayMs = 8000;  // 0 = never
    int64_t startDelayMs = 1500;
    bool isFighting = true;  // false: the bot only goes where it is sent
    bool attacksOnlyMonsters = false;
  };
  using Feature::Feature;

  // Adds a hero as a bot. A free bot comes itself; for a human player's hero or a busy bot, a double with another id comes.
  Player& addBot(Zone& zone, const Hero& hero, Orders orders);
  std::vector<Player*> botsOn(const Zone& zone);
  void walkTo(Player& player, MapPoint place);
  void setGoal(Player& player, std::optional<MapPoint> goal) { bots_.at(player.id).goal = goal; }  // with nullopt, the bot fights again
  void dismiss(Player& player);
  void dismissAll(const Zone& zone);  // called whenever a dungeon closes

 private:
  struct Bot {
    Orders orders;
    Walk walk;
    int64_t actsAtMs = 0;
    std::optional<MapPoint> goal = {};
  };
  void step() override;
  void onPlayerDied(Player& player, Fighter& killer) override;
  void act(Player& player, Bot& bot);
  void revive(Player& player, const Bot& bot);
  Fighter* findNearestEnemy(Player& player);
  static MapPoint findAttackPlace(const Player& player, const Fighter& enemy, double enemyDistance);

  std::map<int64_t, Bot> bots_;  // by player id
  int64_t lastDoubleNumber_ = 0;
};

}  // namespace sandbox
