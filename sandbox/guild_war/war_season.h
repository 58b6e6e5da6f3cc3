#pragma once
// The guild war between its battles: the day's applications, and the week's victories, scores and rewards.
#include "protocol/guild_war.h"
#include "sandbox/guild/guilds.h"

namespace sandbox {

class WarSeason : public Topic {
 public:
  static constexpr int OPENS_AT = 8 * World::HOUR, WAR_AT = 20 * World::HOUR;  // s of the day; between them guilds apply

  explicit WarSeason(World& theWorld);
  bool hasApplied(const Guild& guild);  // those that the folk lead always have
  std::vector<const Guild*> applicants();
  void record(const Guild& winner, const std::map<int64_t, int>& scoresByHero);  // of a battle; mails the tiers that it completes

 private:
  struct Week {
    int number = 0;
    std::map<int64_t, int> victories;      // by guild
    std::map<int64_t, int> scores, tiers;  // by hero: his points, and how many tiers he was sent
    void fields(auto& io) { io(number, victories, scores, tiers); }
  };
  struct Season {
    Week week;
    std::string unused;
    int64_t champion = 0;  // of the last battle
    int streak = 0;
    void fields(auto& io) { io(week, unused, champion, streak); }
  };

  Week& week();
  bool takesApplications() const;
  void apply(Player& player);
  void showApplicants(Player& player);
  void showRanking(Player& player, const ClubWarPersonRankRequest& request);
  void mailTiers(int64_t heroId);
  void everySecond() override;
  void loggedOut(Player& player) override { reminded_.erase(player.id); }
  void newDay(Player& player) override { reminded_.erase(player.id); }

  PerWorld<Season> season_{world, "guildWar"};
  PerDay<bool> applied_{world, "guildWar"};  // by guild
  std::set<int64_t> reminded_;               // heroes who see the icon of the application
};

}  // namespace sandbox
