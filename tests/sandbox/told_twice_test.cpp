// Facts that a text or a table repeats must agree with the rules.
#include <regex>

#include "core/texts.h"
#include "data/model/copies/sky_dream_land_info.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/world_boss_template.h"
#include "data/static/goods/fabao_template.h"
#include "data/static/table/table_loader.h"
#include "features/guard/guard_page.h"
#include "protocol/cross_rank.h"
#include "protocol/duel.h"
#include "sandbox/event_hours.h"
#include "tests/sandbox/fake_player.h"
#include "tests/support/models.h"

namespace {

// Server and client run in one process here, so a text of the client can be compared with the
// rules of both.
struct ToldTwice : ModelTest {
  // Must stay the first member: members are initialised in this order, and the server below is
  // built after the tables are loaded.
  bool hasTables = loadTables();
  sandbox::Sandbox server;
  Clock clock{server};
  FakePlayer anna{clock, "anna", "安娜"};

  // Each call goes forward to the given second of the following day, so the clock never runs
  // backwards, even when an earlier hour is tested next.
  void advanceToNextDay(int secondOfDay) {
    int64_t seconds = secondsSince1970(server.world.endOfToday()) + secondOfDay;
    clock.ms = seconds * 1000;
    clock.advance(50);
    // The client has its own date. It is set to the same second as the server's clock for rules
    // such as isGuardOpen, which are given no world.
    models::systemDateInfo->clearAllData();
    models::systemDateInfo->setTimeZone(sandbox::World::TIME_ZONE_HOURS);
    models::systemDateInfo->syncSystemDate(seconds);
  }
};

// Finds each time written as hours, a plain colon and two digits. "9:30-11:00" gives 34200 and
// 39600, as (9 * 60 + 30) * 60 is 34200.
std::vector<int> timesIn(const std::string& text) {  // in seconds since midnight
  static const std::regex TIME(R"((\d+):(\d\d))");
  std::vector<int> times;
  for (std::sregex_iterator time(text.begin(), text.end(), TIME), end; time != end; ++time)
    times.push_back((std::stoi((*time)[1]) * 60 + std::stoi((*time)[2])) * 60);
  return times;
}

// Each time named in a text must be a moment at which its rule changes. The state is taken 30
// seconds before and 30 seconds after it, and the two must differ.
TEST_F(ToldTwice, TextsAndTablesAgreeWithTheRules) {
  ASSERT_TRUE(hasTables);
  auto& world = server.world;
  auto isContestOpen = [&] { return sandbox::hoursOf(ActivityIconList::STARCRAFT).isNow(world); };
  // Asks the server as a client would and judges by the code in its answer.
  auto isDuelOpen = [&] {
    anna.send(MessageType::ZX_MATCH_BEGIN);
    return anna.expect(MessageType::ZX_MATCH_BEGIN).code != ZxMatchBegin::closed;
  };
  auto isGuardDungeonOpen = [] { return isGuardOpen(); };
  auto isRankingClosed = [&] { return world.secondOfDay() >= CrossRank::CLOSING_TIME_SECONDS; };
  // Counts the appearances so far today instead of saying yes or no, so that each hour changes the
  // state, not just the first.
  auto appearancesOfBosses = [&] {
    return std::ranges::count_if(WorldBossTemplateInfo::APPEARANCE_HOURS, [&](int hour) { return hour * 3600 <= world.secondOfDay(); });
  };
  struct Case {
    std::string text;
    // A number, so that rules with a yes or no and the count of appearances can share one table.
    std::function<int64_t()> state;
  };
  for (auto& [text, state] : {Case{descriptions("10027"), isContestOpen},
                              {texts("ZhanXianMessageHandler.text2"), isDuelOpen},
                              {texts("SceneTryCopySHPanel.text3"), isGuardDungeonOpen},
                              {texts("SceneTryCopySHPanel.text8"), isGuardDungeonOpen},
                              {texts("SceneWorldMapView.text4"), SkyDreamLandInfo::isOpen},
                              {texts("SkyDreamLandPanel.text3"), SkyDreamLandInfo::isOpen},
                              {texts("WorldBossPanel.text1"), appearancesOfBosses},
                              {texts("WorldBossItem.text3"), appearancesOfBosses},
                              {texts("WorldBossItem.text4"), appearancesOfBosses},
                              {texts("WorldBossItem.text5"), appearancesOfBosses},
                              {texts("WorldBossItem.text6"), appearancesOfBosses},
                              {texts("WorldBossItem.text7"), appearancesOfBosses},
                              {texts("RankCrossRechargePanel.text1"), isRankingClosed},
                              {descriptions("10026"), isRankingClosed},
                              {descriptions("10053"), isRankingClosed}}) {
    // A text without any time would pass the loop below unchecked.
    EXPECT_FALSE(timesIn(text).empty()) << text;
    for (int time : timesIn(text)) {
      constexpr int SECONDS_AROUND = 30;
      advanceToNextDay(time - SECONDS_AROUND);
      auto before = state();
      // For 20:00 the first look is at second 71970 of one day and this one at second 72030 of the
      // day after. The rules must therefore hold on both days.
      advanceToNextDay(time + SECONDS_AROUND);
      EXPECT_NE(state(), before) << text << " at second " << time;
    }
  }
  for (auto& row : allTemplates::fabaoLevelTemplateList->getTemplates())  // for the red dot; the button has a fixed price
    EXPECT_EQ(row.count, row.level * FabaoTemplateInfo::PIECES_PER_LEVEL);
}

}  // namespace
