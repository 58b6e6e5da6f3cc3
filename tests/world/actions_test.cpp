/*
 * Drives the player's walks, teleports, attacks, auto-fight and dungeon entries, by direct calls
 * or by events on the bus, and checks the requests that reach a fake server. Teleports, attacks
 * and auto-fight are built on the same WalkTester, so an action begun through one of them can end
 * or replace a walk begun through another. Taking or counting requests also removes them from the
 * fake server, so a check sees only what was sent since the last one of its type. The template
 * tables are global: a test that needs other rows fills them before it makes the skills or
 * monsters that use them.
 */
#include <set>

#include "core/events/copies.h"
#include "core/events/trigger.h"
#include "data/model/companions/companions.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/league_info.h"
#include "data/model/people/team_data.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/skill_template.h"
#include "data/static/world/buff_template.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/pk_mode_type.h"
#include "protocol/copies.h"
#include "protocol/copy_vote.h"
#include "protocol/fight.h"
#include "protocol/items.h"
#include "tests/world/scene_world.h"
#include "world/actions/attack_tester.h"
#include "world/actions/copy_tester.h"
#include "world/actions/fly_tester.h"
#include "world/actions/walk_tester.h"
#include "world/fight/self_afk_behavior.h"

using namespace GlobalEventType;

// The local player at (100, 100) on a map, with the objects that carry out the player's actions.
struct Actions : SceneWorld {
  // BLOW reaches 100 units and TOUCH 0, so the tests can compare a skill with some range to one
  // that needs contact.
  static constexpr int OTHER_MAP = 1002, BLOW = 101, TOUCH = 102, HARE_TYPE = 6;
  // Must stay declared before teleport and attack, which are constructed from it: members are
  // initialised in the order of their declaration.
  WalkTester walk;
  FlyTester teleport{walk};
  AttackTester attack{walk};
  // Set in the constructor after addSelf(), and not owned here: the scene's player list holds the
  // object.
  SelfScenePlayerInfo* self;

  Actions() {
    fill(*allTemplates::mapTemplateList, {{.mapId = MAP, .mapPath = MAP}, {.mapId = OTHER_MAP, .mapPath = MAP}});
    SkillTemplateInfo blow;
    blow.templateId = BLOW;
    blow.kind = SkillTemplateInfo::defaultSkill;
    blow.distance = 100;
    blow.coldDownTime = {1000};
    auto touch = blow;
    touch.templateId = TOUCH;
    touch.distance = 0;
    fill(*allTemplates::skillTemplateList, {blow, touch});
    fill(*allTemplates::monsterTemplateList, {{.monsterId = 1, .serverMonsterType = HARE_TYPE, .name = "hare"}});
    loadMap();
    addSelf();
    self = scene.scenePlayerList.selfPlayer.get();
    self->figureInfo->setIsHorse(true);  // already mounted, so that no walk begins with mounting
    selfInfo().baggageMaxCount = 5;
    models::systemDateInfo->syncSystemDate(1'700'000'000);
  }
  // The tables outlive the fixture, so the next test must not find these rows in them.
  ~Actions() override {
    fill(*allTemplates::mapTemplateList, {});
    fill(*allTemplates::skillTemplateList, {});
  }
  MapPlace here(float x, float y) { return {MAP, {x, y}}; }
  // Plays the arrival on a map. The map id is set first, because continueErrand() goes on with a
  // waiting walk only if the hero has come to the map it leads to.
  void enterMap(int mapId) {
    globalData.currentMapId = mapId;
    walk.continueErrand();
  }
};

TEST_F(Actions, WalkToAPlaceAndTellTheServerOnce) {
  int arrived = 0;
  // One unit away counts as arrived even with a stop distance of 0: the callback runs during the
  // call and nothing is sent.
  walk.doWalk(here(101, 100), 0, [&] { ++arrived; });
  EXPECT_EQ(arrived, 1) << "the player is there already";
  EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_MOVE), 0);
  walk.doWalk(here(500, 100), 100, [&] { ++arrived; });
  // This target is taken for the same place as (500, 100). The running walk and its callback stay,
  // the new callback is dropped, and no second PLAYER_MOVE is sent.
  walk.doWalk(here(501, 101), 100, [&] { ADD_FAILURE() << "the player is already walking there"; });
  auto move = server.takeRequest(MessageType::PLAYER_MOVE);
  ASSERT_TRUE(move);
  EXPECT_EQ(move->path.front(), (MapPoint{100, 100}));
  EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_MOVE), 0);
  EXPECT_TRUE(runUntil([&] { return arrived == 2; }));
  // The walk stops 100 before (520, 100), so the hero ends near x = 420, with 25 units of
  // tolerance.
  EXPECT_NEAR(distance(self->getPosition(), {520, 100}), 100, 25) << "measured from the middle of the cell";

  // A jumping hero does not set out.
  self->stateInfo.isJumping = true;
  walk.doWalk(here(100, 100));
  EXPECT_FALSE(self->isWalking);
}

