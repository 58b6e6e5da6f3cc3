// Every version must read what earlier ones have saved. saved_world.db was saved by one of them. If this test fails, a new field is not at
// the end of its record (see sandbox/server/record_format.h), and players would lose their heroes; making the file anew would only hide
// that.
//
// To save more values in the file, add them to visitValues() and run
//   build/test/tests/test_sandbox --gtest_also_run_disabled_tests --gtest_filter=SavedWorld.DISABLED_IsMadeAnew
#include <filesystem>

#include "data/static/table/table_loader.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "engine/base/find.h"
#include "protocol/bonds.h"
#include "protocol/mail.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/child/children.h"
#include "sandbox/companions/companions.h"
#include "sandbox/friends/friends.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/home/homes.h"
#include "tests/sandbox/trial_server_test.h"
#include "tests/support/folder.h"
#include "tests/support/game_data.h"

namespace {

// The path is relative, so both tests that use it work only when they are started in the project's
// folder.
constexpr const char* SAVED_WORLD = "tests/sandbox/saved_world.db";
constexpr const char* LETTER_TITLE = "贺信";
// One test puts these values into the file and the other expects them back, so a change here makes
// the reading test fail until the file agrees again.
constexpr int RING_GRADE = 2, BOND_LEVEL = 31, ACCESSORY_ID = 1, LETTER_GOODS_COUNT = 3;

// Appends a default element to an empty list, so that the same call can create the element when
// the file is made and find it when the file is read. If a list has been lost, the test then
// compares a default value instead of reading past the end.
auto& firstOf(auto& list) {
  if (list.empty()) list.emplace_back();
  return list.front();
}

// Runs a sandbox on a database in a folder of its own. The sandbox, the clock and the client are
// optional, so that a test can put the file in place before open() creates them, and can end the
// sandbox before it copies the file.
struct SavedWorld : testing::Test {
  // The order matters: the clock is built on the sandbox, and the client on the clock.
  void open() {
    ASSERT_TRUE(loadTables());
    game.emplace(file);
    clock.emplace(*game);
    bo.emplace(*clock, sandbox::TRIAL_SERVER);
  }

