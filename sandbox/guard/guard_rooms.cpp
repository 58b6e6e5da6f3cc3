// Forming a team of three for the guard copy: in a room, or by matchmaking.
#include <ranges>

#include "data/static/copies/copy_template.h"
#include "protocol/guard_team.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/lobby.h"
#include "sandbox/folk/folk.h"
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
    on(MessageType::COPY_TEAM_QUIT, [this](Player& player) { searches_.end(player); });
  }

 private:
  static constexpr int64_t MATCH_TAKES = 5000, TIME_FOR_FRIENDS = 30'000, SEAT_IS_KEPT = 60'000;  // ms

  Copies& copies() { return world.topic<Copies>(); }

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
    auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::DEFENED);
    return hero.ofTheFolk() || (copy && copies().entriesLeft(hero, *copy) > 0) ? ShResult::done : ShResult::noEntryLeft;
  }

  void seatLost(Player& player) override {
    if (teamOf(player.id)) forget(player.id);
  }

  // The clients close the room with the line, and open it again as soon as they hear that somebody sits down.
  void loggedOut(Player& player) override {
    loseLine(player);
    searches_.end(player);
    world.after(SEAT_IS_KEPT, [this, id = player.id] { forget(id); });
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

  void match(Player& player, const CopyRequest&) {
    search(player);
    player.send(MessageType::COPY_TEAM_MATCH, CopyTeamMatch{CopyTeamMatch::waiting});
    auto* team = world.topic<Teams>().companyOf(player.id);
    if (!team) return;
    takesStrangersAt_[player.id] = world.now + TIME_FOR_FRIENDS;
    world.tip(player, team->members.front() == player.id ? "点“直接进入”，可与队友一同进入" : "队长点“直接进入”，可带队友一同进入");
  }

  void search(Player& player) {
    searches_.begin(player, CopyId::DEFENED, [this](auto& people) { gather(people); }, MATCH_TAKES);
  }

  // Strangers do not carry him off from the friends in his team while he may still go in with them.
  bool waitsForFriends(const Player& player, const std::vector<Player*>& people) {
    auto* team = world.topic<Teams>().companyOf(player.id);
    auto mayFollow = [&](int64_t id) {
      auto* mate = world.player(id);
      return mate && !copies().runOf(*mate) && obstacle(mate->hero) == ShResult::done && !std::ranges::count(people, id, &Player::id);
    };
    return team && world.now < takesStrangersAt_[player.id] && std::ranges::any_of(team->members, mayFollow);
  }

  void gather(const std::vector<Player*>& people) {
    auto& leader = *people.front();
    if (waitsForFriends(leader, people)) return search(leader);
    std::vector<int64_t> mates;
    for (auto* one : people | std::views::drop(1))
      if (!obstacleFor(one->id) && !waitsForFriends(*one, people)) mates.push_back(one->id);
    for (auto* hero : world.folk.near(leader.level, world.folk.roster().size()))
      if (world.folk.isFree(hero->id)) mates.push_back(hero->id);
    mates.resize(SEATS - 1);
    if (!setOut(leader, mates)) leader.send(MessageType::COPY_TEAM_MATCH, CopyTeamMatch{CopyTeamMatch::failed});
  }

  std::map<int64_t, int64_t> takesStrangersAt_;  // ms, by hero who has asked for a match
  Searches searches_{world};
};

}  // namespace

template class Listed<GuardRooms>;

}  // namespace sandbox