TEST_F(Actions, ReportAStop) {
  walk.walkToPoint(here(800, 100));
  runFrames(12);
  // The reports of the walk itself are thrown away, so that the requests taken below can come only
  // from the stop.
  server.dropRequests(MessageType::PLAYER_MOVE);
  server.dropRequests(MessageType::PLAYER_MOVE_STEP);
  bus().dispatch(trigger_stopMoving);
  // A stop is told in two messages: a path with a single point, and a step marked STOPPED.
  EXPECT_EQ(server.takeRequest(MessageType::PLAYER_MOVE)->path.size(), 1u);
  EXPECT_EQ(server.takeRequest(MessageType::PLAYER_MOVE_STEP)->step, PlayerMoveStepRequest::STOPPED);
  Point place = self->getPosition();
  // Ten more frames show that the hero really stands, and was not merely reported as standing.
  runFrames(10);
  EXPECT_EQ(self->getPosition(), place);
}

// A walk to another map continues when the hero arrives there, and is forgotten when the hero arrives on a different map.
TEST_F(Actions, ContinueAWalkOnTheNextMap) {
  int arrived = 0;
  auto leave = [&] { walk.doWalk({OTHER_MAP, {300, 100}}, 0, [&] { ++arrived; }); };
  leave();
  EXPECT_EQ(server.takeRequest(MessageType::JUMP_MAP)->mapId, OTHER_MAP);
  enterMap(OTHER_MAP);
  EXPECT_TRUE(runUntil([&] { return arrived == 1; }));

  // The id is set directly and not through enterMap(), so that no errand is continued before the
  // next one is given.
  globalData.currentMapId = MAP;
  leave();
  // The errand leads to OTHER_MAP, so an arrival on 9999 discards it instead of walking to (300,
  // 100) on the wrong map.
  enterMap(9999);
  EXPECT_FALSE(self->isWalking) << "the server led to another map";
  globalData.currentMapId = MAP;
  server.dropRequests(MessageType::JUMP_MAP);
  // Any copy id other than -1 means that the hero is in a dungeon. No jump is requested from there
  // and the errand is not kept, so the later arrival on OTHER_MAP starts no walk.
  globalData.currentCopyId = 5;
  leave();
  EXPECT_EQ(server.takeRequestCount(MessageType::JUMP_MAP), 0);
  globalData.currentCopyId = -1;
  enterMap(OTHER_MAP);
  EXPECT_FALSE(self->isWalking) << "the jump was refused";
}

// If the attack went on, a hero with a slow connection would reach the target before the map changes, and stop there.
TEST_F(Actions, LeaveForAnotherMapWithoutAnotherAttack) {
  addMonster(1, {400, 100});
  scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
  // The monster is 300 away and BLOW reaches 100, so the attack has to begin with a walk.
  attack.doAttack(make<SkillItemInfo>(BLOW));
  ASSERT_TRUE(self->isWalking);
  walk.walkToPoint({OTHER_MAP, {300, 100}});
  // Long enough for the pending attack to show itself, if the new walk had not cancelled it.
  runFrames(120);
  EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_ATTACK), 0);
  enterMap(OTHER_MAP);
  // The errand to (300, 100) has survived the wait and goes on after the arrival.
  EXPECT_TRUE(self->isWalking);
}

TEST_F(Actions, TeleportOnlyToDistantPlacesAndNotFromDungeons) {
  readTexts("scene.flyTips1=not here\nscene.flyTips2=not from a dungeon\n");
  // The limit is 600 units: from x = 100, the place at 699 is 599 away and is walked to, while the
  // one at 700 is 600 away and gets a teleport, which also ends the walk.
  teleport.doFly(here(699, 100));
  EXPECT_TRUE(self->isWalking);
  teleport.doFly(here(700, 100));
  EXPECT_FALSE(self->isWalking);
  EXPECT_EQ(server.takeRequest(MessageType::USER_FLY)->x, 700);
  bus().dispatch(trigger_flyToPoint, {OTHER_MAP, {1e30f, -5}});  // links may contain any coordinates
  // The coordinate is cut down to 100000 for the request; 1e30 is far beyond what an int can hold.
  EXPECT_EQ(server.takeRequest(MessageType::USER_FLY)->x, 100000);
  bus().dispatch(trigger_jumpToMap, MAP);
  EXPECT_EQ(server.takeRequestCount(MessageType::JUMP_MAP), 0) << "the player is there already";
  bus().dispatch(trigger_backCity);
  EXPECT_EQ(server.takeRequestCount(MessageType::JUMP_MAP), 1) << "the client asks the server to lead the hero to the map's entrance";
  globalData.currentCopyId = 5;
  // Removes what was recorded so far, so that only the two refusals below are compared. Each has
  // its own tip, and they come in the order of the calls.
  dropRecorded();
  teleport.doFly(here(900, 100));
  bus().dispatch(trigger_backCity);
  EXPECT_EQ(takeRecorded(), "not here, not from a dungeon");
  EXPECT_EQ(server.takeRequestCount(MessageType::USER_FLY), 0);
  EXPECT_EQ(server.takeRequestCount(MessageType::JUMP_MAP), 0);
}

