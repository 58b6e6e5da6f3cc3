#include <set>

#include "core/events/copy.h"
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
  static constexpr int OTHER_MAP = 1002, BLOW = 101, TOUCH = 102, HARE_TYPE = 6;
  WalkTester walk;
  FlyTester fly{walk};
  AttackTester attack{walk};
  SelfScenePlayerInfo* self;

  Actions() {
    fill(*allTemplates::mapTemplateList, {{.mapId = MAP, .mapPath = MAP}, {.mapId = OTHER_MAP, .mapPath = MAP}});
    SkillTemplateInfo blow;
    blow.templateId = BLOW, blow.kind = SkillTemplateInfo::defaultSkill, blow.distance = 100, blow.coldDownTime = {1000};
    auto touch = blow;
    touch.templateId = TOUCH, touch.distance = 0;
    fill(*allTemplates::skillTemplateList, {blow, touch});
    fill(*allTemplates::monsterTemplateList, {{.monsterId = 1, .serverMonsterType = HARE_TYPE, .name = "hare"}});
    readMap();
    arrive();
    self = scene.scenePlayerList.selfPlayer.get();
    self->figureInfo->setIsHorse(true);  // already mounted, so that no walk begins with mounting
    selfInfo().baggageMaxCount = 5;
    models::systemDateInfo->syncSystemDate(1'700'000'000);
  }
  ~Actions() override {
    fill(*allTemplates::mapTemplateList, {});
    fill(*allTemplates::skillTemplateList, {});
  }
  MapPlace here(float x, float y) { return {MAP, {x, y}}; }
  void mapReady(int mapId) {
    globalData.currentMapId = mapId;
    walk.goOn();
  }
};

TEST_F(Actions, WalkToAPlaceAndTellTheServerOnce) {
  int arrived = 0;
  walk.doWalk(here(101, 100), 0, [&] { ++arrived; });
  EXPECT_EQ(arrived, 1) << "the player is there already";
  EXPECT_EQ(server.count(MessageType::PLAYER_MOVE), 0);
  walk.doWalk(here(500, 100), 100, [&] { ++arrived; });
  walk.doWalk(here(501, 101), 100, [&] { ADD_FAILURE() << "the player is already walking there"; });
  auto told = server.heard<PlayerMoveRequest>(MessageType::PLAYER_MOVE);
  ASSERT_TRUE(told);
  EXPECT_EQ(told->path.front(), (MapPoint{100, 100}));
  EXPECT_EQ(server.count(MessageType::PLAYER_MOVE), 0);
  frames(120);
  EXPECT_EQ(arrived, 2);
  EXPECT_NEAR(distance(self->getPosition(), {520, 100}), 100, 25) << "measured from the middle of the cell";

  self->stateInfo.isJumping = true;
  walk.doWalk(here(100, 100));
  EXPECT_FALSE(self->isWalking);
}

TEST_F(Actions, ReportAStop) {
  walk.walkToPoint(here(800, 100));
  frames(12);
  server.count(MessageType::PLAYER_MOVE);
  server.count(MessageType::PLAYER_MOVE_STEP);
  bus().dispatch(trigger_stopMoving);
  EXPECT_EQ(server.heard<PlayerMoveRequest>(MessageType::PLAYER_MOVE)->path.size(), 1u);
  EXPECT_EQ(server.heard<PlayerMoveStepRequest>(MessageType::PLAYER_MOVE_STEP)->step, PlayerMoveStepRequest::STOPPED);
  Point place = self->getPosition();
  frames(10);
  EXPECT_EQ(self->getPosition(), place);
}

