// Forming a team of three for the guard dungeon: in a room, or by matchmaking.
#include <ranges>

#include "data/static/copies/copy_template.h"
#include "protocol/guard.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/entry_votes.h"
#include "sandbox/copies/lobby.h"
#include "sandbox/map/sight.h"
#include "sandbox/team/teams.h"

namespace sandbox {
namespace {

class GuardRooms : public Feature, Lobby {
 public:
  explicit GuardRooms(World& theWorld)
      : Feature(theWorld),
        Lobby(theWorld, searches_,
              {.invite = MessageType::SH_INVITE,
               .answer = MessageType::SH_INVITE_REPLY,
               .kick = MessageType::SH_KICK_TEAM,
               .quit = MessageType::SH_QUIT_TEAM,
               .offered = MessageType::SH_INVITE,
               .declined = MessageType::SH_INVITE_REPLY,
               .invitation = MessageType::SH_INVITE_REQUEST,
               .refusal = GuardRoomResult::refused,
               .away = GuardRoomResult::away,
               .inTeam = GuardRoomResult::inTeam,
               .inCopy = GuardRoomResult::inCopy,
               .seatTaken = GuardRoomResult::seatTaken}) {
    on(MessageType::SH_CREATE_TEAM, &GuardRooms::create);
    on(MessageType::SH_TEAM_INFO, &GuardRooms::sendRoom);
    on(MessageType::SH_ENTER_COPY, &GuardRooms::start);
    on(MessageType::COPY_TEAM_MATCH, &GuardRooms::match);
    on(MessageType::COPY_TEAM_QUIT, [this](Player& player) {
      searches_.stop(player);
      // match() may have started a vote. The player can cancel the search before the vote appears on the screen, so the vote is ended here.
      votes().cancel(player.id, CopyId::DEFENED);
    });
  }

 private:
  static constexpr int64_t LEADER_TIMEOUT_MS = 30'000, SEAT_RESERVATION_MS = 60'000;

  Copies& copies() { return world.feature<Copies>(); }
  EntryVotes& votes() { return world.feature<EntryVotes>(); }
  static const CopyTemplateInfo* copyRow() { return allTemplates::copyTemplateList->getTemplate(CopyId::DEFENED); }

  void create(Player& player) {
    quit(player);
    createTeam(player.id);
    player.send(MessageType::SH_CREATE_TEAM);
    int seat = CAPTAIN;
    for (int64_t id : availableMates(player.id)) {
      ++seat;
      invite(player, {id, seat});
    }
  }

  // Those of the player's team who can enter the dungeon. Bots alone are no team.
  std::vector<int64_t> availableMates(int64_t heroId) {
    auto* team = world.feature<Teams>().findHumanTeam(heroId);
    auto mates = team ? team->members : std::vector<int64_t>{};
    std::erase_if(mates, [&](int64_t id) { return id == heroId || joinError(id) != GuardRoomResult::done; });
    return mates;
  }

  void sendRoom(Player& player) {
    auto* room = teamOf(player.id);
    if (!room) return;
    GuardRoomInfo message;
    for (auto [seat, id] : room->seats) {
      auto figure = world.sight.figure(*world.hero(id));
      message.members.push_back({id, seat, figure.career, figure.combat, figure.nick, figure.look});
    }
    player.send(MessageType::SH_TEAM_INFO, message);
  }

  int entryError(const Hero& hero) override {
    auto* copy = copyRow();
    bool canEnter = hero.isBot() || (copy && hero.level >= copy->minLevel && copies().entriesLeft(hero, *copy) > 0);
    return canEnter ? GuardRoomResult::done : GuardRoomResult::noEntryLeft;
  }

  void onSeatLost(Player& player) override {
    if (teamOf(player.id)) dropReservations(player.id);
  }

  // Keeps the player's seat for a minute. The client closes the room when the connection is lost. After the player's return, restoreSeats()
  // confirms the seat like an accepted invitation, and the client opens the room again.
  void onLogout(Player& player) override {
    quitWithReservation(player);
    world.runAfter(SEAT_RESERVATION_MS, [this, id = player.id, nowMs = world.nowMs] { dropReservations(id, nowMs); });
  }
  void onMapEntered(Player& player) override {
    if (copies().runOf(player)) searches_.stop(player);  // otherwise it could go on if the player leaves at once
    restoreSeats(player);
  }

