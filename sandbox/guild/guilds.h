#pragma once
// All guilds and their members. The other server features in this folder handle the requests of members and officers.
//
//   if (auto* guild = world.topic<Guilds>().of(player.id)) for (auto [heroId, job] : guild->members) ...
//
// Contribution is a currency: world.give(player, {contribution(50)}). So is guildWealth(50), which is credited to the hero's guild.
#include "protocol/league.h"
#include "protocol/rank.h"
#include "sandbox/kept.h"

namespace sandbox {

inline GoodsEntry guildWealth(int count) { return {CategoryType::leagueMoney, count}; }

struct Guild {
  int64_t id = 0;
  std::string name, notice;
  int server = FIRST_SERVER, level = 1, wealth = 0, autoLevel = 0;
  std::map<int64_t, int> members = {};  // hero id to LeagueJob; never empty
  std::set<int64_t> applicants = {};
  int risesAt = 0;    // server time in seconds before which the guild cannot be upgraded again
  int daysAlone = 0;  // days on which human members have played since an officer last played

  int64_t leader() const;
  bool isFull() const;
  void fields(auto& io) { io(id, name, notice, server, level, wealth, autoLevel, members, applicants, risesAt, daysAlone); }
};

class Guilds : public Topic {
 public:
  struct Donations {  // made by one hero today
    int inGold = 0, inCopper = 0;
    void fields(auto& io) { io(inGold, inCopper); }
  };

  explicit Guilds(World& theWorld);

  const Guild* of(int64_t heroId);  // nullptr if the hero is in no guild
  const Guild* find(int64_t guildId);
  int jobOf(int64_t heroId);
  std::vector<const Guild*> ranked();  // strongest first
  int strength(const Guild& guild);    // the combat power of all members
  int earned(const Hero& hero);
  std::vector<Player*> present(const Guild& guild);  // human members who are online
  const Guild* ofMember(Player& player);             // the player's guild; without one, tells the player so and returns nullptr
  const Guild* ofOfficer(Player& player);            // like ofMember(), but requires a leader or vice leader
  bool isForsaken(const Guild& guild);               // led by a human player, but no officer has played for a week

  // Changes. All players concerned are notified.
  const Guild& found(const std::string& name, const Hero& leader);
  void join(const Guild& guild, int64_t heroId, int job = LeagueJob::member);
  void leave(int64_t heroId);  // a leader is succeeded by the highest in rank, humans before bots; a guild without members is removed
  void appoint(int64_t heroId, int job);
  void change(const Guild& guild, const std::function<void(Guild&)>& how);
  void addWealth(const Guild& guild, int amount);

  Guild& edit(const Guild& guild) { return kept_->guilds.at(guild.id); }  // changes a guild without notifying anyone
  Donations& donations(const Player& by) { return donations_[by.id]; }
  int& donationsTo(const Guild& guild) { return donationsTo_[guild.id]; }  // number of donations by all members today
  void tellStanding(Player& player);
  void tellHim(int64_t heroId, const std::string& words) { world.inform(heroId, "帮派消息", words); }
  LeagueRecord describe(const Guild& guild);

  template <class Record>
  void tell(const Guild& guild, int type, const Record& record) {
    for (auto* player : present(guild)) player->send(type, record);
  }

 private:
  struct All {
    int64_t lastId = 0;
    std::map<int64_t, Guild> guilds;
    void fields(auto& io) { io(lastId, guilds); }
  };

  struct Standing {  // of a hero; kept when the hero changes guilds
    int earned = 0;  // all contribution ever earned
    void fields(auto& io) { io(earned); }
  };

  void loggedIn(Player& player) override { tellStanding(player); }
  void newDay(Player& player) override;
  void moneyChanged(Player& player, int moneyId, int change) override;
  void dress(const Hero& hero, FigureRecord& figure) override;
  void tellMembership(int64_t heroId);
  int64_t successorIn(const Guild& guild);
  std::vector<RankItemInfo> board();

  PerWorld<All> kept_{world, "guilds"};
  PerHero<Standing> standings_{world, "guildStanding"};
  PerDay<Donations> donations_{world, "guildStanding"};
  PerDay<int> donationsTo_{world, "guilds"};
  PerDay<bool> hasPaidUpkeep_{world, "guildUpkeep"};
};

}  // namespace sandbox