// A walk to another map continues when the hero arrives there, and is forgotten when the hero arrives on a different map.
TEST_F(Actions, ContinueAWalkOnTheNextMap) {
  int arrived = 0;
  auto leave = [&] { walk.doWalk({OTHER_MAP, {300, 100}}, 0, [&] { ++arrived; }); };
  leave();
  EXPECT_EQ(server.heard<JumpMapRequest>(MessageType::JUMP_MAP)->mapId, OTHER_MAP);
  mapReady(OTHER_MAP);
  frames(120);
  EXPECT_EQ(arrived, 1);

  globalData.currentMapId = MAP;
  leave();
  mapReady(9999);
  EXPECT_FALSE(self->isWalking) << "the server led to another map";
  globalData.currentMapId = MAP;
  server.count(MessageType::JUMP_MAP);
  globalData.currentCopyId = 5;
  leave();
  EXPECT_EQ(server.count(MessageType::JUMP_MAP), 0);
  globalData.currentCopyId = -1;
  mapReady(OTHER_MAP);
  EXPECT_FALSE(self->isWalking) << "the jump was refused";
}

// If the attack went on, a hero with a slow connection would reach the target before the map changes, and stop there.
TEST_F(Actions, LeaveForAnotherMapWithoutAnotherAttack) {
  monster(1, {400, 100});
  scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
  attack.doAttack(make<SkillItemInfo>(BLOW));
  ASSERT_TRUE(self->isWalking);
  walk.walkToPoint({OTHER_MAP, {300, 100}});
  frames(120);
  EXPECT_EQ(server.count(MessageType::PLAYER_ATTACK), 0);
  mapReady(OTHER_MAP);
  EXPECT_TRUE(self->isWalking);
}

TEST_F(Actions, TeleportOnlyToDistantPlacesAndNotFromDungeons) {
  readTexts("scene.flyTips1=not here\nscene.flyTips2=not from a dungeon\n");
  fly.doFly(here(699, 100));
  EXPECT_TRUE(self->isWalking);
  fly.doFly(here(700, 100));
  EXPECT_FALSE(self->isWalking);
  EXPECT_EQ(server.heard<UserFlyRequest>(MessageType::USER_FLY)->x, 700);
  bus().dispatch(trigger_flyToPoint, {OTHER_MAP, {1e30f, -5}});  // links may contain any coordinates
  EXPECT_EQ(server.heard<UserFlyRequest>(MessageType::USER_FLY)->x, 100000);
  bus().dispatch(trigger_jumpToMap, MAP);
  EXPECT_EQ(server.count(MessageType::JUMP_MAP), 0) << "the player is there already";
  bus().dispatch(trigger_backCity);
  EXPECT_EQ(server.count(MessageType::JUMP_MAP), 1) << "the client asks the server to lead the hero to the map's entrance";
  globalData.currentCopyId = 5;
  take();
  fly.doFly(here(900, 100));
  bus().dispatch(trigger_backCity);
  EXPECT_EQ(take(), "not here, not from a dungeon");
  EXPECT_EQ(server.count(MessageType::USER_FLY) + server.count(MessageType::JUMP_MAP), 0);
}

TEST_F(Actions, ForgetTheErrandOfARefusedTeleportWhenAnotherWalkBegins) {
  for (auto& setOut : std::initializer_list<std::function<void()>>{[&] { walk.walkToPoint(here(500, 100)); },
                                                                   [&] { bus().dispatch(trigger_jumpToMap, OTHER_MAP); }}) {
    mapReady(MAP);
    fly.doFly({OTHER_MAP, {300, 100}}, [] { ADD_FAILURE() << "the player has come to this map for something else"; });
    setOut();
    mapReady(OTHER_MAP);
  }
}

