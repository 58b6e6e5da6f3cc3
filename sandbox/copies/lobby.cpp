/*
 * Keeps the teams and their open invitations, and the seats reserved for members who are gone for
 * a while. An invitation is noted in the team, and answer() checks everything again before
 * takeSeat() fills the seat; bots answer through the same path after a delay. Leaving and being
 * kicked both end in vacateSeat(), which dissolves the team if the captain goes. Reservations live
 * outside the teams and so outlast them, until restoreSeats() turns them into seats or
 * dropReservations() removes them.
 */
#include "sandbox/copies/lobby.h"

#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/fight/boss_marks.h"

namespace sandbox {

Lobby::Lobby(World& world, Searches& searches, const Codes& codes) : world_(world), searches_(searches), codes_(codes) {
  world.requests.on(codes.invite, [this](Player& captain, auto& offer) { invite(captain, offer); });
  world.requests.on(codes.answer, [this](Player& player, auto& reply) { answer(player.id, reply); });
  world.requests.on(codes.kick, [this](Player& captain, auto& request) { kick(captain, request.seat); });
  world.requests.on(codes.quit, [this](Player& player) { quit(player); });
}

// Seats count from 1, so callers can use the result as a yes or no.
int Lobby::Team::seatOf(int64_t heroId) const {
  auto seat = std::ranges::find(seats, heroId, [](auto& entry) { return entry.second; });
  return seat == seats.end() ? 0 : seat->first;
}

// The pointer stays valid while other teams come and go, because `teams_` is a list. It dies with
// its own team.
Lobby::Team* Lobby::teamOf(int64_t heroId) {
  auto team = std::ranges::find_if(teams_, [&](Team& each) { return each.seatOf(heroId); });
  return team == teams_.end() ? nullptr : &*team;
}

std::vector<Player*> Lobby::onlineMembers(const Team& team) {
  auto members = world_.onlinePlayers();
  std::erase_if(members, [&](auto* player) { return !team.seatOf(player->id); });
  return members;
}

Lobby::Team& Lobby::createTeam(int64_t captainId) { return teams_.emplace_back(Team{{{CAPTAIN, captainId}}, {}}); }

void Lobby::disband(int64_t memberId) {
  teams_.remove_if([=](Team& each) { return each.seatOf(memberId); });
}

int Lobby::joinError(int64_t heroId) {
  auto* hero = world_.hero(heroId);
  auto* player = world_.player(heroId);
  // A bot need not be in the world to be invited, but a human player must be.
  if (!hero || hero->id != heroId || (!hero->isBot() && !player)) return codes_.away;
  bool isInCopy = player ? world_.feature<Copies>().runOf(*player) != nullptr : !world_.bots.isFree(heroId);
  if (isInCopy) return codes_.inCopy;
  auto* team = teamOf(heroId);
  bool isInTeam = team && team->seats.size() > 1;  // a captain who is still alone may join another team
  return isInTeam ? codes_.inTeam : entryError(*hero);
}

void Lobby::invite(Player& captain, const SeatOffer& offer) {
  auto [heroId, seat] = offer;
  auto* team = teamOf(captain.id);
  bool isValidSeat = seat > CAPTAIN && seat <= SEATS;
  if (!isValidSeat || (team && team->captain() != captain.id)) return world_.refuse(captain, "只有队长可以邀请");
  // Created only after the checks, so a refused request leaves no team behind.
  if (!team) team = &createTeam(captain.id);
  int code = codes_.seatTaken;
  if (!team->seats.contains(seat)) code = team->seatOf(heroId) ? codes_.inTeam : joinError(heroId);
  // The question would cover the joystick, and the marks of the boss's moves.
  if (code == SeatResult::SUCCESS && heroId < FIRST_BOT_ID && isFightingBoss(*world_.player(heroId))) code = codes_.inCopy;
  captain.send(codes_.offered, {code, seat});
  if (code != SeatResult::SUCCESS) return world_.refuseSilently(captain);
  // A newer invitation for the same seat replaces the older one, whose answer is then treated as
  // expired.
  team->invited[seat] = heroId;
  constexpr int64_t BOT_ANSWER_DELAY_MS = 1500;
  SeatAnswer acceptance{captain.id, SeatAnswer::accept, seat};
  if (heroId >= FIRST_BOT_ID) world_.runAfter(BOT_ANSWER_DELAY_MS, [this, id = heroId, acceptance] { answer(id, acceptance); });
  else world_.player(heroId)->send(codes_.invitation, {captain.id, seat, captain.hero.name});
}

void Lobby::answer(int64_t heroId, const SeatAnswer& reply) {
  auto* player = world_.player(heroId);
  auto* team = teamOf(reply.inviterId);
  bool accepts = reply.answer == SeatAnswer::accept;
  if (team && team->seatOf(heroId)) return;  // hero and captain have invited each other, or the hero is back in the seat already
  // The seat must still be empty, and the latest invitation for it must be for this hero.
  bool isInvited = team && !team->seats.contains(reply.seat) && team->invited[reply.seat] == heroId;
  if (!isInvited) {
    if (player && accepts) world_.showTip(*player, "邀请已经失效");
    return;
  }
  // Each invitation can be answered once, whatever the outcome.
  team->invited.erase(reply.seat);
  auto& captain = *world_.player(team->captain());
  if (!accepts) return captain.send(codes_.declined, {codes_.refusal, reply.seat});
  // Checked again, because the hero may have entered a dungeon or joined a team since the
  // invitation.
  int code = joinError(heroId);
  if (code != SeatResult::SUCCESS) {
    if (player) world_.showTip(*player, "邀请已经失效");
    return captain.send(codes_.offered, {code, reply.seat});
  }
  if (player) cancelSearch(*player);  // otherwise the player's own search could call the player away from the new team
  // joinError() lets only heroes without a team or alone in one pass, so nobody else loses a seat
  // here. `team` survives, because the hero has no seat in it.
  disband(heroId);
  takeSeat(*team, reply.seat, heroId);
}

void Lobby::takeSeat(Team& team, int seat, int64_t heroId) {
  // The seat is filled first, so that the newcomer is among the members who get the message.
  team.seats[seat] = heroId;
  for (auto* player : onlineMembers(team)) player->send(codes_.answer, {SeatResult::SUCCESS, seat});
}

void Lobby::kick(Player& captain, int seat) {
  auto* team = teamOf(captain.id);
  if (!team || team->captain() != captain.id || seat <= CAPTAIN || seat > SEATS) return world_.refuse(captain, "只有队长可以请人离队");
  vacateSeat(*team, seat, codes_.kick);
}

void Lobby::quit(Player& player) {
  // onSeatLost() runs with or without a team, so a derived class can rely on it for its cleanup.
  if (auto* team = teamOf(player.id)) vacateSeat(*team, team->seatOf(player.id), codes_.quit);
  else onSeatLost(player);
}

void Lobby::vacateSeat(Team& team, int seat, ServerMessage<TeamSeat> type) {
  cancelSearch(*world_.player(team.captain()));
  if (auto* player = world_.player(team.seats[seat])) onSeatLost(*player);
  // The seat is still filled here, so a kicked player is told as well. A player who quits is left
  // out.
  for (auto* player : onlineMembers(team))
    if (type == codes_.kick || team.seatOf(player->id) != seat) player->send(type, {seat});
  // Destroys `team`, so nothing may use the reference afterwards.
  if (seat == CAPTAIN) disband(team.captain());
  else team.seats.erase(seat);
}

void Lobby::quitWithReservation(Player& player) {
  // A copy, because quit() may destroy the team. Without a team it stays empty, and the steps
  // below do nothing for it.
  Team team = teamOf(player.id) ? *teamOf(player.id) : Team{};
  auto reservations = reservations_;
  quit(player);
  reservations_ = reservations;  // unlike quitting, a disconnection gives up no reserved seats
  reserveSeats(team, player.id);
  for (auto* mate : onlineMembers(team))
    if (mate != &player) world_.showTip(*mate, player.hero.name + "下线了，一分钟内回来会自动重新组队");
}

// Reserves the seat of a member who leaves for the dungeon or is disconnected. When the captain goes, reserves the seats of the whole
// team. Each hero keeps a seat with one captain only.
void Lobby::reserveSeats(const Team& team, int64_t leavingId) {
  for (auto [seat, id] : team.seats) {
    bool losesSeat = leavingId == team.captain() || leavingId == id;
    if (team.seats.size() < 2 || !losesSeat) continue;
    // Matches the hero's older reservations and, unless the hero is this team's captain, those the
    // hero holds as a captain. They must go before the new one is written, or it would be erased
    // as well.
    auto isObsolete = [&](auto& entry) { return entry.second.heroId == id || (seat != CAPTAIN && entry.first.first == id); };
    if (id < FIRST_BOT_ID) std::erase_if(reservations_, isObsolete);
    // If captain 7 leaves heroes 8 and 9 in seats 2 and 3, both seats are reserved under 7. If
    // only 8 leaves, just seat 2 is. The captain's own seat needs no entry, because createTeam()
    // fills it.
    if (seat != CAPTAIN) reservations_[{team.captain(), seat}] = {id, world_.nowMs};
  }
}

bool Lobby::isReady(int64_t heroId) {
  if (heroId >= FIRST_BOT_ID) return true;
  auto* player = world_.player(heroId);
  return player && searches_.isFree(*player) && !entryError(player->hero) && isBack(*player);
}

// Puts members back into their reserved seats without a new invitation, as soon as both they and the captain are back.
void Lobby::restoreSeats(Player& player) {
  auto isForPlayer = [&](auto& entry) { return entry.first.first == player.id || entry.second.heroId == player.id; };
  auto reservation = std::ranges::find_if(reservations_, isForPlayer);
  if (reservation == reservations_.end()) return;
  int64_t captainId = reservation->first.first;
  if (!isReady(captainId)) return;
  auto* existingTeam = teamOf(captainId);
  auto& team = existingTeam ? *existingTeam : createTeam(captainId);
  if (team.captain() != captainId) return;  // the captain has joined another team
  // An entry is removed only when its hero has been seated. Those of other captains, for filled
  // seats or for heroes who are not ready stay for a later call.
  std::erase_if(reservations_, [&](auto& entry) {
    auto [reservingCaptainId, seat] = entry.first;
    int64_t heroId = entry.second.heroId;
    if (reservingCaptainId != captainId || team.seats.contains(seat) || teamOf(heroId) || !isReady(heroId)) return false;
    auto* member = world_.player(heroId);
    if (member && searches_.isSearching(*member)) return false;
    takeSeat(team, seat, heroId);
    return true;
  });
}

void Lobby::dropReservations(int64_t heroId, int64_t madeUntilMs) {
  // Covers the hero both as captain and as member. With a limit of 5000, a reservation made at
  // 5000 goes and one made at 5001 stays; the default limit removes them all.
  std::erase_if(reservations_, [=](auto& entry) {
    auto& [captainAndSeat, reservation] = entry;
    bool isForHero = captainAndSeat.first == heroId || reservation.heroId == heroId;
    return isForHero && reservation.madeAtMs <= madeUntilMs;
  });
}

}  // namespace sandbox
