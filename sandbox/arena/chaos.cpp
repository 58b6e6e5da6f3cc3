/*
 * Runs the three-against-three battle from the lobby through the search and the fight to the
 * awards. The search hands captains to startBattle(), which spreads their lobbies over two sides
 * and opens a run; onBegin() then gives the empty seats to bots, and kills and crystals bring
 * points until a side has the full score or the time is up. The id lists in Battle::teams decide a
 * player's side on entering, so they are filled before anybody joins the run. A stored record per
 * hero carries division, score, fights of the day and the claimable award from one battle to the
 * next.
 */
#include "sandbox/arena/chaos.h"

#include <climits>
#include <numeric>
#include <ranges>

#include "data/static/arena/arena_template.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "protocol/arena.h"
#include "protocol/bonds.h"
#include "protocol/daily.h"
#include "sandbox/character/growth.h"
#include "sandbox/gifts.h"
#include "sandbox/leaderboards/pages.h"
#include "sandbox/map/sight.h"
#include "sandbox/team/teams.h"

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
             .declined = MessageType::INVITE_ERROR_3V3,
             .invitation = MessageType::INVITE_FRIEND_3V3,
             .refusal = InviteError3V3::declined,
             .away = InviteError3V3::away,
             .inTeam = InviteError3V3::inTeam,
             .inCopy = InviteError3V3::inCopy,
             .seatTaken = InviteError3V3::seatTaken}) {
  on(MessageType::SELF_INFO_3V3, &Chaos::openLobby);
  on(MessageType::BEGIN_MATCH_3V3, &Chaos::startSearch);
  on(MessageType::QUIT_MATCH_3V3, &Chaos::cancelSearch);
  on(MessageType::RANK_INFO_3V3, &Chaos::showRanking);
  on(MessageType::RANK_AWARD_3V3, &Chaos::claimAward);
  on(MessageType::WAR_INFO_3V3, &Chaos::showBattle);
  on(MessageType::REPORT_3V3, &Chaos::reportIdler);
  // Reads the record on each call, so the answer turns false as soon as the tenth fight of the day
  // is counted.
  world.feature<EventIcons>().mayJoin[ActivityIconList::PVP33] = [this](auto& player) {
    return recordOf(player.hero).fightsToday < FIGHTS_PER_DAY;
  };
}

// Remembers the last request for lendPower(). Deeds whose kind is not positive are no requests and
// leave the remembered one in place.
void Chaos::onDeed(Player& player, const Deed& deed) {
  bool isRequest = deed.kind > 0;
  if (isRequest) latestRequest_[player] = deed.kind;
}

// Lends combat power while the lobby is open, because the lobby requires more than anybody has. The client sends SELF_INFO_3V3 in several
// situations, but directly after TAOYUAN_INFO only when the lobby opens.
void Chaos::lendPower(Player& player) {
  // This needs the request before SELF_INFO_3V3. It holds only while the deed of a request is
  // recorded after its handler has run; otherwise the current request would already stand here.
  bool hasOpenedLobby = latestRequest_[player] == MessageType::TAOYUAN_INFO;
  // A lentCombat other than 0 means that power is already lent, so a second call must not start
  // the sequence again.
  if (player.lentCombat || player.level < NewModuleLevelConfig::chaosLevel || !hasOpenedLobby) return;
  // The client announces every increase in combat power, except an increase from 0. So the server first reports a combat power of 0.
  player.lentCombat = -player.powers.combat();
  // Both refreshes are needed. With an own power of 30000, the first one works with -30000 lent,
  // which makes 0, and the second one with LENT_COMBAT, which makes 30000 + LENT_COMBAT.
  world.growth.refresh(player);
  player.lentCombat = LENT_COMBAT;
  world.growth.refresh(player);
  world.showTip(player, "入场战力人人多算10万，战斗中仍凭自己的本事");
}

// Does nothing if no power is lent, so onSeatLost() and onLeaving() may both call it for the same
// player, in either order.
void Chaos::endLending(Player& player) {
  if (!player.lentCombat) return;
  player.lentCombat = 0;
  world.growth.refresh(player);
}

