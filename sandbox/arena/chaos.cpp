#include "sandbox/arena/chaos.h"

#include <climits>
#include <ranges>

#include "data/static/arena/arena_template.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "protocol/arena.h"
#include "protocol/copy_kinds.h"
#include "sandbox/gifts.h"
#include "sandbox/hero/growth.h"
#include "sandbox/map/sight.h"

namespace sandbox {

static constexpr MapPoint BLUE_CAMP{700, 560}, RED_CAMP{1220, 560};

Chaos::Chaos(World& theWorld)
    : Match(theWorld, {CopyId::CHAOS}, {.waves = 0}),
      Lobby(theWorld, searches,
            {.invite = MessageType::INVITE_FRIEND_3V3,
             .answer = MessageType::INVITE_REQUEST_3V3,
             .kick = MessageType::KICK_MEMBER_3V3,
             .quit = MessageType::QUIT_TEAM_3V3,
             .offered = MessageType::INVITE_ERROR_3V3,
             .invitation = MessageType::INVITE_FRIEND_3V3,
             .declined = MessageType::INVITE_ERROR_3V3,
             .refusal = InviteError3V3::declined,
             .away = InviteError3V3::away,
             .inTeam = InviteError3V3::inTeam,
             .inCopy = InviteError3V3::inCopy,
             .seatTaken = InviteError3V3::seatTaken}) {
  on(MessageType::SELF_INFO_3V3, &Chaos::openLobby);
  on(MessageType::BEGIN_MATCH_3V3, &Chaos::match);
  on(MessageType::QUIT_MATCH_3V3, &Chaos::cancel);
  on(MessageType::RANK_INFO_3V3, &Chaos::showRanking);
  on(MessageType::RANK_AWARD_3V3, &Chaos::claim);
  on(MessageType::WAR_INFO_3V3, &Chaos::showBattle);
  on(MessageType::REPORT_3V3, &Chaos::report);
  world.topic<EventIcons>().mayJoin[CHAOS_HOURS.icon] = [this](auto& player) { return recordOf(player.hero).fights < TRIES; };
}

// Stores the time of TAOYUAN_INFO for lendPower(): the client sends SELF_INFO_3V3 in several situations, but right after TAOYUAN_INFO only
// when the lobby opens.
void Chaos::did(Player& player, const Deed& deed) {
  if (deed.kind == MessageType::TAOYUAN_INFO) oathAskedAt_[player] = world.now;
  constexpr int BY_ITSELF = 2;  // requests that each client sends after login without a tap, one for each arena
  bool looksElsewhere = deed.kind == MessageType::ARENA_INFO && ++arenaAsks_[player] > BY_ITSELF;
  if (looksElsewhere) takePowerBack(player);  // the player has opened another page of the arenas
}

// Lends combat power while the lobby is open, because the lobby requires more than anybody has.
void Chaos::lendPower(Player& player) {
  constexpr int64_t AT_ONCE = 500;  // ms that may lie between TAOYUAN_INFO and SELF_INFO_3V3
  if (player.lentCombat || player.level < NewModuleLevelConfig::chaosLevel || world.now - oathAskedAt_[player] > AT_ONCE) return;
  // The client announces every increase in combat power, except an increase from 0. So the server first reports a combat power of 0.
  player.lentCombat = -player.powers.combat();
  world.growth.refresh(player);
  player.lentCombat = LENT_COMBAT;
  world.growth.refresh(player);
  world.tip(player, "三人争霸期间，人人战力加成10万");
}

void Chaos::takePowerBack(Player& player) {
  if (std::exchange(player.lentCombat, 0)) world.growth.refresh(player);
}

int Chaos::obstacle(const Hero& hero) {
  if (hero.level < NewModuleLevelConfig::chaosLevel) return InviteError3V3::tooLow;
  return recordOf(hero).fights < TRIES ? InviteError3V3::sent : InviteError3V3::noTries;
}

void Chaos::openLobby(Player& player) {
  lendPower(player);
  reunite(player);
  showLobby(player);
}

void Chaos::showLobby(Player& player) {
  auto his = recordOf(player.hero);
  SelfInfo3V3 message{1, TRIES - his.fights, his.score, his.division, his.awardDivision > 0};
  auto* team = teamOf(player.id);
  for (auto [seat, id] : team ? team->seats : std::map<int, int64_t>{}) {
    auto& hero = *world.hero(id);
    if (id == player.id) message.myPos = seat;
    else
      message.others.push_back({id, seat, hero.name, hero.career, world.sight.look(hero), recordOf(hero).score, recordOf(hero).division,
                                world.powers(hero).combat() + LENT_COMBAT});
  }
  player.send(MessageType::SELF_INFO_3V3, message);
}

void Chaos::seatLost(Player& player) {
  searches.end(player);
  takePowerBack(player);  // because the player's lobby closes
}

void Chaos::match(Player& captain) {
  auto* team = teamOf(captain.id);
  auto refuse = [&](int code) { captain.send(MessageType::BEGIN_MATCH_3V3, Result3V3{code}), world.refuse(captain); };
  bool open = captain.hero.onTrial() || CHAOS_HOURS.hold(world);
  if (!open || !searches.isFree(captain) || captain.level < NewModuleLevelConfig::chaosLevel || (team && team->captain() != captain.id))
    return refuse(Result3V3::closed);
  if (recordOf(captain.hero).fights >= TRIES) return refuse(Result3V3::noTries);
  for (auto* player : team ? peopleOf(*team) : std::vector{&captain})
    player->send(MessageType::BEGIN_MATCH_3V3, Result3V3{Result3V3::done});
  searches.begin(captain, CopyId::CHAOS, [this](auto& captains) { start(captains); });
}

void Chaos::cancel(Player& player) {
  auto* team = teamOf(player.id);
  for (auto* one : team ? peopleOf(*team) : std::vector{&player}) {
    searches.end(*one);
    one->send(MessageType::QUIT_MATCH_3V3, Result3V3{Result3V3::done});
  }
}

Chaos::Record Chaos::recordOf(const Hero& hero) {
  if (!hero.isBot()) return records_.read(hero.id);
  int division = std::clamp((hero.level - 45) / 3, 1, ChaosTemplateList::TOP_DIVISION);
  return {division, allTemplates::chaosTemplateList->getCurMinScoreByDuan(division) + hero.level % 3 * ResultInfo3V3::SCORE_FOR_A_WIN};
}

std::vector<const Hero*> Chaos::ranking() {
  return standings(NewModuleLevelConfig::chaosLevel, [this](auto& hero) { return recordOf(hero).score; });
}

void Chaos::showRanking(Player& player, const RankInfo3V3Request& request) {
  auto all = ranking();
  auto rowOf = [this](const Hero& hero, int rank) {
    return RankInfo3V3::Row{
        rank, hero.career, hero.name, world.powers(hero).combat() + LENT_COMBAT, recordOf(hero).division, recordOf(hero).score};
  };
  int count = static_cast<int>(all.size()), rows = std::max(1, request.count);
  RankInfo3V3 message{(count + rows - 1) / rows, request.page, rowOf(player.hero, placeOf(all, player.id))};
  for (int rank = std::max(1, (request.page - 1) * rows + 1); rank <= std::min(count, request.page * rows); ++rank)
    message.rows.push_back(rowOf(*all[static_cast<size_t>(rank - 1)], rank));
  player.send(MessageType::RANK_INFO_3V3, message);
}

void Chaos::claim(Player& player) {
  auto* row = allTemplates::chaosTemplateList->getDailyTemplate(std::exchange(records_[player.id].awardDivision, 0));
  if (!row) return world.refuse(player, "没有可领取的段位奖励");
  world.give(player, goodsOf(row->awardList));
  player.send(MessageType::RANK_AWARD_3V3, Result3V3{Result3V3::done});
}

// After a day with a fight, the player can claim an award for the division. dayBegins() mails the award for the week, which depends on the
// player's rank.
void Chaos::newDay(Player& player) {
  forget(player.id);
  if (records_.read(player.id).fights == 0) return;
  auto& his = records_[player.id];
  his.fights = 0;
  if (auto* row = allTemplates::chaosTemplateList->getDailyTemplate(his.awardDivision))
    mailUnfetched(world, player.id, "三人争霸段位奖励", goodsOf(row->awardList));
  his.awardDivision = his.division;
  showLobby(player);
}

void Chaos::dayBegins() {
  auto standings = ranking();
  for (int64_t id : records_.owners()) {
    if (int last = records_.read(id).week; last == 0 || last == week()) continue;
    records_[id].week = 0;
    int place = placeOf(standings, id);
    for (auto& row : allTemplates::chaosTemplateList->getTemplates())
      if (row.type == ChaosTemplateInfo::quarterly && place >= row.minRank && place <= row.maxRank)
        world.mail(id,
                   {"三人争霸赛季奖励", "你参加的三人争霸赛季已经结束，你名列第" + std::to_string(place) + "名。", goodsOf(row.awardList)});
  }
}

// Puts the members of a team on the same side, and disbands the team. Players who died during the search revive in the battle.
void Chaos::start(const std::vector<Player*>& captains) {
  Run* run = copies().open(CopyId::CHAOS);
  if (!run) return world.refuse(*captains.front(), "副本暂未开放");
  auto& [blue, red] = battleOf(*run).teams;
  for (auto* captain : captains) {
    Team team = teamOf(captain->id) ? *teamOf(captain->id) : found(captain->id);
    auto& side = red.size() < blue.size() ? red : blue;
    if (side.size() + team.seats.size() > SEATS) continue;  // no room for this team, so its captain goes on searching
    std::ranges::copy(team.seats | std::views::values, std::back_inserter(side));
    std::vector<int64_t> mates;
    for (auto* player : peopleOf(team))
      if (player != captain) mates.push_back(player->id);
    disband(captain->id);
    rest(team, captain->id);
    copies().join(*run, *captain);
    copies().bringAlong(*run, *captain, mates);
  }
  for (int64_t id : run->members) {
    ++records_[id].fights;
    records_[id].week = week();
  }
}

MapPoint Chaos::placeFor(Run& run, Player& player) {
  bool isRed = std::ranges::count(battleOf(run).teams[1], player.id);
  player.side = isRed ? WarInfo3V3::red : WarInfo3V3::blue;
  return world.around(isRed ? RED_CAMP : BLUE_CAMP, 20, 60);
}

static bool isExpected(const Run& run, int64_t id) { return std::ranges::count(run.members, id) || run.cutOff.contains(id); }

// Fills the empty seats with bots, distributed so that both sides are about equally strong.
void Chaos::fillSeats(Run& run) {
  constexpr int DEALS = 50;
  auto& teams = battleOf(run).teams;
  for (auto& team : teams) std::erase_if(team, [&](int64_t id) { return id < FIRST_BOT && !isExpected(run, id); });
  auto& first = copies().members(run).front()->hero;
  auto strangers = world.bots.rivalsOf(first, 3 * SEATS);
  std::erase_if(strangers, [&](auto* hero) { return std::ranges::count(teams[0], hero->id) || std::ranges::count(teams[1], hero->id); });
  std::map<int64_t, int> strengths;
  auto strengthOf = [&](const std::vector<int64_t>& team) {
    int sum = 0;
    for (int64_t id : team) {
      if (!strengths.contains(id)) strengths[id] = world.powers(*world.hero(id)).combat();
      sum += strengths[id];
    }
    return sum;
  };
  auto best = teams;
  for (int deal = 0, least = INT_MAX; deal < DEALS; ++deal) {
    std::ranges::shuffle(strangers, world.random);
    auto dealt = teams;
    for (auto stranger = strangers.begin(); auto& team : dealt)
      while (team.size() < SEATS) team.push_back((*stranger++)->id);
    int difference = std::abs(strengthOf(dealt[0]) - strengthOf(dealt[1]));
    if (difference < least) least = difference, best = dealt;
  }
  teams = best;
}

void Chaos::begin(Run& run) {
  fillSeats(run);
  for (int side : {WarInfo3V3::blue, WarInfo3V3::red})
    for (int64_t& id : battleOf(run).teams[static_cast<size_t>(side - 1)]) {
      if (isExpected(run, id)) continue;
      MapPoint camp = side == WarInfo3V3::blue ? BLUE_CAMP : RED_CAMP;
      id = fighters().bring(run.field, *world.hero(id), {.side = side, .place = world.around(camp, 40, 80), .waits = 4000}).id;
    }
}

void Chaos::fell(Run& run, Player& fallen, Fighter&) {
  constexpr int SCORE_FOR_A_KILL = 100, CRYSTALS = 3;
  auto& sides = battleOf(run).sides;
  auto &winner = sides[fallen.side == WarInfo3V3::blue], &loser = sides[fallen.side != WarInfo3V3::blue];
  winner.score += SCORE_FOR_A_KILL;
  winner.crystals = std::min(CRYSTALS, winner.crystals + 1);
  loser.crystals = std::min(loser.crystals, CRYSTALS - winner.crystals);
}

void Chaos::second(Run& run) {
  constexpr int SCORE_OF_A_CRYSTAL = 5;
  auto& sides = battleOf(run).sides;
  for (auto& side : sides) side.score = std::min(WarInfo3V3::TOTAL_SCORE, side.score + side.crystals * SCORE_OF_A_CRYSTAL);
  for (auto* player : copies().members(run)) showBattle(*player);
  if (std::max(sides[0].score, sides[1].score) >= WarInfo3V3::TOTAL_SCORE) timeUp(run);
}

bool Chaos::hasWon(Run& run, Player& player) {
  auto& [blue, red] = battleOf(run).sides;
  return player.side == WarInfo3V3::blue ? blue.score > red.score : red.score > blue.score;
}

// With the full score of a division, a win leads into the next division, and a loss costs the score of one win. Otherwise, and in the
// highest division, a loss costs nothing.
void Chaos::ended(Run& run, Player& player) {
  constexpr int PRESTIGE = 60, EXP_FOR_A_LEVEL = 750;  // doubled for a win
  auto& his = records_[player.id];
  bool won = hasWon(run, player);
  bool full = his.score >= allTemplates::chaosTemplateList->getCurMaxScoreByDuan(his.division);
  bool atTop = full && his.division < ChaosTemplateList::TOP_DIVISION;
  if (atTop) won ? ++his.division : his.score -= ResultInfo3V3::SCORE_FOR_A_WIN;
  else if (won) his.score += ResultInfo3V3::SCORE_FOR_A_WIN;
  ResultInfo3V3 result{won, atTop, EXP_FOR_A_LEVEL * player.level * (1 + won), PRESTIGE * (1 + won), his.division, his.score};
  world.give(player, {experience(result.exp), prestige(result.shengwang)});
  player.send(MessageType::RESULT_INFO_3V3, result);
}

void Chaos::showBattle(Player& player) {
  auto* run = runOf(player);
  if (!run) return;
  auto& battle = battleOf(*run);
  WarInfo3V3 message{player.side, run->endsAt, {battle.sides.begin(), battle.sides.end()}};
  for (int64_t id : battle.teams[static_cast<size_t>(player.side - 1)]) {
    auto* mate = world.player(id);
    if (!mate || mate->field != &run->field) continue;
    int activeAt = std::max(run->beganAt, static_cast<int>(mate->foughtAt / 1000));
    auto his = recordOf(mate->hero);
    message.mates.push_back(
        {id, mate->hero.career, mate->hero.name, run->shares[id].kills, activeAt, his.score, his.division, mate->level});
  }
  player.send(MessageType::WAR_INFO_3V3, message);
}

void Chaos::report(Player& player, const Report3V3Request& request) {
  auto* idler = world.player(request.userId);
  if (!idler || !player.side || idler->field != player.field) return world.refuse(player, "对方不在战场中");
  idler->send(MessageType::REPORT_3V3);
}

template class Listed<Chaos>;

}  // namespace sandbox
