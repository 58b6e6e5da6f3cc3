// Achievements count what a hero has done in total, such as monsters killed. Their steps are claimed in order and give the points that
// unlock the titles.
#include "data/static/activities/activity_template.h"
#include "protocol/daily.h"
#include "protocol/welfare.h"
#include "sandbox/hero/titles.h"
#include "sandbox/kept.h"

namespace sandbox {

class Achievements : public Topic {
 public:
  explicit Achievements(World& theWorld) : Topic(theWorld) { on(MessageType::ACHIEVEMENT_FETCH, &Achievements::claim); }

 private:
  static constexpr int LADDER = ActivityAchievementTemplateInfo::LADDER, POINTS_A_STEP = 10;
  static constexpr std::pair<int, int> DEED_OF_TYPE[] = {
      {1, Deed::monsterKilled}, {2, Deed::copyWon}, {3, Deed::arenaWon}, {4, MessageType::MONTH_AWARD_SIGN}};

  struct Standing {
    int progress = 0, stepsTaken = 0;
    void fields(auto& io) { io(progress, stepsTaken); }
  };
  struct Standings {
    std::map<int, Standing> byType;
    void fields(auto& io) { io(byType); }
  };

  static auto stepsOf(int type) { return allTemplates::activityAchievementTemplateList->getInfoByType(type); }

  // The client does not show the progress towards the next step, so the server sends the achievements only when a step is reached.
  void did(Player& player, const Deed& deed) override {
    for (auto [type, kind] : DEED_OF_TYPE) {
      if (kind != deed.kind) continue;
      int progress = ++standings_[player.id].byType[type].progress;
      for (auto* step : stepsOf(type))
        if (step->condition == progress) loggedIn(player);
    }
  }

  void claim(Player& player, const AchievementFetchRequest& request) {
    auto steps = stepsOf(request.type);
    if (request.id < 1 || request.id > std::ssize(steps)) return world.complain(player, "claims an achievement that is not there");
    auto& step = *steps[static_cast<size_t>(request.id - 1)];
    auto& byType = standings_[player.id].byType;
    auto& standing = byType[request.type];
    if (request.id <= standing.stepsTaken) return world.refuse(player, "奖励已领取");
    if (request.id > standing.stepsTaken + 1 || standing.progress < step.condition) return world.refuse(player, "成就尚未达成");
    ++standing.stepsTaken;
    if (request.type != LADDER) byType[LADDER].progress += POINTS_A_STEP;
    world.give(player, goodsOf(step.awardList));
    if (int title = step.titleFor(player.hero.career)) world.topic<Titles>().grant(player, title);
    loggedIn(player);
  }

  void loggedIn(Player& player) override {
    AchievementInfo info;
    for (auto& [type, standing] : standings_.read(player.id).byType) {
      AchievementRecord record{type, AchievementRecord::atLeast, standing.progress, {}};
      for (int id = 1; id <= standing.stepsTaken; ++id) record.taken.push_back(id);
      info.records.push_back(record);
      if (type == LADDER) info.points = standing.progress;
    }
    player.send(MessageType::ACHIEVEMENT_INFO, info);
  }

  PerHero<Standings> standings_{world, "achievements"};
};

template class Listed<Achievements>;

}  // namespace sandbox