// The code "sent" stands for "no obstacle". The level is checked first, so a hero who is too low
// and has no fights left gets tooLow.
int Chaos::entryError(const Hero& hero) {
  if (hero.level < NewModuleLevelConfig::chaosLevel) return InviteError3V3::tooLow;
  return recordOf(hero).fightsToday < FIGHTS_PER_DAY ? InviteError3V3::sent : InviteError3V3::noTries;
}

// The order matters: isBack() reads lentCombat, so the power is lent before the seats are
// restored, and the message comes last so that it shows the restored seats.
void Chaos::openLobby(Player& player) {
  lendPower(player);
  restoreSeats(player);
  showLobby(player);
}

void Chaos::showLobby(Player& player) {
  auto record = recordOf(player.hero);
  SelfInfo3V3 message{
      .times = FIGHTS_PER_DAY - record.fightsToday, .score = record.score, .duan = record.division, .awardCount = record.awardDivision > 0};
  if (auto* team = teamOf(player.id)) {
    message.myPos = team->seatOf(player.id);
    // Seats may belong to bots, so the mates are looked up as heroes and not as players. The id on
    // each seat must belong to a hero, because the result is dereferenced.
    for (auto [seat, id] : team->seats)
      if (id != player.id) message.others.push_back(describeMate(seat, *world.hero(id)));
  }
  player.send(MessageType::SELF_INFO_3V3, message);
}

// Adds the same LENT_COMBAT as showRanking(), so a hero appears with the same figure in the lobby
// and in the ranking.
SelfInfo3V3::Member Chaos::describeMate(int seat, const Hero& mate) {
  auto record = recordOf(mate);
  return {.userId = mate.id,
          .pos = seat,
          .nick = mate.name,
          .career = mate.career,
          .look = world.sight.look(mate),
          .score = record.score,
          .duan = record.division,
          .combat = world.powers(mate).combat() + LENT_COMBAT};
}

std::vector<Player*> Chaos::partyOf(Player& player) {
  auto* team = teamOf(player.id);
  return team ? onlineMembers(*team) : std::vector{&player};
}

void Chaos::onSeatLost(Player& player) {
  searches.stop(player);
  endLending(player);  // because the player's lobby closes
}

void Chaos::startSearch(Player& captain) {
  auto* team = teamOf(captain.id);
  bool isOpen = captain.hero.isOnTrial() || hoursOf(ActivityIconList::PVP33).isNow(world);
  bool mayStart = searches.isFree(captain) && captain.level >= NewModuleLevelConfig::chaosLevel && (!team || team->captain() == captain.id);
  bool hasFightsLeft = recordOf(captain.hero).fightsToday < FIGHTS_PER_DAY;
  // The player hears noTries only if the fights of the day are the sole obstacle. Outside the
  // opening hours the answer is closed, even with no fights left.
  if (!isOpen || !mayStart || !hasFightsLeft) {
    captain.send(MessageType::BEGIN_MATCH_3V3, {isOpen && mayStart ? Result3V3::noTries : Result3V3::closed});
    return world.refuseSilently(captain);
  }
  for (auto* player : partyOf(captain)) player->send(MessageType::BEGIN_MATCH_3V3, {Result3V3::done});
  // The search runs in the captain's name alone. startBattle() looks the team up again, so it
  // takes the seats as they are when the battle starts and not as they were when the search began.
  searches.start(captain, CopyId::CHAOS, [this](auto& captains) { startBattle(captains); });
}

// Stops the search of the whole party, whoever asks, because the search runs in the captain's name
// and the caller may be another member.
void Chaos::cancelSearch(Player& player) {
  for (auto* member : partyOf(player)) {
    searches.stop(*member);
    member->send(MessageType::QUIT_MATCH_3V3, {Result3V3::done});
  }
}

// Returns a copy, so changes must go through records_. Bots have no stored record; theirs follows
// from the level. Level 62 gives (62 - 45) / 3 = 5 as division, capped at MAX_DIVISION, and the
// lowest score of that division plus 62 % 3 = 2 wins. Levels below 48 end up in division 1. The
// fights of a bot stay at 0, so it has tries left whenever it is asked.
Chaos::Record Chaos::recordOf(const Hero& hero) {
  if (!hero.isBot()) return records_.read(hero.id);
  int division = std::clamp((hero.level - 45) / 3, 1, ChaosTemplateList::MAX_DIVISION);
  return {division, allTemplates::chaosTemplateList->getCurMinScoreByDuan(division) + hero.level % 3 * ResultInfo3V3::SCORE_PER_WIN};
}

