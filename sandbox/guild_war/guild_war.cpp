// The battle of the guild war. A guard monster that is killed returns on the side of the guild that has killed it. A guild with a guard on
// its side may take the stone. Holding the stone and killing enemies earn points. The guild with the most points wins.
#include "data/static/copies/copy_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/hero/skill_template.h"
#include "data/static/people/guild_war_rules.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/text.h"
#include "protocol/fight.h"
#include "protocol/system.h"
#include "sandbox/arena/match.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/copies/timed_copy.h"
#include "sandbox/guild_war/battle.h"
#include "sandbox/guild_war/war_season.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"

namespace sandbox {
namespace {

// Runs the battle through the hooks of TimedCopy, while the points, sides and stone holder are
// kept in the WarBattle of the run. Entering gives a player a side, and that number then links the
// player to a camp, a guild and a guard. Kills, guards and the stone each add points and then send
// the standings to everybody. Holding the stone adds points every second without sending them, so
// they become visible with the next event or when a client asks.
class GuildWar : public TimedCopy {
 public:
  explicit GuildWar(World& theWorld) : TimedCopy(theWorld, CopyId::BANGZHAN, {ActivityIconList::BANGZHAN}) {
    answerInBattle(MessageType::CLUB_WAR_INFO, [](WarBattle& war, Player& player) { return war.standingOf(player.id); });
    answerInBattle(MessageType::CLUB_WAR_CLUBS, [](WarBattle& war, Player&) { return GuildWarGuilds{war.rankedGuilds()}; });
    answerInBattle(MessageType::CLUB_WAR_RANK, [](WarBattle& war, Player&) { return GuildWarRank{war.rankedPlayers()}; });
    on(MessageType::CLUB_WAR_MEMBERS, &GuildWar::followCall);
    on(MessageType::CLUB_WAR_SUBMIT, &GuildWar::goToGuard);
  }

 private:
  static constexpr int STONE_SPOT = 1;
  static constexpr int POINTS_PER_KILL = 10, POINTS_PER_EARLIER_KILL = 2;
  static constexpr int POINTS_PER_GUARD = 20, POINTS_PER_STONE = 30, POINTS_PER_HOLDING_SECOND = 1;
  static constexpr int CONTRIBUTION_REWARD = 100;
  static constexpr int MAX_RIVAL_GUILDS = 3;
  static constexpr size_t BOTS_PER_GUILD = 2;
  static constexpr int FIRST_GUARD_ID = 11801, GIANT_ID = 11805;
  static constexpr int GUARD_LIVES = 5;
  static constexpr int GIANT_ATTACK_PER_LEVEL = 10;

  static constexpr int64_t CALL_TIMEOUT_MS = 1000 * (GuildWarMembers::ANSWER_SECONDS + 5);  // for slow connections
  static constexpr int64_t GIANT_DURATION_MS = 20'000, GUARD_RESPAWN_MS = 3000, STONE_RESPAWN_MS = 15'000;
  static constexpr int64_t BOT_STONE_DELAY_MS = 45'000;  // at the start and after each capture
  // Sides take these places in order, see campOf().
  static constexpr MapPoint CAMP_PLACES[] = {{400, 560},  {1520, 560}, {960, 260}, {960, 980},
                                             {1560, 900}, {1600, 260}, {360, 260}, {360, 900}};
  static constexpr MapPoint GUARD_PLACES[] = {{640, 720}, {1280, 400}, {700, 280}, {1220, 860}};

  struct Call {
    MapPoint place;
    int64_t validUntilMs = 0;
  };

  static WarBattle& battle(Run& run) { return dataOf<WarBattle>(run); }
  // Sides count from 1. With eight places, side 8 gets the last one and side 9 shares the first
  // with side 1, as (9 - 1) % 8 is 0.
  static MapPoint campOf(int side) { return CAMP_PLACES[static_cast<size_t>(side - 1) % std::size(CAMP_PLACES)]; }
  Guilds& guilds() { return world.feature<Guilds>(); }

  // Registers a request that is answered from the battle the player is in. Outside of a battle the
  // request gets no answer.
  void answerInBattle(auto type, auto record) {
    on(type, [this, type, record](Player& player) {
      if (auto* run = runOf(player)) player.send(type, record(battle(*run), player));
    });
  }

  void sendStandings(Run& run) {
    copies().sendToMembers(run, MessageType::CLUB_WAR_CLUBS, {battle(run).rankedGuilds()});
    // The guild table is the same for everybody, but this message holds the player's own rank and
    // score, so it is made for each member.
    for (auto* player : copies().members(run)) player->send(MessageType::CLUB_WAR_INFO, battle(run).standingOf(player->id));
  }

