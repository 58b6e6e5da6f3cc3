#pragma once
// The bots ("the folk"): simulated players who walk, chat and hunt, so that the world is not empty. They are the same at every start, so
// topics may store their ids: as friends, guild members, ranking entries, opponents.
#include "sandbox/topic.h"

namespace sandbox {

class Folk : public Topic {
 public:
  using Topic::Topic;
  const std::vector<Hero>& roster();  // the lowest level first
  Hero* find(int64_t id);
  std::vector<const Hero*> near(int level, size_t count);             // those of the most similar level
  std::vector<const Hero*> rivalsOf(const Hero& hero, size_t count);  // of about his strength, free if they can be, and not always the same
  bool isFree(int64_t id);                                            // he fights nowhere
  void sortByLikeness(std::vector<const Hero*>& heroes, const Hero& hero);  // the one of the most similar strength first
  void callAway(int64_t id);                                                // from the map on which he strolls, if he does
  void fill(Field& field);                                                  // when a person comes, so that he finds somebody there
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
  bool strollTo(Player& player, One& one, MapPoint place);  // false: something stands in between
  const char* nextWords();
  std::vector<Hero> roster_;
  std::vector<const char*> words_;  // that are still to be said
  std::map<int64_t, One> all_;      // by player
};

}  // namespace sandbox
