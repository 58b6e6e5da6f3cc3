/*
 * Plays the guild war from the application to the reward mail, as a leader, as an onlooker and as
 * a member who is called to the leader. The guild is prepared on the server, the clock is moved to
 * the event, and the hero enters through the client. Once the run exists, the helpers remove
 * rivals and weaken enemies in the server's zone, so that the hero's own taps decide the battle.
 * Checks compare the two sides: labels and map objects of the client against health and owners on
 * the server.
 */
#include "protocol/guild_war.h"

#include "core/words.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/copies/copy_bz_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/skill_template.h"
#include "data/static/people/guild_war_rules.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "protocol/system.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/guild_war/battle.h"
#include "sandbox/map/travel.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "world/objects/scene_info.h"

namespace tour {

namespace {
constexpr int GREEN_DRAGON = 11801;

// Creates the guild on the server and lifts it to the lowest level that may take part in the war.
// The change goes through changeAndNotify so that clients hear of it. The name is fixed, and the
// checks for 长风镖局 rely on it. The guild stays with the server; callers get only a reference.
const sandbox::Guild& foundGuildForWar(int64_t leader) {
  auto& guilds = server().world.feature<sandbox::Guilds>();
  auto& guild = guilds.create("长风镖局", *server().world.hero(leader));
  guilds.changeAndNotify(guild, [](auto& risen) { risen.level = GuildWarRules::MIN_GUILD_LEVEL; });
  return guild;
}

void openWarInCalendar(const std::string& event) {
  open("dailyIcon");
  tap(named("container") / text("活动日历"));
  tap(named("matterList") / text(event));
}

// Fights until over() returns true. Every enemy dies at the first blow, and the hero cannot lose.
void strikeUntil(const std::function<bool()>& over) {
  // At most 40 blows, about a second apart, so a battle that never turns ends in a failed check
  // instead of an endless loop. The condition is tested before each blow, and none is struck if it
  // holds already.
  for (int blows = 0; blows < 40 && !over(); ++blows) {
    // Done anew before every blow, since health changes in between. The dead are left out, because
    // giving them health would interfere with their revival.
    for (auto& [id, other] : currentRun().zone.players)
      if (other->isAlive()) other->hp = id == heroId() ? other->powers.maxHP : 1;
    // The smaller value is kept: a guard with 5000 falls to 1, while one with 0 stays at 0 and is
    // not brought back.
    for (auto& [id, guard] : currentRun().zone.monsters) guard.hp = std::min(guard.hp, 1);
    tap("skillBtn1");
    waitSeconds(1);
  }
  EXPECT_SOON(over());
}

// Removes all rivals but one, so that they take neither the guards nor the stone. Puts the remaining rival near the hero.
void sendRivalsHome() {
  auto& fighters = server().world.feature<sandbox::DungeonBots>();
  // The rival is copied before dismissAll() removes the bots. His side is still found afterwards,
  // because the battle keeps its own list of soldiers; at() throws if he never was in it. He
  // returns on that same side, revives without delay, and stands still for 600,000 ms, ten
  // minutes, which is longer than the scenarios advance the clock.
  auto rival = fighters.botsOn(currentRun().zone).back()->hero;
  fighters.dismissAll(currentRun().zone);
  auto side = std::any_cast<sandbox::WarBattle&>(currentRun().kindData).soldiers.at(rival.id).side;
  fighters.addBot(currentRun().zone, rival, {.side = side, .place = {1240, 560}, .revivalDelayMs = 0, .startDelayMs = 600'000});
}
}  // namespace

SCENARIO(guild_war_application) {
  openWarInCalendar("帮战报名");
  tap("joinBtn");
  waitForNotice(texts("MatterPanel.text6"));
  tap(named("matterList") / text("帮战"));
  tap("joinBtn");
  waitForNotice(texts("scene.copyTips5"));
  closeAll();

  // Without a guild both events have just turned the hero away. With one at the required level the
  // icon appears, and applying raises the number in the label from 7 to 8.
  foundGuildForWar(heroId());
  tap(formatText("activityIcon%s", int{ActivityIconList::BANGZHANAPLLICANT}));
  WAIT_UNTIL(readText("warLabel") == texts("MatterPanel.text14", 7));
  tap("joinBtn");
  WAIT_UNTIL(readText("warLabel") == texts("MatterPanel.text14", 8));
  screenshot("applied");
  tap("awardInfoBtn");
  screenshot("ranking", "长风镖局");
  closeAll();
  waitUntilGone(formatText("activityIcon%s", int{ActivityIconList::BANGZHANAPLLICANT}));

  advanceClockTo(5);  // outside the usual hours, but on the trial server, events are always open
  openWarInCalendar("帮战报名");
  // The earlier application no longer counts: the label starts from 7 again, and the hero can
  // apply once more.
  WAIT_UNTIL(readText("warLabel") == texts("MatterPanel.text14", 7));
  tap("joinBtn");
  WAIT_UNTIL(readText("warLabel") == texts("MatterPanel.text14", 8));
}

SCENARIO(guild_war) {
  foundGuildForWar(heroId());
  advanceClockTo(20, 1);
  enterEvent(ActivityIconList::BANGZHAN, CopyId::BANGZHAN);
  // Must follow enterEvent(), since it works on the run that the hero has just entered.
  sendRivalsHome();
  screenshot("camp", "LeagueWarFollowPanel");
  tap("info_btn");
  screenshot("rules", "收服");
  tapOutside();
  tap("skill_btn2");
  waitForNotice("已发出召集令");

  walkTo({760, 560});
  // The stone is refused at first. The same stone can be taken below, after the green dragon has
  // come over to the guild.
  tapCollect(GuildWarRules::STONE_COLLECT_ID);
  waitForNotice(texts("scene.collectTips4"));
  tapMonster(GREEN_DRAGON);
  strikeUntil([] { return readText("guardLabel") == "守护青龙"; });
  waitSeconds(4);
  screenshot("guard");
  EXPECT_SOON_EQ(sceneInfo().sceneMonsterList.getAMonsterByTemplateId(GREEN_DRAGON)->getOwnerName(), "长风镖局");
  tap("skillBtn1");  // the guild's own guard is nearest, but must not be hurt
  waitSeconds(2);
  // strikeUntil() had pressed this guard down to 1. Full health now means both that it was
  // restored when it changed sides and that the blow just struck did not touch it.
  for (auto& [id, guard] : currentRun().zone.monsters)
    if (guard.row->monsterId == GREEN_DRAGON) EXPECT_SOON_EQ(guard.hp, guard.powers.maxHP);
  tap("stoneBox");
  waitSeconds(5);
  waitForNotice(texts("BangZhanCopyFollowPanel.text3", 30));
  waitFor(named("stoneBox") / "长风镖局");

  tap("skill_btn1");
  waitUntilGone("skill_btn2");
  tap("skill_btn4");
  // The rival whom sendRivalsHome() left near the hero provides the kill.
  strikeUntil([] { return isVisible(picture("kill_icon")); });
  screenshot("giant", "skill_btn3");
  // Moves the clock past the end of the transformation; skill_btn2, which had vanished with it,
  // must return.
  advanceClock(25);
  waitFor("skill_btn2");

  tap("rank_btn");
  screenshot("players", row("playerList", 6));
  tapOutside();
  // Counted just before the end of the battle, so that the 12 stones can only come from its
  // result.
  auto stones = ownedCount(STRENGTH_STONE);
  advanceClock(5 * MINUTES);
  screenshot("result", "LeagueWarResultPanel2");
  EXPECT_SOON_EQ(ownedCount(STRENGTH_STONE), stones + 12);
  tap("backBtn");
  tap("exitBtn");
  waitFor(texts("ExitCopyBtn.text1"));
  EXPECT_SOON(!isVisible(texts("ExitCopyBtn.counted")));  // after the battle, leaving costs nothing
  confirm();
  waitForEndOfCopy();

  relogin();
  openWarInCalendar("帮战");
  tap("awardInfoBtn");
  WAIT_UNTIL(readText("tier1/winsLabel") == "1/1");
  screenshot("tiers");
  closeAll();
  open("mailIcon");
  waitFor("帮战奖励");
}

SCENARIO(guild_war_of_bots) {  // the hero only looks on
  auto& guilds = server().world.feature<sandbox::Guilds>();
  // Joining the first guild in the order of strength gives the hero a side in the war. The rivals
  // are not sent home here, because the bots have to take the stone themselves.
  guilds.join(*guilds.byStrength().front(), heroId());
  advanceClockTo(20, 1);
  enterEvent(ActivityIconList::BANGZHAN, CopyId::BANGZHAN);
  waitUntil("a bot has taken the stone", [] { return models::copyBZInfo->stoneClubId != 0; }, 90);
  waitForArrival();  // the hero may have died during the wait and revived elsewhere
  WAIT_UNTIL(readText("stoneLabel") != texts(Word::none));
  EXPECT_SOON(readNumber("clubScoreLabel1") > 0);
}

SCENARIO(guild_war_call) {
  Guest leader("老帮主");
  // The guest leads and the hero is an ordinary member, so he must not see skill_btn2, which calls
  // the members together.
  server().world.feature<sandbox::Guilds>().join(foundGuildForWar(leader.id), heroId());
  advanceClockTo(20, 1);
  enterEvent(ActivityIconList::BANGZHAN, CopyId::BANGZHAN);
  sendRivalsHome();
  EXPECT_SOON(!isVisible("skill_btn2"));
  // The guest has no client that would do this for him: he enters by message, asks for the map,
  // and must be on it before he can be placed. The hero has to arrive within 100 of that place
  // after accepting the call.
  leader.send(MessageType::ENTER_COPY, {CopyId::BANGZHAN, 1});
  WAIT_UNTIL(currentRun().members.size() == 2);
  leader.send(MessageType::MAP_ROUND_INFO);
  auto& caller = *server().world.player(leader.id);
  WAIT_UNTIL(caller.isOnMap);
  server().world.travel.setPlace(caller, {960, 760});
  leader.send(MessageType::DATISKILL, {.skillId = SkillTemplateList::LEAGUEWAR2});
  screenshot("call", "发出了召集令");
  confirm();
  WAIT_UNTIL(hasExchanged(MessageType::CLUB_WAR_MEMBERS_REPLY));
  waitSeconds(1);
  EXPECT_SOON(distance(selfOnMap()->getPosition(), Point{960, 760}) < 100);

  tapMonster(GREEN_DRAGON);
  strikeUntil([] { return readText("guardLabel") == "守护青龙"; });
  // Walks away first so that the journey can be seen: from here to {640, 720} it is about 326,
  // well over the 100 that the check allows.
  walkTo({400, 500});
  tap("chatBtn");
  tap("前往守护");
  WAIT_UNTIL(distance(selfOnMap()->getPosition(), Point{640, 720}) < 100);

  advanceClock(1 * MINUTES);  // the leader may call the members again, but a dead member is not asked
  knockDown(currentRun().zone.monsters.begin()->second, heroOnServer());
  // Drops the messages of the first call, so that the SYS_MESS awaited next belongs to the second.
  // Only after it has come does the missing question mean anything.
  leader.discardMessages();
  leader.send(MessageType::DATISKILL, {.skillId = SkillTemplateList::LEAGUEWAR2});
  WAIT_UNTIL(leader.hasReceived(MessageType::SYS_MESS));
  waitSeconds(1);
  EXPECT_SOON(!isVisible("alertPanel"));
}

}  // namespace tour
