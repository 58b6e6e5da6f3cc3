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
#include "sandbox/copies/fighters.h"
#include "sandbox/copies/timed_copy.h"
#include "sandbox/guild_war/battle.h"
#include "sandbox/guild_war/war_season.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"

namespace sandbox {
namespace {

class GuildWar : public TimedCopy {
 public:
  explicit GuildWar(World& theWorld)
      : TimedCopy(theWorld, CopyId::BANGZHAN, {{WAR_ICON, APPLICATION_HOURS.to, APPLICATION_HOURS.to + at(0, 20)}}) {
    answer(MessageType::CLUB_WAR_INFO, [](WarBattle& war, Player& player) { return war.standingOf(player.id); });
    answer(MessageType::CLUB_WAR_CLUBS, [](WarBattle& war, Player&) { return ClubWarClubs{war.rankedGuilds()}; });
    answer(MessageType::CLUB_WAR_RANK, [](WarBattle& war, Player&) { return ClubWarRank{war.rankedPlayers()}; });
    on(MessageType::CLUB_WAR_MEMBERS, &GuildWar::followCall);
    on(MessageType::CLUB_WAR_SUBMIT, &GuildWar::joinGuard);
  }

 private:
  static constexpr int WAR_ICON = 20, STONE_SPOT = 1;
  static constexpr int FOR_A_KILL = 10, FOR_EACH_BEFORE = 2, FOR_A_GUARD = 20, FOR_THE_STONE = 30,
                       FOR_HOLDING_IT = 1;  // points; FOR_HOLDING_IT is earned every second
  static constexpr int CONTRIBUTION = 100;
  static constexpr size_t RIVALS = 3, BOTS_OF_A_GUILD = 2;
  static constexpr int FIRST_GUARD = 11801, GIANT = 11805;  // monster ids
  static constexpr int LIVES_OF_A_GUARD = 5;
  static constexpr int SHAPE_SLOT = 7, ATTACK_A_LEVEL = 10;  // of the giant: slot in a player's appearance, and attack per hero level
  // Times in ms: how long a player stays transformed, how long members can follow the leader's call, and when a killed guard and a captured
  // stone return.
  static constexpr int64_t CHANGED_FOR = 20'000, CALL_HOLDS = 15'000, GUARD_AWAY = 3000, STONE_AWAY = 15'000;
  static constexpr int64_t BOTS_LEAVE_STONE_FOR = 45'000;  // ms, at the start and after each capture
  static constexpr MapPoint CAMPS[] = {{400, 560}, {1520, 560}, {960, 160}, {960, 980}, {1560, 900}, {1600, 180}, {360, 220}, {360, 900}};
  static constexpr MapPoint POSTS[] = {{640, 720}, {1280, 400}, {700, 280}, {1220, 860}};  // of the four guards

  struct Call {
    MapPoint place;
    int64_t until = 0;
  };

  static WarBattle& battle(Run& run) { return own<WarBattle>(run); }
  static MapPoint campOf(int side) { return CAMPS[static_cast<size_t>(side - 1) % std::size(CAMPS)]; }
  Guilds& guilds() { return world.topic<Guilds>(); }

  void answer(int type, auto record) {
    on(type, [this, type, record](Player& player) {
      if (auto* run = runOf(player)) player.send(type, record(battle(*run), player));
    });
  }

  void tellStandings(Run& run) {
    copies().tell(run, MessageType::CLUB_WAR_CLUBS, ClubWarClubs{battle(run).rankedGuilds()});
    for (auto* player : copies().members(run)) player->send(MessageType::CLUB_WAR_INFO, battle(run).standingOf(player->id));
  }

  // Joining

  std::string obstacle(const Player& player) override {
    auto* guild = guilds().of(player.id);
    if (!guild) return "你还没有加入帮派";
    if (guild->level < GuildWarRules::GUILD_LEVEL) return filled("帮派达到%s级后才能参战", int{GuildWarRules::GUILD_LEVEL});
    if (player.hero.onTrial()) return {};
    auto& season = world.topic<WarSeason>();
    if (!season.hasApplied(*guild)) return "本帮今日没有报名";
    return std::ssize(season.applicants()) < GuildWarRules::LEAST_GUILDS ? "报名的帮派不足，今日休战" : "";
  }

