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

LEG(first_quests, .server = Start::first, .career = 5) {
  tap("taskItem/bg");  // the task tracker leads to the NPC who has a task
  station("mayor", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  station("woodcutter_behind_the_gate", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  tap("guideNpcTalk/jumpBtn");
  station("another_task", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  UNTIL(spoken(MessageType::TARGET_ATTACK));
  station("fight");
  station("fight_won", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  EXPECT(level() > 1);
  see(named("npcTaskPanel") / "接受任务");  // the next task is offered immediately
}

LEG(town_and_field) {
  Guest ming("小明");
  visit(DRUGGIST);
  station("druggist", row("list_view", 0));
  closeAll();
  tapPlayer(ming.id);
  station("another_player", named("targetIcon") / "小明");

  jumpTo(20, 30);
  EXPECT_EQ(read("mapBtn/timeLabel"), "20:30");
  midnight();
  EXPECT(sees("小明") && spoken(MessageType::SYS_DAY_REFRESH));

  open("mapBtn/mapBtn");
  station("world_map", "worldMap");
  travel(PEACH_WOOD);
  walkTo({820, 660});
  tapMonster();
  film("blow", 48, figure(*selfOnMap()));
  auto before = purse();
  fightUntil([&] { return purse().copper > before.copper; });
  station("loot");
  before = purse();
  relogin();
  EXPECT(purse().copper >= before.copper);
  EXPECT_EQ(mapId(), PEACH_WOOD);
}

LEG(closed_map, .server = Start::first) {
  giveHero({sandbox::experience(40'000)});
  see("openPanel");  // opens by itself at level 20
  closeAll();
  open("mapBtn/mapBtn");
  tap("worldMap/btn8");
  told("级后才能前往");
  station("still_here", "worldMap");
}

static void bringToTheWood(const Guest& guest, MapPoint place) {
  auto& world = server().world;
  world.travel.go(*world.player(guest.id), PEACH_WOOD, place);
  UNTIL(world.player(guest.id)->onMap);
}

LEG(sharing_a_field) {
  constexpr int HERB = 1001, GROWS_BACK = 15;
  Guest ming("小明");
  travel(PEACH_WOOD);
  auto& field = *server().world.openField(PEACH_WOOD);
  auto& herb = field.spots.begin()->second;
  Point nearby = Point(herb.place) + Point{-100, 60};
  walkTo(nearby);

  // The other player gathers the herb first, and the slow connection reports this too late.
  bringToTheWood(ming, {herb.place.x + 80, herb.place.y});
  ming.send(MessageType::MAP_COLLECT_START, MapCollectStartRequest{herb.id});
  pass(2);
  server().trouble.delay = 3000;
  ming.send(MessageType::PLAYER_COLLECT);
  tapCollect(HERB);
  UNTIL(spoken(MessageType::MAP_COLLECT_FAIL));
  server().trouble.delay = 0;
  walkTo(nearby);  // back from the next herb, to which the hero has gone on
  pass(GROWS_BACK);
  tapCollect(HERB);
  station("gathering", "progressBar");
  UNTIL(herb.returnsAt > 0);

  // Loot that the other player does not pick up is free for everybody after a while.
  auto& prey = field.monsters.begin()->second;
  walkTo(Point(prey.place) + Point{-90, 0});  // a tap on the monster's own place would start a fight
  UNTIL(prey.alive());
  bringToTheWood(ming, prey.place);
  int blow = sandbox::Fight::plainSkill(server().world.hero(ming.id)->career)->templateId;
  for (int blows = 0; blows < 10 && prey.alive(); ++blows) {
    ming.send(MessageType::PLAYER_ATTACK, AttackRequest{prey.id, prey.row->serverMonsterType, blow, prey.place.x, prey.place.y});
    pass(1.5);
  }
  UNTIL(spoken(MessageType::TARGET_DROPITEM_UPDATE));
}

// Lets a monster kill the hero, whose own blows do no damage.
static void fallToAMonster() {
  auto& hero = heroOnServer();
  for (auto& [id, monster] : hero.field->monsters) monster.powers.defense = monster.powers.proDefense = 1'000'000;
  tapMonster();
  UNTIL((hero.hp = std::min(hero.hp, 1)) == 0);
}

LEG(fight_mode_and_death) {
  travel(PEACH_WOOD);
  tap("pkBtn/modeBtn");
  confirm();
  UNTIL(selfInfo().pvpMode == PKmodeType::CLUB);
  jump(GlobalData::changeModeCD + 1);
  tap("pkBtn/modeBtn");
  UNTIL(selfInfo().pvpMode == PKmodeType::PEACE);

  auto& hero = heroOnServer();
  fallToAMonster();
  station("fallen", "relivePanel");
  MapPoint fell = hero.place;
  auto before = purse();
  tap("reliveBtn2");
  told(texts("SceneRelivePanel.text1"));  // a VIP revives for free
  gone("relivePanel");
  EXPECT(hero.alive() && hero.place == fell);
  EXPECT_EQ(purse().bindGold, before.bindGold);

  fallToAMonster();
  UNTIL(read("reliveBtn1") == texts("SceneRelivePanel.text3"));  // the countdown on the button has ended
  tap("reliveBtn1");
  gone("relivePanel");
  arrive(PEACH_WOOD);
  EXPECT(hero.alive() && hero.place != fell);
}

LEG(two_thumbs) {
  travel(PEACH_WOOD);
  auto& hero = heroOnServer();
  for (auto& [id, monster] : hero.field->monsters) monster.powers.defense = monster.powers.proDefense = 1'000'000;
  walkTo({820, 660});
  tapMonster();
  constexpr int FRAMES_A_STEP = 7;  // the joystick is read once in this number of frames, and a tap may come in any of them
  for (int i = 0; i < 2 * FRAMES_A_STEP; ++i) {
    steer({i % 2 ? 80.f : -80.f, 0});
    stage().frames(i % FRAMES_A_STEP);
    UNTIL(models::skillList->defaultSkill->getCanUse());
    auto blows = server().world.fight.skillUsedAt[hero];
    tap("skillBtn1");
    UNTIL(server().world.fight.skillUsedAt[hero] != blows);
    pass(0.3);  // the hero walks on
    steer({});
    pass(1);
  }
}

LEG(a_boss_that_leaps) {
  constexpr int KUNLUN = 2008, DRAGON = 8004;
  travel(KUNLUN);
  walkTo({700, 1020});
  auto& hero = heroOnServer();
  auto& boss = std::ranges::find(hero.field->monsters, DRAGON, [](auto& each) { return each.second.row->monsterId; })->second;
  auto& inSight = sceneInfo().sceneMonsterList;
  auto windsUp = [] { see(text(texts("scene.attackTips5"))); };
  auto lands = [&] {
    UNTIL(inSight.getMonster(boss.id)->stateInfo.isJumping);
    UNTIL(!inSight.getMonster(boss.id)->stateInfo.isJumping);
  };
  auto powers = boss.powers;
  boss.powers.defense = boss.powers.proDefense = 1'000'000;  // the boss survives long enough to show its moves
  tapMonster(DRAGON);

  windsUp();
  told("快躲开");
  Point stood = hero.place;
  int life = hero.hp;
  glimpse("wind_up");
  walkTo(stood + Point{170, 0});
  UNTIL(inSight.getMonster(boss.id)->getPosition() == stood);
  pass(0.2);
  EXPECT(hero.hp >= life);

  tapMonster(DRAGON);
  pass(8);
  windsUp();  // this time, the hero stays
  lands();
  EXPECT(inSight.getMonster(boss.id)->getPosition() == Point(hero.place));

  auto before = hero.field->monsters.size();
  boss.hp = boss.powers.maxHP / 2;
  UNTIL(hero.field->monsters.size() == before + 2);
  auto& helper = hero.field->monsters.rbegin()->second;
  helper.powers.defense = helper.powers.proDefense = 1'000'000;
  int64_t helperId = helper.id;
  UNTIL(inSight.getMonster(helperId));
  station("helpers");
  boss.powers = powers;
  boss.hp = 1;
  UNTIL(!boss.alive());
  UNTIL(!inSight.getMonster(helperId));
  EXPECT_EQ(hero.field->monsters.size(), before);
}

LEG(a_clock_that_runs_ahead) {
  tolerate("away from the server's");
  jumpTo(10, 30);
  EXPECT_EQ(read("mapBtn/timeLabel"), "10:30");
  stage().jumpAlone(5 * MINUTES * 1000);
  told("重新校准");
  UNTIL(read("mapBtn/timeLabel") == "10:30");
  station("set_right");
}

}  // namespace tour