TEST_F(Actions, ForgetTheErrandOfARefusedTeleportWhenAnotherWalkBegins) {
  // Tries two ways of setting out: a walk on the same map, and a jump that has no errand of its
  // own. Either must replace the errand of the unanswered teleport, or its callback would run on
  // the arrival below.
  for (auto& setOut : std::initializer_list<std::function<void()>>{[&] { walk.walkToPoint(here(500, 100)); },
                                                                   [&] { bus().dispatch(trigger_jumpToMap, OTHER_MAP); }}) {
    // Brings the hero back to the first map, because the previous round ended on OTHER_MAP.
    enterMap(MAP);
    teleport.doFly({OTHER_MAP, {300, 100}}, [] { ADD_FAILURE() << "the player has come to this map for something else"; });
    setOut();
    enterMap(OTHER_MAP);
  }
}

TEST_F(Actions, TeleportToGatesMonstersAndThingsToGather) {
  const TableRows gates(*allTemplates::gateTemplateList, {{.templateId = 3, .mapId = OTHER_MAP, .x = 300}});
  fill(*allTemplates::monsterTemplateList, {{.monsterId = 3, .sceneId = OTHER_MAP, .places = {{400, 100}}}});
  const TableRows herbs(*allTemplates::collectTemplateList,
                        {{.templateId = 3, .mapId = MAP, .canAFK = true, .maxLevel = 9, .places = {{900, 100}}}});
  // A reference to the stored callback and not a copy, so it shows what the latest teleport has
  // left to do. Calling it plays the landing.
  auto& landed = selfInfo().errand.goOn;
  auto takeTargetX = [&] { return server.takeRequest(MessageType::USER_FLY).value().x; };

  // No table has a row 4, so these three calls must return without a request.
  teleport.flyToGate(4);
  teleport.flyToMonster(4);
  teleport.flyToCollect(4);
  EXPECT_EQ(server.takeRequestCount(MessageType::USER_FLY), 0) << "the tables have no such rows";
  teleport.flyToGate(3);
  EXPECT_EQ(takeTargetX(), 300);
  // A gate is a plain destination: nothing is left to do after the landing, unlike with monsters
  // and things to gather.
  EXPECT_FALSE(landed);

  teleport.flyToMonster(3);
  EXPECT_EQ(takeTargetX(), 400);
  landed();
  EXPECT_TRUE(self->stateInfo.getAfk());

  teleport.flyToCollect(3);
  EXPECT_EQ(takeTargetX(), 900);
  // The teleport aims at the row's place, x = 900, but after the landing the hero looks for
  // something that the server has really reported. This one is at (400, 100), so he walks.
  server.send(MessageType::MAP_COLLECT_UPDATE, {{{5, true, 0, 3, {400, 100}}}});
  EXPECT_TRUE(scene.sceneCollectList.getAFKCollectNearPoint({}));
  landed();
  EXPECT_TRUE(self->isWalking);
}

TEST_F(Actions, PickUpDropsAtAnyDistanceIfTheBagHasRoom) {
  server.send(MessageType::TARGET_DROPITEM_ADD, {{{.dropId = 5, .x = 900, .y = 900}, {.dropId = 5, .x = 1, .y = 1}}});
  auto drop = scene.sceneDropList.getItem(5);
  EXPECT_EQ(drop->getPosition(), (Point{900, 900})) << "the second entry with the same id is ignored";
  // With no room in the bag the drop is left alone and can still be picked up later.
  selfInfo().baggageMaxCount = 0;
  walk.doDrop(*drop);
  EXPECT_TRUE(drop->localPickEnable);
  selfInfo().baggageMaxCount = 1;
  walk.pickUpTapped(*drop);
  walk.pickUpTapped(*drop);
  // The two quick taps share one request. After these 62 frames a new tap is allowed to ask again.
  runFrames(62);
  EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_GET_DROPITEM), 1);
  walk.pickUpTapped(*drop);  // the first request may have been refused because the bag was full
  runFrames(62);
  EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_GET_DROPITEM), 1);
}

// Whatever the range of the skill and the distance of the target, the attack is carried out in the end.
TEST_F(Actions, WalkIntoRangeOfTheTarget) {
  // The hero starts at x = 100 and target is the x of the monster; atOnce tells whether the first
  // doAttack() already casts. The skill's distance is extended by 40: BLOW reaches 100 + 40, so
  // 240 is hit at once and 241 is not; TOUCH reaches 0 + 40, so 140 is hit at once and 150 is not.
  struct Case {
    int skill;
    float target;
    bool atOnce;
  };
  for (auto [skillId, x, atOnce] :
       {Case{BLOW, 240, true}, {BLOW, 241, false}, {BLOW, 900, false}, {TOUCH, 140, true}, {TOUCH, 150, false}, {TOUCH, 900, false}}) {
    SCOPED_TRACE(std::to_string(skillId) + " at " + std::to_string(x));
    // The previous case may have moved the hero towards its target, and the distances hold only
    // from (100, 100).
    self->setScenePos({100, 100});
    addMonster(1, {x, 100});
    scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
    auto skill = make<SkillItemInfo>(skillId);
    attack.doAttack(skill);
    EXPECT_EQ(skill->isInCooling(), atOnce);
    // Repeats the attack like a player who keeps tapping. Cooling marks the cast and ends the
    // loop; 200 rounds of 2 frames are the limit, so a hero who never gets into range fails the
    // test instead of hanging it.
    for (int i = 0; i < 200 && !skill->isInCooling(); ++i) {
      attack.doAttack(skill);
      runFrames(2);
    }
    auto blow = server.takeRequest(MessageType::PLAYER_ATTACK);
    ASSERT_TRUE(blow);
    EXPECT_EQ(blow->targetType, HARE_TYPE);
    // The one cast was taken above, so the repeated calls during the approach must not have added
    // another.
    EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_ATTACK), 0);
    scene.sceneMonsterList.removeMonster(1);
  }
}