  // Joining

  std::string refusalReason(const Player& player) override {
    // An empty text means that the player may enter. The guild and its level are checked before
    // the trial exception, so trial heroes need them too, but neither an application nor enough
    // rival guilds.
    auto* guild = guilds().findByMember(player.id);
    if (!guild) return "你还没有加入帮派";
    if (guild->level < GuildWarRules::MIN_GUILD_LEVEL) return formatText("帮派达到%s级后才能参战", int{GuildWarRules::MIN_GUILD_LEVEL});
    if (player.hero.isOnTrial()) return {};
    auto& season = world.feature<WarSeason>();
    if (!season.hasApplied(*guild)) return "本帮今日没有报名";
    return std::ssize(season.applicants()) < GuildWarRules::MIN_GUILDS ? "报名的帮派不足，今日休战" : "";
  }

  void onEntering(Run& run, Player& player) override {
    TimedCopy::onEntering(run, player);
    // Enlisting comes first because the side is read from the soldier's entry, and at() throws if
    // there is none. A player who comes back with another guild moves to its side and keeps the
    // personal score, while points already earned stay with the former guild.
    if (auto* guild = guilds().findByMember(player.id)) battle(run).enlist(player.hero, *guild);
    // A player who was expelled from the guild while disconnected is still in `soldiers`. The next call of onRunSecond() sends
    // this player out.
    player.side = battle(run).soldiers.at(player.id).side;
  }
  // Relies on the side that onEntering() has set.
  MapPoint arrivalPlace(Run&, const Player& player) override { return campOf(player.side); }

  void onBegin(Run& run) override {
    // The first member sets the level of the guards and the strength of the rival bots, so the run
    // must have a member when it begins.
    auto& first = *copies().members(run).front();
    // The guards get consecutive monster ids, 11801 to 11804 for the four places, so an id names
    // exactly one guard of the battle. goToGuard() relies on this.
    for (auto [number, post] : numbered(GUARD_PLACES))
      copies().spawn(run, {.monsterId = FIRST_GUARD_ID + number - 1, .level = first.level, .lives = GUARD_LIVES}, post);
    // Without a template there is no stone in this battle, and letBotsTakeStone() then does
    // nothing.
    if (auto* row = allTemplates::collectTemplateList->getTemplate(GuildWarRules::STONE_COLLECT_ID)) {
      run.zone.spots[STONE_SPOT] = {STONE_SPOT, row, run.zone.ground->middle(), 0};
      showStone(run, run.zone.spots[STONE_SPOT]);
    }
    battle(run).botsTakeStoneAtMs = world.nowMs + BOT_STONE_DELAY_MS;

    auto* ownGuild = guilds().findByMember(first.id);
    auto rivals = world.feature<WarSeason>().applicants();
    // Only guilds led by a bot are filled with bots here. The first member's own guild gets its
    // bot in onArrival() instead.
    std::erase_if(rivals, [ownGuild](auto* guild) { return guild == ownGuild || guild->leaderId() < FIRST_BOT_ID; });
    // The applicants come ordered by strength. Without shuffling, the same guilds at the top would
    // be tried first in every battle.
    std::ranges::shuffle(rivals, world.random);
    int rivalCount = 0;
    for (auto* rival : rivals) {
      if (rivalCount == MAX_RIVAL_GUILDS) break;
      // A guild without suitable bots does not count, so the next one gets its chance.
      if (addBots(run, *rival, first.hero, BOTS_PER_GUILD)) ++rivalCount;
    }
  }

  // Adds the bots of a guild that match this hero's strength best. Returns false if there are none.
  bool addBots(Run& run, const Guild& guild, const Hero& opponent, size_t maxCount) {
    constexpr int64_t START_DELAY_MS = 8000;
    // An opponent with a combat power of 1000 meets bots of up to 1500.
    int maxCombat = world.powers(opponent).combat() * 3 / 2;  // a single stronger bot would win the war alone
    std::vector<const Hero*> bots;
    for (auto [heroId, job] : guild.members) {
      auto* hero = world.hero(heroId);
      if (hero->isBot() && world.powers(*hero).combat() <= maxCombat) bots.push_back(hero);
    }
    // This check comes before sideOf(), which would otherwise enter a guild without fighters in
    // the standings.
    if (bots.empty()) return false;
    world.bots.sortBySimilarStrength(bots, opponent);
    // The best matches are in front after sorting, so cutting the end keeps them. The minimum
    // prevents resize() from filling up a short list with null pointers.
    bots.resize(std::min(maxCount, bots.size()));
    int side = battle(run).sideOf(guild);
    for (auto* hero : bots) {
      DungeonBots::Orders orders{.side = side, .place = world.randomPointNear(campOf(side), 60, 40), .startDelayMs = START_DELAY_MS};
      // Bots need a soldier entry just as players do, since onFighterDied() and addPoints() look
      // up every fighter with at().
      battle(run).enlist(world.feature<DungeonBots>().addBot(run.zone, *hero, orders).hero, guild);
    }
    return true;
  }

