#include "sandbox/team/teams.h"

#include "protocol/system.h"
#include "sandbox/copies/copies.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int FULL_TEAM = 3;                // the largest team that any dungeon allows
constexpr int ENOUGH_REFUSALS = 3;          // refusals of one inviter in a row that switch off a player's invitations
constexpr int64_t TIME_TO_ANSWER = 20'000;  // ms

static bool isPerson(int64_t heroId) { return heroId < FIRST_BOT; }

Teams::Teams(World& theWorld) : Topic(theWorld) {
  on(MessageType::TEAM_CREATE, &Teams::create);
  on(MessageType::TEAM_DISBAND, &Teams::disband);
  on(MessageType::TEAM_QUIT, &Teams::quit);
  on(MessageType::TEAM_KICK, &Teams::kick);
  on(MessageType::TEAM_LEADER_CHANGE, &Teams::changeLeader);
  on(MessageType::TEAM_INVITE, &Teams::inviteByName);
  on(MessageType::TEAM_RESPONSE, &Teams::respond);
  on(MessageType::TEAM_NOFULL_INFO, &Teams::listOpen);
}

Teams::Team* Teams::teamOf(int64_t heroId) {
  for (auto& [id, team] : teams_)
    if (std::ranges::count(team.members, heroId)) return &team;
  return nullptr;
}

void Teams::dress(const Hero& hero, FigureRecord& figure) {
  if (auto* team = teamOf(hero.id)) figure.teamId = team->id;
}

void Teams::loggedIn(Player& player) {
  auto* team = teamOf(player.id);
  if (!team) return;
  if (team->leaderAway == player.id) lead(*team, player.id);
  passLead(*team);
  tell(*team);
}

void Teams::loggedOut(Player& player) {
  await(player.id);
  auto* team = teamOf(player.id);
  if (!team) return;
  passLead(*team, player.id);
  tell(*team);
  for (int64_t id : team->members)
    if (auto* mate = world.player(id); mate && mate != &player) world.tip(*mate, player.hero.name + "下线了");
}

void Teams::await(int64_t heroId) {
  constexpr int KEPT_FOR = 60;  // seconds for which offline members stay in the team: enough to restart the game
  world.after(KEPT_FOR * 1000, [=, this] {
    if (world.player(heroId) || world.seconds() - world.hero(heroId)->seenAt < KEPT_FOR) return;
    world.topic<Copies>().awaits(heroId) ? await(heroId) : giveUp(heroId);
  });
}

void Teams::giveUp(int64_t heroId) {
  std::erase_if(invitations_, [=](auto& each) { return each.first.first == heroId || each.first.second == heroId; });
  if (teamOf(heroId)) part(heroId, "离线太久，已离开队伍");
}

// Removes the hero from the team, and tells those who stay.
void Teams::part(int64_t heroId, const std::string& how) {
  auto mates = teamOf(heroId)->members;
  leave(heroId);
  for (int64_t id : mates)
    if (auto* mate = world.player(id); mate && id != heroId) world.tip(*mate, world.hero(heroId)->name + how);
}

void Teams::enteredMap(Player& player) {
  if (lostTeam_.erase(player.id)) world.tip(player, "你离线期间，已离开队伍");
}

Teams::Team& Teams::found(int64_t leader) {
  ++lastId_;
  return teams_[lastId_] = {lastId_, {leader}};
}

void Teams::tell(Team& team, const std::vector<int64_t>& left) {
  TeamUpdate update{.teamId = team.id, .leaderId = team.members.empty() ? 0 : team.members.front(), .left = left};
  for (int64_t id : team.members) {
    auto& hero = *world.hero(id);
    auto* playing = world.player(id);
    int maxHP = world.powers(hero).maxHP;
    update.members.push_back({.userId = id,
                              .serverId = hero.server,
                              .maxHP = maxHP,
                              .currentHP = playing ? playing->hp : maxHP,
                              .nick = hero.name,
                              .sex = hero.sex() ? 1 : 2,
                              .level = hero.level,
                              .career = hero.career,
                              .combat = world.sight.figure(hero).combat});
  }
  for (auto& ids : {team.members, left})
    for (int64_t id : ids) {
      auto* player = world.player(id);
      if (!player) continue;
      auto message = update;
      for (auto& member : message.members)
        if (member.userId == id) member.combat += player->lentCombat;
      player->send(MessageType::TEAM_UPDATE, message);
    }
}

