/*
 * Keeps the teams of human players and bots, from the invitation to the break-up. An invitation
 * goes through invite() and respond() to unite(), the place where somebody joins an existing team,
 * while departures go through leave(), which also deletes teams that have become empty. The first
 * entry of a team's members is its leader, and absentLeaderId remembers who gets the lead back
 * after a lost connection. A logout starts a timer that takes the hero out of the team unless it
 * returns in time.
 */
#include "sandbox/team/teams.h"

#include "protocol/system.h"
#include "sandbox/copies/copies.h"
#include "sandbox/friends/friends.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int MAX_TEAM_SIZE = 3;  // no dungeon allows more
constexpr int MAX_REFUSALS = 3;   // refusals of one inviter in a row that switch off a player's invitations

static bool isHuman(int64_t heroId) { return heroId < FIRST_BOT_ID; }

Teams::Teams(World& theWorld) : Feature(theWorld) {
  on(MessageType::TEAM_CREATE, &Teams::create);
  on(MessageType::TEAM_DISBAND, &Teams::disband);
  on(MessageType::TEAM_QUIT, &Teams::quit);
  on(MessageType::TEAM_KICK, &Teams::kick);
  on(MessageType::TEAM_LEADER_CHANGE, &Teams::changeLeader);
  on(MessageType::TEAM_INVITE, &Teams::inviteByName);
  on(MessageType::TEAM_RESPONSE, &Teams::respond);
  on(MessageType::TEAM_NOFULL_INFO, &Teams::sendOpenTeams);
}

// A hero is in one team at most, because unite() calls leave() before it adds somebody. Do not use
// the pointer after leave(), which may erase the team.
Teams::Team* Teams::findTeam(int64_t heroId) {
  for (auto& [id, team] : teams_)
    if (contains(team.members, heroId)) return &team;
  return nullptr;
}

void Teams::fillFigure(const Hero& hero, FigureRecord& figure) {
  if (auto* team = findTeam(hero.id)) figure.teamId = team->id;
}

void Teams::onLogin(Player& player) {
  // Invitations outlive the logout of the invited player, so those that could still lead to a team
  // are shown again.
  for (auto& [pair, invitedAtMs] : invitations_)
    if (pair.second == player.id && canUnite(hostOf(pair.first, player.id), player.id)) sendInvitation(pair.first, player);
  auto* team = findTeam(player.id);
  if (!team) return;
  // The former leader gets the lead back first. Otherwise chooseLeader() would be content with the
  // deputy, if that one is online.
  if (team->absentLeaderId == player.id) makeLeader(*team, player.id);
  chooseLeader(*team);
  sendTeam(*team);
}

void Teams::onLogout(Player& player) {
  scheduleAbsenceCheck(player.id);
  auto* team = findTeam(player.id);
  if (!team) return;
  // Names the leaving player, so that it is not chosen even if world.player() still finds it.
  chooseLeader(*team, player.id);
  sendTeam(*team);
  for (int64_t id : team->members) {
    auto* mate = world.player(id);
    if (mate && mate != &player) world.showTip(*mate, player.hero.name + "下线了");
  }
}

void Teams::scheduleAbsenceCheck(int64_t heroId) {
  constexpr int ABSENCE_TIMEOUT_SECONDS = 60;  // enough to restart the game
  world.runAfter(ABSENCE_TIMEOUT_SECONDS * 1000, [=, this] {
    // A return does not cancel the timer, so an old one may fire during a later absence. If the
    // hero was last seen 10 seconds ago, this check does nothing, and the timer of the later
    // logout decides.
    if (world.player(heroId) || world.now() - world.hero(heroId)->seenAt < ABSENCE_TIMEOUT_SECONDS) return;
    // As long as a dungeon waits for the hero, the place in the team is kept and the check
    // repeated a minute later.
    if (world.feature<Copies>().isAwaiting(heroId)) scheduleAbsenceCheck(heroId);
    else removeFromTeam(heroId);
  });
}

void Teams::removeFromTeam(int64_t heroId) {
  // Invitations that the hero has sent lapse even if it has no team. Those that it has received
  // stay.
  std::erase_if(invitations_, [=](auto& each) { return each.first.first == heroId; });
  if (findTeam(heroId)) leaveAndNotify(heroId, "离线太久，已离开队伍");
}

// Removes the hero from the team, and tells those who stay.
void Teams::leaveAndNotify(int64_t heroId, const std::string& reason) {
  // The hero must be in a team. The list is copied because leave() changes it and may erase the
  // team.
  auto mates = findTeam(heroId)->members;
  leave(heroId);
  for (int64_t id : mates) {
    auto* mate = world.player(id);
    if (mate && id != heroId) world.showTip(*mate, world.hero(heroId)->name + reason);
  }
}