TEST_F(Actions, DeselectWhatCannotBeAttackedAndSelectAnEnemyAtTheNextTap) {
  static const CollectTemplateInfo PLANT{};
  addMonster(1, {200, 100});
  auto skill = make<SkillItemInfo>(BLOW);
  scene.setCurrentSelectObjInfo(make<SceneCollectInfo>(1, PLANT));
  // The first tap only drops the selected plant, although a monster is near. It takes the second
  // tap to select the monster.
  attack.selectSkill(skill);
  EXPECT_FALSE(scene.getCurrentSelectObjInfo());
  attack.selectSkill(skill);
  EXPECT_TRUE(scene.sceneMonsterList.getMonster(1)->getIsSelect());
}

TEST_F(Actions, ReplaceADistantMonsterButNotADistantPlayerByANearTarget) {
  addMonster(1, {200, 100});
  addMonster(2, {800, 100});
  server.send(MessageType::MAP_USER_ADD, {{playerRecord(8, {800, 100})}});
  auto near = scene.sceneMonsterList.getMonster(1), far = scene.sceneMonsterList.getMonster(2);
  // The hero is at x = 100, so this monster is 700 away and the other one 100. The tap gives up
  // the far monster for the near one.
  scene.setCurrentSelectObjInfo(far);
  attack.selectSkill(make<SkillItemInfo>(BLOW));
  EXPECT_TRUE(near->getIsSelect());
  auto fleeing = scene.scenePlayerList.getPlayer(8);
  // The player is just as far away as the replaced monster was, but the selection stays on him.
  scene.setCurrentSelectObjInfo(fleeing);
  attack.selectSkill(make<SkillItemInfo>(BLOW));
  EXPECT_FALSE(near->getIsSelect());
}

TEST_F(Actions, SelectTheNearestPlayerInDungeonsWithoutMonsters) {
  server.send(MessageType::MAP_USER_ADD, {{playerRecord(8, {200, 100})}});
  // -1 stands for the open map, where a tapped skill must not pick a player by itself. The braces
  // turn the copy id into an int, since the elements of the list need one common type.
  for (int copy : {-1, int{CopyId::STARCRAFT}}) {
    globalData.currentCopyId = copy;
    attack.selectSkill(make<SkillItemInfo>(BLOW));
    EXPECT_EQ(scene.scenePlayerList.getPlayer(8)->getIsSelect(), copy == CopyId::STARCRAFT);
  }
}

TEST_F(Actions, ForgetATappedSkillWhenTheMapIsLeft) {
  // There is no enemy on the map, so the tapped skill stays pending.
  attack.selectSkill(make<SkillItemInfo>(BLOW));
  ASSERT_TRUE(attack.getCurrentSkill());
  scene.clear();
  EXPECT_FALSE(attack.getCurrentSkill()) << "the next hero may not have this skill";
}

// If a stop were not reported, other players would see the hero walk on.
TEST_F(Actions, ReportAStopWhateverEndsTheWalk) {
  // A copy, taken before fill() replaces the rows. With targetType 1 the skill is cast without a
  // selected target.
  auto blessing = *allTemplates::skillTemplateList->getTemplate(BLOW);
  blessing.targetType = 1;
  fill(*allTemplates::skillTemplateList, {blessing});
  auto bless = [&] { attack.doAttack(make<SkillItemInfo>(BLOW)); };
  auto stay = [&] { walk.walkToPoint(self->getPosition()); };
  // The place is 50 away and the stop distance is 60, so the hero has arrived as soon as he sets
  // out.
  auto arrive = [&] { walk.doWalk(here(self->getPosition().x + 50, 100), 60); };
  for (auto& stop : std::initializer_list<std::function<void()>>{bless, stay, arrive}) {
    self->setScenePos({100, 100});
    walk.walkToPoint(here(800, 100));
    runFrames(12);
    // The same stop is called twice: first on a walking hero, who must report it, then on a
    // standing one, who must stay silent. The counts are compared with the bool as 1 and 0.
    for (bool walked : {true, false}) {
      server.dropRequests(MessageType::PLAYER_MOVE);
      server.dropRequests(MessageType::PLAYER_MOVE_STEP);
      stop();
      EXPECT_FALSE(self->isWalking);
      EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_MOVE), walked);
      auto step = server.takeRequest(MessageType::PLAYER_MOVE_STEP);
      // False both without a step and with a step that is not a stop, so in the second round a
      // missing request is what passes.
      EXPECT_EQ(step && step->step == PlayerMoveStepRequest::STOPPED, walked);
    }
  }
  // The blessing runs once while walking and once while standing, and is cast both times.
  EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_ATTACK), 2);
}

