#pragma once
// The running copies (dungeon instances), and each hero's progress in each. What differs between them is in a CopyKind.
#include <list>

#include "protocol/copies.h"
#include "sandbox/copies/copy_kind.h"
#include "sandbox/kept.h"

namespace sandbox {

class Copies : public Topic {
 public:
  struct Progress {                  // by copy
    std::map<int, int> entries;      // today
    std::map<int, int> best, today;  // the mission behind the last that was won, ever and today; 0: none was
    void fields(auto& io) { io(entries, best, today); }
  };

  explicit Copies(World& theWorld);
  void add(int copyId, CopyKind& kind) { kinds_[copyId] = &kind; }

  // Who may, and how far he is
  Progress& progress(const Player& player) { return progress_[player.id]; }
  int entriesLeft(const Hero& hero, const CopyTemplateInfo& copy);
  void showProgress(Player& player);
  void pass(Player& player, const CopyMissionTemplateInfo& mission, bool ofToday = true);  // notes a victory
  Goods rewardOf(const Player& player, const CopyMissionTemplateInfo& mission);            // by its row, before the victory is noted

  void passUnfought(Player& player, const CopyMissionTemplateInfo& mission, Goods& reward);  // both; adds to the reward
  Goods spinWheel(int copyId) const;                                                         // one prize of its row; none: it has no wheel
  int bestMission(const Hero& hero, int copyId);

  // The way in. `enter` is what a request does; a kind that matches people itself opens a run and lets them join.
  Run* enter(Player& player, int copyId, int position = 1);                      // none: refused
  Run* open(int copyId, int position = 1);                                       // none: the tables have no such mission or map
  void join(Run& run, Player& player);                                           // counts an entry, asks nothing
  void bringAlong(Run& run, Player& leader, const std::vector<int64_t>& mates);  // people join if they may, the folk fight along
  void leave(Player& player);
  Run* runOf(const Fighter& anybody);  // none: it is in no copy
  bool awaits(int64_t heroId) const;   // he has lost his line in one, and comes back to it
  bool awaitsAnybody() const;
  std::vector<Player*> members(const Run& run);

  // Inside
  void fight(Run& run, std::vector<Wave> waves);      // in the place of those before
  Monster* spawn(Run& run, Foe foe, MapPoint place);  // beside the waves; it does not come again. None: there is no such row
  void setClock(Run& run, int seconds);
  void gain(Run& run, Player& player, const Goods& goods);  // gives, and notes it for the panel and the result
  void end(Run& run, Run::State how);                       // those who do not leave are sent out after a while
  void endFor(Run& run, Player& player);                    // he has his result already, and the others go on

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
  void forsake(Run& run, int64_t heroId);    // he does not come back to it any more
  bool mailAward(Run& run, int64_t heroId);  // false: it has brought him none
  void nextWave(Run& run);
  void reward(Run& run, Player& player);
  void offerWheel(Run& run, Player& player);
  void claimWheel(Player& player);
  CopyTimeInfo clockOf(const Run& run) const;
  CopyMjInfo wavesOf(Run& run, const Player& player) const;
  CopyDropInfo dropsOf(Run& run, const Player& player) const;

  CopyKind plain_{world, {}, {}};  // of copies that the tables have and no topic knows
  std::map<int, CopyKind*> kinds_;
  std::list<Run> runs_;
  std::map<int64_t, Run*> inside_;         // by hero
  std::map<int64_t, std::string> missed_;  // by hero: the copy that he has lost while he was away, in words
  PerHero<Progress> progress_{world, "copies"};
};

const CopyMissionTemplateInfo* missionAt(int copyId, int position);  // from 1; none allowed
std::vector<GoodsCount> countsOf(const Goods& goods);

}  // namespace sandbox
