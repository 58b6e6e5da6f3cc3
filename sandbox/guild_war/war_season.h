#pragma once
// The guild war between battles: the day's applications, and the week's victories, scores and rewards.
#include "protocol/guild_war.h"
#include "sandbox/guild/guilds.h"

namespace sandbox {

class WarSeason : public Feature {
 public:
  explicit WarSeason(World& theWorld);
  bool hasApplied(const Guild& guild);  // always true for guilds led by a bot, if they have the required level
  std::vector<const Guild*> applicants();
  // Stores a battle's result, and mails the reward tiers that players have completed with it.
  void recordResult(const Guild& winner, const std::map<int64_t, int>& scoresByHero);

 private:
  struct Week {
    int number = 0;
    std::map<int64_t, int> victories;            // by guild id
    std::map<int64_t, int> scores, mailedTiers;  // by hero id: points, and number of reward tiers already mailed
    void fields(auto& io) { io(number, victories, scores, mailedTiers); }
  };
  struct Season {
    Week week;
    std::string unused;
    int64_t championId = 0;  // of the latest battle; 0 = none yet
    int streak = 0;
    void fields(auto& io) { io(week, unused, championId, streak); }
  };

  Week& week();
  void apply(Player& player);
  GuildWarApplicantNum countApplicants();
  void sendApplicantCount(Player& player);
  void sendRanking(Player& player, const GuildWarPersonRankRequest& request);
  void mailReachedTiers(int64_t heroId);

  PerWorld<Season> season_{world, "guildWar"};
  PerDay<bool> hasApplied_{world, "guildWar"};  // by guild id
};

}  // namespace sandbox