TEST_F(Actions, EndAFightByWalkingToANearPlace) {
  addMonster(1, {200, 100});
  scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
  attack.startAttack();
  // The place is 500 away, below the 600 from which a teleport is used, so the event leads to a
  // walk. That walk has to end the fight, or the hero would turn back to the monster.
  bus().dispatch(trigger_flyToPoint, here(600, 100));
  EXPECT_TRUE(self->isWalking);
  EXPECT_FALSE(self->stateInfo.doingAttack());
}

TEST_F(Actions, EndShortWalksWithinTheStopDistance) {
  constexpr float STOP_DISTANCE = 100;
  // Start distances of 101, 106 and so on up to 156 leave walks of 1 to 56 units, where an end
  // that is rounded to a grid would easily lie outside the stop distance.
  for (float startDistance = STOP_DISTANCE + 1; startDistance < STOP_DISTANCE + 60; startDistance += 5) {
    self->setScenePos({600 - startDistance, 300});
    walk.doWalk(here(600, 300), STOP_DISTANCE);
    runUntil([&] { return !self->isWalking; });
    EXPECT_LE(distance(self->getPosition(), {600, 300}), STOP_DISTANCE + 1) << startDistance;
  }
}

// The player has been sent to hunt wolves. Auto-fight prefers them, and stays near their place.
struct Hunt : Actions {
  static constexpr int PREY = 2;
  static constexpr Point PLACE{500, 100};
  // Takes references to walk and attack of the base, which is constructed before this member.
  SelfAFKBehavior afk{walk, attack};

  Hunt() {
    // The rows must be there before the event below, because the hunt takes the wolves' map and
    // place from them.
    fill(*allTemplates::monsterTemplateList,
         {{.monsterId = 1, .name = "hare"}, {.monsterId = PREY, .name = "wolf", .sceneId = MAP, .places = {PLACE}}});
    models::skillList->defaultSkill = make<SkillItemInfo>(BLOW);
    bus().dispatch(trigger_walkToMonster, PREY);
  }
  // The templateId makes it a wolf: the hunt compares it with PREY, while the id only has to be
  // unique on the map.
  void addWolf(int id, Point place) {
    server.send(MessageType::MAP_MONSTER_INFO_UPDATE, {{{.monsterId = id,
                                                         .templateId = PREY,
                                                         .x = static_cast<int>(place.x),
                                                         .y = static_cast<int>(place.y),
                                                         .maxHP = 50,
                                                         .currentHP = 50}}});
  }
  // A failed ASSERT_TRUE leaves only this helper; the calling test goes on with the hero somewhere
  // else.
  void reachPlace() {
    ASSERT_TRUE(runUntil([&] { return !self->isWalking && distance(self->getPosition(), PLACE) < 120; }));
  }
  // 0 means that nothing is selected, so the monsters in these tests have ids from 1.
  int64_t targetId() { return scene.getCurrentSelectObjInfo() ? scene.getCurrentSelectObjInfo()->getObjId() : 0; }
};

TEST_F(Hunt, PrefersItsPreyAndStaysNearItsPlace) {
  // The hare is 20 from the hunting place and the wolf 400, so distance alone would favour the
  // hare.
  addMonster(1, {520, 100});
  addWolf(2, {900, 100});
  runUntil([&] { return targetId() != 0; });
  EXPECT_EQ(targetId(), 2) << "auto-fight prefers the wolf, although the hare is nearer";
  scene.sceneMonsterList.removeMonster(2);
  runFrames(10);
  EXPECT_EQ(targetId(), 1) << "auto-fight attacks the hare, because there is no wolf";
  self->setScenePos({1200, 100});
  scene.sceneMonsterList.removeMonster(1);
  // The hare is only 10 from the hero but 710 from the hunting place, and it is the second
  // distance that decides.
  addMonster(3, {1210, 100});
  reachPlace();
  EXPECT_EQ(targetId(), 0) << "the hare is too far from the wolves' place";
  attack.startAFK();  // ordinary auto-fight ends the hunt
  addMonster(4, {520, 100});
  addWolf(5, {900, 100});
  runFrames(10);
  EXPECT_EQ(targetId(), 4);
}

TEST_F(Hunt, AttacksATappedMonsterOnItsWay) {
  reachPlace();
  // Puts the hero 700 away from the hunting place, so that he has to walk back.
  self->setScenePos({1200, 100});
  runFrames(10);
  ASSERT_TRUE(self->isWalking) << "the hero walks back to the wolves' place";
  // By itself the hunt would pass over a hare 800 from its place. Selecting it, as a tap does,
  // makes it the target nevertheless.
  addMonster(1, {1300, 100});
  scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
  runFrames(4);
  EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_ATTACK), 1);
}