TEST_F(Actions, TeleportToGatesMonstersAndThingsToGather) {
  fill(*allTemplates::gateTemplateList, {{.templateId = 3, .mapId = OTHER_MAP, .x = 300}});
  fill(*allTemplates::monsterTemplateList, {{.monsterId = 3, .sceneId = OTHER_MAP, .places = {{400, 100}}}});
  fill(*allTemplates::collectTemplateList, {{.templateId = 3, .mapId = MAP, .canAFK = true, .maxLevel = 9, .places = {{900, 100}}}});
  auto& landed = selfInfo().errand.goOn;
  auto flewTo = [&] { return server.heard<UserFlyRequest>(MessageType::USER_FLY).value().x; };

  fly.flyToGate(4), fly.flyToMonster(4), fly.flyToCollect(4);
  EXPECT_EQ(server.count(MessageType::USER_FLY), 0) << "the tables have no such rows";
  fly.flyToGate(3);
  EXPECT_EQ(flewTo(), 300);
  EXPECT_FALSE(landed);

  fly.flyToMonster(3);
  EXPECT_EQ(flewTo(), 400);
  landed();
  EXPECT_TRUE(self->stateInfo.getAfk());

  fly.flyToCollect(3);
  EXPECT_EQ(flewTo(), 900);
  server.say(MessageType::MAP_COLLECT_UPDATE, MapCollectUpdate{{{5, true, 0, 3, {400, 100}}}});
  EXPECT_TRUE(scene.sceneCollectList.getAFKCollectNearPoint({}));
  landed();
  EXPECT_TRUE(self->isWalking);
  fill(*allTemplates::gateTemplateList, {});
  fill(*allTemplates::collectTemplateList, {});
}

TEST_F(Actions, PickUpDropsAtAnyDistanceIfTheBagHasRoom) {
  server.say(MessageType::TARGET_DROPITEM_ADD, TargetDropitemAdd{{{.dropId = 5, .x = 900, .y = 900}, {.dropId = 5, .x = 1, .y = 1}}});
  auto drop = scene.sceneDropList.getItem(5);
  EXPECT_EQ(drop->getPosition(), (Point{900, 900})) << "the second entry with the same id is ignored";
  selfInfo().baggageMaxCount = 0;
  walk.doDrop(*drop);
  EXPECT_TRUE(drop->localPickEnable);
  selfInfo().baggageMaxCount = 1;
  walk.clickDrop(*drop);
  walk.clickDrop(*drop);
  frames(62);
  EXPECT_EQ(server.count(MessageType::PLAYER_GET_DROPITEM), 1);
  walk.clickDrop(*drop);  // the first request may have been refused because the bag was full
  frames(62);
  EXPECT_EQ(server.count(MessageType::PLAYER_GET_DROPITEM), 1);
}

// Whatever the range of the skill and the distance of the target, the attack is carried out in the end.
TEST_F(Actions, WalkIntoRangeOfTheTarget) {
  struct Case {
    int skill;
    float target;
    bool atOnce;
  };
  for (auto [skillId, x, atOnce] :
       {Case{BLOW, 240, true}, {BLOW, 241, false}, {BLOW, 900, false}, {TOUCH, 140, true}, {TOUCH, 150, false}, {TOUCH, 900, false}}) {
    SCOPED_TRACE(std::to_string(skillId) + " at " + std::to_string(x));
    self->setScenePos({100, 100});
    monster(1, {x, 100});
    scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
    auto skill = make<SkillItemInfo>(skillId);
    attack.doAttack(skill);
    EXPECT_EQ(skill->isInCooling(), atOnce);
    for (int i = 0; i < 200 && !skill->isInCooling(); ++i, frames(2)) attack.doAttack(skill);
    auto blow = server.heard<AttackRequest>(MessageType::PLAYER_ATTACK);
    ASSERT_TRUE(blow);
    EXPECT_EQ(blow->targetType, HARE_TYPE);
    EXPECT_EQ(server.count(MessageType::PLAYER_ATTACK), 0);
    scene.sceneMonsterList.removeMonster(1);
  }
}

TEST_F(Actions, DeselectWhatCannotBeAttackedAndSelectAnEnemyAtTheNextTap) {
  static const CollectTemplateInfo PLANT{};
  monster(1, {200, 100});
  auto skill = make<SkillItemInfo>(BLOW);
  scene.setCurrentSelectObjInfo(make<SceneCollectInfo>(1, PLANT));
  attack.selectSkill(skill);
  EXPECT_FALSE(scene.getCurrentSelectObjInfo());
  attack.selectSkill(skill);
  EXPECT_TRUE(scene.sceneMonsterList.getMonster(1)->getIsSelect());
}