  // Calls `visit` with the name of each value, the value itself, and what it is in saved_world.db.
  void visitValues(sandbox::Player& player, auto visit) {
    // One test passes a visitor that assigns and the other a visitor that compares, so the
    // references taken here have to lead to the stored state itself, not to copies.
    auto& hero = player.hero;
    visit("copper", hero.copper, 50'001'000);
    visit("points", hero.points[77], 770);
    visit("level of a skill", hero.skills[101], 8);
    visit("y on the map before the dungeon", hero.backY, 640);
    auto& item = hero.items[0];
    visit("strengthLevel of an item", item.strengthLevel, 7);
    visit("validDate of an item", item.validDate, ServerTime{2'000'000'000});
    visit("end of a quest", hero.quests[1].finishedAtSeconds, 1'699'000'000);

    auto& [child, childPieces] = game->world.feature<sandbox::Children>().stateOf(player);
    visit("childName", child.childName, "小豆子");
    visit("level of the child", child.level, 50);
    visit("exp of a child's skill", firstOf(child.bagSkillList).exp, 120);
    visit("level of a child's costume", firstOf(child.outLookList).level, 4);
    visit("gem of a child's equipment", firstOf(firstOf(childPieces).stones).templateId, 153301);

    auto& pet = game->world.feature<sandbox::Companions>().stateOf(player, CompanionKind::pet);
    visit("stage of the pet", pet.stage, 6);
    visit("luckValue of the pet's equipment", pet.pieces[1].luckValue, 33);

    auto& home = game->world.feature<sandbox::Homes>().stateOf(player);
    visit("hallLevel", home.hallLevel, 3);
    auto& plant = home.plants[1];
    visit("seedId of a plant", plant.seedId, 715001);
    visit("waterTime of a plant", plant.waterTime, ServerTime{1'699'000'001});

    auto& guilds = game->world.feature<sandbox::Guilds>();
    // The hero has to be in a guild by now, because the result of findByMember() is dereferenced.
    auto& guild = guilds.edit(*guilds.findByMember(player.id));
    visit("name of the guild", guild.name, "听雨楼");
    visit("notice of the guild", guild.notice, "每晚八点集合");
    visit("daysWithoutOfficer", guild.daysWithoutOfficer, 2);
  }

  // Declared before the sandbox, because members are destroyed in reverse order and the folder has
  // to outlast the database in it.
  const TestFolder folder;
  const std::string file = folder / "heroes.db";
  std::optional<sandbox::Sandbox> game;
  std::optional<Clock> clock;
  std::optional<FakeClient> bo;
};

// Plays on a copy, so that the sandbox cannot change the kept file. The state in memory is
// compared first, and then what the client is told after its login.
TEST_F(SavedWorld, OfAnEarlierVersionIsRead) {
  std::filesystem::copy_file(SAVED_WORLD, file);
  open();
  int64_t id = game->store.idOf("阿波");
  bo->login("bo", id);
  auto* player = game->world.player(id);
  ASSERT_TRUE(player);
  visitValues(*player, [](const char* name, auto& value, auto saved) { EXPECT_EQ(value, saved) << name; });

  auto marriage = bo->expect(MessageType::MARRY_INFOUPDATE);
  EXPECT_EQ(marriage.marryType, RING_GRADE);
  // The partner was whichever bot fitted when the file was made, so only the presence of a name
  // can be checked.
  EXPECT_NE(marriage.marryName, "");
  auto accessories = bo->expect(MessageType::PEISHI_UPDATE).accessories;
  EXPECT_EQ(firstOf(accessories).id, ACCESSORY_ID);
  auto letters = bo->expect(MessageType::LETTER_UPDATE).letters;
  auto* letter = findBy(letters, LETTER_TITLE, &LetterRecord::title);
  ASSERT_TRUE(letter);
  EXPECT_TRUE(letter->read);
  EXPECT_EQ(firstOf(letter->goods).count, LETTER_GOODS_COUNT);
}

// GoogleTest skips this test because of its name, so an ordinary run leaves the kept file alone.
// Plain values are assigned directly, while the marriage, the accessory and the opened letter come
// about through requests.
TEST_F(SavedWorld, DISABLED_IsMadeAnew) {
  open();
  int64_t id = bo->enter("bo", "阿波").value().userId;
  auto& world = game->world;
  auto& player = *world.player(id);
  // The guild has to exist before visitValues() looks it up. Its empty name is replaced there.
  world.feature<sandbox::Guilds>().create("", player.hero);
  visitValues(player, [](const char*, auto& value, auto saved) { value = saved; });

  auto& wife = *std::ranges::find_if(world.bots.roster(), [](auto& bot) { return !bot.isMale() && bot.level >= 70; });
  world.feature<sandbox::Friends>().befriend(id, wife.id);
  bo->send(MessageType::MARRY_REQUEST, {wife.id, RING_GRADE});
  // The marriage does not have to be complete when the request has been sent, so the test waits
  // until the world knows the partner.
  clock->waitUntil([&] { return world.feature<sandbox::Marriages>().partnerOf(id) == wife.id; });
  for (int level = 0; level < BOND_LEVEL; ++level) bo->send(MessageType::LR_UP_LEVEL);
  bo->send(MessageType::PEISHI_UPGRAD, {ACCESSORY_ID});
  // Without older messages in the queue, the next LETTER_UPDATE is the one for the letter mailed
  // below, whose id the request to read it needs.
  bo->dropMessages();
  world.mail(id, {LETTER_TITLE, "百年好合", {{CategoryType::speakerId, LETTER_GOODS_COUNT}}});
  bo->send(MessageType::LETTER_READ, {bo->expect(MessageType::LETTER_UPDATE).letters[0].letterId});
  clock->advance(100);

  // Only one file is copied. While the sandbox runs, the latest changes may still be in the
  // write-ahead log beside it, so the sandbox has to end first.
  game.reset();
  std::filesystem::copy_file(file, SAVED_WORLD, std::filesystem::copy_options::overwrite_existing);
}

// Gives a hero a quest, a seed, a hall level and a pet stage that the tables do not know, and
// checks after a new login that each has a usable replacement.
TEST_F(TrialServerTest, ASavedHeroPlaysOnAfterTheTablesHaveLostRows) {
  constexpr int LAND = 1, LOST_SEED = 99999, LOST_HALL_LEVEL = 99, LOST_PET_STAGE = 99;
  auto& quests = *allTemplates::taskTemplateList;
  // Older messages are dropped first, so that the id returned comes from the answer to this
  // request.
  auto takeDailyTask = [&] {
    anna.dropMessages();
    anna.send(MessageType::TASK_ACCEPT, {findBy(quests.getTemplates(), TaskStaticInfo::zhenyao, &TaskTemplateInfo::taskType)->taskId});
    return anna.expect(MessageType::TASK_ZHENYAO_UPDATE).taskId;
  };
  int lostTask = takeDailyTask();
  std::vector<TaskTemplateInfo> rows(quests.getTemplates().begin(), quests.getTemplates().end());
  std::erase_if(rows, [=](auto& row) { return row.taskId == lostTask; });
  fill(quests, rows);
  auto& homes = world.feature<sandbox::Homes>();
  auto& home = homes.stateOf(*world.player(anna.id));
  home.plants[LAND] = {LAND, LOST_SEED};
  home.hallLevel = LOST_HALL_LEVEL;
  auto& companions = world.feature<sandbox::Companions>();
  companions.stateOf(*world.player(anna.id), CompanionKind::pet).stage = LOST_PET_STAGE;

  reconnect({&anna});
  EXPECT_NE(takeDailyTask(), lostTask);
  EXPECT_TRUE(home.plants.empty()) << "the player can sow again";
  // Level 99 is beyond the table, so the highest level that has a row must take its place.
  EXPECT_EQ(homes.hall(*world.hero(anna.id)).hallLevel, allTemplates::homeTemplateList->getHallMaxLevel());
  EXPECT_GT(companions.combatPower(*world.hero(anna.id), CompanionKind::pet), 0);
}

}  // namespace