TEST_F(Hunt, CastsAllSkillsTappedOnTheWayToTheTarget) {
  constexpr int FAR = 103, HEAL = 104;
  // All three rows start as BLOW, with a distance of 100. FAR is given 600, and HEAL needs no
  // enemy.
  std::vector<SkillTemplateInfo> rows(3, *allTemplates::skillTemplateList->getTemplate(BLOW));
  for (auto& row : rows) row.kind = SkillTemplateInfo::copySkill;
  rows[1].templateId = FAR;
  rows[1].distance = 600;
  rows[2].templateId = HEAL;
  rows[2].targetType = 1;
  fill(*allTemplates::skillTemplateList, rows);
  // Without a basic attack, the casts counted below can come only from the tapped skills.
  models::skillList->defaultSkill = nullptr;
  reachPlace();
  auto blow = make<SkillItemInfo>(BLOW), far = make<SkillItemInfo>(FAR), heal = make<SkillItemInfo>(HEAL);
  auto tap = [&](std::initializer_list<Ref<SkillItemInfo>> skills) {
    for (auto& skill : skills) {
      attack.selectSkill(skill);
      runFrames(10);
    }
  };
  // Waits for the next attack and returns its skill, or 0 if none comes before runUntil() gives
  // up.
  auto nextCast = [&] {
    int skillId = 0;
    runUntil([&] {
      if (auto request = server.takeRequest(MessageType::PLAYER_ATTACK)) skillId = request->skillId;
      return skillId != 0;
    });
    return skillId;
  };
  int wolfId = 0;
  // Each wolf gets a new id, so it is another target and not the old one moved. The first call
  // removes id 0, which does not exist.
  auto replaceWolf = [&](float distance) {
    scene.sceneMonsterList.removeMonster(wolfId);
    ++wolfId;
    addWolf(wolfId, self->getPosition() + Point{distance, 0});
  };
  replaceWolf(400);
  tap({blow, far, heal});
  // HEAL needs no approach and is cast first. The other two keep the order of the taps: FAR could
  // hit the wolf at 400 at once, but waits until BLOW has come into range.
  for (int expected : {HEAL, BLOW, FAR}) EXPECT_EQ(nextCast(), expected);

  bus().dispatch(trigger_hangUp, false);
  // Both skills must be ready again, or cooling could be the reason for a missing cast below.
  runUntil([&] { return !blow->isInCooling() && !far->isInCooling(); });
  replaceWolf(400);
  tap({blow, far});
  // The wolf that both skills were tapped for is gone. Only BLOW is tapped again for the new one,
  // so FAR must be dropped together with its target.
  replaceWolf(50);  // another player has killed the first wolf
  tap({blow});
  EXPECT_EQ(nextCast(), BLOW);
  EXPECT_EQ(nextCast(), 0) << "the second skill was meant for the first wolf";

  BuffTemplateInfo root;
  root.templateId = root.stateId = 1;
  fill(*allTemplates::buffTemplateList, {root});
  // The buff refers to this state row by stateId; the state is what forbids walking, once
  // updateBuffState() has evaluated it.
  fill(*allTemplates::buffStateTemplateList, {{.id = 1, .states = {BuffStateTemplateInfo::cannotMove}}});
  self->buffInfo.addBuff(make<BuffItemInfo>(1));
  self->buffInfo.updateBuffState();
  // At 400 the wolf is within the 600 of FAR but outside BLOW's range, which a rooted hero cannot
  // reach. BLOW must not block the queue.
  replaceWolf(400);
  tap({blow, far});
  EXPECT_EQ(nextCast(), FAR) << "the player cannot walk into the range of the first skill";
}

TEST_F(Hunt, CastsTappedSkillsAlsoIfTheBasicAttackIsTappedMeanwhile) {
  constexpr int FIRE = 103, ICE = 104;
  std::vector<SkillTemplateInfo> rows(3, *allTemplates::skillTemplateList->getTemplate(BLOW));
  rows[1].templateId = FIRE;
  rows[2].templateId = ICE;
  // BLOW keeps its own kind and remains the basic attack; the two others become skills that are
  // tapped separately.
  rows[1].kind = rows[2].kind = SkillTemplateInfo::copySkill;
  fill(*allTemplates::skillTemplateList, rows);
  reachPlace();
  bus().dispatch(trigger_hangUp, false);
  // At 400 the wolf is out of range for all three skills, so the taps fall into the approach.
  addWolf(1, self->getPosition() + Point{400, 0});
  for (auto& skill : {make<SkillItemInfo>(FIRE), make<SkillItemInfo>(ICE), models::skillList->defaultSkill}) {
    attack.selectSkill(skill);
    runFrames(10);
  }
  // A set, because neither the order nor repeated casts matter here: the wait ends when three
  // different skills have been seen.
  std::set<int> cast;
  runUntil([&] {
    while (auto request = server.takeRequest(MessageType::PLAYER_ATTACK)) cast.insert(request->skillId);
    return cast.size() == 3;
  });
  EXPECT_EQ(cast, (std::set{BLOW, FIRE, ICE}));
}

