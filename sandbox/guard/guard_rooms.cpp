// Forming a team of three for the guard dungeon: in a room, or by matchmaking.
#include <ranges>

#include "data/static/copies/copy_template.h"
#include "protocol/guard_team.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/lobby.h"
#include "sandbox/copies/votes.h"
#include "sandbox/map/sight.h"
#include "sandbox/team/teams.h"

namespace sandbox {
namespace {

class GuardRooms : public Topic, Lobby {
 public:
  explicit GuardRooms(World& theWorld)
      : Topic(theWorld),
        Lobby(theWorld, searches_,
              {.invite = MessageType::SH_INVITE,
               .answer = MessageType::SH_INVITE_REPLY,
               .kick = MessageType::SH_KICK_TEAM,
               .quit = MessageType::SH_QUIT_TEAM,
               .offered = MessageType::SH_INVITE,
               .invitation = MessageType::SH_INVITE_REQUEST,
               .declined = MessageType::SH_INVITE_REPLY,
               .refusal = ShResult::refused,
               .away = ShResult::away,
               .inTeam = ShResult::inTeam,
               .inCopy = ShResult::inCopy,
               .seatTaken = ShResult::seatTaken}) {
    on(MessageType::SH_CREATE_TEAM, &GuardRooms::create);
    on(MessageType::SH_TEAM_INFO, &GuardRooms::show);
    on(MessageType::SH_ENTER_COPY, &GuardRooms::start);
    on(MessageType::COPY_TEAM_MATCH, &GuardRooms::match);
    on(MessageType::COPY_TEAM_QUIT, [this](Player& player) {
      searches_.end(player);
      // match() may have started a vote. The player can cancel the search before the vote appears on the screen, so the vote is ended here.
      votes().cancel(player.id, CopyId::DEFENED);
    });
  }

 private:
  static constexpr int64_t MATCH_TAKES = 5000, TIME_FOR_LEADER = 30'000, SEAT_IS_KEPT = 60'000, NEVER = INT64_MAX;  // ms

  Copies& copies() { return world.topic<Copies>(); }
  Votes& votes() { return world.topic<Votes>(); }
  static const CopyTemplateInfo* copy() { return allTemplates::copyTemplateList->getTemplate(CopyId::DEFENED); }

  void create(Player& player) {
    quit(player);
    found(player.id);
    player.send(MessageType::SH_CREATE_TEAM, CopyChoiceRequest{});
  }

  void show(Player& player) {
    auto* room = teamOf(player.id);
    if (!room) return;
    ShTeamInfo message;
    for (auto [seat, id] : room->seats) {
      auto figure = world.sight.figure(*world.hero(id));
      message.members.push_back({id, seat, figure.career, figure.combat, figure.nick, figure.look});
    }
    player.send(MessageType::SH_TEAM_INFO, message);
  }

  int obstacle(const Hero& hero) override {
    return hero.isBot() || (copy() && copies().entriesLeft(hero, *copy()) > 0) ? ShResult::done : ShResult::noEntryLeft;
  }

  void seatLost(Player& player) override {
    if (teamOf(player.id)) forget(player.id);
  }

  // Keeps the player's seat for a minute. The client closes the room when the connection is lost. After the player's return, reunite()
  // confirms the seat like an accepted invitation, and the client opens the room again.
  void loggedOut(Player& player) override {
    loseLine(player);
    world.after(SEAT_IS_KEPT, [this, id = player.id, now = world.now] { forget(id, now); });
  }
  void enteredMap(Player& player) override { reunite(player); }

  void start(Player& captain) {
    auto* room = teamOf(captain.id);
    if (!room || room->captain() != captain.id) return world.refuse(captain, "只有队长才能开始");
    std::vector<int64_t> mates;
    for (auto [seat, id] : room->seats)
      if (seat != CAPTAIN) mates.push_back(id);
    auto* run = setOut(captain, mates);
    if (!run) return;
    disband(captain.id);
    forget(captain.id);
    for (int64_t id : mates)
      if (auto* left = world.player(id); left && copies().runOf(*left) != run) left->send(MessageType::SH_QUIT_TEAM, TeamSeat{CAPTAIN});
  }

  Run* setOut(Player& leader, const std::vector<int64_t>& mates) {
    auto* run = copies().enter(leader, CopyId::DEFENED);
    if (run) copies().bringAlong(*run, leader, mates);
    return run;
  }

  // A team leader asks the members who can enter the dungeon to come along, and is matched with strangers only if there are no such
  // members. When another member searches, the leader first gets TIME_FOR_LEADER to start the match; only then strangers are accepted.
  void match(Player& player, const CopyRequest&) {
    search(player);
    takesStrangersAt_[player] = 0;
    player.send(MessageType::COPY_TEAM_MATCH, CopyTeamMatch{CopyTeamMatch::waiting});
    auto* team = world.topic<Teams>().companyOf(player.id);
    if (!team) return;
    auto mates = team->members;
    std::erase_if(mates, [&](int64_t id) { return id == player.id || obstacleFor(id) != ShResult::done; });
    int64_t leader = team->members.front();
    if (leader == player.id && !mates.empty()) {
      takesStrangersAt_[player] = NEVER;
      votes().ask(player, *copy(), mates);
    } else if (std::ranges::count(mates, leader)) {
      takesStrangersAt_[player] = world.now + TIME_FOR_LEADER;
      world.tip(player, "正在等队长点“快速匹配”一同进入，最多等30秒");
    }
  }

  void search(Player& player) {
    searches_.begin(player, CopyId::DEFENED, [this](auto& people) { gather(people); }, MATCH_TAKES);
  }

  void gather(const std::vector<Player*>& people) {
    auto& leader = *people.front();
    bool isRefused = takesStrangersAt_[leader] == NEVER && !votes().concern(leader.id);
    if (isRefused) return leader.send(MessageType::COPY_TEAM_MATCH, CopyTeamMatch{CopyTeamMatch::failed});
    if (world.now < takesStrangersAt_[leader]) return search(leader);
    std::vector<int64_t> mates;
    for (auto* one : people | std::views::drop(1))
      if (!obstacleFor(one->id) && world.now >= takesStrangersAt_[*one]) mates.push_back(one->id);
    for (auto* hero : world.bots.near(leader.level, world.bots.roster().size()))
      if (world.bots.isFree(hero->id)) mates.push_back(hero->id);
    mates.resize(SEATS - 1);
    if (!setOut(leader, mates)) leader.send(MessageType::COPY_TEAM_MATCH, CopyTeamMatch{CopyTeamMatch::failed});
  }

  PerVisit<int64_t> takesStrangersAt_;  // time in ms from which the player is matched with strangers
  Searches searches_{world};
};

}  // namespace

template class Listed<GuardRooms>;

}  // namespace sandbox
