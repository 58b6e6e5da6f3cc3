// The activity periods in the tables, computed as the hero's client computes them.
#pragma once
#include "data/static/activities/activity_period.h"
#include "sandbox/world.h"

namespace sandbox {

// The dates that a client hears at its login. They hold until its next one.
class ServerDates : public Topic {
 public:
  using Topic::Topic;
  void beginSession(const Hero& hero) { loggedInAt_[hero.id] = world.seconds(); }
  // With the hero. The trial server opens anew after each week, so that the pages of its first days come round again.
  int opening(const Hero& hero) const;
  // Only the trial server was merged, and always the day before; 0 on the other.
  int merger(const Hero& hero) const;

 private:
  int loggedInAt(const Hero& hero) const;

  std::map<int64_t, int> loggedInAt_;
};

inline ServerTime timeFor(World& world, const Hero& hero) {
  return {world.seconds(), World::midnightOf(world.topic<ServerDates>().opening(hero))};
}

}  // namespace sandbox
