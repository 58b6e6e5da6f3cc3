#pragma once
// The dungeons that are being played, and each hero's progress. What is special about a dungeon is in its CopyKind.
#include <list>

#include "protocol/copies.h"
#include "sandbox/copies/copy_kind.h"
#include "sandbox/kept.h"

namespace sandbox {

class Copies : public Topic {
 public:
  struct Progress {                  // all by dungeon id
    std::map<int, int> entries;      // attempts used today
    std::map<int, int> best, today;  // 1 + id of the furthest mission won, ever and today; 0 if none was won
    void fields(auto& io) { io(entries, best, today); }
  };

  explicit Copies(World& theWorld);
  void add(int copyId, CopyKind& kind) { kinds_[copyId] = &kind; }

  // Attempts of the day, and progress
  Progress& progress(const Player& player) { return progress_[player.id]; }
  int entriesLeft(const Hero& hero, const CopyTemplateInfo& copy);
  void showProgress(Player& player);
  void pass(Player& player, const CopyMissionTemplateInfo& mission, bool ofToday = true);  // records a victory, also for today if `ofToday`
  // The rewards in the mission's table row. Call it before pass(), because some are given only once.
  Goods rewardOf(const Player& player, const CopyMissionTemplateInfo& mission);

  // Calls rewardOf() and pass() without a fight, and adds the rewards to `reward`.
  void passUnfought(Player& player, const CopyMissionTemplateInfo& mission, Goods& reward);
  // A random prize from the dungeon's wheel of fortune; empty if the dungeon has no wheel.
  Goods spinWheel(int copyId) const;
  int bestMission(const Hero& hero, int copyId);

  // Entering. enter() is for requests of players. Dungeons with their own matchmaking call open() and join() instead.
  Run* enter(Player& player, int copyId, int position = 1);                      // nullptr if refused
  Run* open(int copyId, int position = 1);                                       // nullptr if the tables have no such mission or map
  void join(Run& run, Player& player);                                           // uses one of the day's attempts, without any checks
  void bringAlong(Run& run, Player& leader, const std::vector<int64_t>& mates);  // human players join if they may; bots always do
  void leave(Player& player);
  Run* runOf(const Fighter& anybody);  // the dungeon that the fighter is in, or nullptr
  bool awaits(int64_t heroId) const;   // whether the hero was disconnected in a dungeon and can still return to it
  bool awaitsAnybody() const;
  std::vector<Player*> members(const Run& run);

  // Inside a dungeon
  void fight(Run& run, std::vector<Wave> waves);      // replaces the previous waves
  Monster* spawn(Run& run, Foe foe, MapPoint place);  // an extra monster that does not respawn; nullptr if the tables have no such monster
  void setClock(Run& run, int seconds);
  void gain(Run& run, Player& player, const Goods& goods);  // gives the goods, and lists them in the dungeon's panel and result
  void end(Run& run, Run::State how);                       // players who do not leave by themselves are sent out after a while
  void endFor(Run& run, Player& player);                    // ends the dungeon for one player, while the others may go on

  template <class Record>
  void tell(const Run& run, int type, const Record& record) {
    for (auto* player : members(run)) player->send(type, record);
  }

 private:
  void loggedIn(Player& player) override { showProgress(player); }
  void loggedOut(Player& player) override;
  void newDay(Player& player) override;
  void enteredMap(Player& player) override;
  void struck(Monster& monster, Player& by, int damage) override;
  void killed(Monster& monster, Player& by) override;
  void died(Player& player, Fighter& by) override;
  void everySecond() override;
  void closing() override;

  void answerPages();
  void answerPanels();
  CopyKind& kindOf(int copyId);
  std::string obstacle(Player& player, const CopyTemplateInfo& copy, const CopyMissionTemplateInfo& mission);
  void sweep(Player& player, const CopyRequest& request);
  void bringIn(Run& run, Player& player);
  void takeOut(Run& run, Player& player);
  void comeBack(Player& player);
  void giveUp(Run& run);
  void forsake(Run& run, int64_t heroId);    // called when the disconnected hero cannot return any more
  bool mailAward(Run& run, int64_t heroId);  // false if the hero has earned no award
  void nextWave(Run& run);
  void reward(Run& run, Player& player);
  void offerWheel(Run& run, Player& player);
  void claimWheel(Player& player);
  CopyTimeInfo clockOf(const Run& run) const;
  CopyMjInfo wavesOf(Run& run, const Player& player) const;
  CopyDropInfo dropsOf(Run& run, const Player& player) const;

  CopyKind plain_{world, {}, {}};  // for dungeons in the tables that have no CopyKind of their own
  std::map<int, CopyKind*> kinds_;
  std::list<Run> runs_;
  std::map<int64_t, Run*> inside_;  // by hero id
  // By hero id: tells at the next login which dungeon was lost by going offline, and if the award was paid out or the attempt given back.
  std::map<int64_t, std::string> missed_;
  PerHero<Progress> progress_{world, "copies"};
};

const CopyMissionTemplateInfo* missionAt(int copyId, int position);  // `position` is counted from 1; nullptr if there is no such mission
std::vector<GoodsCount> countsOf(const Goods& goods);

}  // namespace sandbox
