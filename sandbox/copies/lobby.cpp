#include "sandbox/copies/lobby.h"

#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

Lobby::Lobby(World& world, Searches& searches, const Words& words) : world_(world), searches_(searches), words_(words) {
  world.requests.on<SeatOffer>(words.invite, [this](Player& captain, auto& offer) { invite(captain, offer); });
  world.requests.on<SeatAnswer>(words.answer, [this](Player& player, auto& reply) { answer(player.id, reply); });
  world.requests.on<TeamSeat>(words.kick, [this](Player& captain, auto& request) { kick(captain, request.seat); });
  world.requests.on(words.quit, [this](Player& player) { quit(player); });
}

int Lobby::Team::seatOf(int64_t heroId) const {
  auto seat = std::ranges::find_if(seats, [&](auto& one) { return one.second == heroId; });
  return seat == seats.end() ? 0 : seat->first;
}

Lobby::Team* Lobby::teamOf(int64_t heroId) {
  auto team = std::ranges::find_if(teams_, [&](Team& each) { return each.seatOf(heroId); });
  return team == teams_.end() ? nullptr : &*team;
}

std::vector<Player*> Lobby::peopleOf(const Team& team) {
  auto people = world_.people();
  std::erase_if(people, [&](auto* player) { return !team.seatOf(player->id); });
  return people;
}

Lobby::Team& Lobby::found(int64_t captainId) { return teams_.emplace_back(Team{{{CAPTAIN, captainId}}, {}}); }

void Lobby::disband(int64_t memberId) {
  teams_.remove_if([=](Team& each) { return each.seatOf(memberId); });
}

int Lobby::obstacleFor(int64_t heroId) {
  auto* hero = world_.hero(heroId);
  auto* player = world_.player(heroId);
  if (!hero || hero->id != heroId || (!hero->isBot() && !player)) return words_.away;
  if (player ? world_.topic<Copies>().runOf(*player) != nullptr : !world_.bots.isFree(heroId)) return words_.inCopy;
  // A captain who is still alone may join another team.
  if (auto* team = teamOf(heroId); team && team->seats.size() > 1) return words_.inTeam;
  return obstacle(*hero);
}

void Lobby::invite(Player& captain, const SeatOffer& offer) {
  auto [heroId, seat] = offer;
  auto* team = teamOf(captain.id);
  if (seat <= CAPTAIN || seat > SEATS || (team && team->captain() != captain.id)) return world_.refuse(captain, "只有队长可以邀请");
  if (!team) team = &found(captain.id);
  int code = team->seats.contains(seat) ? words_.seatTaken : team->seatOf(heroId) ? words_.inTeam : obstacleFor(heroId);
  captain.send(words_.offered, SeatResult{code, seat});
  if (code != SeatResult::good) return world_.refuse(captain);
  team->invited[seat] = heroId;
  SeatAnswer yes{captain.id, SeatAnswer::accept, seat};
  if (heroId >= FIRST_BOT) world_.after(1500, [this, id = heroId, yes] { answer(id, yes); });
  else world_.player(heroId)->send(words_.invitation, SeatInvitation{captain.id, seat, captain.hero.name});
}

void Lobby::answer(int64_t heroId, const SeatAnswer& reply) {
  auto* player = world_.player(heroId);
  auto* team = teamOf(reply.inviterId);
  bool accepts = reply.answer == SeatAnswer::accept;
  if (team && team->seatOf(heroId)) return;  // hero and captain have invited each other, or the hero is back in the seat already
  if (!team || team->seats.contains(reply.seat) || team->invited[reply.seat] != heroId)
    return player && accepts ? world_.tip(*player, "邀请已经失效") : void();
  team->invited.erase(reply.seat);
  auto& captain = *world_.player(team->captain());
  if (!accepts) return captain.send(words_.declined, SeatResult{words_.refusal, reply.seat});
  if (int code = obstacleFor(heroId); code != SeatResult::good) {
    if (player) world_.tip(*player, "邀请已经失效");
    return captain.send(words_.offered, SeatResult{code, reply.seat});
  }
  if (player) cancel(*player);  // otherwise the player's own search could call the player away from the new team
  disband(heroId);
  sitDown(*team, reply.seat, heroId);
}

