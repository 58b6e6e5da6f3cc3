// Tests fights and gathering on the sandbox server.
#include "protocol/fight.h"

#include "core/events/trigger.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "engine/app/headless_frames.h"
#include "net/install.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/travel.h"
#include "tests/support/sandbox_client.h"
#include "tests/support/screen_test.h"
#include "tests/support/strike.h"
#include "world/install.h"

// The client and the sandbox server run side by side here, so a test can give an order on the
// client (bus, sceneInfo, globalManager) and check the effect on the server (serverHero,
// game.world). An empty game.complaints at the end means that the server objected to nothing the
// client sent.
struct FightTest : ScreenTest, SandboxClient {
  static constexpr int WEAKEST_MONSTER = 2001, HERB = 1001, MEADOW = 2002;  // MEADOW: the map with both
  static constexpr int SLASH = 102;
  FightTest() : ScreenTest({installNet, installWorld}) {}
  // Time is counted in frames, 60 to a second, so waitFor(5, ...) gives up after 300 frames.
  template <class IsDone>
  bool waitFor(int seconds, IsDone isDone) {
    return app().runUntil(isDone, seconds * 60);
  }
  // Maps a skill id to the time of its last use as the server knows it. Reading an unused skill
  // with [] inserts 0, so a value above 0 means that the skill was used.
  std::map<int, int64_t>& skillsUsed() { return game.world.fight.skillUsedAtMs[serverHero()]; }
  int copper() { return selfInfo().moneyInfo.copper; }
  // A spot counts while it has a respawn time, no matter who has gathered it.
  int64_t gatheredCount() {
    return std::ranges::count_if(serverHero().zone->spots, [](auto& spot) { return spot.second.respawnsAtMs > 0; });
  }
  // Leaves the hero on the meadow with a slash ordered but the enemy still out of reach, so that a
  // test can act during the walk. It returns void because the ASSERT macros leave the function
  // with a plain return.
  void tapSlashFarFromEnemies() {
    ASSERT_TRUE(waitForMap());
    // Both sides have to know the skill: the server's hero gets it here, the client's list in the
    // next line.
    serverHero().hero.skills[SLASH] = 1;
    models::skillList->addSkill(make<SkillItemInfo>(SLASH));
    game.world.travel.travelTo(serverHero(), *game.world.openZone(MEADOW), MapPoint{600, 600});
    ASSERT_TRUE(waitForMap());
    // The map can be ready before its monsters are, and without one the skill would have no
    // target.
    ASSERT_TRUE(waitFor(5, [] { return !!sceneInfo().getNearlySelectable(selfOnMap()->getPosition(), {.monsters = true}); }));
    globalManager.sceneModule->attackTester.selectSkill(models::skillList->getSkillByGroupId(SLASH));
  }
  // With 1 hit point left, the first blow that hurts is deadly, so callers need not care about
  // damage or defence.
  void strikeDown(sandbox::Fighter& attacker, sandbox::Fighter& target) {
    target.hp = 1;
    strikeUntilHurt(game.world.fight, attacker, target, 1);
  }
  // Finds the server's counterpart of the monster selected on the client, as both sides use the
  // same id. Something must be selected, and at() throws if the monster is not in the hero's zone.
  sandbox::Fighter& target() { return serverHero().zone->monsters.at(static_cast<int>(sceneInfo().getCurrentSelectObjInfo()->getObjId())); }
  // Counts 15 points of experience per kill and rounds down: 45 points give 3 kills, 44 give 2.
  int killCount() { return static_cast<int>(selfInfo().exp) / 15; }
  // Keeps a fight going for as long as a test needs. It changes only the zone the hero is in at
  // that moment, so call it after the arrival on the meadow.
  void makeMonstersHarmless() {
    for (auto& [id, monster] : serverHero().zone->monsters) {
      monster.powers.attack = 0;
      monster.powers.defense = 1'000'000;
    }
  }
};