void Teams::onMapEntered(Player& player) {
  // erase() tells whether the hero was in the set, so the tip comes only once for a removal.
  if (removedWhileOffline_.erase(player.id)) world.showTip(player, "你离线期间，已离开队伍");
}

// Does not check whether the leader has a team already, and sends nothing. Both are left to the
// caller.
Teams::Team& Teams::createTeam(int64_t leader) {
  ++lastId_;
  auto& team = teams_[lastId_];
  team = {lastId_, {leader}};
  return team;
}

// Also tells those in leftIds, whose clients would otherwise still show the team. After a break-up
// the member list is empty and leaderId is 0.
void Teams::sendTeam(Team& team, const std::vector<int64_t>& leftIds) {
  TeamUpdate update{.teamId = team.id, .leaderId = team.members.empty() ? 0 : team.members.front(), .leftIds = leftIds};
  for (int64_t id : team.members) {
    auto& hero = *world.hero(id);
    auto* playing = world.player(id);
    int maxHP = world.powers(hero).maxHP;
    update.members.push_back({.userId = id,
                              .serverId = hero.server,
                              .maxHP = maxHP,
                              .currentHP = playing ? playing->hp : maxHP,
                              .nick = hero.name,
                              .sex = hero.isMale() ? 1 : 2,
                              .level = hero.level,
                              .career = hero.career,
                              .combat = world.sight.figure(hero).combat});
  }
  for (auto& ids : {team.members, leftIds})
    for (int64_t id : ids) {
      auto* player = world.player(id);
      if (!player) continue;
      // Each player gets a copy of its own, because lentCombat counts only in the player's own
      // row. With a combat of 5000 and 300 lent, the player reads 5300 and the others read 5000.
      auto message = update;
      for (auto& member : message.members)
        if (member.userId == id) member.combat += player->lentCombat;
      player->send(MessageType::TEAM_UPDATE, message);
    }
}

// Returns nullptr for a player whose only mates are bots, since such a team does not keep anybody
// from joining another.
Teams::Team* Teams::findHumanTeam(int64_t heroId) {
  auto* team = findTeam(heroId);
  return team && std::ranges::count_if(team->members, isHuman) > 1 ? team : nullptr;
}

// A bot can join only if it has no team and there is a free place. Human players can unite even if their teams are full of bots, because
// bots make room.
bool Teams::canUnite(int64_t firstId, int64_t secondId) {
  if (firstId == secondId) return false;
  // After this, a bot among the two is the second, so the next line covers both directions.
  if (!isHuman(firstId)) std::swap(firstId, secondId);
  if (!isHuman(secondId)) return !findTeam(secondId) && (!findTeam(firstId) || std::ssize(findTeam(firstId)->members) < MAX_TEAM_SIZE);
  auto* ours = findHumanTeam(firstId);
  auto* theirs = findHumanTeam(secondId);
  // Also rules out two players who are in the same team already.
  if (ours && theirs) return false;
  auto* team = ours ? ours : theirs;
  // Counts only humans: two of them with a bot still have room for a third, because unite() sends
  // the bot away.
  return !team || std::ranges::count_if(team->members, isHuman) < MAX_TEAM_SIZE;
}

// Whose team the invited player joins. A bot may have joined the team of the player's friend since it sent the invitation.
int64_t Teams::hostOf(int64_t inviter, int64_t invited) {
  auto* team = isHuman(inviter) || findHumanTeam(invited) ? nullptr : findTeam(inviter);
  return team && world.feature<Friends>().areFriends(team->members.front(), invited) ? team->members.front() : inviter;
}

// The invited player joins the inviter's team. It is the other way round if the inviter is a bot, if the invited player is already with
// other human players, or if the invited player has founded a new team and the inviter has none.
void Teams::unite(int64_t inviter, int64_t invited) {
  // Call this only after canUnite() has agreed, because the size is not checked again here.
  bool hasFounded = findTeam(invited) && !findTeam(inviter) && findTeam(invited)->members.size() == 1;
  // From here on, `inviter` is the one whose team is joined, and `invited` the one who joins.
  if (!isHuman(inviter) || findHumanTeam(invited) || hasFounded) std::swap(inviter, invited);
  // Must come before the reference to the team is taken, because leave() can erase teams. If no
  // other human is in the old team, it breaks up.
  leave(invited);
  auto& team = findTeam(inviter) ? *findTeam(inviter) : createTeam(inviter);
  auto bot = std::ranges::find_if_not(team.members, isHuman);
  if (std::ssize(team.members) == MAX_TEAM_SIZE && bot != team.members.end()) leave(*bot);
  team.members.push_back(invited);
  std::erase_if(invitations_, [&](auto& each) {  // several members may have invited each other
    return contains(team.members, each.first.first) && contains(team.members, each.first.second);
  });
  // The inviter may have gone offline since it sent the invitation. Then the new member takes the
  // lead.
  chooseLeader(team);
  sendTeam(team);
  for (int64_t id : team.members)
    if (auto* player = world.player(id))
      world.showTip(*player, id == invited ? "你加入了" + world.hero(inviter)->name + "的队伍" : world.hero(invited)->name + "加入了队伍");
}