std::vector<const Hero*> Chaos::ranking() {
  return rankHeroes(NewModuleLevelConfig::chaosLevel, [this](auto& hero) { return recordOf(hero).score; });
}

void Chaos::showRanking(Player& player, const RankInfo3V3Request& request) {
  auto heroes = ranking();
  auto describeRank = [this](const Hero& hero, int rank) {
    return RankInfo3V3::Row{.rank = rank,
                            .career = hero.career,
                            .name = hero.name,
                            .fight = world.powers(hero).combat() + LENT_COMBAT,
                            .duan = recordOf(hero).division,
                            .score = recordOf(hero).score};
  };
  // The row count comes from the client. At least one row per page keeps 0 and negative counts out
  // of the page calculation.
  int rowsPerPage = std::max(1, request.count);
  // The page of the last rank is also the number of pages: 25 heroes with 10 rows per page make 3.
  int pageCount = pageOf(static_cast<int>(heroes.size()), rowsPerPage);
  RankInfo3V3 message{pageCount, request.page, describeRank(player.hero, rankOf(heroes, player.id))};
  // A page without ranks yields an empty list, but the message still carries the player's own
  // rank.
  for (auto [rank, hero] : numbered(heroes))
    if (pageOf(rank, rowsPerPage) == request.page) message.rows.push_back(describeRank(*hero, rank));
  player.send(MessageType::RANK_INFO_3V3, message);
}

void Chaos::claimAward(Player& player) {
  // Takes the award out of the record before anything is given, so a repeated request finds 0,
  // which stands for no award, and is refused.
  int awardDivision = std::exchange(records_[player.id].awardDivision, 0);
  auto* row = allTemplates::chaosTemplateList->getDailyTemplate(awardDivision);
  if (!row) return world.refuse(player, "没有可领取的段位奖励");
  world.give(player, goodsOf(row->awardList));
  player.send(MessageType::RANK_AWARD_3V3, {Result3V3::done});
}

// After a day with a fight, the player can claim an award for the division. onDayBegins() mails the award for the week, which depends on
// the player's rank.
void Chaos::onNewDay(Player& player) {
  dropReservations(player.id);
  // Without a fight the record stays as it is, so an award that is still unclaimed remains
  // claimable. A fight given back by refundEntry() does not count here.
  if (records_.read(player.id).fightsToday == 0) return;
  auto& record = records_[player.id];
  record.fightsToday = 0;
  // The old award must be mailed before the next line overwrites it. Whoever fought on Monday in
  // division 3 can claim that award on Tuesday; if he fights on Tuesday without claiming, it
  // arrives by mail on Wednesday.
  if (auto* row = allTemplates::chaosTemplateList->getDailyTemplate(record.awardDivision))
    mailUnclaimed(world, player.id, "三人争霸段位奖励", goodsOf(row->awardList));
  record.awardDivision = record.division;
  // Comes last, so that the lobby shows the renewed fights and the new award.
  showLobby(player);
}

void Chaos::onDayBegins() {
  // Taken once before the loop, so that the ranks of all owners come from the same standings. The
  // loop changes the week but no score.
  auto standings = ranking();
  for (int64_t id : records_.owners()) {
    int week = records_.read(id).week;
    // The week is that of the hero's last fight, and 0 means that no award is due. A hero who last
    // fought in week 12 is passed over while week 12 lasts and gets the award on the first day of
    // week 13.
    if (week == 0 || week == currentWeek()) continue;
    // Cleared so that the following days do not mail the award again; the next fight sets it anew.
    records_[id].week = 0;
    int rank = rankOf(standings, id);
    // The award for the week stands in the rows of type quarterly. Both ends of a row's rank range
    // belong to it.
    for (auto& row : allTemplates::chaosTemplateList->getTemplates())
      if (row.type == ChaosTemplateInfo::quarterly && rank >= row.minRank && rank <= row.maxRank)
        world.mail(id,
                   {"三人争霸赛季奖励", "你参加的三人争霸赛季已经结束，你名列第" + std::to_string(rank) + "名。", goodsOf(row.awardList)});
  }
}

