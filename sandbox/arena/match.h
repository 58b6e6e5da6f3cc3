#pragma once
// A copy in which those fight each other who have searched it at the same time. The folk take the places that are left.

#include "sandbox/copies/copies.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/copies/searches.h"
#include "sandbox/folk/folk.h"

namespace sandbox {

class Match : public CopyKind {
 protected:
  using CopyKind::CopyKind;

  static constexpr int STAY = 6;  // s, after one's result

  Searches searches{world};
  Run* openFor(const std::vector<Player*>& people, int copyId, size_t places);  // the first of them join it; none: refused
  Fighters& fighters() { return world.topic<Fighters>(); }
  std::vector<Player*> everybody(Run& run);  // people, also who still reads the map, and the folk
  void finish(Run& run);                     // from second() or timeUp(): the folk go at once, people soon

  // Everybody from this level on, the highest score first.
  std::vector<const Hero*> standings(int fromLevel, const std::function<int(const Hero&)>& scoreOf);
  static int placeOf(const std::vector<const Hero*>& standings, int64_t heroId);  // from 1; 0: he is not in them
  int week() const { return (world.today() + 3) / 7; }                            // the next begins on Monday

 private:
  bool admit(Player& player, const CopyMissionTemplateInfo&) override { return world.refuse(player, "请通过匹配进入"), false; }
};

// The hours of the day in which an event has its icon.
struct EventHours {
  int icon, from, to;  // s
  bool hold(const World& world) const { return world.seconds() >= world.midnight() + from && world.seconds() < world.midnight() + to; }
};
inline constexpr EventHours FREE_DUELS{18, 20 * World::HOUR, 41 * World::HOUR / 2};
inline constexpr EventHours CONTEST_HOURS{22, 41 * World::HOUR / 2, 43 * World::HOUR / 2};
inline constexpr EventHours CHAOS_HOURS{25, 14 * World::HOUR, 22 * World::HOUR};
inline constexpr EventHours APPLICATION_HOURS{23, 8 * World::HOUR, 20 * World::HOUR};  // for the guild war, which begins then

class EventIcons : public Topic {
 public:
  using Topic::Topic;
  std::map<int, std::function<bool(const Player&)>> mayJoin;  // by icon, for events that not everybody may join: it calls no others

 private:
  void newDay(Player& player) override { called_[player].clear(); }  // a sleeping client has let yesterday's icons go
  void everySecond() override;
  void call(Player& player, const EventHours& event);

  PerVisit<std::set<int>> called_;  // by icon
};

}  // namespace sandbox