TEST_F(Actions, ReplaceADistantMonsterButNotADistantPlayerByANearTarget) {
  monster(1, {200, 100});
  monster(2, {800, 100});
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(8, {800, 100})}});
  auto near = scene.sceneMonsterList.getMonster(1), far = scene.sceneMonsterList.getMonster(2);
  scene.setCurrentSelectObjInfo(far);
  attack.selectSkill(make<SkillItemInfo>(BLOW));
  EXPECT_TRUE(near->getIsSelect());
  auto fleeing = scene.scenePlayerList.getPlayer(8);
  scene.setCurrentSelectObjInfo(fleeing);
  attack.selectSkill(make<SkillItemInfo>(BLOW));
  EXPECT_FALSE(near->getIsSelect());
}

TEST_F(Actions, SelectTheNearestPlayerInDungeonsWithoutMonsters) {
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(8, {200, 100})}});
  for (int copy : {-1, int{CopyId::STARCRAFT}}) {
    globalData.currentCopyId = copy;
    attack.selectSkill(make<SkillItemInfo>(BLOW));
    EXPECT_EQ(scene.scenePlayerList.getPlayer(8)->getIsSelect(), copy == CopyId::STARCRAFT);
  }
}

TEST_F(Actions, ForgetATappedSkillWhenTheMapIsLeft) {
  attack.selectSkill(make<SkillItemInfo>(BLOW));
  ASSERT_TRUE(attack.getCurrentSkill());
  scene.clear();
  EXPECT_FALSE(attack.getCurrentSkill()) << "the next hero may not have this skill";
}

// If a stop were not reported, other players would see the hero walk on.
TEST_F(Actions, ReportAStopWhateverEndsTheWalk) {
  auto blessing = *allTemplates::skillTemplateList->getTemplate(BLOW);
  blessing.targetType = 1;
  fill(*allTemplates::skillTemplateList, {blessing});
  auto bless = [&] { attack.doAttack(make<SkillItemInfo>(BLOW)); };
  auto stay = [&] { walk.walkToPoint(self->getPosition()); };
  auto arrive = [&] { walk.doWalk(here(self->getPosition().x + 50, 100), 60); };
  for (auto& stop : std::initializer_list<std::function<void()>>{bless, stay, arrive}) {
    self->setScenePos({100, 100});
    walk.walkToPoint(here(800, 100));
    frames(12);
    for (bool walked : {true, false}) {
      server.count(MessageType::PLAYER_MOVE);
      server.count(MessageType::PLAYER_MOVE_STEP);
      stop();
      EXPECT_FALSE(self->isWalking);
      EXPECT_EQ(server.count(MessageType::PLAYER_MOVE), walked);
      auto step = server.heard<PlayerMoveStepRequest>(MessageType::PLAYER_MOVE_STEP);
      EXPECT_EQ(step && step->step == PlayerMoveStepRequest::STOPPED, walked);
    }
  }
  EXPECT_EQ(server.count(MessageType::PLAYER_ATTACK), 2);
}

TEST_F(Actions, EndAFightByWalkingToANearPlace) {
  monster(1, {200, 100});
  scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
  attack.startAttack();
  bus().dispatch(trigger_flyToPoint, here(600, 100));
  EXPECT_TRUE(self->isWalking);
  EXPECT_FALSE(self->stateInfo.doingAttack());
}

TEST_F(Actions, EndShortWalksWithinTheStopDistance) {
  constexpr float REACH = 100;
  for (float far = REACH + 1; far < REACH + 60; far += 5) {
    self->setScenePos({600 - far, 300});
    walk.doWalk(here(600, 300), REACH);
    frames(60);
    EXPECT_LE(distance(self->getPosition(), {600, 300}), REACH + 1) << far;
  }
}