TEST_F(Hunt, OneTapOnTheGroundEndsTheHuntButTheWalkToItsPlaceNeedsTwo) {
  readTexts("MapController.text1=once more\n");
  runFrames(10);
  EXPECT_FALSE(walk.tapGround({100, 600})) << "one tap does not end the walk to the wolves' place";
  // Starts the walk to the wolves afresh after the refused tap.
  bus().dispatch(trigger_walkToMonster, PREY);
  reachPlace();
  addWolf(1, {900, 100});
  runFrames(4);
  ASSERT_TRUE(self->isWalking);
  // The hero is now walking to a wolf and no longer to the hunting place, so the first tap is
  // already accepted.
  EXPECT_TRUE(walk.tapGround({100, 600}));
}

TEST_F(Actions, AWalkToNobodyLeavesTheNextTapOnTheGroundAlone) {
  walk.tapGround({500, 100});
  runFrames(2);
  ASSERT_TRUE(self->isWalking);
  // There is no such character to walk to. The event must not turn the running walk into one that
  // needs a second tap to end.
  bus().dispatch(trigger_walkToNpc, 0);
  EXPECT_TRUE(walk.tapGround({100, 600}));
}

// The pet attacks only targets that the player attacks, or that have attacked the player.
TEST_F(Actions, KeepThePetFromAttackingBystanders) {
  auto entry = playerRecord(SELF, {100, 100});
  entry.petId = 1;
  // The hero's own record is sent again, now with a pet.
  server.send(MessageType::MAP_USER_ADD, {{entry, playerRecord(8, {150, 100})}});
  SelfAFKBehavior afk{walk, attack};
  auto row = *allTemplates::skillTemplateList->getTemplate(BLOW);
  row.isAFKUse = true;
  fill(*allTemplates::skillTemplateList, {row});
  auto bite = make<SkillItemInfo>(BLOW);
  models::companions->petSkills.afkSkills = {bite};
  globalData.currentMapId = 2001;  // a map on which players may attack each other
  self->figureInfo->pvpMode = scene.scenePlayerList.getPlayer(8)->figureInfo->pvpMode = PKmodeType::FREE;
  self->stateInfo.setServerState(RoleState::fighting);
  addMonster(1, {100, 150});
  // Clears the cooldown of the pet's only skill first, so a missing bite cannot be due to the
  // previous one.
  auto bites = [&] {
    bite->setLastUseTime(0);
    runFrames(2);
    return server.takeRequestCount(MessageType::PET_ATTACK) > 0;
  };
  // The explicit type lets a player and a monster stand in one list. Both go through the same
  // steps: merely selected, no bite; after attacking the hero, a bite; with the attackers cleared
  // and the hero attacking, a bite again.
  for (Ref<SceneObjInfo> other :
       {Ref<SceneObjInfo>(scene.scenePlayerList.getPlayer(8)), Ref<SceneObjInfo>(scene.sceneMonsterList.getMonster(1))}) {
    scene.setCurrentSelectObjInfo(other);
    EXPECT_FALSE(bites());
    self->attackerIds = {other->getObjId()};
    EXPECT_TRUE(bites());
    self->attackerIds.clear();
    attack.startAttack();
    EXPECT_TRUE(bites());
    // Ends the hero's attack, so the next target is at first only selected.
    attack.stopAFK();
  }
  self->attackerIds = {1};
  // Being attacked does not wear off with time: after 1200 frames the id in attackerIds still
  // counts.
  runFrames(1200);
  EXPECT_TRUE(bites()) << "only the server ends a fight";
}

TEST_F(Actions, LetAnotherPlayerWalkToTheReportedStop) {
  server.send(MessageType::MAP_USER_ADD, {{playerRecord(8, {300, 100})}});
  // A path with a single point is how a client reports a stop. The other player stands 40 away
  // from it and must walk there.
  server.send(MessageType::PLAYER_MOVE, {8, -1, {{340, 100}}});
  EXPECT_EQ(scene.scenePlayerList.getPlayer(8)->pathTarget, (Point{340, 100}));
}

TEST_F(Actions, AttackNobodyWhoHasLeftOrDied) {
  auto approachMonster = [&] {
    self->setScenePos({100, 100});
    // The monster is 160 away and BLOW hits up to 140, so the attack is still pending when the
    // monster disappears or dies.
    addMonster(1, {260, 100});
    scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
    attack.doAttack(make<SkillItemInfo>(BLOW));
  };
  // Gives the pending attack time to happen, then tries a new one, and finally calls doAttack()
  // with an empty skill, which must do nothing.
  auto countAttacks = [&] {
    runFrames(300);
    attack.doAttack(make<SkillItemInfo>(BLOW));
    attack.doAttack({});
    return server.takeRequestCount(MessageType::PLAYER_ATTACK);
  };
  approachMonster();
  scene.sceneMonsterList.removeMonster(1);
  EXPECT_EQ(countAttacks(), 0);
  approachMonster();
  // The dead monster is still in the list and still selected, so the attack has to look at its
  // health as well.
  scene.sceneMonsterList.getMonster(1)->setCurrentHp(0);
  EXPECT_EQ(countAttacks(), 0);
}

