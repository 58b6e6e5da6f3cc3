#pragma once
// The bots: simulated players who walk, chat and hunt, so that the world is not empty. They are the same at every start, so server features
// may store their ids: as friends, guild members, ranking entries, opponents.
#include "sandbox/topic.h"

namespace sandbox {

class Bots : public Topic {
 public:
  using Topic::Topic;
  const std::vector<Hero>& roster();  // lowest level first
  Hero* find(int64_t id);
  std::vector<const Hero*> near(int level, size_t count);  // the `count` bots whose levels are closest to `level`
  // A random choice of bots that are about as strong as the hero, preferably of bots that are in no dungeon.
  std::vector<const Hero*> rivalsOf(const Hero& hero, size_t count);
  bool isFree(int64_t id);  // whether the bot is in no dungeon, so that it can be brought into one
  void sortByLikeness(std::vector<const Hero*>& heroes, const Hero& hero);  // most similar strength first
  void callAway(int64_t id);  // removes the bot if it strolls on a map; does nothing if it is in a dungeon
  // Adds bots to a map. Call it when a human player comes, so that the map is not empty.
  void fill(Field& field);
  int perMap = 3;

 private:
  void step() override;
  void struck(Monster& monster, Player& by, int damage) override;
  void bring(const Hero& hero, Field& field);
  struct One {
    Walk walk;
    int64_t actsAt = 0, talksAt = 0;
    int prey = 0;
  };
  void act(Player& player, One& one);
  bool strollTo(Player& player, One& one, MapPoint place);  // false if the way is blocked
  const char* nextWords();
  std::vector<Hero> roster_;
  std::vector<const char*> words_;  // chat lines that no bot has said yet; filled again when none is left
  std::map<int64_t, One> all_;      // the bots that stroll on maps, by id
};

}  // namespace sandbox