  // Adds a bot for the player's guild if none fights for it yet.
  void onArrival(Run& run, Player& player) override {
    auto* guild = guilds().findByMember(player.id);
    auto bots = world.feature<DungeonBots>().botsOn(run.zone);
    bool hasNoBot = !contains(bots, player.side, &Player::side);
    // The arriving player fills one of the guild's two places, so one bot is added. Before the
    // battle is running none is added, and later arrivals on the same side find the bot already
    // there.
    if (guild && hasNoBot && run.state == Run::running) addBots(run, *guild, player.hero, BOTS_PER_GUILD - 1);
    sendStandings(run);
  }

  // Points

  void onFighterDied(Run& run, Player& player, Fighter& killer) override {
    auto& soldiers = battle(run).soldiers;
    // Dying ends the streak whoever the killer is, a guard included.
    soldiers.at(player.id).killStreak = 0;
    player.send(MessageType::COMBO_KILL, {0});
    // Monsters have no soldier entry, so the lookup below would throw for them.
    if (killer.kind == SceneObjType::monster) return;
    int& killStreak = soldiers.at(killer.id).killStreak;
    ++killStreak;
    // The streak already includes this kill: the first is worth 10 points, the second 12, the
    // third 14, until the killer dies.
    battle(run).addPoints(killer.id, POINTS_PER_KILL + POINTS_PER_EARLIER_KILL * (killStreak - 1));
    world.player(killer.id)->send(MessageType::COMBO_KILL, {killStreak});
    sendStandings(run);
  }

  // The guard returns on the side of the guild that has killed it, or neutral if that guild already has one.
  void onMonsterSlain(Run& run, Monster& guard, Player& killer) override {
    auto& war = battle(run);
    // A guild has at most one guard, and its `monster` must agree with the guard's `side`. The
    // former owner is cleared first. If side 1 without a guard kills guard 11801 of side 2, guild
    // 2 gets 0 and guild 1 gets 11801. If side 1 already had guard 11802, then 11801 becomes
    // neutral with side 0.
    if (guard.side) war.guildOf(guard.side).monster = 0;
    guard.side = war.guildOf(killer.side).monster ? 0 : killer.side;
    // Only the guard's return is delayed. Its new side counts at once, so the guild may take the
    // stone during these three seconds.
    guard.respawnsAtMs = world.nowMs + GUARD_RESPAWN_MS;
    war.addPoints(killer.id, POINTS_PER_GUARD);
    if (guard.side) {
      war.guildOf(guard.side).monster = guard.row->monsterId;
      auto words = formatText("本帮收服了%s！{5$5002$0$前往守护$%s}", guard.row->name, guard.row->monsterId);
      for (auto* player : copies().members(run))
        if (player->side == guard.side) player->send(MessageType::SYS_MESS, {SysMess::notice, 0, 0, words});
      announce(run, killer, {.code = NoticeCode::occupationFlag, .monsterId = guard.row->monsterId});
    }
    sendStandings(run);
  }

  // Fills in the names of the guild and the player, so callers set only the code and what belongs
  // to it.
  void announce(Run& run, const Player& player, PlayerNotice notice) {
    notice.name = battle(run).guildOf(player.side).name;
    notice.second = player.hero.name;
    copies().sendToMembers(run, MessageType::PLAYER_NOTICE, notice);
  }

  void showStone(Run& run, const Spot& stone) {
    world.sendToViewers(run.zone, stone.place, MessageType::MAP_COLLECT_UPDATE, {{world.sight.describe(stone)}});
  }

