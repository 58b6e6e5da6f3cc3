#pragma once
// The guild war between battles: the day's applications, and the week's victories, scores and rewards.
#include "protocol/daily.h"
#include "protocol/guild_war.h"
#include "sandbox/guild/guilds.h"

namespace sandbox {

class WarSeason : public Topic {
 public:
  explicit WarSeason(World& theWorld);
  bool hasApplied(const Guild& guild);  // always true for guilds led by a bot, if they have the required level
  std::vector<const Guild*> applicants();
  // Stores a battle's result, and mails the reward tiers that players have completed with it.
  void record(const Guild& winner, const std::map<int64_t, int>& scoresByHero);

 private:
  struct Week {
    int number = 0;
    std::map<int64_t, int> victories;      // by guild id
    std::map<int64_t, int> scores, tiers;  // by hero id: points, and number of reward tiers already mailed
    void fields(auto& io) { io(number, victories, scores, tiers); }
  };
  struct Season {
    Week week;
    std::string unused;
    int64_t champion = 0;  // id of the guild that won the latest battle; 0 = none yet
    int streak = 0;
    void fields(auto& io) { io(week, unused, champion, streak); }
  };

  Week& week();
  void apply(Player& player);
  ApplicantNum countApplicants();
  void showApplicants(Player& player);
  void showRanking(Player& player, const ClubWarPersonRankRequest& request);
  void mailTiers(int64_t heroId);

  PerWorld<Season> season_{world, "guildWar"};
  PerDay<bool> applied_{world, "guildWar"};  // by guild id
};

}  // namespace sandbox