TEST_F(Actions, LetThePetAttackOnlyWithinItsRange) {
  auto entry = playerRecord(SELF, {100, 100});
  entry.petId = 1;
  server.send(MessageType::MAP_USER_ADD, {{entry}});
  auto first = make<SkillItemInfo>(BLOW), second = make<SkillItemInfo>(BLOW);
  models::companions->petSkills.afkSkills = {first, second};
  // From (100, 100) the monster is 101 away and then 100, and BLOW reaches exactly 100. The extra
  // 40 units of the player's own attacks do not hold for the pet.
  for (float x : {201.f, 200.f}) {
    addMonster(1, {x, 100});
    scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
    attack.castFollowerSkill(*scene.scenePetList.selfPet(), first);
    EXPECT_EQ(server.takeRequestCount(MessageType::PET_ATTACK), x == 200) << x;
    scene.sceneMonsterList.removeMonster(1);
  }
  // The skill that was cast goes behind the other one.
  EXPECT_EQ(models::companions->petSkills.afkSkills.front(), second) << "the pet uses its skills in turn";
}

TEST_F(Actions, EnterDungeonsThatAreOpenToThePlayer) {
  readTexts(
      "scene.copyTips1=inside\nscene.copyTips2=often\nscene.copyTips3=young\nscene.copyTips4=old\nscene.copyTips5=no guild\n"
      "scene.copyTips6=small guild\nscene.copyTips7=leader\n");
  constexpr int SOLO = 20001, TEAM = 20002, NEVER = 20003;
  // NEVER has no dayTimes, so its daily entries are used up from the start. A maxPlayer of 1 marks
  // a dungeon in which a team plays no part.
  const TableRows rows(*allTemplates::copyTemplateList,
                       {{.copyId = SOLO, .dayTimes = 1, .minLevel = 20, .maxLevel = 50, .maxPlayer = 1, .leagueLevel = 2},
                        {.copyId = TEAM, .dayTimes = 1, .maxLevel = 99, .maxPlayer = 3},
                        {.copyId = NEVER, .maxLevel = 99}});
  // Not called by name below: it has to exist to answer the playerInfo_enterCopy event.
  CopyTester copies{walk};
  auto& player = selfInfo();
  // One attempt: inside is the current dungeon or -1, a guild or team of 0 means none, and a
  // request of 0 means that nothing may be sent.
  struct Case {
    int copy, inside, level, guild, team;
    bool leads;
    const char* tip;
    int request;
  };
  const int ENTER = MessageType::ENTER_COPY, APPLY = MessageType::COPY_ENTER_APPLY;
  // Most refusals break a single rule: SOLO admits levels 20 to 50, so 19 and 51 fail, and it
  // wants guild level 2, so 1 fails. For TEAM a member is refused, the leader sends an
  // application, and a player without a team enters directly. 4711 has no row and is ignored
  // without a tip.
  const Case cases[] = {
      {SOLO, 5, 30, 2, 0, false, "inside", 0}, {NEVER, -1, 30, 2, 0, false, "often", 0},   {SOLO, -1, 19, 2, 0, false, "young", 0},
      {SOLO, -1, 51, 2, 0, false, "old", 0},   {SOLO, -1, 30, 0, 0, false, "no guild", 0}, {SOLO, -1, 30, 1, 0, false, "small guild", 0},
      {SOLO, -1, 30, 2, 4, false, "", ENTER},  {TEAM, -1, 30, 0, 4, false, "leader", 0},   {TEAM, -1, 30, 0, 4, true, "", APPLY},
      {TEAM, -1, 30, 0, 0, false, "", ENTER},  {4711, -1, 30, 0, 0, false, "", 0}};
  for (auto& each : cases) {
    SCOPED_TRACE(std::to_string(each.copy) + " " + each.tip);
    globalData.currentCopyId = each.inside;
    player.level = each.level;
    models::leagueInfo->level = each.guild;
    models::teamData->teamId = each.team;
    models::teamData->leaderId = each.leads ? SELF : 8;
    // Leaves exactly one trigger, so that an empty list afterwards proves that entering has
    // removed it.
    player.outCopyTrigger.resize(1);
    dropRecorded();
    bus().dispatch(playerInfo_enterCopy, {each.copy});
    EXPECT_EQ(takeRecorded(), each.tip);
    EXPECT_EQ(player.outCopyTrigger.empty(), each.request != 0) << "triggers of an earlier dungeon are removed when another one is entered";
    // Both types are counted, so a request of the wrong kind is noticed too.
    for (int request : {ENTER, APPLY}) EXPECT_EQ(server.takeRequestCount(request), request == each.request);
  }
}