  MapPoint arrival(Run& run, Player& player) override {
    if (auto* guild = guilds().of(player.id)) battle(run).enlist(player.hero, *guild);
    // A player who was expelled from the guild while disconnected is still in `soldiers`. The next call of second() sends this player out.
    player.side = battle(run).soldiers.at(player.id).side;
    return campOf(player.side);
  }

  void begin(Run& run) override {
    auto& first = *copies().members(run).front();
    for (int guard = FIRST_GUARD; MapPoint post : POSTS)
      copies().spawn(run, {.monsterId = guard++, .level = first.level, .lives = LIVES_OF_A_GUARD}, post);
    if (auto* row = allTemplates::collectTemplateList->getTemplate(GuildWarRules::STONE))
      showStone(run, run.field.spots[STONE_SPOT] = {STONE_SPOT, row, run.field.ground->middle(), 0});
    battle(run).stoneLuresAt = world.now + BOTS_LEAVE_STONE_FOR;

    auto* own = guilds().of(first.id);
    auto rivals = world.topic<WarSeason>().applicants();
    std::erase_if(rivals, [own](auto* guild) { return guild == own || guild->leader() < FIRST_BOT; });
    std::ranges::shuffle(rivals, world.random);
    for (size_t came = 0; auto* rival : rivals)
      if (came < RIVALS && bringBots(run, *rival, first.hero, BOTS_OF_A_GUILD)) ++came;
  }

  // Adds the bots of a guild that match this hero's strength best. Returns false if there are none.
  bool bringBots(Run& run, const Guild& guild, const Hero& opponent, size_t most) {
    constexpr int64_t MUSTER = 8000;                          // ms before the first action of the bots
    int strongest = world.powers(opponent).combat() * 3 / 2;  // a single stronger bot would win the war alone
    std::vector<const Hero*> bots;
    for (auto [heroId, job] : guild.members)
      if (auto* hero = world.hero(heroId); heroId >= FIRST_BOT && world.powers(*hero).combat() <= strongest) bots.push_back(hero);
    if (bots.empty()) return false;
    world.bots.sortByLikeness(bots, opponent);
    bots.resize(std::min(most, bots.size()));
    int side = battle(run).sideOf(guild);
    for (auto* hero : bots) {
      Fighters::Order order{.side = side, .place = world.around(campOf(side), 60, 40), .waits = MUSTER};
      battle(run).enlist(world.topic<Fighters>().bring(run.field, *hero, order).hero, guild);
    }
    return true;
  }

  // Adds a bot for the player's guild if none fights for it yet.
  void joined(Run& run, Player& player) override {
    auto* guild = guilds().of(player.id);
    auto bots = world.topic<Fighters>().standingOn(run.field);
    bool alone = std::ranges::count(bots, player.side, &Player::side) == 0;
    if (guild && alone && run.state == Run::running) bringBots(run, *guild, player.hero, BOTS_OF_A_GUILD - 1);
    tellStandings(run);
  }

  // Points

  void fell(Run& run, Player& player, Fighter& by) override {
    auto& soldiers = battle(run).soldiers;
    soldiers.at(player.id).inARow = 0;
    player.send(MessageType::COMBO_KILL, ComboKill{0});
    if (by.kind == SceneObjType::monster) return;
    int inARow = ++soldiers.at(by.id).inARow;
    battle(run).score(by.id, FOR_A_KILL + FOR_EACH_BEFORE * (inARow - 1));
    world.player(by.id)->send(MessageType::COMBO_KILL, ComboKill{inARow});
    tellStandings(run);
  }

