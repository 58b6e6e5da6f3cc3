// The activities of a day: each brings its points when it was done often enough, and the points open five chests.
#include <set>

#include "data/static/activities/activity_template.h"
#include "data/static/copies/copy_id.h"
#include "protocol/daily.h"
#include "sandbox/kept.h"

namespace sandbox {

class Activities : public Topic {
 public:
  explicit Activities(World& theWorld) : Topic(theWorld) { on(MessageType::BRISK_AWARD_ACCEPT, &Activities::openChest); }

 private:
  static constexpr int STONE = 101001, ANY = 0;

  struct Counted {
    int activityId, deed;
    int64_t what;
  };
  static constexpr Counted COUNTED[] = {
      {1, MessageType::GOODS_STRENGTH, ANY},    {2, MessageType::SKILL_LEARN, ANY},
      {3, MessageType::LINGMAI_UPDATE, ANY},    {4, Deed::copyEntered, CopyId::EXPEDITION},
      {5, Deed::copyEntered, CopyId::MATERIAL}, {6, Deed::copyWon, ANY},
      {7, MessageType::MONTH_AWARD_SIGN, ANY},  {8, Deed::monsterKilled, ANY},
      {9, MessageType::ARENA_FIGHT, ANY},       {12, MessageType::GOODS_BUY, ANY},
      {15, Deed::copyEntered, CopyId::DATI},    {16, Deed::copyEntered, CopyId::YUANGU},
      {22, Deed::copyEntered, CopyId::TANBAO},  {23, Deed::copyEntered, CopyId::YICHUI},
  };

  struct Day {
    std::map<int, int> timesLeft;  // by activity, of those that were begun
    std::set<int> chestsTaken;
    int points = 0;
    void fields(auto& io) { io(timesLeft, chestsTaken, points); }
  };

  static Goods chestAt(int points) {
    switch (points) {
      case 20: return {copper(10000)};
      case 40: return {copper(20000), {STONE, 5}};
      case 60: return {copper(30000), boundGold(10)};
      case 80: return {{STONE, 10}, boundGold(20)};
      case 100: return {copper(50000), boundGold(50)};
      default: return {};
    }
  }

  void did(Player& player, const Deed& deed) override {
    for (auto& counted : COUNTED)
      if (counted.deed == deed.kind && (counted.what == ANY || counted.what == deed.what)) advance(player, counted.activityId);
  }

  void advance(Player& player, int activityId) {
    auto* row = allTemplates::activityTemplateList->getTemplate(activityId);
    if (!row || player.hero.level < row->level) return;
    auto& day = days_[player.id];
    int& left = day.timesLeft.try_emplace(activityId, row->count).first->second;
    if (left == 0) return;
    if (--left == 0) day.points += row->activity;
    tell(player);
  }

  void openChest(Player& player, const BriskAwardRequest& request) {
    Goods goods = chestAt(request.points);
    if (goods.empty()) return world.complain(player, "opens a chest of activity that is not there");
    auto& day = days_[player.id];
    if (day.points < request.points) return world.refuse(player, "活跃度不足");
    if (!day.chestsTaken.insert(request.points).second) return world.refuse(player, "奖励已领取");
    world.give(player, goods);
    tell(player);
  }

  void tell(Player& player) {
    auto& day = days_.read(player.id);
    BriskInfo info;
    for (auto& row : allTemplates::activityTemplateList->getTemplates())  // all: the client keeps yesterday's count of one that is left out
      info.activities.push_back({row.templateId, day.timesLeft.contains(row.templateId) ? day.timesLeft.at(row.templateId) : row.count});
    player.send(MessageType::BRISK_INFO, info);
    player.send(MessageType::BRISK_AWARD_INFO, BriskAwardInfo{{day.chestsTaken.begin(), day.chestsTaken.end()}, day.points});
  }

  void loggedIn(Player& player) override { tell(player); }
  void newDay(Player& player) override {
    days_[player.id] = {};
    tell(player);
  }

  PerHero<Day> days_{world, "activities"};
};

template class Listed<Activities>;

}  // namespace sandbox