// Does nothing for a hero without a team, which disband() relies on.
void Teams::leave(int64_t heroId) {
  auto* team = findTeam(heroId);
  if (!team) return;
  std::erase(team->members, heroId);
  if (team->absentLeaderId == heroId) team->absentLeaderId = 0;
  // Moves humans to the front without changing their order, so that a bot does not inherit the
  // lead.
  std::ranges::stable_partition(team->members, isHuman);
  std::vector<int64_t> leftIds{heroId};
  // Bots do not stay among themselves. If the only human leaves a team with two bots, leftIds
  // holds all three and the team ends.
  if (std::ranges::none_of(team->members, isHuman)) {
    leftIds.insert(leftIds.end(), team->members.begin(), team->members.end());
    team->members.clear();
  } else chooseLeader(*team);
  sendTeam(*team, leftIds);
  for (int64_t id : leftIds) {
    if (auto* player = world.player(id)) world.sendToViewers(*player, MessageType::TEAM_QUIT, {id});
    else if (isHuman(id)) removedWhileOffline_.insert(id);
  }
  // Comes last, because `team` points into teams_ and sendTeam() still needs it.
  std::erase_if(teams_, [](auto& each) { return each.second.members.empty(); });
}

// Returns whether the invitation went out or, for a bot, whether it has joined, since bots accept
// at once. A human must be online.
bool Teams::invite(int64_t from, int64_t to) {
  auto* player = world.player(to);
  if (!canUnite(from, to) || (isHuman(to) && !player)) return false;
  if (!isHuman(to)) {
    unite(from, to);
    return true;
  }
  // A repeated invitation overwrites the time. If one is sent at 1000 and again at 4000, the first
  // timer finds 4000 instead of 1000 and stays silent, so the inviter is told only once.
  invitations_[{from, to}] = world.nowMs;
  // Tells the inviter if no answer has come, for example because the other player is in a dungeon.
  world.runAfter(ANSWER_TIMEOUT_MS, [=, this, askedAt = world.nowMs] {
    auto* inviter = world.player(from);
    bool isPending = valueAt(invitations_, std::pair{from, to}) == askedAt && canUnite(from, to);
    if (inviter && isPending) world.showTip(*inviter, world.hero(to)->name + "还没有回应组队邀请");
  });
  sendInvitation(from, *player);
  return true;
}

void Teams::sendInvitation(int64_t from, Player& to) {
  auto& inviter = *world.hero(from);
  // The same message type carries the question to the client and the answer back to respond().
  to.send(MessageType::TEAM_RESPONSE, {inviter.server, inviter.name, from, world.sight.figure(inviter).combat});
}

void Teams::inviteByName(Player& player, const TeamInviteRequest& request) {
  auto* invited = world.heroNamed(request.nick);
  if (request.quick && invited) return inviteNear(player, *invited);
  if (!invited || !invite(player.id, invited->id)) world.refuse(player, "暂时无法邀请对方：对方不在线、已有队伍，或你的队伍已满");
}

// Invites one of the heroes who stand around the player. A bot is invited only if no human player nearby can join.
void Teams::inviteNear(Player& player, const Hero& target) {
  auto isJoinableHuman = [&](auto& each) {
    return isHuman(each.first) && canUnite(player.id, each.first) && isInView(each.second->place, player.place);
  };
  bool prefersHuman = !isHuman(target.id) && player.zone && std::ranges::any_of(player.zone->players, isJoinableHuman);
  if (!prefersHuman && invite(player.id, target.id)) return;
  auto* team = findTeam(player.id);
  // No message if the target is a bot or already in the player's team.
  if (!isHuman(target.id) || (team && team == findTeam(target.id))) return world.refuseSilently(player);
  world.refuse(player, findHumanTeam(target.id) ? target.name + "已有队伍" : "你的队伍已满");
}

void Teams::respond(Player& player, const TeamResponseRequest& request) {
  // Closes the invitation whatever the answer is, so a second answer finds it gone and does not
  // count as another refusal.
  bool isOpen = invitations_.erase({request.userId, player.id});
  // Does nothing if the two players had invited each other, and are already in the same team.
  auto* team = findTeam(player.id);
  if (team && team == findTeam(request.userId)) return world.refuseSilently(player);
  if (!request.accept) {
    auto* inviter = world.player(request.userId);
    if (inviter && isOpen) world.showTip(*inviter, player.hero.name + "拒绝了组队邀请");
    if (isOpen) countRefusal(player, request.userId);
    return world.refuseSilently(player);
  }
  refusals_[player] = {};
  int64_t host = hostOf(request.userId, player.id);
  // Checks again, because either side may have joined others since the invitation was sent.
  if (!isOpen || !canUnite(host, player.id)) return world.refuse(player, "这条邀请已经失效");
  unite(host, player.id);
}