Teams::Team* Teams::companyOf(int64_t heroId) {
  auto* team = teamOf(heroId);
  return team && std::ranges::count_if(team->members, isPerson) > 1 ? team : nullptr;
}

// A bot can join only if it has no team and there is a free place. Human players can unite even if their teams are full of bots, because
// bots make room.
bool Teams::canUnite(int64_t one, int64_t other) {
  if (one == other) return false;
  if (!isPerson(one)) std::swap(one, other);
  if (!isPerson(other)) return !teamOf(other) && (!teamOf(one) || std::ssize(teamOf(one)->members) < FULL_TEAM);
  auto *ours = companyOf(one), *theirs = companyOf(other);
  auto* team = ours ? ours : theirs;
  return !(ours && theirs) && (!team || std::ranges::count_if(team->members, isPerson) < FULL_TEAM);
}

// The invited player joins the inviter's team. It is the other way round if the inviter is a bot, if the invited player is already with
// other human players, or if the invited player has founded a new team and the inviter has none.
void Teams::unite(int64_t inviter, int64_t invited) {
  bool hasFounded = teamOf(invited) && !teamOf(inviter) && teamOf(invited)->members.size() == 1;
  if (!isPerson(inviter) || companyOf(invited) || hasFounded) std::swap(inviter, invited);
  leave(invited);
  auto& team = teamOf(inviter) ? *teamOf(inviter) : found(inviter);
  auto bot = std::ranges::find_if_not(team.members, isPerson);
  if (std::ssize(team.members) == FULL_TEAM && bot != team.members.end()) leave(*bot);
  team.members.push_back(invited);
  std::erase_if(invitations_, [&](auto& each) {  // several members may have invited each other
    return std::ranges::count(team.members, each.first.first) && std::ranges::count(team.members, each.first.second);
  });
  passLead(team);
  tell(team);
  for (int64_t id : team.members)
    if (auto* player = world.player(id)) world.tip(*player, id == invited ? "组队成功" : world.hero(invited)->name + "加入了队伍");
}

void Teams::leave(int64_t heroId) {
  auto* team = teamOf(heroId);
  if (!team) return;
  std::erase(team->members, heroId);
  if (team->leaderAway == heroId) team->leaderAway = 0;
  std::ranges::stable_partition(team->members, isPerson);
  std::vector<int64_t> left{heroId};
  if (std::ranges::none_of(team->members, isPerson))
    for (int64_t id : std::exchange(team->members, {})) left.push_back(id);
  else passLead(*team);
  tell(*team, left);
  for (int64_t id : left) {
    if (auto* player = world.player(id)) world.tell(*player, MessageType::TEAM_QUIT, TeamQuit{id});
    else if (isPerson(id)) lostTeam_.insert(id);
  }
  std::erase_if(teams_, [](auto& each) { return each.second.members.empty(); });
}

bool Teams::invite(int64_t from, int64_t to) {
  auto* player = world.player(to);
  if (!canUnite(from, to) || (isPerson(to) && !player)) return false;
  if (!isPerson(to)) return unite(from, to), true;
  invitations_[{from, to}] = world.now;
  // Tells the inviter if no answer has come, for example because the other player is in a dungeon.
  world.after(TIME_TO_ANSWER, [=, this, askedAt = world.now] {
    auto open = invitations_.find({from, to});
    auto* inviter = world.player(from);
    bool waits = open != invitations_.end() && open->second == askedAt && canUnite(from, to);
    if (inviter && waits) world.tip(*inviter, world.hero(to)->name + "还没有回应组队邀请");
  });
  auto& inviter = *world.hero(from);
  player->send(MessageType::TEAM_RESPONSE, TeamResponse{inviter.server, inviter.name, from, world.sight.figure(inviter).combat});
  return true;
}

void Teams::inviteByName(Player& player, const TeamInviteRequest& request) {
  auto* other = world.heroNamed(request.nick);
  if (request.quick && other) return inviteNear(player, *other);
  if (!other || !invite(player.id, other->id)) world.refuse(player, "暂时无法邀请对方：对方不在线、已有队伍，或你的队伍已满");
}