// The smaller side, unless somebody in the lobby has a team-mate on the other one.
bool Chaos::joinsRed(const Battle& battle, const Team& lobby) {
  auto& [blue, red] = battle.teams;
  // Goes by the teams of the Teams feature, not by lobbies: a fighter already placed counts as a
  // mate if somebody from his team has a seat in this lobby.
  auto isMate = [&](int64_t id) {
    auto* team = world.feature<Teams>().findTeam(id);
    return team && std::ranges::any_of(team->members, [&](int64_t mateId) { return lobby.seatOf(mateId) != 0; });
  };
  // A mate on red decides first, then a mate on blue. Among strangers a tie goes to blue, so the
  // first lobby of a battle is blue; with 2 on blue and 0 on red the next one goes to red.
  return std::ranges::any_of(red, isMate) || (red.size() < blue.size() && std::ranges::none_of(blue, isMate));
}

// Puts team-mates one after another, and the largest groups first, so that they choose their side before strangers fill it. The first
// captain and the mates of that captain stay in front, because the captain's search is over.
std::vector<Player*> Chaos::groupByTeam(std::vector<Player*> captains) {
  // Works on a copy of the captains, because the sort moves the elements of the original while it
  // calls orderOf.
  auto orderOf = [&, searchers = captains](Player* captain) {
    auto* team = world.feature<Teams>().findTeam(captain->id);
    auto isMate = [&](Player* other) { return other == captain || (team && contains(team->members, other->id)); };
    auto first = std::ranges::find_if(searchers, isMate) - searchers.begin();
    int64_t groupSize = 0;  // with those in the lobbies of the captains
    for (auto* mate : searchers | std::views::filter(isMate)) groupSize += std::ssize(partyOf(*mate));
    // False sorts before true, so the first captain's group leads; then larger groups come first,
    // and the earlier searcher decides between equal ones. With searchers A, B, C, D, each alone
    // in the lobby and B and D being mates, A gets (false, -1, 0), B and D get (true, -2, 1) and C
    // gets (true, -1, 2). The order becomes A, B, D, C.
    return std::tuple(first != 0, -groupSize, first);
  };
  std::ranges::stable_sort(captains, {}, orderOf);
  return captains;
}

// Puts the members of a team on the same side, and disbands the team. Players who died during the search revive in the battle.
void Chaos::startBattle(const std::vector<Player*>& captains) {
  Run* run = copies().openRun(CopyId::CHAOS);
  if (!run) return world.refuse(*captains.front(), "副本暂未开放");
  auto& [blue, red] = battleOf(*run).teams;
  for (auto* captain : groupByTeam(captains)) {
    auto* existingTeam = teamOf(captain->id);
    // Must be a copy: disband() below ends the team in the lobby, while reserveSeats() still needs
    // its seats.
    Team team = existingTeam ? *existingTeam : createTeam(captain->id);
    auto& side = joinsRed(battleOf(*run), team) ? red : blue;
    // A lobby is never split. With two fighters on a side of three seats, a lobby of two makes 4
    // and is passed over, while a later captain who is alone still fits.
    if (side.size() + team.seats.size() > SEATS) continue;  // no room for this team, so its captain goes on searching
    // Must come before join(), because onEntering() finds the player's side in these lists.
    std::ranges::copy(team.seats | std::views::values, std::back_inserter(side));
    std::vector<int64_t> mates;
    for (auto* player : onlineMembers(team))
      if (player != captain) mates.push_back(player->id);
    disband(captain->id);
    reserveSeats(team, captain->id);
    copies().join(*run, *captain);
    copies().bringMates(*run, *captain, mates);
  }
  // Counts the fight for those who have joined the run, so a captain who was passed over loses no
  // try. The week marks the hero for the award in onDayBegins().
  for (int64_t id : run->members) {
    ++records_[id].fightsToday;
    records_[id].week = currentWeek();
  }
}

void Chaos::onEntering(Run& run, Player& player) {
  bool isRed = contains(battleOf(run).teams[1], player.id);
  player.side = isRed ? WarInfo3V3::red : WarInfo3V3::blue;
}

// Uses the side that onEntering() has set.
MapPoint Chaos::arrivalPlace(Run&, const Player& player) {
  return world.randomPointNear(player.side == WarInfo3V3::red ? RED_CAMP : BLUE_CAMP, 20, 60);
}