// The player has been sent to hunt wolves. Auto-fight prefers them, and stays near their place.
struct Hunt : Actions {
  static constexpr int PREY = 2;
  SelfAFKBehavior afk{walk, attack};

  Hunt() {
    fill(*allTemplates::monsterTemplateList,
         {{.monsterId = 1, .name = "hare"}, {.monsterId = PREY, .name = "wolf", .sceneId = MAP, .places = {{500, 100}}}});
    models::skillList->defaultSkill = make<SkillItemInfo>(BLOW);
    bus().dispatch(trigger_walkToMonster, PREY);
  }
  void wolf(int id, Point place) {
    server.say(MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{{.monsterId = id,
                                                                            .templateId = PREY,
                                                                            .x = static_cast<int>(place.x),
                                                                            .y = static_cast<int>(place.y),
                                                                            .maxHP = 50,
                                                                            .currentHP = 50}}});
  }
  int64_t target() { return scene.getCurrentSelectObjInfo() ? scene.getCurrentSelectObjInfo()->getObjId() : 0; }
};

TEST_F(Hunt, PrefersItsPreyAndStaysNearItsPlace) {
  monster(1, {520, 100});
  wolf(2, {900, 100});
  frames(150);
  EXPECT_EQ(target(), 2) << "auto-fight prefers the wolf, although the hare is nearer";
  scene.sceneMonsterList.removeMonster(2);
  frames(10);
  EXPECT_EQ(target(), 1) << "auto-fight attacks the hare, because there is no wolf";
  self->setScenePos({1200, 100});
  scene.sceneMonsterList.removeMonster(1);
  monster(3, {1210, 100});
  frames(200);
  EXPECT_EQ(target(), 0) << "the hare is too far from the wolves' place";
  EXPECT_LT(distance(self->getPosition(), {500, 100}), 120);
  attack.startAFK();  // ordinary auto-fight ends the hunt
  monster(4, {520, 100});
  wolf(5, {900, 100});
  frames(10);
  EXPECT_EQ(target(), 4);
}

TEST_F(Hunt, AttacksATappedMonsterOnItsWay) {
  frames(150);
  self->setScenePos({1200, 100});
  frames(10);
  ASSERT_TRUE(self->isWalking) << "the hero walks back to the wolves' place";
  monster(1, {1300, 100});
  scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
  frames(4);
  EXPECT_EQ(server.count(MessageType::PLAYER_ATTACK), 1);
}

TEST_F(Hunt, CastsAllSkillsTappedOnTheWayToTheTarget) {
  constexpr int FAR = 103, HEAL = 104;
  std::vector<SkillTemplateInfo> rows(3, *allTemplates::skillTemplateList->getTemplate(BLOW));
  for (auto& row : rows) row.kind = SkillTemplateInfo::copySkill;
  rows[1].templateId = FAR, rows[1].distance = 600;
  rows[2].templateId = HEAL, rows[2].targetType = 1;
  fill(*allTemplates::skillTemplateList, rows);
  models::skillList->defaultSkill = nullptr;
  frames(150);
  auto blow = make<SkillItemInfo>(BLOW), far = make<SkillItemInfo>(FAR), heal = make<SkillItemInfo>(HEAL);
  auto tap = [&](std::initializer_list<Ref<SkillItemInfo>> skills) {
    for (auto& skill : skills) {
      attack.selectSkill(skill);
      frames(10);
    }
  };
  auto cast = [&] {
    auto request = server.heard<AttackRequest>(MessageType::PLAYER_ATTACK);
    return request ? request->skillId : 0;
  };
  auto onlyWolf = [&, last = 0](float away) mutable {
    scene.sceneMonsterList.removeMonster(last);
    wolf(++last, self->getPosition() + Point{away, 0});
  };
  onlyWolf(400);
  tap({blow, far, heal});
  frames(300);
  for (int expected : {HEAL, BLOW, FAR}) EXPECT_EQ(cast(), expected);

  bus().dispatch(trigger_hangUp, false);
  onlyWolf(400);
  tap({blow, far});
  onlyWolf(50);  // another player has killed the first wolf
  tap({blow});
  frames(100);
  EXPECT_EQ(cast(), BLOW);
  EXPECT_EQ(cast(), 0) << "the second skill was meant for the first wolf";

  BuffTemplateInfo root;
  root.templateId = root.stateId = 1;
  fill(*allTemplates::buffTemplateList, {root});
  fill(*allTemplates::buffStateTemplateList, {{.id = 1, .states = {BuffStateTemplateInfo::cannotMove}}});
  self->buffInfo.addBuff(make<BuffItemInfo>(1));
  self->buffInfo.updateBuffState();
  onlyWolf(400);
  tap({blow, far});
  EXPECT_EQ(cast(), FAR) << "the player cannot walk into the range of the first skill";
}