void Lobby::sitDown(Team& team, int seat, int64_t heroId) {
  team.seats[seat] = heroId;
  for (auto* player : peopleOf(team)) player->send(words_.answer, SeatResult{SeatResult::good, seat});
}

void Lobby::kick(Player& captain, int seat) {
  auto* team = teamOf(captain.id);
  if (!team || team->captain() != captain.id || seat <= CAPTAIN || seat > SEATS) return world_.refuse(captain, "只有队长可以请人离队");
  vacate(*team, seat, words_.kick);
}

void Lobby::quit(Player& player) {
  if (auto* team = teamOf(player.id)) vacate(*team, team->seatOf(player.id), words_.quit);
  else seatLost(player);
}

void Lobby::vacate(Team& team, int seat, int told) {
  cancel(*world_.player(team.captain()));
  if (auto* player = world_.player(team.seats[seat])) seatLost(*player);
  for (auto* player : peopleOf(team))
    if (told == words_.kick || team.seatOf(player->id) != seat) player->send(told, TeamSeat{seat});
  if (seat == CAPTAIN) disband(team.captain());
  else team.seats.erase(seat);
}

void Lobby::loseLine(Player& player) {
  Team team = teamOf(player.id) ? *teamOf(player.id) : Team{};
  auto resting = resting_;
  quit(player);
  resting_ = resting;  // unlike quitting, a disconnection gives up no reserved seats
  rest(team, player.id);
  for (auto* mate : peopleOf(team))
    if (mate != &player) world_.tip(*mate, player.hero.name + "下线了，一分钟内回来会自动重新组队");
}

// Reserves the seat of a member who leaves for the dungeon or is disconnected. When the captain goes, reserves the seats of the whole
// team. Each hero keeps a seat with one captain only.
void Lobby::rest(const Team& team, int64_t goingId) {
  for (auto [seat, id] : team.seats) {
    if (team.seats.size() < 2 || (goingId != team.captain() && goingId != id)) continue;
    if (id < FIRST_BOT)
      std::erase_if(resting_, [&](auto& each) { return each.second.heroId == id || (seat != CAPTAIN && each.first.first == id); });
    if (seat != CAPTAIN) resting_[{team.captain(), seat}] = {id, world_.now};
  }
}

bool Lobby::isReady(int64_t heroId) {
  auto* player = world_.player(heroId);
  return heroId >= FIRST_BOT || (player && searches_.isFree(*player) && !obstacle(player->hero) && isBack(*player));
}

// Puts members back into their reserved seats without a new invitation, as soon as both they and the captain are back.
void Lobby::reunite(Player& player) {
  auto his = std::ranges::find_if(resting_, [&](auto& each) { return each.first.first == player.id || each.second.heroId == player.id; });
  if (his == resting_.end() || !isReady(his->first.first)) return;
  int64_t captainId = his->first.first;
  auto& team = teamOf(captainId) ? *teamOf(captainId) : found(captainId);
  if (team.captain() != captainId) return;  // the captain has joined another team
  std::erase_if(resting_, [&](auto& each) {
    auto [place, id] = std::pair(each.first, each.second.heroId);
    auto* one = world_.player(id);
    bool searches = one && searches_.isSearching(*one);  // a player who is searching for a match is not put back
    if (place.first != captainId || team.seats.contains(place.second) || teamOf(id) || !isReady(id) || searches) return false;
    sitDown(team, place.second, id);
    return true;
  });
}

void Lobby::forget(int64_t heroId, int64_t goneUntil) {
  std::erase_if(resting_, [=](auto& each) {
    auto& [place, one] = each;
    return one.since <= goneUntil && (place.first == heroId || one.heroId == heroId);
  });
}

}  // namespace sandbox
