// Tests fights and gathering on the sandbox server.
#include "protocol/fight.h"

#include "core/events/trigger.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "engine/app/by_hand.h"
#include "net/install.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/travel.h"
#include "tests/support/in_world.h"
#include "tests/support/screen_test.h"
#include "world/install.h"

struct FightTest : ScreenTest, InWorld {
  static constexpr int GRASS = 2001, HERB = 1001, MEADOW = 2002;  // GRASS: the weakest monster; MEADOW: the map with GRASS and HERB
  static constexpr int SLASH = 102;
  FightTest() : ScreenTest({installNet, installWorld}) {}
  template <class Reached>
  bool within(int seconds, Reached reached) {
    return app().until(reached, seconds * 60);
  }
  std::map<int, int64_t>& skillsUsed() { return game.world.fight.skillUsedAt[hero()]; }
  int copper() { return selfInfo().moneyInfo.copper; }
  int64_t gathered() {
    return std::ranges::count_if(hero().field->spots, [](auto& spot) { return spot.second.returnsAt > 0; });
  }
  void tapSlashFarFromEnemies() {
    ASSERT_TRUE(enter());
    hero().hero.skills[SLASH] = 1;
    models::skillList->addSkill(make<SkillItemInfo>(SLASH));
    game.world.travel.go(hero(), *game.world.openField(MEADOW), MapPoint{600, 600});
    ASSERT_TRUE(enter());
    ASSERT_TRUE(within(5, [] { return !!sceneInfo().getNearlySelectable(selfOnMap()->getPosition(), {.monsters = true}); }));
    globalManager.sceneModule->attackTester.selectSkill(models::skillList->getSkillByGroupId(SLASH));
  }
  void strikeDown(sandbox::Fighter& by, sandbox::Fighter& target) {
    target.hp = 1;
    while (target.alive()) game.world.fight.strike(by, {&target}, *sandbox::Fight::plainSkill(1), 1, target.place);
  }
  sandbox::Fighter& target() {
    auto chosen = sceneInfo().getCurrentSelectObjInfo();
    return hero().field->monsters.at(static_cast<int>(chosen->getObjId()));
  }
  int killed() { return static_cast<int>(selfInfo().exp) / 15; }
};

