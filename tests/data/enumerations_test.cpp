/*
 * Checks the lookups of the static data: careers, colours, directions, animation pictures, chat
 * tabs, property weights and equipment places. Three tests walk a list of cases and name the
 * failing one in the message. Career names and colours depend on global state, so their tests
 * first load texts or set the edition.
 */
#include <gtest/gtest.h>

#include "core/texts.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/property_type.h"
#include "data/static/people/channel_type.h"
#include "data/static/world/direct_type.h"

struct CareerTypeTest : testing::Test {
  // The names that the test loads are global and would otherwise be found by later tests.
  ~CareerTypeTest() override { clearTexts(); }
};

TEST_F(CareerTypeTest, KnowsProfessionLookAndAwakening) {
  struct Case {
    int career, base, profession;
    bool sex;
    const char* head;
  };
  // Careers 11 to 16 are the awakened forms of 1 to 6, so 14 has the base 4. Bases three apart
  // share a profession: 4 gives (4 - 1) % 3 + 1 = 1, like career 1, and 6 gives 3, like career 3.
  // 0 is no career and gets the picture of monsters.
  for (const Case& c : std::initializer_list<Case>{{0, 0, 0, false, "headIcons/MonsterHeadIcon.png"},
                                                   {1, 1, 1, true, "headIcons/ZhanHeadIcon.png"},
                                                   {6, 6, 3, true, "headIcons/GongHeadIcon2.png"},
                                                   {13, 3, 3, false, "headIcons/GongHeadIcon.png"},
                                                   {14, 4, 1, false, "headIcons/ZhanHeadIcon2.png"},
                                                   {16, 6, 3, true, "headIcons/GongHeadIcon2.png"}}) {
    EXPECT_EQ(CareerType::getCareer(Career{c.career}), c.base) << c.career;
    EXPECT_EQ(CareerType::getCareerNoSex(Career{c.career}), c.profession) << c.career;
    EXPECT_EQ(CareerType::getSexByCareer(Career{c.career}), c.sex) << c.career;
    EXPECT_EQ(CareerType::getHeadPath(c.career), c.head) << c.career;
  }
  readTexts("Common.career6=a\nCommon.career7=b\ncommon.btnlabel75=none\n");
  EXPECT_EQ(CareerType::getCareerName(Career{6}), "a");
  // The keys of the texts run on without the gap in the careers: after career6 comes career7,
  // which belongs to career 11. Career 7 itself does not exist, so it gets the substitute text
  // although a key with that number is there.
  EXPECT_EQ(CareerType::getCareerName(Career{11}), "b");
  EXPECT_EQ(CareerType::getCareerName(Career{7}), "none");
}

TEST(ColorType, DependsOnTheEditionOfTheGame) {
  ColorType::setData("");
  EXPECT_EQ(ColorType::getColorByQuality(1), (Colour{0, 255, 0}));
  // The edition is kept until the next call, so the same quality 1 now has another green.
  ColorType::setData("_vlmr");
  EXPECT_EQ(ColorType::getColorStrByQuality(1), "0x28b728");
  EXPECT_EQ(ColorType::getColorByQuality(7), ColorType::ITEMCOLOR1);
  // Each part takes two hex digits, so the zeros stay and 127 becomes 7f.
  EXPECT_EQ(ColorType::colorToInt({0, 127, 0}), "0x007f00");
}

TEST(DirectType, FacesOneOfTheFourDiagonals) {
  struct Case {
    Point to;
    int direction;
  };
  // y grows downwards. Straight directions are assigned to a diagonal too: no difference in x
  // counts as right and none in y as bottom, so a figure that goes straight up faces rightTop, and
  // one that stays in place faces rightBottom.
  for (const Case& c : std::initializer_list<Case>{{{0, 10}, DirectType::rightBottom},
                                                   {{0, -10}, DirectType::rightTop},
                                                   {{-10, 0}, DirectType::leftBottom},
                                                   {{-5, -5}, DirectType::leftTop},
                                                   {{0, 0}, DirectType::rightBottom}})
    EXPECT_EQ(DirectType::getDir({0, 0}, c.to), c.direction) << c.to.x << ' ' << c.to.y;
}

TEST(AnimaInfoList, HasPicturesForEachSide) {
  using namespace AnimaInfoList;
  struct Case {
    const CharacterAnimaInfo& anima;
    int layer, number, direction;
    const char* file;
  };
  // Numbers count from 1 but the file names from 0, so the fourth picture of stand1 ends in 03.
  // The names of behit contain no such number. If there is no picture for the request, such as a
  // fifth one of stand1, the result is an empty string.
  for (auto& c : std::initializer_list<Case>{{stand1, 4, 4, DirectType::rightTop, "403.png"},
                                             {stand1, 1, 4, DirectType::left, "203.png"},
                                             {npcStand, 1, 1, DirectType::leftTop, "000.png"},
                                             {behit, 1, 2, DirectType::bottom, "0"},
                                             {behit, 1, 1, DirectType::rightBottom, "1"},
                                             {behit, 1, 1, DirectType::top, "2"},
                                             {stand1, 1, 5, DirectType::left, ""},
                                             {sit, 2, 1, DirectType::left, ""},
                                             {jump, 1, 1, DirectType::left, ""}})
    EXPECT_EQ(c.anima.getFrameByIndex(c.layer, c.number, c.direction), c.file) << c.anima.animaType << " facing " << c.direction;
}

TEST(ChannelType, ShowsLoudspeakerLinesInTwoTabs) {
  using namespace ChannelType;
  // The tab comes first and the channel of the line second: the world tab shows speaker lines as
  // well.
  EXPECT_TRUE(isInFilter(WORLD, SPEAKER));
  EXPECT_TRUE(isInFilter(SPEAKER, SPEAKER));
  EXPECT_FALSE(isInFilter(WORLD, PRIVATE));
  // Private lines appear in no tab by this rule, not even in one of their own channel; the chat
  // model keeps them by player.
  EXPECT_FALSE(isInFilter(PRIVATE, PRIVATE));
  EXPECT_FALSE(isInFilter(SYSTEM, SYSTEM_NOTICE));
}

TEST(PropertyType, WeighsPropertiesForTheCombatPower) {
  // Each property has a weight, here 500 / 1000 = 0.5. Pets have a calculation of their own, with
  // 3.75 / 3 = 1.25 for the normal attack.
  EXPECT_DOUBLE_EQ(PropertyType::fightCalculate(PropertyType::HEARTH_POWER, 1000), 500);
  EXPECT_DOUBLE_EQ(PropertyType::fightPetCalculate(PropertyType::NORMAL_ATTACK, 3), 3.75);
  EXPECT_DOUBLE_EQ(PropertyType::fightCalculate(PropertyType::FAR_DEFENSE, 1000), 0);
  // A type without a name is shown as its number.
  EXPECT_EQ(PropertyType::getNameByType(19), "19");
}

TEST(CategoryType, KnowsWhereEquipmentIsWorn) {
  EXPECT_EQ(CategoryType::getEquipPlace(CategoryType::WEAPON), 5);
  EXPECT_TRUE(CategoryType::IsEquip(CategoryType::HUIZHANG));
  // Being equipment does not imply a place: this category has none and gives -1, so callers must
  // check the result before they use it as an index.
  EXPECT_EQ(CategoryType::getEquipPlace(CategoryType::HUIZHANG), -1);
  EXPECT_FALSE(CategoryType::IsEquip(CategoryType::Category{11}));
}