// Invites one of the heroes who stand around the player. A bot is invited only if no human player nearby can join.
void Teams::inviteNear(Player& player, const Hero& other) {
  auto couldCome = [&](auto& each) {
    return isPerson(each.first) && canUnite(player.id, each.first) && inReach(each.second->place, player.place);
  };
  bool stays = !isPerson(other.id) && player.field && std::ranges::any_of(player.field->players, couldCome);
  if (!stays && invite(player.id, other.id)) return;
  auto* team = teamOf(player.id);
  if (!isPerson(other.id) || (team && team == teamOf(other.id))) return world.refuse(player);
  world.refuse(player, companyOf(other.id) ? other.name + "已有队伍" : "你的队伍已满");
}

void Teams::respond(Player& player, const TeamResponseRequest& request) {
  bool open = invitations_.erase({request.userId, player.id});
  // Does nothing if the two players had invited each other, and are already in the same team.
  if (auto* team = teamOf(player.id); team && team == teamOf(request.userId)) return world.refuse(player);
  if (!request.accept) {
    if (auto* inviter = world.player(request.userId); inviter && open) world.tip(*inviter, player.hero.name + "拒绝了组队邀请");
    if (open) countRefusal(player, request.userId);
    return world.refuse(player);
  }
  refusals_[player] = {};
  if (!open || !canUnite(request.userId, player.id)) return world.refuse(player, "这条邀请已经失效");
  unite(request.userId, player.id);
}

// Switches invitations off for a player who keeps refusing the same inviter.
void Teams::countRefusal(Player& player, int64_t inviter) {
  auto& [whom, times] = refusals_[player];
  if (std::exchange(whom, inviter) != inviter) times = 0;
  if (++times < ENOUGH_REFUSALS) return;
  refusals_[player] = {};
  player.send(MessageType::TEAM_CHANGE_SETTING, TeamChangeSetting{false});
  world.tip(player, "已为你关闭组队邀请，可在设置中重新开启");
}

void Teams::lead(Team& team, int64_t heroId) {
  std::swap(*std::ranges::find(team.members, heroId), team.members.front());
  team.leaderAway = 0;
}

void Teams::passLead(Team& team, int64_t goingId) {
  auto isHere = [&](int64_t id) { return isPerson(id) && id != goingId && world.player(id); };
  auto next = std::ranges::find_if(team.members, isHere);
  if (isHere(team.members.front()) || next == team.members.end()) return;
  int64_t awaited = team.leaderAway ? team.leaderAway : team.members.front();
  lead(team, *next);
  team.leaderAway = awaited;
}

void Teams::create(Player& player) {
  if (teamOf(player.id)) return world.refuse(player, "你已经在队伍中了");
  tell(found(player.id));
}

void Teams::quit(Player& player) {
  if (!teamOf(player.id)) return world.refuse(player, "你还没有队伍");
  part(player.id, "离开了队伍");
}

Teams::Team* Teams::ledBy(Player& player, int64_t member) {
  auto* team = teamOf(player.id);
  if (!team || team->members.front() != player.id) world.refuse(player, "只有队长才能这样做");
  else if (teamOf(member) != team) world.refuse(player, "对方不在你的队伍中");
  else return team;
  return nullptr;
}

void Teams::disband(Player& player) {
  auto* team = ledBy(player, player.id);
  if (!team) return;
  for (int64_t id : std::vector(team->members.rbegin(), team->members.rend())) leave(id);
}

void Teams::kick(Player& player, const TeamMemberRequest& request) {
  if (!ledBy(player, request.userId)) return;
  part(request.userId, "被请离了队伍");
  if (auto* other = world.player(request.userId)) world.tip(*other, "你被请离了队伍");
}

void Teams::changeLeader(Player& player, const TeamMemberRequest& request) {
  auto* team = ledBy(player, request.userId);
  if (!team) return;
  if (!isPerson(request.userId)) return world.refuse(player, "对方说：还是你来当队长吧");
  if (!world.player(request.userId)) return world.refuse(player, "对方不在线");
  lead(*team, request.userId);
  tell(*team);
  world.tip(player, "队长已转让");
}

void Teams::listOpen(Player& player) {
  TeamNofullInfo open;
  for (auto& [id, team] : teams_) {
    auto& leader = *world.hero(team.members.front());
    if (std::ssize(team.members) < FULL_TEAM && world.player(leader.id))
      open.teams.push_back({leader.server, leader.id, leader.name, static_cast<int>(team.members.size())});
  }
  player.send(MessageType::TEAM_NOFULL_INFO, open);
}

template class Listed<Teams>;

}  // namespace sandbox
