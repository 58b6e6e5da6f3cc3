// Achievements count what a hero has done in total, such as monsters killed. Their steps are claimed in order and give the points that
// unlock the titles.
#include "data/static/activities/activity_template.h"
#include "protocol/daily.h"
#include "protocol/welfare.h"
#include "sandbox/character/titles.h"
#include "sandbox/saved_data.h"

namespace sandbox {

// Counting and paying are separate steps: onDeed() only raises progress, and the player has to
// call claim() for each reward. Both work on the same Standing, which is saved for the hero, and
// sendProgress() builds the client's view of it from scratch.
class Achievements : public Feature {
 public:
  explicit Achievements(World& theWorld) : Feature(theWorld) { on(MessageType::ACHIEVEMENT_FETCH, &Achievements::claim); }

 private:
  static constexpr int TOTAL_POINTS_TYPE = ActivityAchievementTemplateInfo::TOTAL_POINTS_TYPE, POINTS_PER_STEP = 10;
  // The second number is compared with the kind of a deed, which can be a Deed constant or a
  // message type.
  static constexpr std::pair<int, int> DEEDS_BY_TYPE[] = {
      {1, Deed::monsterKilled}, {2, Deed::copyWon}, {3, Deed::arenaWon}, {4, MessageType::MONTH_AWARD_SIGN}};

  struct Standing {
    // Because steps are claimed in order, `claimedSteps` is also the id of the last claimed step.
    // For the total, `progress` holds points instead of deeds.
    int progress = 0, claimedSteps = 0;
    void fields(auto& io) { io(progress, claimedSteps); }
  };
  struct Standings {
    std::map<int, Standing> byType;
    void fields(auto& io) { io(byType); }
  };

  static auto stepsOf(int type) { return allTemplates::activityAchievementTemplateList->getInfoByType(type); }

  // The client does not show the progress towards the next step, so the server sends the achievements only when a step is reached.
  void onDeed(Player& player, const Deed& deed) override {
    for (auto [type, kind] : DEEDS_BY_TYPE) {
      if (kind != deed.kind) continue;
      int& progress = standings_[player.id].byType[type].progress;
      ++progress;
      // Progress rises by one, so testing for equality is enough: a step at 10 is reported at the
      // tenth deed and not again at the eleventh.
      for (auto* step : stepsOf(type))
        if (step->condition == progress) sendProgress(player);
    }
  }

  void claim(Player& player, const AchievementFetchRequest& request) {
    auto steps = stepsOf(request.type);
    // Ids start at 1 and are used as index id - 1 below, so this check has to come first.
    if (request.id < 1 || request.id > std::ssize(steps))
      return world.reportInvalidRequest(player, "claims an achievement that is not there");
    auto& step = *steps[request.id - 1];
    auto& byType = standings_[player.id].byType;
    // This reference stays valid when the total's entry is inserted below, because std::map does
    // not move its elements.
    auto& standing = byType[request.type];
    if (request.id <= standing.claimedSteps) return world.refuse(player, "奖励已领取");
    // With 2 steps claimed, id 2 was refused above, id 3 needs enough progress, and id 4 is
    // refused here whatever the progress.
    if (request.id > standing.claimedSteps + 1 || standing.progress < step.condition) return world.refuse(player, "成就尚未达成");
    ++standing.claimedSteps;
    // Steps of the total itself give no points, otherwise claiming them would help to reach the
    // next one.
    if (request.type != TOTAL_POINTS_TYPE) byType[TOTAL_POINTS_TYPE].progress += POINTS_PER_STEP;
    world.give(player, goodsOf(step.awardList));
    if (int title = step.titleIdFor(player.hero.career)) world.feature<Titles>().grant(player, title);
    sendProgress(player);
  }

  void onLogin(Player& player) override { sendProgress(player); }
  void sendProgress(Player& player) {
    AchievementInfo info;
    for (auto& [type, standing] : standings_.read(player.id).byType) {
      AchievementRecord record{type, AchievementRecord::atLeast, standing.progress, {}};
      for (int id = 1; id <= standing.claimedSteps; ++id) record.claimedIds.push_back(id);
      info.records.push_back(record);
      if (type == TOTAL_POINTS_TYPE) info.points = standing.progress;
    }
    player.send(MessageType::ACHIEVEMENT_INFO, info);
  }

  PerHero<Standings> standings_{world, "achievements"};
};

void Features::addAchievements(World& world) { world.feature<Achievements>(); }

}  // namespace sandbox