TEST_F(Hunt, CastsTappedSkillsAlsoIfTheBasicAttackIsTappedMeanwhile) {
  constexpr int FIRE = 103, ICE = 104;
  std::vector<SkillTemplateInfo> rows(3, *allTemplates::skillTemplateList->getTemplate(BLOW));
  rows[1].templateId = FIRE, rows[2].templateId = ICE;
  rows[1].kind = rows[2].kind = SkillTemplateInfo::copySkill;
  fill(*allTemplates::skillTemplateList, rows);
  frames(150);
  bus().dispatch(trigger_hangUp, false);
  wolf(1, self->getPosition() + Point{400, 0});
  for (auto& skill : {make<SkillItemInfo>(FIRE), make<SkillItemInfo>(ICE), models::skillList->defaultSkill}) {
    attack.selectSkill(skill);
    frames(10);
  }
  frames(200);
  std::set<int> cast;
  while (auto request = server.heard<AttackRequest>(MessageType::PLAYER_ATTACK)) cast.insert(request->skillId);
  EXPECT_EQ(cast, (std::set{BLOW, FIRE, ICE}));
}

TEST_F(Hunt, OneTapOnTheGroundEndsTheHuntButTheWalkToItsPlaceNeedsTwo) {
  readTexts("MapController.text1=once more\n");
  frames(10);
  EXPECT_FALSE(walk.tapGround({100, 600})) << "one tap does not end the walk to the wolves' place";
  bus().dispatch(trigger_walkToMonster, PREY);
  frames(150);
  wolf(1, {900, 100});
  frames(4);
  ASSERT_TRUE(self->isWalking);
  EXPECT_TRUE(walk.tapGround({100, 600}));
}

// The pet attacks only targets that the player attacks, or that have attacked the player.
TEST_F(Actions, KeepThePetFromAttackingBystanders) {
  auto entry = player(SELF, {100, 100});
  entry.petId = 1;
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{{entry, player(8, {150, 100})}});
  SelfAFKBehavior afk{walk, attack};
  auto row = *allTemplates::skillTemplateList->getTemplate(BLOW);
  row.isAFKUse = true;
  fill(*allTemplates::skillTemplateList, {row});
  auto bite = make<SkillItemInfo>(BLOW);
  models::companions->petSkills.afkSkills = {bite};
  globalData.currentMapId = 2001;  // a map on which players may attack each other
  self->figureInfo->pvpMode = scene.scenePlayerList.getPlayer(8)->figureInfo->pvpMode = PKmodeType::FREE;
  self->stateInfo.setServerState(RoleState::fighting);
  monster(1, {100, 150});
  auto bites = [&] {
    bite->setLastUseTime(0);
    frames(2);
    return server.count(MessageType::PET_ATTACK) > 0;
  };
  for (Ref<SceneObjInfo> other :
       {Ref<SceneObjInfo>(scene.scenePlayerList.getPlayer(8)), Ref<SceneObjInfo>(scene.sceneMonsterList.getMonster(1))}) {
    scene.setCurrentSelectObjInfo(other);
    EXPECT_FALSE(bites());
    self->struckBy = {other->getObjId()};
    EXPECT_TRUE(bites());
    self->struckBy.clear();
    attack.startAttack();
    EXPECT_TRUE(bites());
    attack.stopAFK();
  }
  self->struckBy = {1};
  frames(1200);
  EXPECT_TRUE(bites()) << "only the server ends a fight";
}

