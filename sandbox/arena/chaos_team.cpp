// The team for the chaos battle. Bots accept every invitation.

#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "sandbox/arena/chaos.h"
#include "sandbox/map/sight.h"

namespace sandbox {

// Seats count from 1, and element 0 is unused, so 0 can mean "not in this team". With seats {0, 7,
// 0, 9}, hero 9 has seat 3 and hero 5 gets 0.
int Chaos::Team::seatOf(int64_t heroId) const {
  auto found = std::find(seats.begin() + 1, seats.end(), heroId);
  return found == seats.end() ? 0 : static_cast<int>(found - seats.begin());
}

// The unused element 0 holds 0 and is subtracted along with the empty seats: {0, 7, 0, 9} gives 4
// - 2 = 2.
size_t Chaos::Team::size() const { return seats.size() - static_cast<size_t>(std::ranges::count(seats, 0)); }

Chaos::Team* Chaos::teamOf(int64_t heroId) {
  auto found = std::ranges::find_if(teams_, [&](Team& team) { return team.seatOf(heroId); });
  return found == teams_.end() ? nullptr : &*found;
}

// Starts from the people in the world, so bots on the seats are left out and get no messages.
std::vector<Player*> Chaos::peopleOf(const Team& team) {
  auto people = world.people();
  std::erase_if(people, [&](auto* player) { return !team.seatOf(player->id); });
  return people;
}

// In the lobby, with a try left.
bool Chaos::isReady(int64_t heroId) {
  if (heroId >= FIRST_OF_THE_FOLK) return true;
  auto* player = world.player(heroId);
  return player && player->lentCombat && searches.isFree(*player) && recordOf(player->hero).fights < TRIES;
}

void Chaos::openLobby(Player& player) {
  // Comes before reunite(), because isReady() takes the lent power as the sign of an open lobby.
  lendPower(player);
  reunite(player);
  showLobby(player);
}

// Who goes, to the battle or with his line, keeps his seat beside this captain and none beside another. With the captain all go.
void Chaos::rest(const Team& team, int64_t goingId) {
  // A captain alone has nobody whose seat could be kept.
  if (team.size() < 2) return;
  int64_t captainId = team.seats[1];
  for (size_t seat = 1; seat <= SEATS; ++seat) {
    int64_t id = team.seats[seat];
    // If the captain goes, each taken seat is kept; if a member goes, only that member's.
    if (id == 0 || (goingId != captainId && goingId != id)) continue;
    // Deletes the person's older reservations beside any captain. A member also loses those he
    // held as captain, whereas a captain keeps his own. Bots are exempt and can be kept beside
    // several captains.
    if (id < FIRST_OF_THE_FOLK)
      std::erase_if(resting_, [=](auto& each) { return each.second == id || (seat > 1 && each.first.first == id); });
    if (seat > 1) resting_[{captainId, seat}] = id;
  }
}

// They need not be asked again: they find each other as soon as the captain and they are back.
void Chaos::reunite(Player& player) {
  // Finds a reservation from either side, whether the player is the captain or the one whose seat
  // is kept.
  auto his = std::ranges::find_if(resting_, [&](auto& each) { return each.first.first == player.id || each.second == player.id; });
  if (his == resting_.end() || !isReady(his->first.first)) return;
  int64_t captainId = his->first.first;
  auto* team = teamOf(captainId);
  // The captain may have no team yet, for example when he has just come back, so one is opened
  // with him on seat 1.
  if (!team) (team = &teams_.emplace_back())->seats[1] = captainId;
  if (team->seats[1] != captainId) return;  // he has joined another captain
  for (size_t seat = 2; seat <= SEATS; ++seat) {
    auto found = resting_.find({captainId, seat});
    // The seat must still be kept and empty, and its owner must be ready and in no team. Otherwise
    // the reservation stays for a later attempt.
    if (found == resting_.end() || team->seats[seat] || teamOf(found->second) || !isReady(found->second)) continue;
    if (auto* one = world.player(found->second); one && searches.isSearching(*one)) continue;  // a battle of his own comes first
    team->seats[seat] = found->second;
    resting_.erase(found);
    // The player who opens the lobby is left out, because showLobby() follows and shows him the
    // seats anyway.
    for (auto* mate : peopleOf(*team))
      if (mate != &player) mate->send(MessageType::INVITE_REQUEST_3V3, InviteRequest3V3{InviteRequest3V3::joined, static_cast<int>(seat)});
  }
}

void Chaos::showLobby(Player& player) {
  auto his = recordOf(player.hero);
  SelfInfo3V3 message{1, TRIES - his.fights, his.score, his.division, his.awardDivision > 0};
  auto* team = teamOf(player.id);
  for (int seat = 1; team && seat <= SEATS; ++seat) {
    auto* hero = world.hero(team->seats[static_cast<size_t>(seat)]);
    if (hero && hero->id == player.id) message.myPos = seat;
    else if (hero)
      message.others.push_back({hero->id, seat, hero->name, hero->career, world.sight.look(*hero), recordOf(*hero).score,
                                recordOf(*hero).division, world.powers(*hero).combat() + LENT_COMBAT});
  }
  player.send(MessageType::SELF_INFO_3V3, message);
}

// The code "sent" means that nothing stands in the way. The first check also protects the later
// ones, which use the hero and, for people, the player. With several obstacles the captain hears
// the first in this order.
InviteError3V3::Code Chaos::obstacle(int64_t heroId) {
  auto* hero = world.hero(heroId);
  auto* player = world.player(heroId);
  if (!hero || hero->id != heroId || (!hero->ofTheFolk() && !player)) return InviteError3V3::away;
  if (hero->level < NewModuleLevelConfig::chaosLevel) return InviteError3V3::tooLow;
  if (hero->ofTheFolk() ? !world.folk.isFree(heroId) : !searches.isFree(*player)) return InviteError3V3::inCopy;
  if (auto* team = teamOf(heroId); team && team->size() > 1) return InviteError3V3::inTeam;  // who has only asked others may come
  return recordOf(*hero).fights < TRIES ? InviteError3V3::sent : InviteError3V3::noTries;
}

void Chaos::invite(Player& captain, const InviteFriend3V3Request& request) {
  auto [heroId, seat] = request;
  auto* team = teamOf(captain.id);
  // Checks the seat before it is used as an index. Seat 1 belongs to the captain, and a player
  // without a team counts as captain of a new one.
  if (seat < 2 || seat > SEATS || (team && team->seatOf(captain.id) != 1)) return world.refuse(captain, "只有队长可以邀请");
  if (!team) (team = &teams_.emplace_back())->seats[1] = captain.id;
  auto code = team->seats[static_cast<size_t>(seat)] ? InviteError3V3::seatTaken
              : team->seatOf(heroId)                 ? InviteError3V3::inTeam
                                                     : obstacle(heroId);
  captain.send(MessageType::INVITE_ERROR_3V3, InviteError3V3{code, seat});
  if (code != InviteError3V3::sent) return world.refuse(captain);
  // Remembers one hero per seat. A newer invitation for the same seat replaces the older one,
  // whose answer then fails in answer().
  team->invited[static_cast<size_t>(seat)] = heroId;
  InviteAnswer3V3 yes{captain.id, InviteAnswer3V3::accept, seat};
  // The bot answers after 1.5 seconds through the same checks as a person, because the seat may
  // have been filled by then. The values are captured as copies, since the request is gone by that
  // time.
  if (heroId >= FIRST_OF_THE_FOLK) world.after(1500, [this, id = heroId, yes] { answer(id, yes); });
  else world.player(heroId)->send(MessageType::INVITE_FRIEND_3V3, InviteFriend3V3{captain.id, seat, captain.hero.name});
}

void Chaos::answer(int64_t heroId, const InviteAnswer3V3& request) {
  auto* team = request.inviterId ? teamOf(request.inviterId) : nullptr;
  auto seat = static_cast<size_t>(request.seat);
  bool accepts = request.answer == InviteAnswer3V3::accept;
  bool together = team && team->seatOf(heroId);  // both have invited, or he has come back to his seat meanwhile
  // The range is checked before seat serves as an index. A negative seat from the client becomes a
  // huge unsigned number and fails here too.
  if (!team || seat > SEATS || together || team->seats[seat] || team->invited[seat] != heroId) {
    if (auto* player = world.player(heroId); player && accepts && !together) world.tip(*player, "邀请已经失效");
    return;
  }
  // Cleared for either answer, so that an invitation can be answered once.
  team->invited[seat] = 0;
  auto& captain = *world.player(team->seats[1]);
  // Checks the obstacles again, because the hero may have joined a battle or a team since the
  // invitation.
  if (!accepts || obstacle(heroId) != InviteError3V3::sent)
    return captain.send(MessageType::INVITE_ERROR_3V3, InviteError3V3{InviteError3V3::declined, request.seat});
  if (auto* player = world.player(heroId)) cancel(*player);  // or he would be called away from his new team
  // Removes the team he opened himself by inviting others. It has no other member, as obstacle()
  // has just checked. If it stayed, he would sit in two teams, and teamOf() would return whichever
  // comes first.
  teams_.remove_if([&](Team& each) { return each.seatOf(heroId); });
  team->seats[seat] = heroId;
  for (auto* player : peopleOf(*team))
    player->send(MessageType::INVITE_REQUEST_3V3, InviteRequest3V3{InviteRequest3V3::joined, request.seat});
}

// Stops the search and sends the messages while the seat is still taken, because peopleOf() finds
// the recipients by their seats. A kicked member is told as well, but whoever quits is not.
// Without a captain the team ends, so the reference must not be used after the call for seat 1.
void Chaos::vacate(Team& team, int seat, int told) {
  cancel(*world.player(team.seats[1]));
  for (auto* player : peopleOf(team))
    if (told == MessageType::KICK_MEMBER_3V3 || team.seatOf(player->id) != seat) player->send(told, Seat3V3{seat});
  team.seats[static_cast<size_t>(seat)] = 0;
  if (seat == 1) teams_.remove_if([&](Team& each) { return &each == &team; });
}

void Chaos::quit(Player& player) {
  searches.end(player);
  takePowerBack(player);
  if (auto* team = teamOf(player.id)) vacate(*team, team->seatOf(player.id), MessageType::QUIT_TEAM_3V3);
}

void Chaos::loggedOut(Player& player) {
  // Must come before quit(), which empties the seat that rest() has to remember.
  if (auto* team = teamOf(player.id)) rest(*team, player.id);
  quit(player);
  oathAskedAt_.erase(player.id);
  arenaAsks_.erase(player.id);
}

void Chaos::kick(Player& captain, const Seat3V3& request) {
  auto* team = teamOf(captain.id);
  if (!team || team->seatOf(captain.id) != 1 || request.seat < 2 || request.seat > SEATS)
    return world.refuse(captain, "只有队长可以请人离队");
  // A bot has no player and no lent power, so for a bot just the seat is cleared.
  if (auto* member = world.player(team->seats[static_cast<size_t>(request.seat)])) takePowerBack(*member);  // his lobby closes
  vacate(*team, request.seat, MessageType::KICK_MEMBER_3V3);
}

void Chaos::match(Player& captain) {
  auto* team = teamOf(captain.id);
  auto refuse = [&](int code) { captain.send(MessageType::BEGIN_MATCH_3V3, Result3V3{code}), world.refuse(captain); };
  bool open = captain.hero.onTrial() || CHAOS_HOURS.hold(world);
  // Gives closed as the answer for wrong hours, a busy or too low captain and a member who is not
  // captain. The tries are checked afterwards, so noTries means that everything else was in order.
  if (!open || !searches.isFree(captain) || captain.level < NewModuleLevelConfig::chaosLevel || (team && team->seatOf(captain.id) != 1))
    return refuse(Result3V3::closed);
  if (recordOf(captain.hero).fights >= TRIES) return refuse(Result3V3::noTries);
  for (auto* player : team ? peopleOf(*team) : std::vector{&captain})
    player->send(MessageType::BEGIN_MATCH_3V3, Result3V3{Result3V3::done});
  searches.begin(captain, CopyId::CHAOS, [this](auto& captains) { start(captains); });
}

// Ends the search for the whole team, whoever calls it, since a team searches together. Without a
// team it concerns the player alone.
void Chaos::cancel(Player& player) {
  auto* team = teamOf(player.id);
  for (auto* one : team ? peopleOf(*team) : std::vector{&player}) {
    searches.end(*one);
    one->send(MessageType::QUIT_MATCH_3V3, Result3V3{Result3V3::done});
  }
}

}  // namespace sandbox
