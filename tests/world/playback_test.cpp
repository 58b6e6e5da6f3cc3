/*
 * Plays server messages about attacks, pushes and jumps against two fighters and checks when their
 * data changes. The fixture fills the skill table, lets the server add the local player and a
 * monster, and then gives each a Figure with its own AttackBehaviorList. A test sends a message or
 * calls the list directly, runs a number of frames and reads the role's position, direction and
 * state or the calls that the figure noted. Delays of the skills are counted in frames here, so
 * the exact number of frames matters.
 */
#include "data/static/hero/skill_template.h"
#include "data/static/world/map_template.h"
#include "engine/scene/node.h"
#include "protocol/fight.h"
#include "tests/world/scene_world.h"
#include "world/actions/attack_tester.h"
#include "world/actions/walk_tester.h"
#include "world/fight/attack_behavior_list.h"

// Two fighters whose figures only record which animations they should play.
struct Playback : SceneWorld {
  static constexpr int BLOW = 101, SLOW = 102, LEAP = 103;
  struct Figure final : FightFigure {
    // The node gets a parent, as a figure on a real map would have.
    Ref<Node> stage = make<Node>(), node = make<Node>();
    SceneAttackableInfo& role;
    std::string animations;
    std::vector<Point> offsets;
    // This must stay below role, because members are initialized in the order of their declaration
    // and the list is built from that reference.
    AttackBehaviorList behaviors{*this, role};

    explicit Figure(SceneAttackableInfo& who) : role(who) { stage->add(*node); }
    Node& getNode() override { return *node; }
    bool getFigureVisible() const override { return false; }  // a visible figure would show effects and numbers, which need a screen
    Point getBehitPos() const override { return role.getPosition(); }
    void playAttack() override { animations += "strikes "; }
    void cancelAnima() override { animations += "rests "; }
    void setCharacterOffset(Point offset) override { offsets.push_back(offset); }
  };
  std::unique_ptr<Figure> hero, hare;

  Playback() {
    SkillTemplateInfo blow;
    blow.templateId = BLOW;
    blow.playAction = true;
    blow.hitBackDelay = 3;
    auto slow = blow;
    slow.templateId = SLOW;
    // SLOW differs from BLOW only in that its hit lands later, which leaves frames in which the
    // hit is still pending.
    slow.behitActionDelay = slow.hitEffectDelay = 5;
    auto leap = blow;
    leap.templateId = LEAP;
    leap.kind = SkillTemplateInfo::copySkill;
    leap.targetType = 4;
    leap.distance = 200;
    fill(*allTemplates::skillTemplateList, {blow, slow, leap});
    addSelf({500, 500});
    addMonster(1, {400, 500});
    // The figures refer to data of the scene, so both roles must have been added before this
    // point.
    hero = std::make_unique<Figure>(*scene.scenePlayerList.selfPlayer);
    hare = std::make_unique<Figure>(*scene.sceneMonsterList.getMonster(1));
  }
  // The figures go first, while the roles they refer to still exist in the scene. The table is
  // emptied last.
  ~Playback() override {
    hero.reset();
    hare.reset();
    deleteReleasedNodes();
    fill(*allTemplates::skillTemplateList, {});
  }
  // Builds the report of a hit by the local player on monster 1. hpLeft is what remains after the
  // hit, and 0 also reports the target as dead.
  TargetAttack blow(int skillId, int hpLeft) {
    uint32_t state = hpLeft > 0 ? RoleState::fighting : RoleState::dead;
    TargetAttack::Target hare{.id = 1, .kind = SceneObjType::monster, .hits = {{hpLeft, BehaviorType::hit}}, .state = state};
    return {.kind = SceneObjType::player,
            .attackerId = SELF,
            .skillId = skillId,
            .skillLevel = 1,
            .x = 400,
            .y = 500,
            .state = RoleState::fighting,
            .targets = {hare}};
  }
};

TEST_F(Playback, DoesNotRepeatTheLocalPlayersAttackWhenTheServerReportsIt) {
  server.send(MessageType::TARGET_ATTACK, blow(BLOW, 20));
  runFrames(10);
  EXPECT_EQ(hero->animations, "");
  EXPECT_EQ(hare->role.getCurrentHp(), 20);
  EXPECT_TRUE(hero->role.stateInfo.getIsFight());

  server.send(
      MessageType::TARGET_ATTACK,
      {.kind = SceneObjType::monster, .attackerId = 1, .skillId = BLOW, .skillLevel = 1, .x = 500, .y = 500, .state = RoleState::fighting});
  EXPECT_EQ(hare->animations, "strikes ") << "the attack of a monster is shown at once";
}

