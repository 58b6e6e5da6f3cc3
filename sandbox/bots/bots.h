#pragma once
// The bots: simulated players who walk, chat and hunt, so that the world is not empty. They are the same at every start, so server features
// may store their ids: as friends, guild members, ranking entries, opponents.
#include "sandbox/feature.h"

namespace sandbox {

struct ChatLine;

class Bots : public Feature {
 public:
  using Feature::Feature;
  const std::vector<Hero>& roster();  // lowest level first
  Hero* find(int64_t id);
  std::vector<const Hero*> nearLevel(int level, size_t count);  // those whose levels are closest to `level`
  // A random choice of bots that are about as strong as the hero, preferably of bots that are in no dungeon.
  std::vector<const Hero*> rivalsOf(const Hero& hero, size_t count);
  bool isFree(int64_t id);                                                         // in no dungeon, so that it can be brought into one
  void sortBySimilarStrength(std::vector<const Hero*>& heroes, const Hero& hero);  // most similar strength first
  // A random bot whose public chat messages others read. The clients of human players below its levels do not send theirs.
  const Hero& randomSpeaker(std::optional<int> voice = {});  // see ChatLine
  void removeFromMap(int64_t id);                            // does nothing if the bot is in a dungeon
  // Adds bots to a map. Call it when a human player comes, so that the map is not empty.
  void fillMap(Zone& zone);
  int botsPerMap = 3;

 private:
  void step() override;
  void onMonsterHit(Monster& monster, Player& attacker, int damage) override;
  struct Bot {
    Walk walk;
    int64_t actsAtMs = 0;
    int huntedMonsterId = 0;  // 0 = none
  };
  void addToMap(const Hero& hero, Zone& zone);
  void act(Player& player, Bot& bot);
  void revive(Player& player);
  void talk();
  bool continueHunt(Player& player, Bot& bot);  // false if the bot hunts no monster, or cannot reach it
  void findMonster(Player& player, Bot& bot);
  bool walkTo(Player& player, Bot& bot, MapPoint place);  // false if the way is blocked
  const ChatLine& nextChatLine();
  std::vector<Hero> roster_;
  std::vector<const ChatLine*> chatLines_;  // the most recently used line is the last one
  int64_t talksAtMs_ = 0;
  std::map<int64_t, Bot> botsOnMaps_;  // by id; without those in dungeons
};

}  // namespace sandbox