  // The guard returns on the side of the guild that has killed it, or neutral if that guild already has one.
  void slain(Run& run, Monster& guard, Player& by) override {
    auto& war = battle(run);
    if (guard.side) war.guildOf(guard.side).monster = 0;
    guard.side = war.guildOf(by.side).monster ? 0 : by.side;
    guard.returnsAt = world.now + GUARD_AWAY;
    war.score(by.id, FOR_A_GUARD);
    if (guard.side) {
      war.guildOf(guard.side).monster = guard.row->monsterId;
      auto words = filled("本帮收服了%s！{5$5002$0$前往守护$%s}", guard.row->name, guard.row->monsterId);
      for (auto* player : copies().members(run))
        if (player->side == guard.side) player->send(MessageType::SYS_MESS, SysMess{SysMess::notice, 0, 0, words});
      announce(run, by, {.code = NoticeCode::occupationFlag, .monsterId = guard.row->monsterId});
    }
    tellStandings(run);
  }

  void announce(Run& run, const Player& by, PlayerNotice notice) {
    notice.name = battle(run).guildOf(by.side).name;
    notice.second = by.hero.name;
    copies().tell(run, MessageType::PLAYER_NOTICE, notice);
  }

  void showStone(Run& run, const Spot& stone) {
    world.tell(run.field, stone.place, MessageType::MAP_COLLECT_UPDATE, MapCollectUpdate{{world.sight.describe(stone)}});
  }

  void takeStone(Run& run, Player& player) {
    auto& war = battle(run);
    if (!war.mayTakeStone(player.side)) return world.tip(player, "未能夺得圣石");
    war.stoneHolder = war.guildOf(player.side).clubId;
    war.stoneLuresAt = world.now + BOTS_LEAVE_STONE_FOR;
    war.score(player.id, FOR_THE_STONE);
    announce(run, player, {.code = NoticeCode::occupationStone});
    tellStandings(run);
  }

  // When nobody has taken the stone for a while, each guild that may take it sends one bot.
  void letBotsTakeStone(Run& run) {
    constexpr int BESIDE = 150;
    auto found = run.field.spots.find(STONE_SPOT);
    if (found == run.field.spots.end()) return;
    auto& stone = found->second;
    auto& fighters = world.topic<Fighters>();
    std::set<int> sidesOnTheWay;
    for (auto* one : fighters.standingOn(run.field)) {
      bool lured = !stone.returnsAt && world.now >= battle(run).stoneLuresAt && one->alive() && battle(run).mayTakeStone(one->side);
      bool goes = lured && sidesOnTheWay.insert(one->side).second;
      fighters.setGoal(*one, goes ? std::optional(stone.place) : std::nullopt);
      if (!goes || distance(one->place, stone.place) > BESIDE) continue;
      stone.returnsAt = world.now + STONE_AWAY;
      showStone(run, stone);
      takeStone(run, *one);
    }
  }

  void second(Run& run) override {
    for (auto& guild : battle(run).guilds)
      if (guild.clubId == battle(run).stoneHolder) guild.score += FOR_HOLDING_IT;
    letBotsTakeStone(run);
    for (auto* player : copies().members(run)) {
      if (changedUntil_.contains(player->id) && world.now >= changedUntil_[player->id]) changeBack(*player);
      auto* guild = guilds().of(player->id);
      if (!guild || guild->id != battle(run).guildOf(player->side).clubId) copies().leave(*player);
    }
  }

  // Skills that exist only in this war

  void did(Player& player, const Deed& deed) override {
    auto* run = runOf(player);
    if (!run || run->state != Run::running) return;
    if (deed.kind == Deed::gathered && deed.what == GuildWarRules::STONE) takeStone(*run, player);
    if (deed.kind != MessageType::DATISKILL) return;
    if (deed.what == SkillTemplateList::LEAGUEWAR1) changedUntil_[player.id] = world.now + CHANGED_FOR, world.refresh(player);
    if (deed.what == SkillTemplateList::LEAGUEWAR2) call(*run, player);
  }

