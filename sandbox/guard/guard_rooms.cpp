// Forming a team of three for the guard copy: in a room, or by matchmaking.
#include <ranges>

#include "data/static/copies/copy_template.h"
#include "protocol/guard_team.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/searches.h"
#include "sandbox/folk/folk.h"
#include "sandbox/map/sight.h"
#include "sandbox/team/teams.h"

namespace sandbox {
namespace {

class GuardRooms : public Topic {
 public:
  explicit GuardRooms(World& theWorld) : Topic(theWorld) {
    on(MessageType::SH_CREATE_TEAM, &GuardRooms::create);
    on(MessageType::SH_TEAM_INFO, &GuardRooms::show);
    on(MessageType::SH_INVITE, &GuardRooms::invite);
    on(MessageType::SH_KICK_TEAM, &GuardRooms::kick);
    on(MessageType::SH_QUIT_TEAM, &GuardRooms::leave);
    on(MessageType::SH_ENTER_COPY, &GuardRooms::start);
    on(MessageType::COPY_TEAM_MATCH, &GuardRooms::match);
    on(MessageType::COPY_TEAM_QUIT, [this](Player& player) { searches_.end(player); });
    on<ShInviteReplyRequest>(MessageType::SH_INVITE_REPLY, [this](Player& player, auto& reply) { answer(player.id, reply); });
  }

 private:
  static constexpr int CAPTAIN = 1, SEATS = 3;
  static constexpr int64_t FOLK_THINK = 1500, MATCH_TAKES = 5000, TIME_FOR_FRIENDS = 30'000;  // ms
  struct Room {
    std::map<int, int64_t> seats;
    std::set<int64_t> invited;
  };

  Copies& copies() { return world.topic<Copies>(); }

  static int seatOf(const Room& room, int64_t heroId) {
    auto seat = std::ranges::find_if(room.seats, [&](auto& one) { return one.second == heroId; });
    return seat == room.seats.end() ? 0 : seat->first;
  }

  Room* roomOf(int64_t heroId) {
    auto room = std::ranges::find_if(rooms_, [&](auto& one) { return seatOf(one.second, heroId) > 0; });
    return room == rooms_.end() ? nullptr : &room->second;
  }

  Room* ledBy(int64_t heroId) { return rooms_.contains(heroId) ? &rooms_[heroId] : nullptr; }

  template <class Record>
  void tell(int64_t heroId, int type, const Record& record) {
    if (auto* player = world.player(heroId)) player->send(type, record);
  }

  void create(Player& player) {
    leave(player);
    rooms_[player.id] = {{{CAPTAIN, player.id}}, {}};
    player.send(MessageType::SH_CREATE_TEAM, CopyChoiceRequest{});
  }

  void show(Player& player) {
    auto* room = roomOf(player.id);
    if (!room) return;
    ShTeamInfo message;
    for (auto [seat, id] : room->seats) {
      auto figure = world.sight.figure(*world.hero(id));
      message.members.push_back({id, seat, figure.career, figure.combat, figure.nick, figure.look});
    }
    player.send(MessageType::SH_TEAM_INFO, message);
  }

  int obstacle(int64_t heroId) {
    if (heroId >= FIRST_OF_THE_FOLK)
      return !world.folk.find(heroId) ? ShResult::away : world.folk.isFree(heroId) ? ShResult::done : ShResult::inCopy;
    auto* player = world.player(heroId);
    if (!player) return ShResult::away;
    if (auto* room = roomOf(heroId); room && room->seats.size() > 1) return ShResult::inTeam;  // who sits alone may come over
    if (copies().runOf(*player)) return ShResult::inCopy;
    auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::DEFENED);
    return copy && copies().entriesLeft(player->hero, *copy) > 0 ? ShResult::done : ShResult::noEntryLeft;
  }