TEST_F(FightTest, AWalkToMonstersLeadsToTheirMapAndIntoAutoFight) {
  ASSERT_TRUE(waitForMap());
  int before = copper();
  bus().dispatch(GlobalEventType::trigger_walkToMonster, WEAKEST_MONSTER);
  ASSERT_TRUE(waitForMap());
  EXPECT_EQ(globalData.currentMapId, MEADOW);
  EXPECT_TRUE(waitFor(60, [&] { return killCount() >= 3; })) << "auto-fight attacks one monster after the other";
  EXPECT_TRUE(waitFor(10, [&] { return copper() > before; })) << "auto-fight picks up drops";
  EXPECT_TRUE(selfOnMap()->stateInfo.getAfk());
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(FightTest, SlowFramesMakeNoAttackComeTooEarly) {
  ASSERT_TRUE(waitForMap());
  bus().dispatch(GlobalEventType::trigger_walkToMonster, WEAKEST_MONSTER);
  ASSERT_TRUE(waitForMap());
  makeMonstersHarmless();
  // The delays below are aimed at the cooldown between attacks, so the walk to the monster has to
  // be over first.
  ASSERT_TRUE(waitFor(60, [&] { return selfOnMap()->stateInfo.getIsFight(); }));
  // The 40 rounds run 30, 31 and so on up to 69 frames before the next slow one, which shifts the
  // delay by one frame per round.
  for (int frames = 30; frames < 70; ++frames) {  // a slow frame at every point of the cooldown
    app().runFrames(frames);
    delayNextFrame(700);
  }
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(FightTest, ASilentConnectionDelaysNoMoreAttacksThanTheServerAccepts) {
  // Stands between the client's socket and the server's pipe and imitates a connection that stalls
  // without closing. During the silence the client's bytes pile up in waiting_ and the server's
  // stay in the inner connection.
  struct Tunnel : Transport {
    Tunnel(std::unique_ptr<Transport> connection, const int64_t& silentSinceMs)
        : connection_(std::move(connection)), silentSinceMs_(silentSinceMs) {}
    State state() override { return connection_->state(); }
    // Only collects the bytes. They leave with the next receive() outside a silence, so attacks
    // sent during a silence reach the server late and all at once.
    void send(std::string_view bytes) override { waiting_ += bytes; }
    std::string receive() override {
      if (silentSinceMs_) return "";
      // The exchange empties waiting_ in the same step, so that no byte is sent twice.
      connection_->send(std::exchange(waiting_, ""));
      return connection_->receive();
    }
    void close() override { connection_->close(); }
    // Tells the client how long nothing has arrived: silent since 5000 and now 8000 gives 3000.
    int64_t silenceMs() override { return silentSinceMs_ ? timeMs() - silentSinceMs_ : 0; }
    std::unique_ptr<Transport> connection_;
    // A reference to the test's variable, so that the test can start and end the silence although
    // the socket owns the tunnel.
    const int64_t& silentSinceMs_;  // 0 = not silent
    std::string waiting_;
  };
  int64_t silentSinceMs = 0;
  // Has to precede connect(), so that the connection is made through the tunnel.
  serverSocket().setTransport([&](auto&, int) { return std::make_unique<Tunnel>(game.pipe(), silentSinceMs); });
  connect();
  ASSERT_TRUE(waitForMap());
  bus().dispatch(GlobalEventType::trigger_walkToMonster, WEAKEST_MONSTER);
  ASSERT_TRUE(waitForMap());
  makeMonstersHarmless();
  ASSERT_TRUE(waitFor(60, [&] { return selfOnMap()->stateInfo.getIsFight(); }));
  silentSinceMs = timeMs();
  runSeconds(20);
  // Now the attacks held back arrive together. The server would complain if the client had gone on
  // attacking for the whole 20 seconds.
  silentSinceMs = 0;
  runSeconds(5);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
  EXPECT_TRUE(selfOnMap()->stateInfo.getIsFight()) << "the fight continues";
}

TEST_F(FightTest, ATappedMonsterIsAttackedUntilItIsDeadAndThenNobodyElse) {
  ASSERT_TRUE(waitForMap());
  bus().dispatch(GlobalEventType::trigger_jumpToMap, MEADOW);
  ASSERT_TRUE(waitForMap());
  auto& scene = sceneInfo();
  Ref<SceneMonsterInfo> prey;
  // A tap hits a figure on the screen, not a record, so the monster needs its figure too.
  ASSERT_TRUE(waitFor(5, [&] {
    prey = scene.sceneMonsterList.getCanAttackMonsterNearPoint(selfOnMap()->getPosition());
    return prey && globalManager.sceneModule->figures.find(*prey);
  }));
  tapGround(prey->getPosition() - Point{0, 20});
  EXPECT_TRUE(prey->getIsSelect());
  EXPECT_TRUE(waitFor(20, [&] { return prey->stateInfo.getIsDead(); }));
  // The hero stops attacking soon after the kill, but the fight state lasts until the server takes
  // it back, hence the longer limit below.
  EXPECT_TRUE(waitFor(3, [&] { return !selfOnMap()->stateInfo.doingAttack(); }));
  EXPECT_TRUE(waitFor(12, [&] { return !selfOnMap()->stateInfo.getIsFight(); })) << "the server ends the fight after a while";
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

// Skill icons look ready during the short pause that follows the use of any skill, so the player may tap one too early.
TEST_F(FightTest, ASkillTappedDuringThePauseIsCastUnlessThePlayerDoesSomethingElse) {
  constexpr int HEAL = 103;
  ASSERT_TRUE(waitForMap());
  for (int id : {SLASH, HEAL}) {
    serverHero().hero.skills[id] = 1;
    models::skillList->addSkill(make<SkillItemInfo>(id));
  }
  auto& meadow = *game.world.openZone(MEADOW);
  struct Case {
    const char* meanwhile;
    std::function<void()> happens;
    bool isCast;
  };
  // Each case runs with both skills. Only "nothing" and "the death of the target" leave the tapped
  // skill waiting; the other four make the hero drop it.
  for (auto& [meanwhile, happens, isCast] : std::initializer_list<Case>{
           {"nothing", [] {}, true},
           {"the death of the target", [&] { strikeDown(serverHero(), target()); }, true},
           {"a walk", [&] { globalManager.sceneModule->walkTester.walkToPoint(selfOnMap()->getPosition() + Point{0, 60}); }, false},
           {"the end of the fight", [] { bus().dispatch(GlobalEventType::trigger_hangUp, false); }, false},
           {"death and revival",
            [&] {
              strikeDown(target(), serverHero());
              // Lets the client learn of the death before it asks for the revival.
              app().runFrames(10);
              SceneMessageSender::requestRevivalInPlace();
            },
            false},
           {"a move by the server", [&] { game.world.travel.travelTo(serverHero(), meadow, MapPoint{700, 700}); }, false},
       })
    for (int id : {SLASH, HEAL}) {
      SCOPED_TRACE(formatText("skill %s, and then: %s", id, meanwhile));
      game.world.travel.travelTo(serverHero(), meadow, MapPoint{600, 600});
      ASSERT_TRUE(waitForMap());
      ASSERT_TRUE(waitFor(5, [] { return !!sceneInfo().getNearlySelectable(selfOnMap()->getPosition(), {.monsters = true}); }));
      auto skill = models::skillList->getSkillByGroupId(id);
      // Clears the skill's own cooldown and then starts the common pause, so that only the pause
      // holds the skill back.
      skill->setLastUseTime(0);
      skill->setCommonCD();
      // Uses from earlier rounds would otherwise count in the checks below.
      skillsUsed().clear();
      // The default skill starts the fight and selects an enemy, which target() relies on in two
      // of the cases. The tested skill follows as a second tap during the pause.
      globalManager.sceneModule->attackTester.selectSkill(models::skillList->defaultSkill);
      globalManager.sceneModule->attackTester.selectSkill(skill);
      app().runFrames(10);
      // After 10 frames, a sixth of a second, the skill must still be waiting, or the event below
      // would come too late to cancel it.
      EXPECT_EQ(skillsUsed()[id], 0);
      happens();
      runSeconds(5);
      EXPECT_EQ(skillsUsed()[id] > 0, isCast);
    }
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(FightTest, ASeriesOfTapsAttacksNobodyElseAfterTheTargetIsDead) {
  tapSlashFarFromEnemies();
  ASSERT_TRUE(waitFor(5, [&] { return skillsUsed()[SLASH] > 0; }));
  for (auto& [id, monster] : serverHero().zone->monsters) monster.hp = monster.powers.maxHP = 100'000;
  // Has to follow the loop, which would overwrite the 1. The target now falls at the next blow
  // that hurts, while the others have plenty left, so a new kill means the target.
  target().hp = 1;
  auto tap = [] {
    globalManager.sceneModule->attackTester.selectSkill(models::skillList->defaultSkill);
    app().runFrames(10);
  };
  int killsBefore = killCount();
  // Stops at the first kill, or after 200 taps of 10 frames, about 33 seconds.
  for (int taps = 0; taps < 200 && killCount() == killsBefore; ++taps) tap();
  ASSERT_GT(killCount(), killsBefore);
  // These taps come after the death and are the ones that could start an attack on a neighbour.
  for (int late = 0; late < 2; ++late) tap();
  runSeconds(2);
  EXPECT_FALSE(selfOnMap()->stateInfo.doingAttack());
}

TEST_F(FightTest, ATappedSkillIsKeptWhenOthersKillTheTarget) {
  tapSlashFarFromEnemies();
  for (int fallen = 0; fallen < 2; ++fallen) {
    ASSERT_TRUE(waitFor(2, [&] { return selfOnMap()->isWalking && sceneInfo().getCurrentSelectObjInfo(); }));
    // Reports the death on the client's bus only; the monster on the server is not struck. The
    // hero has to turn to another enemy and still remember the slash.
    bus().dispatch(GlobalEventType::scene_monsterHpZero, sceneInfo().getCurrentSelectObjInfo()->getObjId());
    EXPECT_FALSE(selfOnMap()->isWalking) << "the walk to the dead target has ended";
  }
  EXPECT_TRUE(waitFor(5, [&] { return skillsUsed()[SLASH] > 0; }));
}

TEST_F(FightTest, SteeringAwayFromAnEnemyEndsTheFight) {
  tapSlashFarFromEnemies();
  Point enemy = sceneInfo().getCurrentSelectObjInfo()->getPosition(), start = selfOnMap()->getPosition();
  // A vector of length 1 that points away from the enemy: with the enemy at (700, 600) and the
  // hero at (600, 600) it is (-1, 0). The two must not stand on the same point.
  globalData.joystickDirection = (start - enemy) * (1 / distance(start, enemy));
  runSeconds(1);
  globalData.joystickDirection = {};
  // With the joystick released, a fight that was merely interrupted would resume in this second.
  runSeconds(1);
  EXPECT_FALSE(selfOnMap()->stateInfo.doingAttack());
  EXPECT_GT(distance(enemy, selfOnMap()->getPosition()), distance(enemy, start));
}

TEST_F(FightTest, ADeadHeroCanBeRevivedOnTheSpot) {
  ASSERT_TRUE(waitForMap());
  bus().dispatch(GlobalEventType::trigger_jumpToMap, MEADOW);
  ASSERT_TRUE(waitForMap());
  // Auto-fight is on, so the check after the death shows that dying stops the attacks.
  bus().dispatch(GlobalEventType::trigger_hangUp, true);
  serverHero().hp = 1;
  strikeUntilHurt(game.world.fight, serverHero().zone->monsters.begin()->second, serverHero(), 0);
  ASSERT_TRUE(waitFor(10, [&] { return selfOnMap()->stateInfo.getIsDead(); }));
  EXPECT_FALSE(selfOnMap()->stateInfo.doingAttack());
  SceneMessageSender::requestRevivalInPlace();
  EXPECT_TRUE(waitFor(2, [&] { return !selfOnMap()->stateInfo.getIsDead(); }));
  EXPECT_EQ(selfOnMap()->getCurrentHp(), selfOnMap()->getTotalHp());
  EXPECT_TRUE(globalManager.sceneModule->walkTester.canWalk());
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

// Moves all herbs into view, because the walk to a herb out of view leads to a random place, which may be empty.
TEST_F(FightTest, IfSomebodyElseTakesAHerbTheHeroGathersAnother) {
  ASSERT_TRUE(waitForMap());
  auto& meadow = *game.world.openZone(MEADOW);
  MapPoint start = game.world.travel.arrivalPlace(meadow);
  int distance = 0;
  for (auto& [id, spot] : meadow.spots) {
    // Puts the spots in a row, 120 apart: from an arrival at x = 500 they go to 620, 740, 860 and
    // so on, or to the nearest free ground. The hero travels only afterwards, so that the client
    // sees the new places.
    distance += 120;
    spot.place = meadow.ground->nearestFree({start.x + distance, start.y});
  }
  game.world.travel.travelTo(serverHero(), meadow, start);
  ASSERT_TRUE(waitForMap());
  auto& herbs = sceneInfo().sceneCollectList;
  // One herb vanishes while it is gathered and one during the walk, so a third must be left to
  // gather.
  ASSERT_TRUE(waitFor(5, [&] { return herbs.records().size() >= 3; }));
  bus().dispatch(GlobalEventType::trigger_walkToCollect, HERB);
  ASSERT_TRUE(waitFor(10, [&] { return selfOnMap()->getCollectId() > 0; }));
  herbs.removeCollect(selfOnMap()->getCollectId());  // while the hero gathers it
  ASSERT_TRUE(waitFor(10, [&] { return selfOnMap()->getCollectId() <= 0 && selfOnMap()->isWalking; }));
  herbs.removeCollect(herbs.getNearlyCollectByTemplateId(HERB, selfOnMap()->getPosition())->getObjId());  // while the hero walks to it
  EXPECT_TRUE(waitFor(10, [&] { return gatheredCount() == 1; }));
}

TEST_F(FightTest, HerbsAreGatheredOneAfterTheOtherUntilThePlayerGoesElsewhere) {
  // Returns null while there is no bar, so it can serve as the condition of waitFor.
  auto bar = [&] { return layers().fixUIContainer->find("progressBar"); };
  ASSERT_TRUE(waitForMap());
  bus().dispatch(GlobalEventType::trigger_walkToCollect, HERB);
  ASSERT_TRUE(waitForMap());
  EXPECT_TRUE(waitFor(120, [&] { return gatheredCount() == 2; }));
  ASSERT_TRUE(waitFor(60, bar)) << "the hero gathers a third herb";
  globalManager.sceneModule->walkTester.walkToPoint(selfOnMap()->getPosition() + Point{100, 0});
  app().runFrames(1);
  EXPECT_FALSE(bar());
  // The client removes its bar within a frame, but the server needs time to hear that the
  // gathering is over.
  runSeconds(1);
  EXPECT_EQ(serverHero().gatheredSpotId, 0);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(FightTest, AutoFightEndsTheGathering) {
  ASSERT_TRUE(waitForMap());
  bus().dispatch(GlobalEventType::trigger_walkToCollect, HERB);
  ASSERT_TRUE(waitForMap());
  // Asks the server, so that the gathering has begun there too before auto-fight interrupts it.
  ASSERT_TRUE(waitFor(30, [&] { return serverHero().gatheredSpotId > 0; }));
  bus().dispatch(GlobalEventType::trigger_hangUp, true);
  EXPECT_TRUE(waitFor(30, [&] { return killCount() > 0; }));
  EXPECT_EQ(gatheredCount(), 0);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(FightTest, TheBarOfAnAnnouncedAttackIsShownUntilTheAttackIsCancelled) {
  ASSERT_TRUE(waitForMap());
  constexpr int64_t FALLEN = 999;  // an attacker who has died and left the map
  // A duration of 0 cancels the announcement. The last pair does so for an attacker who is not on
  // the map, so hiding the bar must not depend on finding him.
  for (auto [who, milliseconds] : {std::pair{serverHero().id, 5000}, {serverHero().id, 0}, {serverHero().id, 5000}, {FALLEN, 0}}) {
    serverHero().send(MessageType::TARGET_ATTACKED_WAITING,
                      {.kind = serverHero().kind, .roleId = who, .state = serverHero().state, .durationMs = milliseconds});
    app().runFrames(10);
    EXPECT_EQ(has("progressBar"), milliseconds > 0);
    if (milliseconds > 0) EXPECT_EQ(text("progressBar/label"), "安娜准备中……");
  }
}