TEST_F(Actions, LetAnotherPlayerWalkToTheReportedStop) {
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{{player(8, {300, 100})}});
  server.say(MessageType::PLAYER_MOVE, PlayerMove{8, -1, {{340, 100}}});
  EXPECT_EQ(scene.scenePlayerList.getPlayer(8)->pathTarget, (Point{340, 100}));
}

TEST_F(Actions, AttackNobodyWhoHasLeftOrDied) {
  for (bool killed : {false, true}) {
    self->setScenePos({100, 100});
    monster(1, {260, 100});
    scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
    attack.doAttack(make<SkillItemInfo>(BLOW));
    if (killed) scene.sceneMonsterList.getMonster(1)->setCurrentHp(0);
    else scene.sceneMonsterList.removeMonster(1);
    frames(300);
    attack.doAttack(make<SkillItemInfo>(BLOW));
    attack.doAttack({});
    EXPECT_EQ(server.count(MessageType::PLAYER_ATTACK), 0) << killed;
  }
}

TEST_F(Actions, LetThePetAttackOnlyWithinItsRange) {
  auto entry = player(SELF, {100, 100});
  entry.petId = 1;
  server.say(MessageType::MAP_USER_ADD, MapUserAdd{{entry}});
  auto first = make<SkillItemInfo>(BLOW), second = make<SkillItemInfo>(BLOW);
  models::companions->petSkills.afkSkills = {first, second};
  for (float x : {201.f, 200.f}) {
    monster(1, {x, 100});
    scene.setCurrentSelectObjInfo(scene.sceneMonsterList.getMonster(1));
    attack.followerDoAttack(*scene.scenePetList.selfPet(), first);
    EXPECT_EQ(server.count(MessageType::PET_ATTACK), x == 200) << x;
    scene.sceneMonsterList.removeMonster(1);
  }
  EXPECT_EQ(models::companions->petSkills.afkSkills.front(), second) << "the pet uses its skills in turn";
}

TEST_F(Actions, EnterDungeonsThatAreOpenToThePlayer) {
  readTexts(
      "scene.copyTips1=inside\nscene.copyTips2=often\nscene.copyTips3=young\nscene.copyTips4=old\nscene.copyTips5=no guild\n"
      "scene.copyTips6=small guild\nscene.copyTips7=leader\n");
  constexpr int SOLO = 20001, TEAM = 20002, NEVER = 20003;
  fill(*allTemplates::copyTemplateList, {{.copyId = SOLO, .dayTimes = 1, .minLevel = 20, .maxLevel = 50, .maxPlayer = 1, .leagueLevel = 2},
                                         {.copyId = TEAM, .dayTimes = 1, .maxLevel = 99, .maxPlayer = 3},
                                         {.copyId = NEVER, .maxLevel = 99}});
  CopyTester copies{walk};
  auto& player = selfInfo();
  struct Case {
    int copy, inside, level, guild, team;
    bool leads;
    const char* tip;
    int asked;
  };
  const int ENTER = MessageType::ENTER_COPY, APPLY = MessageType::COPY_ENTER_APPLY;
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
    player.outCopyTrigger.resize(1);
    take();
    bus().dispatch(playerInfo_enterCopy, {each.copy});
    EXPECT_EQ(take(), each.tip);
    EXPECT_EQ(player.outCopyTrigger.empty(), each.asked != 0) << "triggers of an earlier dungeon are removed when another one is entered";
    for (int request : {ENTER, APPLY}) EXPECT_EQ(server.count(request), request == each.asked);
  }
  fill(*allTemplates::copyTemplateList, {});
}
