/*
 * Checks how server messages reach the companion models and how the rules for talents and runes
 * count. Records are turned into bytes and handed to the socket, so reading them is tested along
 * with storing them. The rule tests compute from plain levels; where rows matter, small tables are
 * filled in first, which makes the expected numbers easy to follow.
 */
#include "core/events/companions.h"
#include "data/model/companions/companions.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_template.h"
#include "data/static/companions/rune_rules.h"
#include "data/static/companions/wing_rune_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/hero/skill_template.h"
#include "features/companions/companion_messages.h"
#include "protocol/companions.h"
#include "tests/support/models.h"

struct CompanionModelTest : ModelTest {
  // Without the registered handlers, a delivered message would not reach the models.
  CompanionModelTest() { registerCompanionMessages(); }
  template <class Record>
  static void deliver(ServerMessage<Record> type, const std::type_identity_t<Record>& record) {
    serverSocket().deliver(type, ByteWriter().record(record).bytes());
  }
};

// Keeps the fight value as it was at the moment of the event. An event raised halfway through
// reading would leave the old value here.
struct StageListener : Owner {
  int fight = 0;
  void readFight() { fight = models::companions->of(CompanionKind::fazhen).fight; }
};

TEST_F(CompanionModelTest, TheArrayIsReadFromItsMessagesAndClearedAtLogout) {
  auto& array = models::companions->of(CompanionKind::fazhen);
  StageListener listener;
  array.addEventListener(GlobalEventType::companion_stage, &StageListener::readFight, &listener);
  recordEvent(array, GlobalEventType::companion_stage, "stage");
  recordEvent(array, GlobalEventType::companion_added, "added");
  recordEvent(array, GlobalEventType::companion_huanhua, "look");
  recordEvent(array, GlobalEventType::companion_info, "info");
  ByteWriter out;
  // The order of these writes is the format of the message. The look of 200 goes out as an
  // unsigned byte; read as a signed one it would become -56.
  out.int16(1).int16(20).int32(0).boolean(true).int16(3).int16(4).int16(5).int32(900).ubyte(200);
  out.byte(1).int32(7121).byte(2).byte(1).int32(8).int32(50);
  serverSocket().deliver(MessageType::FAZHEN_UPDATE, out.bytes());
  serverSocket().deliver(MessageType::FAZHEN_UPDATE, out.bytes());
  // The second, identical message changes no stage and adds nothing, so only the general event is
  // repeated.
  EXPECT_EQ(takeRecorded(), "stage, added, info, info");
  EXPECT_EQ(listener.fight, 900) << "the event comes when the whole message is stored";
  EXPECT_TRUE(array.isShow);
  EXPECT_EQ(array.pills, (std::array{3, 4, 5}));
  EXPECT_EQ(array.huanhua, 200);
  EXPECT_EQ(array.skillLevel(7121), 2);
  EXPECT_EQ(selfInfo().companionStages[CompanionKind::fazhen], 1);

  deliver(MessageType::XIAOFEI_HUAXING, {CompanionKind::fazhen, {101, 102}});
  // The message is about look 101, so the stars listed for 102 are dropped although that look is
  // owned.
  deliver(MessageType::XIAOFEI_JINGHUA, {CompanionKind::fazhen, 101, {{101, 2}, {102, 9}}});
  EXPECT_EQ(array.jinHuaList, (std::map<int, int>{{101, 2}}));
  models::companions->clearAllData();
  EXPECT_TRUE(array.huaXing.empty());
  EXPECT_TRUE(array.jinHuaList.empty());
}

TEST_F(CompanionModelTest, UnknownTalentPlacesAreIgnored) {
  deliver(MessageType::RIDER_TALENTUPDATE, {{{CompanionKind::wing, {}}, {CompanionKind::rider, {{0, 9}, {2, 5}, {8, 9}}}}});
  // Places count from 1: place 2 fills the second entry, while 0 and 8 lie outside the list.
  EXPECT_EQ(models::companions->of(CompanionKind::rider).talentList, (SlotLevels{0, 5}));
}

