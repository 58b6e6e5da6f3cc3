/*
 * Reports boss kills until the box store is full, and checks that further boxes arrive by letter.
 */
#include "data/static/goods/box_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "protocol/mail.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/support/items.h"

namespace {

TEST_F(SmallWorldTest, TreasureBoxesThatDoNotFitIntoTheStoreComeByLetter) {
  constexpr int STORE_SIZE = 10;
  GoodsTemplateInfo box;
  box.templateId = WOODEN_BOX;
  box.categoryId = CategoryType::BOX_TYPES;
  fill(*allTemplates::goodsTemplateList, {box});
  fill(*allTemplates::boxTemplateList, {{.id = box.templateId}});
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  player.level = NewModuleLevelConfig::boxLevel;
  auto killBoss = [&] { game.world.reportDeed(player, {sandbox::Deed::bossKilled}); };
  for (int boss = 1; boss <= STORE_SIZE; ++boss) killBoss();
  // Ten kills fill the ten places exactly, so no letter may have come yet.
  EXPECT_FALSE(anna.receive(MessageType::LETTER_UPDATE, 100));
  // Kill 11 opens letter 1 with one box. Kill 12 must raise the count in that same letter to two
  // instead of sending a second one.
  for (int boxesInLetter : {1, 2}) {
    killBoss();
    auto letters = anna.expect(MessageType::LETTER_UPDATE).letters;
    ASSERT_EQ(letters.size(), 1u);
    EXPECT_EQ(letters[0].letterId, 1);
    EXPECT_EQ(letters[0].goods.at(0).count, boxesInLetter);
  }
}

}  // namespace