// A disconnected player still counts, so no bot takes the seat in the meantime.
static bool isExpected(const Run& run, int64_t id) { return contains(run.members, id) || run.disconnected.contains(id); }

void Chaos::fillSeats(Run& run) {
  auto& teams = battleOf(run).teams;
  // Frees the seats of players who did not come. Bots from the lobbies stay, because they are
  // never members of the run at this point and would otherwise be dropped.
  for (auto& team : teams) std::erase_if(team, [&](int64_t id) { return id < FIRST_BOT_ID && !isExpected(run, id); });
  // Needs at least one member in the run, whose hero is the measure for the choice of bots.
  auto& first = copies().members(run).front()->hero;
  // Asks for more bots than there are seats, because those already seated are removed next. With
  // one player and two bots seated, three seats are open and seven of nine candidates remain.
  auto bots = world.bots.rivalsOf(first, 3 * SEATS);
  std::erase_if(bots, [&](auto* bot) { return contains(teams[0], bot->id) || contains(teams[1], bot->id); });
  teams = fillWithBots(teams, bots);
}

// Distributes the bots so that both sides are about equally strong.
Chaos::BothTeams Chaos::fillWithBots(const BothTeams& teams, std::vector<const Hero*> bots) {
  constexpr int ATTEMPTS = 50;
  // Remembers the combat power per id, so that it is computed once and not again in each attempt.
  std::map<int64_t, int> strengths;
  auto addStrength = [&](int sum, int64_t id) {
    if (!strengths.contains(id)) strengths[id] = world.powers(*world.hero(id)).combat();
    return sum + strengths[id];
  };
  auto strengthOf = [&](const std::vector<int64_t>& team) { return std::accumulate(team.begin(), team.end(), 0, addStrength); };
  auto bestTeams = teams;
  // Lets the first attempt win in any case, so the result has full teams and not the incomplete
  // ones passed in.
  int smallestDifference = INT_MAX;
  for (int attempt = 0; attempt < ATTEMPTS; ++attempt) {
    std::ranges::shuffle(bots, world.random);
    auto newTeams = teams;
    // One iterator serves both teams, so no bot is used twice. The list must hold at least as many
    // bots as there are empty seats.
    auto nextBot = bots.begin();
    for (auto& team : newTeams)
      for (; team.size() < SEATS; ++nextBot) team.push_back((*nextBot)->id);
    int difference = std::abs(strengthOf(newTeams[0]) - strengthOf(newTeams[1]));
    if (difference >= smallestDifference) continue;
    smallestDifference = difference;
    bestTeams = newTeams;
  }
  return bestTeams;
}

void Chaos::onBegin(Run& run) {
  fillSeats(run);
  // The id is a reference, because addBot() creates a fighter with an id of its own, which
  // replaces the hero's id in the list. The seats must therefore be filled first. The side minus 1
  // is the index into the teams.
  for (int side : {WarInfo3V3::blue, WarInfo3V3::red})
    for (int64_t& id : battleOf(run).teams[side - 1]) {
      if (isExpected(run, id)) continue;
      MapPoint camp = side == WarInfo3V3::blue ? BLUE_CAMP : RED_CAMP;
      DungeonBots::Orders orders{.side = side, .place = world.randomPointNear(camp, 40, 80), .startDelayMs = 4000};
      id = dungeonBots().addBot(run.zone, *world.hero(id), orders).id;
    }
}

void Chaos::onArrival(Run&, Player& player) {
  constexpr int RULES_TEXT_ID = 720080;
  player.send(MessageType::SCENE_WORD_SHOW, {.textId = RULES_TEXT_ID});
}

// The points go to the side opposite the fallen player, whoever struck the blow. The score may
// pass the total here; onRunSecond() caps it and ends the match.
void Chaos::onFighterDied(Run& run, Player& fallen, Fighter&) {
  constexpr int SCORE_PER_KILL = 100, CRYSTAL_COUNT = 3;
  auto& sides = battleOf(run).sides;
  bool isWinnerRed = fallen.side == WarInfo3V3::blue;
  auto& winner = sides[isWinnerRed];
  auto& loser = sides[!isWinnerRed];
  winner.score += SCORE_PER_KILL;
  winner.crystals = std::min(CRYSTAL_COUNT, winner.crystals + 1);
  // The sides never hold more than three crystals together. Free ones go first: from 0 to 1 the
  // winner becomes 1 and the loser keeps 1. From 2 to 1 the winner gets 3 and the loser drops to
  // 0.
  loser.crystals = std::min(loser.crystals, CRYSTAL_COUNT - winner.crystals);
}