TEST_F(FightTest, AWalkToMonstersLeadsToTheirMapAndIntoAutoFight) {
  ASSERT_TRUE(enter());
  int before = copper();
  bus().dispatch(GlobalEventType::trigger_walkToMonster, GRASS);
  ASSERT_TRUE(enter());
  EXPECT_EQ(globalData.currentMapId, MEADOW);
  EXPECT_TRUE(within(60, [&] { return killed() >= 3; })) << "auto-fight attacks one monster after the other";
  EXPECT_TRUE(within(10, [&] { return copper() > before; })) << "auto-fight picks up drops";
  EXPECT_TRUE(self()->stateInfo.getAfk());
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(FightTest, SlowFramesMakeNoAttackComeTooEarly) {
  ASSERT_TRUE(enter());
  bus().dispatch(GlobalEventType::trigger_walkToMonster, GRASS);
  ASSERT_TRUE(enter());
  for (auto& [id, monster] : hero().field->monsters) monster.powers.attack = 0, monster.powers.defense = 1'000'000;
  ASSERT_TRUE(within(60, [&] { return self()->stateInfo.getIsFight(); }));
  for (int frames = 30; frames < 70; ++frames) {  // a slow frame at every point of the cooldown
    app().frames(frames);
    skipTime(700);
  }
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(FightTest, ASilentConnectionDelaysNoMoreAttacksThanTheServerAccepts) {
  struct Tunnel : Transport {
    Tunnel(std::unique_ptr<Transport> line, const int64_t& began) : line_(std::move(line)), began_(began) {}
    State state() override { return line_->state(); }
    void send(std::string_view bytes) override { waiting_ += bytes; }
    std::string receive() override {
      if (began_) return "";
      line_->send(std::exchange(waiting_, ""));
      return line_->receive();
    }
    void close() override { line_->close(); }
    int64_t silence() override { return began_ ? timeMs() - began_ : 0; }
    std::unique_ptr<Transport> line_;
    const int64_t& began_;
    std::string waiting_;
  };
  int64_t began = 0;
  serverSocket().transport([&](auto&, int) { return std::make_unique<Tunnel>(game.pipe(), began); });
  connect();
  ASSERT_TRUE(enter());
  bus().dispatch(GlobalEventType::trigger_walkToMonster, GRASS);
  ASSERT_TRUE(enter());
  for (auto& [id, monster] : hero().field->monsters) monster.powers.attack = 0, monster.powers.defense = 1'000'000;
  ASSERT_TRUE(within(60, [&] { return self()->stateInfo.getIsFight(); }));
  began = timeMs();
  app().frames(20 * 60);
  began = 0;
  app().frames(5 * 60);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
  EXPECT_TRUE(self()->stateInfo.getIsFight()) << "the fight continues";
}

TEST_F(FightTest, ATappedMonsterIsAttackedUntilItIsDeadAndThenNobodyElse) {
  ASSERT_TRUE(enter());
  bus().dispatch(GlobalEventType::trigger_jumpToMap, MEADOW);
  ASSERT_TRUE(enter());
  auto& scene = sceneInfo();
  Ref<SceneMonsterInfo> prey;
  ASSERT_TRUE(within(5, [&] {
    prey = scene.sceneMonsterList.getCanAttackMonsterNearPoint(self()->getPosition());
    return prey && globalManager.sceneModule->figures.find(*prey);
  }));
  tapGround(prey->getPosition() - Point{0, 20});
  EXPECT_TRUE(prey->getIsSelect());
  EXPECT_TRUE(within(20, [&] { return prey->stateInfo.getIsDead(); }));
  EXPECT_TRUE(within(3, [&] { return !self()->stateInfo.doingAttack(); }));
  EXPECT_TRUE(within(12, [&] { return !self()->stateInfo.getIsFight(); })) << "the server ends the fight after a while";
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

// Skill icons look ready during the short pause that follows the use of any skill, so the player may tap one too early.
TEST_F(FightTest, ASkillTappedDuringThePauseIsCastUnlessThePlayerDoesSomethingElse) {
  constexpr int HEAL = 103;
  ASSERT_TRUE(enter());
  for (int id : {SLASH, HEAL}) {
    hero().hero.skills[id] = 1;
    models::skillList->addSkill(make<SkillItemInfo>(id));
  }
  auto& meadow = *game.world.openField(MEADOW);
  struct Case {
    const char* meanwhile;
    std::function<void()> happens;
    bool isCast;
  };
  for (auto& [meanwhile, happens, isCast] : std::initializer_list<Case>{
           {"nothing", [] {}, true},
           {"the death of the target", [&] { strikeDown(hero(), target()); }, true},
           {"a walk", [&] { globalManager.sceneModule->walkTester.walkToPoint(self()->getPosition() + Point{0, 60}); }, false},
           {"the end of the fight", [] { bus().dispatch(GlobalEventType::trigger_hangUp, false); }, false},
           {"death and revival", [&] { strikeDown(target(), hero()), app().frames(10), SceneMessageSender::sendReliveInPlace(); }, false},
           {"a move by the server", [&] { game.world.travel.go(hero(), meadow, MapPoint{700, 700}); }, false},
       })
    for (int id : {SLASH, HEAL}) {
      SCOPED_TRACE(filled("skill %s, and then: %s", id, meanwhile));
      game.world.travel.go(hero(), meadow, MapPoint{600, 600});
      ASSERT_TRUE(enter());
      ASSERT_TRUE(within(5, [] { return !!sceneInfo().getNearlySelectable(selfOnMap()->getPosition(), {.monsters = true}); }));
      auto skill = models::skillList->getSkillByGroupId(id);
      skill->setLastUseTime(0);
      skill->setCommonCD();
      skillsUsed().clear();
      globalManager.sceneModule->attackTester.selectSkill(models::skillList->defaultSkill);
      globalManager.sceneModule->attackTester.selectSkill(skill);
      app().frames(10);
      EXPECT_EQ(skillsUsed()[id], 0);
      happens();
      app().frames(300);
      EXPECT_EQ(skillsUsed()[id] > 0, isCast);
    }
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(FightTest, ASeriesOfTapsAttacksNobodyElseAfterTheTargetIsDead) {
  tapSlashFarFromEnemies();
  ASSERT_TRUE(within(5, [&] { return skillsUsed()[SLASH] > 0; }));
  for (auto& [id, monster] : hero().field->monsters) monster.hp = monster.powers.maxHP = 100'000;
  target().hp = 1;
  auto tap = [] {
    globalManager.sceneModule->attackTester.selectSkill(models::skillList->defaultSkill);
    app().frames(10);
  };
  for (int before = killed(); killed() == before;) tap();
  for (int late = 0; late < 2; ++late) tap();
  app().frames(120);
  EXPECT_FALSE(self()->stateInfo.doingAttack());
}

TEST_F(FightTest, ATappedSkillIsKeptWhenOthersKillTheTarget) {
  tapSlashFarFromEnemies();
  for (int fallen = 0; fallen < 2; ++fallen) {
    ASSERT_TRUE(within(2, [&] { return self()->isWalking && sceneInfo().getCurrentSelectObjInfo(); }));
    bus().dispatch(GlobalEventType::scene_monsterHpZero, sceneInfo().getCurrentSelectObjInfo()->getObjId());
    EXPECT_FALSE(self()->isWalking) << "the walk to the dead target has ended";
  }
  EXPECT_TRUE(within(5, [&] { return skillsUsed()[SLASH] > 0; }));
}

TEST_F(FightTest, SteeringAwayFromAnEnemyEndsTheFight) {
  tapSlashFarFromEnemies();
  Point enemy = sceneInfo().getCurrentSelectObjInfo()->getPosition(), start = self()->getPosition();
  globalData.padWay = (start - enemy) * (1 / distance(start, enemy));
  app().frames(60);
  globalData.padWay = {};
  app().frames(60);
  EXPECT_FALSE(self()->stateInfo.doingAttack());
  EXPECT_GT(distance(enemy, self()->getPosition()), distance(enemy, start));
}

TEST_F(FightTest, ADeadHeroCanBeRevivedOnTheSpot) {
  ASSERT_TRUE(enter());
  bus().dispatch(GlobalEventType::trigger_jumpToMap, MEADOW);
  ASSERT_TRUE(enter());
  bus().dispatch(GlobalEventType::trigger_hangUp, true);
  hero().hp = 1;
  while (hero().alive())
    game.world.fight.strike(hero().field->monsters.begin()->second, {&hero()}, *sandbox::Fight::plainSkill(0), 1, hero().place);
  ASSERT_TRUE(within(10, [&] { return self()->stateInfo.getIsDead(); }));
  EXPECT_FALSE(self()->stateInfo.doingAttack());
  SceneMessageSender::sendReliveInPlace();
  EXPECT_TRUE(within(2, [&] { return !self()->stateInfo.getIsDead(); }));
  EXPECT_EQ(self()->getCurrentHp(), self()->getTotalHp());
  EXPECT_TRUE(globalManager.sceneModule->walkTester.canWalk());
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

// Moves all herbs into view, because the walk to a herb out of view leads to a random place, which may be empty.
TEST_F(FightTest, IfSomebodyElseTakesAHerbTheHeroGathersAnother) {
  ASSERT_TRUE(enter());
  auto& meadow = *game.world.openField(MEADOW);
  MapPoint start = game.world.travel.entry(meadow);
  for (int beside = 0; auto& [id, spot] : meadow.spots) spot.place = meadow.ground->nearest({start.x + (beside += 120), start.y});
  game.world.travel.go(hero(), meadow, start);
  ASSERT_TRUE(enter());
  auto& herbs = sceneInfo().sceneCollectList;
  ASSERT_TRUE(within(5, [&] { return herbs.records().size() >= 3; }));
  bus().dispatch(GlobalEventType::trigger_walkToCollect, HERB);
  ASSERT_TRUE(within(10, [&] { return self()->getCollectId() > 0; }));
  herbs.removeCollect(self()->getCollectId());  // while the hero gathers it
  ASSERT_TRUE(within(10, [&] { return self()->getCollectId() <= 0 && self()->isWalking; }));
  herbs.removeCollect(herbs.getNearlyCollectByTemplateId(HERB, self()->getPosition())->getObjId());  // while the hero walks to it
  EXPECT_TRUE(within(10, [&] { return gathered() == 1; }));
}

TEST_F(FightTest, HerbsAreGatheredOneAfterTheOtherUntilThePlayerGoesElsewhere) {
  auto bar = [&] { return layers().fixUIContainer->find("progressBar"); };
  ASSERT_TRUE(enter());
  bus().dispatch(GlobalEventType::trigger_walkToCollect, HERB);
  ASSERT_TRUE(enter());
  EXPECT_TRUE(within(120, [&] { return gathered() == 2; }));
  ASSERT_TRUE(within(60, bar)) << "the hero gathers a third herb";
  globalManager.sceneModule->walkTester.walkToPoint(self()->getPosition() + Point{100, 0});
  app().frames(1);
  EXPECT_FALSE(bar());
  app().frames(60);
  EXPECT_EQ(hero().gathering, 0);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(FightTest, AutoFightEndsTheGathering) {
  ASSERT_TRUE(enter());
  bus().dispatch(GlobalEventType::trigger_walkToCollect, HERB);
  ASSERT_TRUE(enter());
  ASSERT_TRUE(within(30, [&] { return hero().gathering > 0; }));
  bus().dispatch(GlobalEventType::trigger_hangUp, true);
  EXPECT_TRUE(within(30, [&] { return killed() > 0; }));
  EXPECT_EQ(gathered(), 0);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(FightTest, TheBarOfAnAnnouncedAttackIsShownUntilTheAttackIsCancelled) {
  ASSERT_TRUE(enter());
  constexpr int64_t FALLEN = 999;  // an attacker who has died and left the map
  for (auto [who, milliseconds] : {std::pair{hero().id, 5000}, {hero().id, 0}, {hero().id, 5000}, {FALLEN, 0}}) {
    hero().send(MessageType::TARGET_ATTACKED_WAITING,
                TargetAttackedWaiting{.kind = hero().kind, .roleId = who, .state = hero().state, .milliseconds = milliseconds});
    app().frames(10);
    EXPECT_EQ(scene().find("progressBar") != nullptr, milliseconds > 0);
  }
}
