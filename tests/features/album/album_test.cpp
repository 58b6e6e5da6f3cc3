/*
 * Sends invented collections to the album page and reads the bonus texts and look slots it shows.
 * The fixture fills the table with two series before it opens the page, so a test only has to send
 * COLLECT_INFO.
 */
#include "protocol/album.h"

#include "data/static/activities/tu_jian_template.h"
#include "data/static/hero/property_type.h"
#include "features/album/install.h"
#include "tests/support/belongings.h"
#include "tests/support/game_data.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct AlbumTest : BelongingsTest {
  AlbumTest() : BelongingsTest({installAlbum}) {
    constexpr int ATTACK = PropertyType::NORMAL_ATTACK;
    // The bonuses are 1, 10 and 100, so the digits of a sum show which steps are active: five
    // looks give 1 + 10 = 11.
    TuJianTemplateInfo first{1, "一", {{1, 1}, {2, 1}, {3, 999}, {9, 1}, {8, 0}}, {{ATTACK, 1}}, {{ATTACK, 10}}, {{ATTACK, 100}}, {}};
    auto second = first;
    second.templateId = 2;
    fill(*allTemplates::tuJianTemplateList, {first, second});
    selfInfo().career = Career{1};
    openPage(PanelTab::collect);
  }
  // Uses the game's own formula, so the expected text follows any change to it.
  static std::string fightOf(int attack) { return formatText("%s", PropertyType::fightCalculate(PropertyType::NORMAL_ATTACK, attack)); }
};

TEST_F(AlbumTest, EveryTwoLooksOfASeriesAddABonus) {
  struct Case {
    std::vector<int> lookNumbers;
    int attack;
  };
  // In the last case 0 and 7 are no looks of the series and the second 1 is a repeat, so one look
  // remains and gives no bonus.
  for (auto& [lookNumbers, attack] : {Case{{1}, 0}, {{1, 2, 3}, 1}, {{1, 2, 3, 4, 5}, 11}, {{1, 2, 3, 4, 5, 6}, 111}, {{0, 1, 1, 7}, 0}}) {
    // The second series always has two looks, which adds 1 to the total but not to the first
    // series.
    server.send(MessageType::COLLECT_INFO, {{{1, lookNumbers}, {2, {1, 2}}}});
    EXPECT_EQ(text("seriesFight"), fightOf(attack));
    EXPECT_EQ(text("totalFight"), fightOf(attack + 1));
  }
}

TEST_F(AlbumTest, OnlyMissingLooksHaveAGoButtonAndUnknownOnesStayBlank) {
  server.send(MessageType::COLLECT_INFO, {{{1, {1}}}});
  EXPECT_FALSE(widget("look1/goBtn").enabled());
  EXPECT_TRUE(widget("look2/goBtn").enabled());
  for (int lookNumber = 3; lookNumber <= 6; ++lookNumber) EXPECT_EQ(text(formatText("look%s/nameLabel", lookNumber)), "");
}
