#pragma once
// All guilds and their members. The other server features in this folder handle the requests of members and officers.
//
//   if (auto* guild = world.feature<Guilds>().findByMember(player.id)) for (auto [heroId, job] : guild->members) ...
//
// Contribution is a currency: world.give(player, {contribution(50)}). So is guildWealth(50), which is credited to the hero's guild.
#include "protocol/guild.h"
#include "protocol/leaderboards.h"
#include "sandbox/saved_data.h"

namespace sandbox {

inline GoodsEntry guildWealth(int count) { return {CategoryType::leagueMoney, count}; }

struct Guild {
  int64_t id = 0;
  std::string name, notice;
  int server = FIRST_SERVER, level = 1, wealth = 0, autoLevel = 0;
  std::map<int64_t, GuildJob::Job> members = {};  // by hero id; never empty
  std::set<int64_t> applicants = {};
  int upgradableAtSeconds = 0;
  int daysWithoutOfficer = 0;  // days on which human members have played since an officer last played

  int64_t leaderId() const;
  bool isFull() const;
  void fields(auto& io) {
    io(id, name, notice, server, level, wealth, autoLevel, members, applicants, upgradableAtSeconds, daysWithoutOfficer);
  }
};

class Guilds : public Feature {
 public:
  struct Donations {  // made by one hero today
    int inGold = 0, inCopper = 0;
    void fields(auto& io) { io(inGold, inCopper); }
  };

  explicit Guilds(World& theWorld);

  const Guild* findByMember(int64_t heroId);
  const Guild* find(int64_t guildId);
  GuildJob::Job jobOf(int64_t heroId);
  std::vector<const Guild*> byStrength();  // the strongest first
  int strength(const Guild& guild);
  int totalContribution(const Hero& hero);
  std::vector<Player*> onlineMembers(const Guild& guild);
  const Guild* requireGuild(Player& player);    // without a guild, tells the player so and returns nullptr
  const Guild* requireOfficer(Player& player);  // like requireGuild(), but requires a leader or vice leader
  bool isAbandoned(const Guild& guild);         // led by a human player, but no officer has played for a week

  // Changes. All players concerned are notified.
  const Guild& create(const std::string& name, const Hero& leader);
  void join(const Guild& guild, int64_t heroId, GuildJob::Job job = GuildJob::member);
  void leave(int64_t heroId);  // a leader is succeeded by the highest in rank, humans before bots; a guild without members is removed
  void appoint(int64_t heroId, GuildJob::Job job);
  void changeAndNotify(const Guild& guild, const std::function<void(Guild&)>& change);
  void addWealth(const Guild& guild, int amount);

  Guild& edit(const Guild& guild) { return all_->guilds.at(guild.id); }  // changes a guild without notifying anyone
  Donations& donationsToday(const Player& donor) { return donations_[donor.id]; }
  int& donationCountToday(const Guild& guild) { return donationCounts_[guild.id]; }  // by all members
  void sendStanding(Player& player);
  void notifyHero(int64_t heroId, const std::string& words) { world.showTipOrMail(heroId, "帮派消息", words); }
  GuildRecord describe(const Guild& guild);

  template <class Record>
  void sendToMembers(const Guild& guild, ServerMessage<Record> type, const std::type_identity_t<Record>& record) {
    for (auto* player : onlineMembers(guild)) player->send(type, record);
  }

 private:
  static constexpr int MAX_DAYS_WITHOUT_OFFICER = 7;
  struct All {
    int64_t lastId = 0;
    std::map<int64_t, Guild> guilds;
    void fields(auto& io) { io(lastId, guilds); }
  };

  struct Standing {  // of a hero; kept when the hero changes guilds
    int earned = 0;  // all contribution ever earned
    void fields(auto& io) { io(earned); }
  };

  void onLogin(Player& player) override { sendStanding(player); }
  void onNewDay(Player& player) override;
  void onMoneyChanged(Player& player, int moneyId, int change) override;
  void fillFigure(const Hero& hero, FigureRecord& figure) override;
  void replaceOfficers(const Guild& guild, const Player& successor);
  void settleUpkeep(const Guild& guild);
  void sendMembership(int64_t heroId);
  int64_t chooseSuccessor(const Guild& guild);
  std::vector<RankItemInfo> leaderboardEntries();

  PerWorld<All> all_{world, "guilds"};
  PerHero<Standing> standings_{world, "guildStanding"};
  PerDay<Donations> donations_{world, "guildStanding"};
  PerDay<int> donationCounts_{world, "guilds"};
  PerDay<bool> hasPaidUpkeep_{world, "guildUpkeep"};
};

}  // namespace sandbox