  void invite(Player& captain, const ShInviteFriendRequest& request) {
    auto* room = ledBy(captain.id);
    if (request.seat <= CAPTAIN || request.seat > SEATS) return world.complain(captain, "invites into a seat that there is not");
    int result = !room                                ? ShResult::roomGone
                 : room->seats.contains(request.seat) ? ShResult::seatTaken
                 : seatOf(*room, request.userId)      ? ShResult::inTeam
                                                      : obstacle(request.userId);
    captain.send(MessageType::SH_INVITE, ShResult{result, request.seat});
    if (result != ShResult::done) return;
    room->invited.insert(request.userId);
    ShInviteReplyRequest yes{captain.id, ShInviteReplyRequest::accepts, request.seat};
    if (request.userId >= FIRST_OF_THE_FOLK) world.after(FOLK_THINK, [this, id = request.userId, yes] { answer(id, yes); });
    else tell(request.userId, MessageType::SH_INVITE_REQUEST, ShInvitation{captain.id, request.seat, captain.hero.name});
  }

  void answer(int64_t heroId, const ShInviteReplyRequest& reply) {
    auto say = [&](int64_t to, int result) { tell(to, MessageType::SH_INVITE_REPLY, ShResult{result, reply.seat}); };
    auto* room = ledBy(reply.inviterId);
    bool invited = room && room->invited.erase(heroId), accepts = reply.answer == ShInviteReplyRequest::accepts;
    auto* together = roomOf(reply.inviterId);  // both may have invited, and said yes at once
    if (!invited) return accepts && !(together && seatOf(*together, heroId)) ? say(heroId, ShResult::roomGone) : void();
    if (!accepts || obstacle(heroId) != ShResult::done) return say(reply.inviterId, ShResult::refused);
    if (reply.seat <= CAPTAIN || reply.seat > SEATS || room->seats.contains(reply.seat)) return say(heroId, ShResult::roomFull);
    if (auto* player = world.player(heroId)) leave(*player);
    room->seats[reply.seat] = heroId;
    for (auto [seat, id] : room->seats) say(id, ShResult::done);
  }

  void kick(Player& captain, const ShSeat& request) {
    auto* room = ledBy(captain.id);
    if (!room || request.seat == CAPTAIN) return world.refuse(captain, "只有队长才能请离队员");
    for (auto [seat, id] : room->seats) tell(id, MessageType::SH_KICK_TEAM, request);
    room->seats.erase(request.seat);
  }

  void leave(Player& player) {
    auto* room = roomOf(player.id);
    if (!room) return;
    int own = seatOf(*room, player.id);
    room->seats.erase(own);
    for (auto [seat, id] : room->seats) tell(id, MessageType::SH_QUIT_TEAM, ShSeat{own});
    rooms_.erase(player.id);
  }

  void start(Player& captain) {
    if (!ledBy(captain.id)) return world.refuse(captain, "只有队长才能开始");
    std::vector<int64_t> mates;
    for (auto [seat, id] : rooms_[captain.id].seats)
      if (seat != CAPTAIN) mates.push_back(id);
    auto* run = setOut(captain, mates);
    if (!run) return;
    rooms_.erase(captain.id);
    for (int64_t id : mates)
      if (auto* left = world.player(id); left && copies().runOf(*left) != run) left->send(MessageType::SH_QUIT_TEAM, ShSeat{CAPTAIN});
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
      return id < FIRST_OF_THE_FOLK && obstacle(id) == ShResult::done && !std::ranges::count(people, id, &Player::id);
    };
    return team && world.now < takesStrangersAt_[player.id] && std::ranges::any_of(team->members, mayFollow);
  }

  void gather(const std::vector<Player*>& people) {
    auto& leader = *people.front();
    if (waitsForFriends(leader, people)) return search(leader);
    std::vector<int64_t> mates;
    for (auto* one : people | std::views::drop(1))
      if (obstacle(one->id) == ShResult::done && !waitsForFriends(*one, people)) mates.push_back(one->id);
    for (auto* hero : world.folk.near(leader.level, world.folk.roster().size()))
      if (world.folk.isFree(hero->id)) mates.push_back(hero->id);
    mates.resize(SEATS - 1);
    if (!setOut(leader, mates)) leader.send(MessageType::COPY_TEAM_MATCH, CopyTeamMatch{CopyTeamMatch::failed});
  }

  void loggedOut(Player& player) override {
    leave(player);
    searches_.end(player);
  }

  std::map<int64_t, Room> rooms_;                // by captain
  std::map<int64_t, int64_t> takesStrangersAt_;  // ms, by hero who has asked for a match
  Searches searches_{world};
};

}  // namespace

template class Listed<GuardRooms>;

}  // namespace sandbox
