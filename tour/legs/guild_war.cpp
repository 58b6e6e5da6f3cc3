/*
 * Plays the guild war from the application to the prize mail, once with the hero as guild leader,
 * once as an onlooker among bots and once as a member called by his leader. The helpers prepare a
 * guild of sufficient level, thin out the rivals and make fights short, so that the legs depend
 * little on chance. Taps go through the client, while rivals, health and positions are set on the
 * sandbox server. The results are then read from labels, client models or the server's own state.
 */
#include "protocol/guild_war.h"

#include "data/model/activities/activity_icon_list.h"
#include "data/model/copies/copy_bz_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/skill_template.h"
#include "data/static/people/guild_war_rules.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "protocol/system.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/fight/fight.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/guild_war/battle.h"
#include "sandbox/map/travel.h"
#include "sandbox/sandbox.h"
#include "tour/kit/copies.h"
#include "world/objects/scene_info.h"

namespace tour {

namespace {
// The template id that finds the same guard in three places: under the player's tap, in the
// client's scene and among the server's monsters.
constexpr int GREEN_DRAGON = 11801;

// Founds the guild under the given leader and lifts it at once to the level in GuildWarRules. The
// leader must already have a hero on the server, because the lookup is dereferenced. Callers get a
// reference, not a copy, and can pass it straight to join().
const sandbox::Guild& foundGuildForWar(int64_t leader) {
  auto& guilds = server().world.topic<sandbox::Guilds>();
  auto& guild = guilds.found("长风镖局", *server().world.hero(leader));
  guilds.change(guild, [](auto& risen) { risen.level = GuildWarRules::GUILD_LEVEL; });
  return guild;
}

void openWarInCalendar(const std::string& event) {
  open("dailyIcon");
  tap(named("container") / text("活动日历"));
  tap(named("matterList") / text(event));
}

// Fights until over() returns true. Every enemy dies at the first blow, and the hero cannot lose.
void strikeUntil(const std::function<bool()>& over) {
  // Health is set anew before each blow, because fighters may revive or heal between two taps.
  // With one blow a second, this gives up after about 40 seconds.
  for (int blows = 0; blows < 40 && !over(); ++blows) {
    for (auto& [id, other] : run().field.players)
      if (other->alive()) other->hp = id == heroId() ? other->powers.maxHP : 1;
    // min() leaves a fallen guard at 0, while one with 500 health drops to 1. Players are tested
    // with alive() instead, because the hero is filled up and not lowered.
    for (auto& [id, guard] : run().field.monsters) guard.hp = std::min(guard.hp, 1);
    tap("skillBtn1");
    pass(1);
  }
  // Asks once more, so that running out of blows fails the leg instead of passing unnoticed.
  EXPECT(over());
}

// Removes all rivals but one, so that they take neither the guards nor the stone. Puts the remaining rival near the hero.
void sendRivalsHome() {
  // Needs an entered war with at least one rival on the field. The rival's hero is copied before
  // dismissAll() takes the players away, and his side is looked up in the battle's own list, so
  // that he returns to the camp he fought for.
  auto& fighters = server().world.topic<sandbox::Fighters>();
  auto rival = fighters.standingOn(run().field).back()->hero;
  fighters.dismissAll(run().field);
  auto side = std::any_cast<sandbox::WarBattle&>(run().own).soldiers.at(rival.id).side;
  fighters.bring(run().field, rival, {.side = side, .place = {1240, 560}, .risesAfter = 0, .waits = 600'000});
}
}  // namespace

LEG(guild_war_application) {
  // Without a guild, the hero is turned away from both the application and the war. These two
  // refusals must come before the guild is founded.
  openWarInCalendar("帮战报名");
  tap("joinBtn");
  told(texts("MatterPanel.text6"));
  tap(named("matterList") / text("帮战"));
  tap("joinBtn");
  told(texts("scene.copyTips5"));
  closeAll();

  foundGuildForWar(heroId());
  tap(filled("activityIcon%s", int{ActivityIconList::BANGZHANAPLLICANT}));
  // The number in the label rises from 7 to 8 once the hero's guild has applied.
  UNTIL(read("warLabel") == texts("MatterPanel.text14", 7));
  tap("joinBtn");
  UNTIL(read("warLabel") == texts("MatterPanel.text14", 8));
  station("applied");
  tap("awardInfoBtn");
  station("ranking", "长风镖局");
  closeAll();
  gone(filled("activityIcon%s", int{ActivityIconList::BANGZHANAPLLICANT}));

  jumpTo(5);  // outside the usual hours, but on the trial server, events are always open
  openWarInCalendar("帮战报名");
  // Early the next morning the label is back at 7, so the guild can apply afresh.
  UNTIL(read("warLabel") == texts("MatterPanel.text14", 7));
  tap("joinBtn");
  UNTIL(read("warLabel") == texts("MatterPanel.text14", 8));
}

LEG(guild_war) {
  foundGuildForWar(heroId());
  jumpTo(20, 1);
  enterEvent(ActivityIconList::BANGZHAN, CopyId::BANGZHAN);
  // Works on the current run, so it has to follow enterEvent().
  sendRivalsHome();
  station("camp", "LeagueWarFollowPanel");
  tap("info_btn");
  station("rules", "收服");
  tapOutside();
  tap("skill_btn2");
  told("已发出召集令");

  walkTo({760, 560});
  // This first try at the stone brings only a message, as the guard is still unbeaten. After the
  // victory, the tap on stoneBox takes the stone for the guild.
  tapCollect(GuildWarRules::STONE);
  told(texts("scene.collectTips4"));
  tapMonster(GREEN_DRAGON);
  strikeUntil([] { return read("guardLabel") == "守护青龙"; });
  pass(4);
  station("guard");
  EXPECT_EQ(sceneInfo().sceneMonsterList.getAMonsterByTemplateId(GREEN_DRAGON)->getOwnerName(), "长风镖局");
  tap("skillBtn1");  // the guild's own guard is nearest, but must not be hurt
  pass(2);
  // strikeUntil() had lowered the guards to 1 health, so a full value also shows that the dragon
  // was restored after changing hands.
  for (auto& [id, guard] : run().field.monsters)
    if (guard.row->monsterId == GREEN_DRAGON) EXPECT_EQ(guard.hp, guard.powers.maxHP);
  tap("stoneBox");
  pass(5);
  told(texts("BangZhanCopyFollowPanel.text3", 30));
  see(named("stoneBox") / "长风镖局");

  // This skill swaps the buttons for a while: skill_btn2 disappears, skill_btn4 can be used, and
  // 25 seconds later skill_btn2 is back.
  tap("skill_btn1");
  gone("skill_btn2");
  tap("skill_btn4");
  strikeUntil([] { return sees(picture("kill_icon")); });
  station("giant", "skill_btn3");
  jump(25);
  see("skill_btn2");

  tap("rank_btn");
  station("players", row("playerList", 6));
  tapOutside();
  // Counted before the clock jumps to the end of the battle, because the prize of 12 is measured
  // against it.
  auto stones = owned(101001);
  jump(5 * MINUTES);
  station("result", "LeagueWarResultPanel2");
  EXPECT_EQ(owned(101001), stones + 12);
  tap("backBtn");
  tap("exitBtn");
  see(texts("ExitCopyBtn.text1"));
  EXPECT(!sees(texts("ExitCopyBtn.counted")));  // after the battle, leaving costs nothing
  confirm();
  arriveOutside();

  // After a new login, the win count can only come from what the server has stored.
  relogin();
  openWarInCalendar("帮战");
  tap("awardInfoBtn");
  UNTIL(read("tier1/winsLabel") == "1/1");
  station("tiers");
  closeAll();
  open("mailIcon");
  see("帮战奖励");
}

LEG(guild_war_of_bots) {  // the hero only looks on
  auto& guilds = server().world.topic<sandbox::Guilds>();
  // Joining the first guild of the ranking lets the hero enter without founding one.
  guilds.join(*guilds.ranked().front(), heroId());
  jumpTo(20, 1);
  enterEvent(ActivityIconList::BANGZHAN, CopyId::BANGZHAN);
  until("a bot has taken the stone", [] { return models::copyBZInfo->stoneClubId != 0; }, 90);
  arrive();  // the hero may have died during the wait and revived elsewhere
  UNTIL(read("stoneLabel") != texts("common.btnlabel75"));
  EXPECT(number("clubScoreLabel1") > 0);
}

LEG(guild_war_call) {
  Guest leader("老帮主");
  // The guest leads and the hero is a plain member, which is why skill_btn2, the call to arms,
  // must be missing for him.
  server().world.topic<sandbox::Guilds>().join(foundGuildForWar(leader.id), heroId());
  jumpTo(20, 1);
  enterEvent(ActivityIconList::BANGZHAN, CopyId::BANGZHAN);
  sendRivalsHome();
  EXPECT(!sees("skill_btn2"));
  // A guest has no client to do this for him: he enters, asks for the map, and can be moved only
  // after the server has him on it.
  leader.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::BANGZHAN, 1});
  UNTIL(run().members.size() == 2);
  leader.send(MessageType::MAP_ROUND_INFO);
  auto& caller = *server().world.player(leader.id);
  UNTIL(caller.onMap);
  server().world.travel.put(caller, {960, 760});
  leader.send(MessageType::DATISKILL, AttackRequest{.skillId = SkillTemplateList::LEAGUEWAR2});
  station("call", "发出了召集令");
  confirm();
  UNTIL(spoken(MessageType::CLUB_WAR_MEMBERS_REPLY));
  pass(1);
  // Accepts a landing near the leader: {1000, 790} would be 50 away and pass.
  EXPECT(distance(selfOnMap()->getPosition(), Point{960, 760}) < 100);

  tapMonster(GREEN_DRAGON);
  strikeUntil([] { return read("guardLabel") == "守护青龙"; });
  // Leads the hero about 326 away from {640, 720}, so that arriving within 100 of it proves the
  // tap in the chat moved him.
  walkTo({400, 500});
  tap("chatBtn");
  tap("前往守护");
  UNTIL(distance(selfOnMap()->getPosition(), Point{640, 720}) < 100);

  jump(1 * MINUTES);  // the leader may call the members again, but a dead member is not asked
  auto& hero = *server().world.player(heroId());
  // A strike may leave the hero alive, so it is repeated with his health back at 1.
  while (hero.alive()) {
    hero.hp = 1;
    server().world.fight.strike(run().field.monsters.begin()->second, {&hero}, *sandbox::Fight::plainSkill(0), 1, hero.place);
  }
  // Drops the messages of the first call, so that the SYS_MESS awaited below belongs to the second
  // one.
  leader.forget();
  leader.send(MessageType::DATISKILL, AttackRequest{.skillId = SkillTemplateList::LEAGUEWAR2});
  UNTIL(leader.heard(MessageType::SYS_MESS));
  pass(1);
  EXPECT(!sees("alertPanel"));
}

}  // namespace tour