  void takeStone(Run& run, Player& player) {
    auto& war = battle(run);
    // Checked when gathering is complete, since the guild may have lost its guard in the meantime.
    // The guild that already holds the stone is refused too, so it cannot collect the capture
    // points repeatedly.
    if (!war.canTakeStone(player.side)) return world.showTip(player, "未能夺得圣石");
    war.stoneHolderId = war.guildOf(player.side).clubId;
    // A capture by a player also makes the bots wait another 45 seconds.
    war.botsTakeStoneAtMs = world.nowMs + BOT_STONE_DELAY_MS;
    war.addPoints(player.id, POINTS_PER_STONE);
    announce(run, player, {.code = NoticeCode::occupationStone});
    sendStandings(run);
  }

  // When nobody has taken the stone for a while, each guild that may take it sends one bot.
  void letBotsTakeStone(Run& run) {
    constexpr int MAX_STONE_DISTANCE = 150;
    auto* stone = findIn(run.zone.spots, STONE_SPOT);
    if (!stone) return;
    auto& fighters = world.feature<DungeonBots>();
    std::set<int> sidesOnTheWay;
    for (auto* bot : fighters.botsOn(run.zone)) {
      // Computed anew for each bot, because a capture in this loop changes both times. The bots
      // after the one that took the stone then lose their goal.
      bool isStoneFree = !stone->respawnsAtMs && world.nowMs >= battle(run).botsTakeStoneAtMs;
      bool canGo = isStoneFree && bot->isAlive() && battle(run).canTakeStone(bot->side);
      // The side is marked only if this bot can go. A dead bot therefore does not use up its
      // guild's turn, and the first living one is sent.
      bool isSent = canGo && sidesOnTheWay.insert(bot->side).second;
      fighters.setGoal(*bot, isSent ? std::optional(stone->place) : std::nullopt);
      if (!isSent || distance(bot->place, stone->place) > MAX_STONE_DISTANCE) continue;
      // The time is set before showStone(), which describes the spot as it is at that moment.
      stone->respawnsAtMs = world.nowMs + STONE_RESPAWN_MS;
      showStone(run, *stone);
      takeStone(run, *bot);
    }
  }

  void onRunSecond(Run& run) override {
    // These points go to the guild alone, so its score can be higher than the sum of its players'
    // scores.
    for (auto& guild : battle(run).guilds)
      if (guild.clubId == battle(run).stoneHolderId) guild.score += POINTS_PER_HOLDING_SECOND;
    letBotsTakeStone(run);
    for (auto* player : copies().members(run)) {
      if (giantUntilMs_.contains(player->id) && world.nowMs >= giantUntilMs_[player->id]) endGiantForm(*player);
      // Sends out players who have left their guild or joined another one during the battle, as
      // they would go on earning points for the old side.
      auto* guild = guilds().findByMember(player->id);
      if (!guild || guild->id != battle(run).guildOf(player->side).clubId) copies().leave(*player);
    }
  }

  // Skills that exist only in this war

  void onDeed(Player& player, const Deed& deed) override {
    auto* run = runOf(player);
    if (!run || run->state != Run::running) return;
    if (deed.kind == Deed::gathered && deed.objectId == GuildWarRules::STONE_COLLECT_ID) takeStone(*run, player);
    if (deed.kind != MessageType::DATISKILL) return;
    if (deed.objectId == SkillTemplateList::LEAGUEWAR1) {
      // The entry must exist before the hero is refreshed, because fillFigure() and
      // addAttributes() look for it. Using the skill again restarts the 20 seconds.
      giantUntilMs_[player.id] = world.nowMs + GIANT_DURATION_MS;
      world.refreshHero(player);
    }
    if (deed.objectId == SkillTemplateList::LEAGUEWAR2) summonMembers(*run, player);
  }

  void fillFigure(const Hero& hero, FigureRecord& figure) override {
    // The mere presence of an entry makes a hero a giant, not the time in it. The form lasts until
    // endGiantForm() removes the entry, which onRunSecond() does up to about a second after the
    // time has run out.
    if (giantUntilMs_.contains(hero.id)) wear(figure.look, CharacterInfo::change, GIANT_ID);
  }
  void addAttributes(const Hero& hero, Attributes& sum) override {
    // A giant of level 50 gets 500 more attack.
    if (giantUntilMs_.contains(hero.id)) sum.add(PropertyType::NORMAL_ATTACK, hero.level * GIANT_ATTACK_PER_LEVEL);
  }
  void endGiantForm(Player& player) {
    // erase() returns 0 for a hero who is no giant, so this can be called for anybody without a
    // needless refresh.
    if (giantUntilMs_.erase(player.id)) world.refreshHero(player);
  }

