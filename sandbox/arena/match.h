#pragma once
// Base class for dungeons in which players who searched for a match at the same time fight each other. Bots fill the empty places.

#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/copies/searches.h"

namespace sandbox {

class Match : public CopyKind {
 protected:
  using CopyKind::CopyKind;

  static constexpr int STAY = 6;  // seconds that players stay after their result

  Searches searches{world};
  // Opens a dungeon and lets in as many of `people` as there are places. Returns nullptr if the dungeon cannot be opened.
  Run* openFor(const std::vector<Player*>& people, int copyId, size_t places);
  Fighters& fighters() { return world.topic<Fighters>(); }
  std::vector<Player*> everybody(Run& run);  // bots and human players, also those who are still loading the map
  // Ends the match: bots leave immediately, human players after STAY. Call it only from second() or timeUp(): in fell(), for example, the
  // removed bots would still be in use.
  void finish(Run& run);

  // All heroes from this level on, highest score first.
  std::vector<const Hero*> standings(int fromLevel, const std::function<int(const Hero&)>& scoreOf);
  static int placeOf(const std::vector<const Hero*>& standings, int64_t heroId);  // rank, counted from 1; 0 if the hero is not listed
  int week() const { return (world.today() + 3) / 7; }                            // number of the week; a week begins on Monday

 private:
  bool admit(Player& player, const CopyMissionTemplateInfo&) override { return world.refuse(player, "请通过匹配进入"), false; }
};

// The time of day in which an event shows its icon.
struct EventHours {
  int icon, from, to;  // `from` and `to` in seconds since midnight
  bool hold(const World& world) const { return world.seconds() >= world.midnight() + from && world.seconds() < world.midnight() + to; }
};
inline constexpr EventHours FREE_DUELS{18, 20 * World::HOUR, 41 * World::HOUR / 2};
inline constexpr EventHours CONTEST_HOURS{22, 41 * World::HOUR / 2, 43 * World::HOUR / 2};
inline constexpr EventHours CHAOS_HOURS{25, 14 * World::HOUR, 22 * World::HOUR};
inline constexpr EventHours APPLICATION_HOURS{23, 8 * World::HOUR, 20 * World::HOUR};  // to apply for the guild war, which begins at `to`

class EventIcons : public Topic {
 public:
  using Topic::Topic;
  // By icon: who may join the event. Other players do not see its icon. Without an entry here, only the level counts.
  std::map<int, std::function<bool(const Player&)>> mayJoin;

 private:
  // Makes everySecond() send all icons again. If the server's computer slept from one day's event into the next day's, the server has
  // missed the end of the first event, but the client has removed its icon.
  void newDay(Player& player) override { called_[player].clear(); }
  void everySecond() override;
  void call(Player& player, const EventHours& event);

  PerVisit<std::set<int>> called_;  // icons that the client shows
};

}  // namespace sandbox