  void start(Player& captain) {
    auto* room = teamOf(captain.id);
    if (!room || room->captain() != captain.id) return world.refuse(captain, "只有队长才能开始");
    std::vector<int64_t> mates;
    for (auto [seat, id] : room->seats)
      if (seat != CAPTAIN) mates.push_back(id);
    auto* run = enterCopy(captain, mates);
    if (!run) return;
    disband(captain.id);
    dropReservations(captain.id);
    for (int64_t id : mates) {
      auto* member = world.player(id);
      if (member && copies().runOf(*member) != run) member->send(MessageType::SH_QUIT_TEAM, {CAPTAIN});
    }
  }

  Run* enterCopy(Player& leader, const std::vector<int64_t>& mates) {
    auto* run = copies().enter(leader, CopyId::DEFENED);
    if (run) copies().bringMates(*run, leader, mates);
    return run;
  }

  // A team leader asks the members who can enter the dungeon to come along, and is matched with strangers only if there are no such
  // members. When another member searches, the leader first gets LEADER_TIMEOUT_MS to start the match; only then strangers are accepted.
  // Whoever searches has agreed, before or during the vote.
  void match(Player& player, const CopyRequest&) {
    search(player);
    acceptsStrangersAtMs_[player] = 0;
    player.send(MessageType::COPY_TEAM_MATCH, {CopyTeamMatch::waiting});
    auto mates = availableMates(player.id);
    if (mates.empty()) return;
    int64_t leader = world.feature<Teams>().findTeam(player.id)->members.front();
    if (leader == player.id) {
      acceptsStrangersAtMs_[player] = NEVER;
      auto agreed = mates;
      std::erase_if(agreed, [this](int64_t id) { return id < FIRST_BOT_ID && !searches_.isSearching(*world.player(id)); });
      votes().start(player, *copyRow(), mates, agreed);
    } else if (contains(mates, leader)) {
      acceptsStrangersAtMs_[player] = world.nowMs + LEADER_TIMEOUT_MS;
      if (votes().isInVote(player.id)) return votes().agree(player.id, CopyId::DEFENED);
      world.showTip(player, "正在等队长点“快速匹配”一同进入，最多等30秒");
    }
  }

  void search(Player& player) {
    searches_.start(player, CopyId::DEFENED, [this](auto& players) { startMatch(players); }, Searches::TEAM_DURATION_MS);
  }

  void startMatch(const std::vector<Player*>& players) {
    auto& leader = *players.front();
    bool isRefused = acceptsStrangersAtMs_[leader] == NEVER && !votes().isInVote(leader.id);
    if (isRefused) return leader.send(MessageType::COPY_TEAM_MATCH, {CopyTeamMatch::failed});
    if (world.nowMs < acceptsStrangersAtMs_[leader]) return search(leader);
    std::vector<int64_t> mates;
    for (auto* player : players | std::views::drop(1))
      if (!joinError(player->id) && world.nowMs >= acceptsStrangersAtMs_[*player]) mates.push_back(player->id);
    std::vector<int64_t> bots;
    if (auto* team = world.feature<Teams>().findTeam(leader.id)) bots = team->members;  // bots in the player's team come before strangers
    for (auto* hero : world.bots.nearLevel(leader.level, world.bots.roster().size())) bots.push_back(hero->id);
    for (int64_t id : bots)
      if (id >= FIRST_BOT_ID && world.bots.isFree(id) && !contains(mates, id)) mates.push_back(id);
    mates.resize(SEATS - 1);
    if (!enterCopy(leader, mates)) leader.send(MessageType::COPY_TEAM_MATCH, {CopyTeamMatch::failed});
  }

  PerVisit<int64_t> acceptsStrangersAtMs_;
  Searches searches_{world};
};

}  // namespace

void Features::addGuardRooms(World& world) { world.feature<GuardRooms>(); }

}  // namespace sandbox