void Chaos::onRunSecond(Run& run) {
  constexpr int SCORE_PER_CRYSTAL = 5;  // every second
  auto& sides = battleOf(run).sides;
  for (auto& side : sides) side.score = std::min(WarInfo3V3::TOTAL_SCORE, side.score + side.crystals * SCORE_PER_CRYSTAL);
  // Sent before the match ends, so that the players still see the final score.
  for (auto* player : copies().members(run)) showBattle(*player);
  if (std::max(sides[0].score, sides[1].score) >= WarInfo3V3::TOTAL_SCORE) endMatch(run);
}

// With equal scores neither side has won, and both are treated as losers.
bool Chaos::hasWon(Run& run, Player& player) {
  auto& [blue, red] = battleOf(run).sides;
  return player.side == WarInfo3V3::blue ? blue.score > red.score : red.score > blue.score;
}

// With the full score of a division, a win leads into the next division, and a loss costs the score of one win. Otherwise, and in the
// highest division, a loss costs nothing.
void Chaos::onEnded(Run& run, Player& player) {
  constexpr int PRESTIGE = 60, EXP_PER_LEVEL = 750;  // doubled for a win
  auto& record = records_[player.id];
  bool isWinner = hasWon(run, player);
  // Judged before the record changes, because the score and the division are altered below.
  bool hasFullScore = record.score >= allTemplates::chaosTemplateList->getCurMaxScoreByDuan(record.division);
  bool isPromotionFight = hasFullScore && record.division < ChaosTemplateList::MAX_DIVISION;
  // A promotion raises the division and leaves the score as it is. In the highest division there
  // is no promotion fight, so wins go on adding to the score there.
  if (isPromotionFight && isWinner) ++record.division;
  else if (isPromotionFight) record.score -= ResultInfo3V3::SCORE_PER_WIN;
  else if (isWinner) record.score += ResultInfo3V3::SCORE_PER_WIN;
  int factor = isWinner ? 2 : 1;
  // Reports the record after the change. At level 60 a win brings 750 * 60 * 2 = 90000 experience
  // and 120 prestige, a loss half of both.
  ResultInfo3V3 result{.sign = isWinner,
                       .type = isPromotionFight,
                       .exp = EXP_PER_LEVEL * player.level * factor,
                       .shengwang = PRESTIGE * factor,
                       .duan = record.division,
                       .score = record.score};
  world.give(player, {experience(result.exp), prestige(result.shengwang)});
  player.send(MessageType::RESULT_INFO_3V3, result);
}

void Chaos::showBattle(Player& player) {
  auto* run = runOf(player);
  if (!run) return;
  auto& battle = battleOf(*run);
  WarInfo3V3 message{WarInfo3V3::Camp{player.side}, run->endsAt, {battle.sides.begin(), battle.sides.end()}};
  for (int64_t id : battle.teams[player.side - 1]) {
    auto* mate = world.player(id);
    // Skips the bots, whose ids belong to no player, and players who are outside the battle.
    if (!mate || mate->zone != &run->zone) continue;
    auto record = recordOf(mate->hero);
    // The time of the last activity is never earlier than the start of the run, so fighting before
    // the battle does not count.
    message.mates.push_back({.userId = id,
                             .career = mate->hero.career,
                             .nick = mate->hero.name,
                             .count = run->tallies[id].kills,
                             .activeAt = std::max(run->beganAt, ServerTime{mate->foughtAtMs / 1000}),
                             .score = record.score,
                             .duan = record.division,
                             .level = mate->level});
  }
  player.send(MessageType::WAR_INFO_3V3, message);
}

// Passes the report on to the reported player and changes nothing else. The reporter must have a
// side, and both must be in the same zone.
void Chaos::reportIdler(Player& player, const Report3V3Request& request) {
  auto* idler = world.player(request.userId);
  if (!idler || !player.side || idler->zone != player.zone) return world.refuse(player, "对方不在战场中");
  idler->send(MessageType::REPORT_3V3);
}

void Features::addChaos(World& world) { world.feature<Chaos>(); }

}  // namespace sandbox