  void summonMembers(Run& run, Player& leader) {
    if (guilds().jobOf(leader.id) != GuildJob::leader) return world.refuse(leader, "只有帮主才能召集帮众");
    world.showTip(leader, "已发出召集令");
    for (auto* player : copies().members(run)) {
      if (player == &leader || player->side != leader.side || !player->isAlive()) continue;  // dead players could not follow the call
      // Keeps the place where the leader stands now, even if the leader walks on. A newer call
      // replaces an older one.
      calls_[*player] = {leader.place, world.nowMs + CALL_TIMEOUT_MS};
      player->send(MessageType::CLUB_WAR_MEMBERS, {{leader.place.x, leader.place.y}, leader.hero.name});
    }
  }

  void followCall(Player& player, const GuildWarMembersRequest&) {
    // Taking the call out makes it usable once, and it is used up even if teleportTo() refuses. A
    // player without a call gets validUntilMs 0, which counts as expired.
    auto call = std::exchange(calls_[player], {});
    if (world.nowMs > call.validUntilMs) return world.refuse(player, "召集令已失效");
    teleportTo(player, call.place);
  }

  void goToGuard(Player& player, const GuildWarSubmitRequest& request) {
    if (runOf(player) && player.isOnMap)
      for (auto& [id, guard] : player.zone->monsters)
        if (guard.row->monsterId == request.monsterId && guard.side == player.side) return teleportTo(player, guard.home);
    world.refuse(player, "这名守卫已不属于本帮");
  }

  void teleportTo(Player& player, MapPoint place) {
    if (!player.isOnMap || !player.isAlive()) return world.refuse(player, "现在无法前往");
    // The player is moved first, because both messages below tell the new place.
    world.travel.relocate(player, world.randomPointNear(place, 60, 40));
    world.sendToViewers(player, MessageType::PLAYER_MOVE, {player.id, -1, {player.place}}, &player);
    player.send(MessageType::CLUB_WAR_MEMBERS_REPLY, {player.place.x, player.place.y});
  }

  void onLeaving(Run&, Player& player) override {
    // Drops an open call, so that it cannot be followed after the player has left this battle.
    calls_[player] = {};
    endGiantForm(player);
  }

  // End of the battle

  void onTimeUp(Run& run) override {
    auto ranked = battle(run).rankedGuilds();
    std::map<int64_t, int> scores;
    // Includes the bots and the players who have left, since soldiers are not removed during a
    // battle.
    for (auto& [id, soldier] : battle(run).soldiers) scores[id] = soldier.info.score;
    // The winner is looked up again by id. If that guild is gone, no victory and no scores are
    // recorded.
    if (auto* winner = guilds().find(ranked.front().clubId)) world.feature<WarSeason>().recordResult(*winner, scores);
    for (auto& guild : ranked)
      world.talk.announce({.code = NoticeCode::bangzhanEnd, .value = guild.score, .kind = guild.rank}, guild.clubId);
    world.feature<DungeonBots>().dismissAll(run.zone);
    TimedCopy::onTimeUp(run);
  }

  static int rewardFactor(Run& run, const Player& player) {
    // Only the guild ranked first gets double. If two guilds have equal points, that is the one
    // with the lower side, the same that onTimeUp() records as the winner.
    return battle(run).rankedGuilds().front().clubId == battle(run).guildOf(player.side).clubId ? 2 : 1;
  }

  Goods reward(Run& run, Player& player) override {
    // The factor covers items, experience and contribution alike, so a winner gets 200
    // contribution. onEnded() repeats the calculation for items and contribution to show them, and
    // must be changed together with this.
    Goods goods = goodsOf(run.mission->getRewardItems());
    append(goods, {experience(run.mission->awardExp), contribution(CONTRIBUTION_REWARD)});
    return times(goods, rewardFactor(run, player));
  }

  void onEnded(Run& run, Player& player) override {
    int factor = rewardFactor(run, player);
    auto standing = battle(run).standingOf(player.id);
    endGiantForm(player);
    player.send(MessageType::CLUB_WAR_AWARD, {.rank = standing.selfRank,
                                              .score = standing.selfScore,
                                              .exp = run.tallies[player.id].exp,
                                              .wealth = CONTRIBUTION_REWARD * factor,
                                              .goods = countsOf(times(goodsOf(run.mission->getRewardItems()), factor)),
                                              .clubs = battle(run).rankedGuilds()});
  }

  std::map<int64_t, int64_t> giantUntilMs_;  // by hero id
  PerVisit<Call> calls_;
};

}  // namespace

void Features::addGuildWar(World& world) { world.feature<GuildWar>(); }

}  // namespace sandbox