  void dress(const Hero& hero, FigureRecord& figure) override {
    if (changedUntil_.contains(hero.id)) wear(figure.look, SHAPE_SLOT, GIANT);
  }
  void addPowers(const Hero& hero, Attributes& sum) override {
    if (changedUntil_.contains(hero.id)) sum.add(PropertyType::NORMAL_ATTACK, hero.level * ATTACK_A_LEVEL);
  }
  void changeBack(Player& player) {
    if (changedUntil_.erase(player.id)) world.refresh(player);
  }

  void call(Run& run, Player& leader) {
    if (guilds().jobOf(leader.id) != LeagueJob::leader) return world.refuse(leader, "只有帮主才能召集帮众");
    world.tip(leader, "已发出召集令");
    for (auto* player : copies().members(run)) {
      if (player == &leader || player->side != leader.side || !player->alive()) continue;  // dead players could not follow the call
      calls_[*player] = {leader.place, world.now + CALL_HOLDS};
      player->send(MessageType::CLUB_WAR_MEMBERS, ClubWarMembers{{leader.place.x, leader.place.y}, leader.hero.name});
    }
  }

  void followCall(Player& player, const ClubWarMembersRequest&) {
    auto call = std::exchange(calls_[player], {});
    if (world.now > call.until) return world.refuse(player, "召集令已失效");
    bringTo(player, call.place);
  }

  void joinGuard(Player& player, const ClubWarSubmitRequest& request) {
    if (runOf(player) && player.onMap)
      for (auto& [id, guard] : player.field->monsters)
        if (guard.row->monsterId == request.value && guard.side == player.side) return bringTo(player, guard.home);
    world.refuse(player, "这名守卫已不属于本帮");
  }

  void bringTo(Player& player, MapPoint place) {
    if (!player.onMap || !player.alive()) return world.refuse(player, "现在无法前往");
    world.travel.move(player, world.around(place, 60, 40));
    world.tell(player, MessageType::PLAYER_MOVE, PlayerMove{player.id, -1, {player.place}}, &player);
    player.send(MessageType::CLUB_WAR_MEMBERS_REPLY, ClubWarMembersReply{player.place.x, player.place.y});
  }

  void leaving(Run&, Player& player) override {
    calls_[player] = {};
    changeBack(player);
  }

  // End of the battle

  void timeUp(Run& run) override {
    auto ranked = battle(run).rankedGuilds();
    std::map<int64_t, int> scores;
    for (auto& [id, soldier] : battle(run).soldiers) scores[id] = soldier.info.score;
    if (auto* winner = guilds().find(ranked.front().clubId)) world.topic<WarSeason>().record(*winner, scores);
    for (auto& guild : ranked)
      world.talk.announce({.code = NoticeCode::bangzhanEnd, .value = guild.score, .kind = guild.rank}, guild.clubId);
    world.topic<Fighters>().dismissAll(run.field);
    TimedCopy::timeUp(run);
  }

  static int factorFor(Run& run, const Player& player) {
    return battle(run).rankedGuilds().front().clubId == battle(run).guildOf(player.side).clubId ? 2 : 1;
  }

  Goods reward(Run& run, Player& player) override {
    Goods goods = goodsOf(run.mission->getRewardItems());
    goods.insert(goods.end(), {experience(run.mission->awardExp), contribution(CONTRIBUTION)});
    return times(goods, factorFor(run, player));
  }

  void ended(Run& run, Player& player) override {
    int factor = factorFor(run, player);
    auto own = battle(run).standingOf(player.id);
    changeBack(player);
    player.send(MessageType::CLUB_WAR_AWARD,
                ClubWarAward{own.selfRank, own.selfScore, run.shares[player.id].exp, CONTRIBUTION * factor,
                             countsOf(times(goodsOf(run.mission->getRewardItems()), factor)), battle(run).rankedGuilds()});
  }

  std::map<int64_t, int64_t> changedUntil_;  // by hero id: time in ms at which the transformation ends
  PerVisit<Call> calls_;
};

}  // namespace

template class Listed<GuildWar>;

}  // namespace sandbox