// Switches invitations off for a player who keeps refusing the same inviter.
void Teams::countRefusal(Player& player, int64_t inviter) {
  auto& [refusedInviterId, refusalCount] = refusals_[player];
  // Only refusals in a row count: after two for one inviter and one for another, the count is 1.
  if (refusedInviterId != inviter) refusalCount = 0;
  refusedInviterId = inviter;
  if (++refusalCount < MAX_REFUSALS) return;
  refusals_[player] = {};
  player.send(MessageType::TEAM_CHANGE_SETTING, {false});
  world.showTip(player, "已为你关闭组队邀请，可在设置中重新开启");
}

void Teams::makeLeader(Team& team, int64_t heroId) {
  // The hero must be a member, or find() would return end(), which must not be dereferenced.
  std::swap(*std::ranges::find(team.members, heroId), team.members.front());
  // Forgets the absent leader, so that a lead handed over on purpose is not taken back at the next
  // login.
  team.absentLeaderId = 0;
}

void Teams::chooseLeader(Team& team, int64_t leavingId) {
  auto canLead = [&](int64_t id) { return isHuman(id) && id != leavingId && world.player(id); };
  auto next = std::ranges::find_if(team.members, canLead);
  // Changes nothing if the leader can stay or if nobody else can lead. The team must not be empty.
  if (canLead(team.members.front()) || next == team.members.end()) return;
  // Keeps the first absent leader through several changes. If A logs out, B leads; if B logs out
  // too, C leads, but the lead is still kept for A.
  int64_t previousLeader = team.absentLeaderId ? team.absentLeaderId : team.members.front();
  makeLeader(team, *next);
  // Must follow makeLeader(), which clears the field.
  team.absentLeaderId = previousLeader;
}

void Teams::create(Player& player) {
  if (findTeam(player.id)) return world.refuse(player, "你已经在队伍中了");
  sendTeam(createTeam(player.id));
}

void Teams::quit(Player& player) {
  if (!findTeam(player.id)) return world.refuse(player, "你还没有队伍");
  leaveAndNotify(player.id, "离开了队伍");
}

// Returns nullptr after it has told the player why, so callers just return.
Teams::Team* Teams::requireLedTeam(Player& player, int64_t member) {
  auto* team = findTeam(player.id);
  if (!team || team->members.front() != player.id) world.refuse(player, "只有队长才能这样做");
  else if (findTeam(member) != team) world.refuse(player, "对方不在你的队伍中");
  else return team;
  return nullptr;
}

void Teams::disband(Player& player) {
  auto* team = requireLedTeam(player, player.id);
  if (!team) return;
  // Works on a copy, because leave() changes the list. In reverse order the leader goes last, and
  // nobody else gets the lead in between.
  for (int64_t id : std::vector(team->members.rbegin(), team->members.rend())) leave(id);
}

void Teams::kick(Player& player, const TeamMemberRequest& request) {
  if (!requireLedTeam(player, request.userId)) return;
  leaveAndNotify(request.userId, "被请离了队伍");
  // The kicked player needs a tip of its own, because leaveAndNotify() tells only the others.
  if (auto* kicked = world.player(request.userId)) world.showTip(*kicked, "你被请离了队伍");
}

void Teams::changeLeader(Player& player, const TeamMemberRequest& request) {
  auto* team = requireLedTeam(player, request.userId);
  if (!team) return;
  if (!isHuman(request.userId)) return world.refuse(player, "对方说：还是你来当队长吧");
  // An absent leader would lose the lead again at the next chooseLeader() if another human is
  // online.
  if (!world.player(request.userId)) return world.refuse(player, "对方不在线");
  makeLeader(*team, request.userId);
  sendTeam(*team);
  world.showTip(player, "队长已转让");
}

void Teams::sendOpenTeams(Player& player) {
  TeamNofullInfo message;
  for (auto& [id, team] : teams_) {
    auto& leader = *world.hero(team.members.front());
    // Bots count as members here, so a player with two bots is not listed.
    if (std::ssize(team.members) < MAX_TEAM_SIZE && world.player(leader.id))
      message.teams.push_back({leader.server, leader.id, leader.name, static_cast<int>(team.members.size())});
  }
  player.send(MessageType::TEAM_NOFULL_INFO, message);
}

void Features::addTeams(World& world) { world.feature<Teams>(); }

}  // namespace sandbox