TEST_F(CompanionModelTest, APetUsesTheSkillsOfTheStagesThatItHasReached) {
  std::vector<PetTemplateInfo> stages(4);
  std::vector<SkillTemplateInfo> skills(4);
  for (size_t i = 0; i < 4; ++i) {
    stages[i].templateId = static_cast<int>(i) + 1;
    stages[i].skillId = skills[i].templateId = CompanionFacts::PET_DEFAULT_SKILL_ID + static_cast<int>(i);
  }
  // Of the four skills, the first is the default one, the second drops out through this target
  // type, and the fourth belongs to a stage above 3. Only the third is left for attacking.
  skills[1].targetType = 1;
  fill(*allTemplates::petTemplateList, stages);
  fill(*allTemplates::skillTemplateList, skills);
  CompanionUpdate update;
  update.stage = 3;
  deliver(MessageType::PET_UPDATE, update);
  auto& known = models::companions->petSkills;
  ASSERT_EQ(known.afkSkills.size(), 1u);
  EXPECT_EQ(known.afkSkills[0]->templateId, skills[2].templateId);
  EXPECT_EQ(known.defaultSkill->templateId, skills[0].templateId);
}

TEST(TalentRulesTest, OneTapBuysAsManyLevelsAsTheItemsPayFor) {
  // Ten items pay for five levels, not ten. At 99 a hundred items still buy only one level,
  // because 100 is the last.
  for (auto [level, owned, levels] : {std::array{0, 10, 5}, {0, 1, 1}, {0, 0, 0}, {99, 100, 1}, {100, 99, 0}})
    EXPECT_EQ(TalentRules::affordableLevels(level, owned), levels) << level << " with " << owned;
}

TEST(TalentRulesTest, LevelsAndTheSuitAddUp) {
  TalentRules mount(CompanionKind::rider);
  EXPECT_EQ(propertyOf(mount.totalProperties({0, 0, 0, 0, 0, 41}), PropertyType::DELIGENCY), 1490.5);
  EXPECT_EQ(TalentRules::fight({2}), 120);
  // A place at level 10 gives 40 * (1 + ... + 10) = 2200, just as level 2 gives 40 * (1 + 2) =
  // 120. Seven equal places add 10000 for the suit.
  EXPECT_EQ(TalentRules::fight({10, 10, 10, 10, 10, 10, 10}), 7 * 2200 + 10000);
  EXPECT_EQ(TalentRules::getSuitFight(6), 75000);
  EXPECT_EQ(propertyOf(mount.suitProperties(1), PropertyType::HEARTH_POWER), 5000);
  EXPECT_EQ(propertyOf(TalentRules(CompanionKind::pet).suitProperties(1), PropertyType::HURT), 1000);
}

TEST_F(CompanionModelTest, TheMainRuneStartsAtLevelZeroAndLimitsTheOthers) {
  // The first number is the step, the second the rune, with 0 for the main one. A step of the main
  // rune opens ten levels of the others.
  fill(*allTemplates::wingRuneTemplateList, {{1, 0, {{8, 100}}, {}, {70, 1}, {}, 1},
                                             {2, 0, {{8, 250}}, {}, {70, 2}, {}, 2},
                                             {1, 1, {{1, 0}}, {}, {71, 1}, {{1, 3}}, 1},
                                             {2, 1, {{1, 40}}, {}, {71, 2}, {{1, 5}}, 2}});
  EXPECT_EQ(Runes{}.itemForNextLevel(Runes::MAIN), 70);
  EXPECT_EQ(Runes{}.affordableLevels(Runes::MAIN, 99), 2);
  EXPECT_EQ(Runes{}.affordableLevels(1, 99), 0);
  EXPECT_EQ((Runes{1, {9}}.affordableLevels(1, 99)), 1);
  // Level 10 costs 1 item and level 11 costs 2, which leaves 1 of the 4, too few for level 12.
  EXPECT_EQ((Runes{2, {9}}.affordableLevels(1, 4)), 2);
  EXPECT_EQ(propertyOf(Runes{1, {10}}.totalProperties(), 1), 30);
  // Level 11 is one level into the second step: 40 + 1 * 5 = 45. Level 10 still belongs to the
  // first: 0 + 10 * 3 = 30.
  EXPECT_EQ(propertyOf(Runes{2, {11}}.totalProperties(), 1), 45);
  // Only the gain is returned: 250 - 100.
  EXPECT_EQ(propertyOf(Runes{1, {}}.nextLevelProperties(Runes::MAIN), 8), 150);
}
