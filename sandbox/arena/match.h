#pragma once
// Base class for dungeons in which players who searched for a match at the same time fight each other. Bots fill the empty places.

#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/copies/searches.h"
#include "sandbox/event_hours.h"

namespace sandbox {

class Match : public CopyKind {
 protected:
  using CopyKind::CopyKind;

  static constexpr int STAY_SECONDS = 6;  // after the result

  Searches searches{world};
  // Lets in as many players as there are places. Returns nullptr if the dungeon cannot be opened.
  Run* openRunFor(const std::vector<Player*>& players, int copyId, size_t maxPlayers);
  DungeonBots& dungeonBots() { return world.feature<DungeonBots>(); }
  std::vector<Player*> playersIn(Run& run);  // bots and human players, also those who are still loading the map
  void endMatch(Run& run);                   // bots leave immediately, human players after STAY_SECONDS

  // All heroes from this level on, highest score first.
  std::vector<const Hero*> rankHeroes(int minLevel, const std::function<int(const Hero&)>& scoreOf);
  static int rankOf(const std::vector<const Hero*>& ranking, int64_t heroId);  // counted from 1; 0 if the hero is not listed
  int currentWeek() const { return (world.today() + 3) / 7; }                  // a week begins on Monday

 private:
  bool admit(Player& player, const CopyMissionTemplateInfo&) override {
    world.refuse(player, "请通过匹配进入");
    return false;
  }
};

// Shows the icons of the events that are no TimedCopy: free duels, the contest, the battle of three, and the applications for the guild
// war.
class EventIcons : public Feature {
 public:
  using Feature::Feature;
  // By icon: who may join the event. Other players do not see its icon. Without an entry here, only the level counts.
  std::map<int, std::function<bool(const Player&)>> mayJoin;

 private:
  // Makes onSecond() send all icons again. If the server's computer slept from one day's event into the next day's, the server has
  // missed the end of the first event, but the client has removed its icon.
  void onNewDay(Player& player) override { shownIcons_[player].clear(); }
  void onSecond() override;
  void updateIcon(Player& player, int iconId);

  PerVisit<std::set<int>> shownIcons_;
};

}  // namespace sandbox