TEST_F(Playback, DoesNotRepeatAHitWhenTheNextOneFollows) {
  auto thrown = blow(BLOW, 40);
  thrown.targets[0].hitBack = JumpType::push;
  thrown.targets[0].hitBackTo = {300, 500};
  server.send(MessageType::TARGET_ATTACK, thrown);
  // BLOW has a hitBackDelay of 3, so after four frames the push has begun but is not over.
  runFrames(4);
  ASSERT_TRUE(hare->role.stateInfo.isJumping);
  server.send(MessageType::TARGET_ATTACK, blow(BLOW, 30));
  EXPECT_TRUE(hare->role.stateInfo.isJumping) << "a second push would have ended the first";
}

TEST_F(Playback, LetsAKilledMonsterSlideAway) {
  // A monster leaves the scene's list when it dies, so the test holds its own reference to the
  // data.
  Ref<SceneAttackableInfo> fallen(hare->role);
  server.send(MessageType::TARGET_ATTACK, blow(SLOW, 0));
  runFrames(5);
  EXPECT_EQ(fallen->getPosition(), (Point{400, 500})) << "the hit has not landed yet";
  runFrames(12);
  EXPECT_EQ(fallen->getPosition(), (Point{200, 500}));
  EXPECT_EQ(fallen->getDir(), DirectType::rightBottom) << "the fallen monster faces the attacker";
}

TEST_F(Playback, AfterJumpsAndShakesTheFigureIsBackInItsRestingPosition) {
  auto& list = hero->behaviors;
  list.doJump({660, 500}, JumpType::arc);
  runFrames(5);
  // The jump moves the position along the ground, 50 in five frames, while the height goes only
  // into the figure's offset.
  EXPECT_EQ(hero->offsets.back(), (Point{0, 213}));
  EXPECT_EQ(hero->role.getPosition(), (Point{550, 500}));
  list.doRoleShake();
  runFrames(2);
  list.doRoleShake();
  // This arrives while the first jump and the shake are still running. At 10 per frame, ten frames
  // could not cover the way to x = 900.
  server.send(MessageType::PLAYER_JUMP, {SELF, SceneObjType::player, JumpType::arc, {900, 500}});
  runFrames(10);
  EXPECT_EQ(hero->role.getPosition(), (Point{900, 500})) << "a second jump puts the figure at its landing point at once";
  EXPECT_EQ(hero->offsets.back(), (Point{0, 0}));
  EXPECT_FALSE(hero->role.stateInfo.isJumping);
}

TEST_F(Playback, TurnsTowardsTheFeetOfATargetThatIsHitHigherUp) {
  // The aimed point lies 70 above the target's feet. Turning towards it would make the hero look
  // up, but the feet are level with him, which counts as bottom.
  BehaviorInfo record{.attackId = SELF, .attackType = SceneObjType::player, .skillTemplateId = BLOW, .aimedPosition = Point{400, 430}};
  record.behitId = 1;
  record.behitType = SceneObjType::monster;
  hero->behaviors.doBehavior(record);
  runFrames(1);
  EXPECT_EQ(hero->role.getDir(), DirectType::leftBottom);
}

TEST_F(Playback, AKilledMonsterFallsWhenTheHitLands) {
  server.send(MessageType::TARGET_ATTACK, blow(SLOW, 0));
  runFrames(5);
  // SLOW waits five frames, so the hit is still pending after the fifth and lands in the sixth.
  EXPECT_TRUE(hare->behaviors.isHitPending());
  runFrames(1);
  EXPECT_FALSE(hare->behaviors.isHitPending());
}

TEST_F(Playback, EndsWithItsFigure) {
  hare->behaviors.doJump({700, 500}, JumpType::push);
  server.send(MessageType::TARGET_ATTACK, blow(SLOW, 20));
  Ref<SceneAttackableInfo> role(hare->role);
  // The figure is destroyed in the middle of a jump and with a hit outstanding. Its role lives on
  // and must not keep the jumping state or a link to the list.
  hare = nullptr;
  runFrames(10);
  EXPECT_FALSE(role->stateInfo.isJumping);
  EXPECT_FALSE(role->behaviors);
}

TEST_F(Playback, LeapsTowardsAPlaceAhead) {
  fill(*allTemplates::mapTemplateList, {});  // removes the safe areas
  loadMap();
  WalkTester walk;
  AttackTester attack{walk};
  // An angle of pi points left, so the place ahead has a smaller x. The leap goes 160 far, within
  // the skill's distance of 200.
  scene.scenePlayerList.selfPlayer->currentAngle = std::numbers::pi;
  attack.doAttack(make<SkillItemInfo>(LEAP));
  auto request = server.takeRequest(MessageType::PLAYER_ATTACK);
  ASSERT_TRUE(request);
  EXPECT_EQ(request->x, 500 - 160);
  EXPECT_TRUE(DirectType::isLeft(hero->role.getDir()));
}
