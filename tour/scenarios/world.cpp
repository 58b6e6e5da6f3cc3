/*
 * Plays quests, travel, gathering, fights, death, bosses and a wrong client clock. The hero acts
 * through the client's screen, while references into the sandbox's world let a scenario adjust
 * monsters and compare the server's state with what the client shows. These references follow the
 * live objects, so values needed for a later comparison are copied first. A Guest stands in for a
 * second player and sends its messages directly.
 */
#include "protocol/world.h"

#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/static/hero/skill_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/pk_mode_type.h"
#include "protocol/fight.h"
#include "protocol/items.h"
#include "protocol/system.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/travel.h"
#include "tour/kit/backstage.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "world/objects/scene_info.h"

namespace tour {

constexpr int DRUGGIST = 100102, PEACH_WOOD = 2002;

SCENARIO(first_quests, .server = Start::first, .career = 5) {
  tap("taskItem/bg");  // the task tracker leads to the NPC who has a task
  screenshot("mayor", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  screenshot("woodcutter_behind_the_gate", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  tap("guideNpcTalk/jumpBtn");
  screenshot("another_task", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  // The scenario has not tapped a monster, so this message shows that the quest itself led the
  // hero into the fight.
  WAIT_UNTIL(hasExchanged(MessageType::TARGET_ATTACK));
  screenshot("fight");
  screenshot("fight_won", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  EXPECT_SOON(level() > 1);
  waitFor(named("npcTaskPanel") / "接受任务");  // the next task is offered immediately
}

SCENARIO(town_and_field) {
  Guest ming("小明");
  visitNpc(DRUGGIST);
  screenshot("druggist", row("list_view", 0));
  closeAll();
  tapPlayer(ming.id);
  screenshot("another_player", named("targetIcon") / "小明");

  advanceClockTo(20, 30);
  EXPECT_SOON_EQ(readText("mapBtn/timeLabel"), "20:30");
  advanceToMidnight();
  EXPECT_SOON(isVisible("小明") && hasExchanged(MessageType::SYS_DAY_REFRESH));

  open("mapBtn/mapBtn");
  screenshot("world_map", "worldMap");
  travelTo(PEACH_WOOD);
  walkTo({820, 660});
  tapMonster();
  film("blow", 48, figure(*selfOnMap()));
  auto before = purse();
  // Copper rises only once loot has reached the purse, so this waits for more than the monster's
  // death.
  fightUntil([&] { return purse().copper > before.copper; });
  screenshot("loot");
  before = purse();
  relogin();
  // At least as much, not exactly as much, because more loot may arrive between reading the purse
  // and logging out.
  EXPECT_SOON(purse().copper >= before.copper);
  EXPECT_SOON_EQ(mapId(), PEACH_WOOD);
}

SCENARIO(closed_map, .server = Start::first) {
  // The experience must be enough for level 20, yet leave the hero below the level that the map
  // behind btn8 demands.
  giveHero({sandbox::experience(40'000)});
  waitFor("openPanel");  // opens by itself at level 20
  closeAll();
  open("mapBtn/mapBtn");
  tap("worldMap/btn8");
  waitForNotice("级后才能前往");
  screenshot("still_here", "worldMap");
}

// Moves the guest on the server, without a walk. It waits until the guest is on the map, because
// the messages sent next refer to things there.
static void bringToTheWood(const Guest& guest, MapPoint place) {
  auto& world = server().world;
  world.travel.travelTo(*world.player(guest.id), PEACH_WOOD, place);
  WAIT_UNTIL(world.player(guest.id)->isOnMap);
}

SCENARIO(sharing_a_field) {
  constexpr int HERB = 1001, REGROWTH_SECONDS = 15;
  Guest ming("小明");
  travelTo(PEACH_WOOD);
  auto& zone = *server().world.openZone(PEACH_WOOD);
  auto& herb = zone.spots.begin()->second;
  // 60 pixels to the left of the herb and 100 below it, since y grows downwards in the scene.
  // tapCollect takes the nearest herb, so the hero has to stand close to this one.
  Point nearby = Point(herb.place) + Point{-60, 100};
  walkTo(nearby);

  // The other player gathers the herb first, and the slow connection reports this too late.
  bringToTheWood(ming, {herb.place.x + 80, herb.place.y});
  ming.send(MessageType::MAP_COLLECT_START, {herb.id});
  waitSeconds(2);
  // The delay begins only now, after the guest has arrived and started. For three seconds the
  // hero's client still shows a herb that is already gone, so the tap is sent and the server
  // refuses it.
  server().injectedFaults.delayMs = 3000;
  ming.send(MessageType::PLAYER_COLLECT);
  tapCollect(HERB);
  WAIT_UNTIL(hasExchanged(MessageType::MAP_COLLECT_FAIL));
  server().injectedFaults.delayMs = 0;
  walkTo(nearby);  // back from the next herb, to which the hero has gone on
  waitSeconds(REGROWTH_SECONDS);
  tapCollect(HERB);
  screenshot("gathering", "progressBar");
  WAIT_UNTIL(herb.respawnsAtMs > 0);

  // Loot that the other player does not pick up is free for everybody after a while.
  auto& prey = zone.monsters.begin()->second;
  walkTo(Point(prey.place) + Point{-90, 0});  // a tap on the monster's own place would start a fight
  WAIT_UNTIL(prey.isAlive());
  bringToTheWood(ming, prey.place);
  // The guest has no client to choose a skill, so the message needs the basic attack of its
  // career.
  int blow = sandbox::Fight::basicAttackOf(server().world.hero(ming.id)->career)->templateId;
  // Stops as soon as the monster is dead, and after ten blows, about 15 seconds, at the latest.
  for (int blows = 0; blows < 10 && prey.isAlive(); ++blows) {
    ming.send(MessageType::PLAYER_ATTACK, {prey.id, prey.row->serverMonsterType, blow, prey.place.x, prey.place.y});
    waitSeconds(1.5);
  }
  WAIT_UNTIL(hasExchanged(MessageType::TARGET_DROPITEM_UPDATE));
}

// Lets a monster kill the hero, whose own blows do no damage.
static void fallToAMonster() {
  // All monsters of the zone are changed, because tapMonster picks whichever is nearest.
  for (auto& [id, monster] : heroOnServer().zone->monsters) monster.powers.defense = monster.powers.proDefense = 1'000'000;
  tapMonster();
  waitForDeath();
}

SCENARIO(fight_mode_and_death) {
  travelTo(PEACH_WOOD);
  tap("pkBtn/modeBtn");
  confirm();
  WAIT_UNTIL(selfInfo().pvpMode == PKmodeType::CLUB);
  // The mode can't be changed again during the cooldown, so the clock is moved one second past it.
  advanceClock(GlobalData::changeModeCD + 1);
  tap("pkBtn/modeBtn");
  WAIT_UNTIL(selfInfo().pvpMode == PKmodeType::PEACE);

  auto& hero = heroOnServer();
  fallToAMonster();
  screenshot("fallen", "relivePanel");
  // A copy, because hero.place goes on changing. The first button must revive the hero exactly
  // here, the second one elsewhere on the same map.
  MapPoint fell = hero.place;
  auto before = purse();
  tap("reliveBtn2");
  waitForNotice(texts("SceneRelivePanel.text1"));  // a VIP revives for free
  waitUntilGone("relivePanel");
  EXPECT_SOON(hero.isAlive() && hero.place == fell);
  EXPECT_SOON_EQ(purse().bindGold, before.bindGold);

  fallToAMonster();
  WAIT_UNTIL(readText("reliveBtn1") == texts("SceneRelivePanel.text3"));  // the countdown on the button has ended
  tap("reliveBtn1");
  waitUntilGone("relivePanel");
  waitForArrival(PEACH_WOOD);
  EXPECT_SOON(hero.isAlive() && hero.place != fell);
}

SCENARIO(two_thumbs) {
  travelTo(PEACH_WOOD);
  auto& hero = heroOnServer();
  for (auto& [id, monster] : hero.zone->monsters) monster.powers.defense = monster.powers.proDefense = 1'000'000;
  walkTo({820, 660});
  tapMonster();
  constexpr int FRAMES_PER_STEP = 7;  // the joystick is read once in this number of frames, and a tap may come in any of them
  constexpr int MAX_TURNS = 60;
  // Goes twice through the offsets 0 to 6, so that taps fall on different frames between two
  // readings of the joystick. Rounds 3 and 10, for example, both run 10 frames per turn.
  for (int i = 0; i < 2 * FRAMES_PER_STEP; ++i) {
    for (int turn = 0; turn < MAX_TURNS; ++turn) {  // stays near the monster until the next blow is ready
      Point way = sceneInfo().getCurrentSelectObjInfo()->getPosition() - selfOnMap()->getPosition();
      // Steers diagonally towards the monster. Scene positions grow downwards but the joystick's y
      // points up, so y changes its sign: a way of {40, -30} becomes {60, 60}.
      steer({way.x < 0 ? -60.f : 60.f, way.y < 0 ? 60.f : -60.f});
      stage().runFrames(FRAMES_PER_STEP + i % FRAMES_PER_STEP);
      if (models::skillList->defaultSkill->getCanUse()) break;
    }
    // Copied before the tap; a change afterwards proves that the server carried out the blow while
    // the joystick was held.
    auto blows = server().world.fight.skillUsedAtMs[hero];
    tap("skillBtn1");
    WAIT_UNTIL(server().world.fight.skillUsedAtMs[hero] != blows);
    waitSeconds(0.3);  // the hero walks on
    steer({});
    waitSeconds(1);
  }
}

// Searches the map the hero is on now, so call it after travelTo and only for a monster which that
// map has. The result refers to the zone's own monster, so changes to it take effect in the fight.
static sandbox::Monster& findBoss(int monsterId) {
  return std::ranges::find(heroOnServer().zone->monsters, monsterId, [](auto& each) { return each.second.row->monsterId; })->second;
}

SCENARIO(a_boss_that_leaps) {
  constexpr int HILL = 2003, TIGER = 3004;
  travelTo(HILL);
  walkTo({680, 560});
  auto& hero = heroOnServer();
  auto& boss = findBoss(TIGER);
  auto& inSight = sceneInfo().sceneMonsterList;
  auto windsUp = [&] { waitFor(text(texts("scene.attackTips5", boss.row->name))); };
  // Waits for the start of the leap and then for its end. Waiting for the end alone would succeed
  // before the boss had left the ground.
  auto lands = [&] {
    WAIT_UNTIL(inSight.getMonster(boss.id)->stateInfo.isJumping);
    WAIT_UNTIL(!inSight.getMonster(boss.id)->stateInfo.isJumping);
  };
  boss.powers.defense = boss.powers.proDefense = 1'000'000;  // the boss survives long enough to show its moves
  tapMonster(TIGER);

  windsUp();
  waitForNotice("快躲开");
  // The place and the life are copied before the hero steps aside: the boss must land where the
  // hero stood at the warning, not follow him.
  Point stood = hero.place;
  int life = hero.hp;
  screenshotAtOnce("wind_up");
  walkTo(stood + Point{170, 0});
  WAIT_UNTIL(inSight.getMonster(boss.id)->getPosition() == stood);
  waitSeconds(0.2);
  EXPECT_SOON(hero.hp >= life);

  tapMonster(TIGER);
  waitSeconds(8);
  windsUp();  // this time, the hero stays
  lands();
  EXPECT_SOON(inSight.getMonster(boss.id)->getPosition() == Point(hero.place));
}

SCENARIO(a_boss_that_calls_helpers) {
  constexpr int MARSH = 2006, SERPENT = 6004;
  travelTo(MARSH);
  walkTo({960, 500});
  auto& hero = heroOnServer();
  auto& boss = findBoss(SERPENT);
  auto& inSight = sceneInfo().sceneMonsterList;
  // A copy of the real powers, to be restored when the boss is meant to die.
  auto powers = boss.powers;
  boss.powers.defense = boss.powers.proDefense = 1'000'000;  // the boss survives until its helpers have come
  tapMonster(SERPENT);
  WAIT_UNTIL(boss.targetId == hero.id);

  auto before = hero.zone->monsters.size();
  // Half its life makes the boss call its helpers. This comes after the boss has chosen the hero
  // as its target, so the fight is under way.
  boss.hp = boss.powers.maxHP / 2;
  WAIT_UNTIL(hero.zone->monsters.size() == before + 2);
  // The last entry is one of the two newcomers as long as new monsters get the highest ids.
  auto& helper = hero.zone->monsters.rbegin()->second;
  // The helper must outlive the hero's blows, or its disappearance would not show that it leaves
  // with the boss.
  helper.powers.defense = helper.powers.proDefense = 1'000'000;
  // Kept by value, because the helper's entry is gone by the time the id is last used.
  int64_t helperId = helper.id;
  WAIT_UNTIL(inSight.getMonster(helperId));
  screenshot("helpers");
  // The defence is restored before the life is cut, so that the hero's next blow can kill.
  boss.powers = powers;
  boss.hp = 1;
  WAIT_UNTIL(!boss.isAlive());
  WAIT_UNTIL(!inSight.getMonster(helperId));
  // The count taken before included the boss, who still has an entry when dead. With 5 monsters at
  // first, there are 7 with the helpers and 5 again now.
  EXPECT_SOON_EQ(hero.zone->monsters.size(), before);
}

SCENARIO(a_clock_that_runs_ahead) {
  allowComplaints("away from the server's");
  advanceClockTo(10, 30);
  EXPECT_SOON_EQ(readText("mapBtn/timeLabel"), "10:30");
  // Moves the client's clock alone, by 300,000 milliseconds, whereas advanceClock would move the
  // server's too and leave no difference to correct.
  stage().advanceClientClock(5 * MINUTES * 1000);
  waitForNotice("重新校准");
  WAIT_UNTIL(readText("mapBtn/timeLabel") == "10:30");
  screenshot("set_right");
}

}  // namespace tour
