#pragma once
// The guilds and who belongs to them. What members and officers ask for is answered by the other topics of this folder.
//
//   if (auto* guild = world.topic<Guilds>().of(player.id)) for (auto [heroId, job] : guild->members) ...
//
// Contribution is money: world.give(player, {contribution(50)}). So is guildWealth(50), which goes on to the hero's guild.
#include "protocol/league.h"
#include "protocol/rank.h"
#include "sandbox/kept.h"

namespace sandbox {

inline GoodsEntry guildWealth(int count) { return {CategoryType::leagueMoney, count}; }

struct Guild {
  int64_t id = 0;
  std::string name, notice;
  int server = FIRST_SERVER, level = 1, wealth = 0, autoLevel = 0;
  std::map<int64_t, int> members = {};  // heroes and their LeagueJob; never empty
  std::set<int64_t> applicants = {};
  int risesAt = 0;    // s: not before
  int daysAlone = 0;  // on which its people have played since an officer did

  int64_t leader() const;
  bool isFull() const;
  void fields(auto& io) { io(id, name, notice, server, level, wealth, autoLevel, members, applicants, risesAt, daysAlone); }
};

class Guilds : public Topic {
 public:
  struct Donations {  // of a hero today
    int inGold = 0, inCopper = 0;
    void fields(auto& io) { io(inGold, inCopper); }
  };

  explicit Guilds(World& theWorld);

  const Guild* of(int64_t heroId);  // none: he is in no guild
  const Guild* find(int64_t guildId);
  int jobOf(int64_t heroId);
  std::vector<const Guild*> ranked();  // the strongest first
  int strength(const Guild& guild);    // the combat power of all members
  int earned(const Hero& hero);
  std::vector<Player*> present(const Guild& guild);  // the people among its members who play now
  const Guild* ofMember(Player& player);             // none: refused, with a word
  const Guild* ofOfficer(Player& player);            // the same
  bool isForsaken(const Guild& guild);               // a person leads it, and no officer has played for a week

  // Changes. Those whom they concern are told.
  const Guild& found(const std::string& name, const Hero& leader);
  void join(const Guild& guild, int64_t heroId, int job = LeagueJob::member);
  void leave(int64_t heroId);  // a leader is followed by the next in rank; the last member takes the guild with him
  void appoint(int64_t heroId, int job);
  void change(const Guild& guild, const std::function<void(Guild&)>& how);
  void addWealth(const Guild& guild, int amount);

  Guild& edit(const Guild& guild) { return kept_->guilds.at(guild.id); }  // nobody is told
  Donations& donations(const Player& by) { return donations_[by.id]; }
  int& donationsTo(const Guild& guild) { return donationsTo_[guild.id]; }  // how often all gave today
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

  struct Standing {  // of a hero; it goes with him from guild to guild
    int earned = 0;  // contribution, ever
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
