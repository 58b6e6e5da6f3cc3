/*
 * Keeps the local player's team in step with the server's messages. A team update is merged into
 * the known state: values of the local player go to selfInfo(), other members are found by id and
 * changed in place or appended, and those listed as left are removed. The event team_update comes
 * last, after the finer events for joining, leaving and a new leader.
 */
#include "data/model/people/team_data.h"

#include <algorithm>

#include "core/events/icons.h"
#include "core/events/team.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/find.h"

Model<TeamData> models::teamData;

using namespace GlobalEventType;

constexpr int MAX_TEAM_SIZE = 4;

void TeamResponseInfo::addInfo(Ref<FigurePlayerInfo> player) {
  if (hasId(player->userId)) return;
  responseList_.push_back(std::move(player));
  update();
}

void TeamResponseInfo::removeInfo(int64_t userId) {
  // Removing a player who is not in the list dispatches nothing.
  if (std::erase_if(responseList_, [&](auto& player) { return player->userId == userId; }) > 0) update();
}

int TeamResponseInfo::getIndexById(int64_t userId) const {
  auto found = std::ranges::find_if(responseList_, [&](auto& player) { return player->userId == userId; });
  return found == responseList_.end() ? -1 : static_cast<int>(found - responseList_.begin()) + 1;
}

void TeamResponseInfo::update() { bus().dispatch(quickIcon_team); }

// Stores the values of a member, who may also be the local player. Uses the setters, because they dispatch events for changed values.
static void updateTeammate(DetailPlayerInfo& player, const TeamUpdate::Member& member) {
  player.serverId = member.serverId;
  player.setNick(member.nick);
  player.sex = member.sex;
  player.setLevel(member.level);
  player.setCareer(member.career);
  player.updateCombat(member.combat);
  // Both values are stored before the single HP event is sent, so its listeners never see a new
  // maximum with an old current value.
  if (player.maxHP == member.maxHP && player.currentHP == member.currentHP) return;
  player.maxHP = member.maxHP;
  player.currentHP = member.currentHP;
  player.sendPropertyHp();
}

void TeamData::apply(const TeamUpdate& update) {
  teamId = update.teamId;
  setLeaderId(update.leaderId);
  for (auto& member : update.members) {
    // An id of 0 stands for no player; without this check it would be added as a member.
    if (member.userId == 0) continue;
    if (isSelf(member.userId)) {
      updateTeammate(selfInfo(), member);
      continue;
    }
    auto known = firstWith(playerList_, member.userId, &TeamPlayerInfo::userId);
    auto player = known ? known : make<TeamPlayerInfo>();
    player->userId = member.userId;
    player->state = member.state;
    // A new player is filled in completely before being added to the list and announced by
    // team_addPlayer.
    updateTeammate(*player, member);
    if (known) continue;
    playerList_.push_back(player);
    dispatch(team_addPlayer);
  }
  for (int64_t userId : update.leftIds) {
    // quitTeam() also resets the teamId that was stored above. Further ids in leftIds then find an
    // empty list and dispatch nothing, but team_update still follows.
    if (isSelf(userId)) quitTeam();
    else if (std::erase_if(playerList_, [=](auto& player) { return player->userId == userId; })) dispatch(team_removePlayer);
  }
  dispatch(team_update);
}

void TeamData::apply(const TeamNofullInfo& message) {
  noFullTeamList = message.teams;
  dispatch(team_nofullUpdate);
}

void TeamData::clearAllData() {
  teamId = 0;
  // Assigned directly instead of through setLeaderId(), so that clearing sends no event.
  leaderId = 0;
  playerList_.clear();
  noFullTeamList.clear();
  teamResponseInfo.clearAllData();
}

void TeamData::setLeaderId(int64_t userId) {
  if (leaderId == userId) return;
  leaderId = userId;
  dispatch(team_changeLeader);
}

void TeamData::quitTeam() {
  teamId = 0;
  // Dispatches team_changeLeader if there was a leader, so that event comes before team_quit.
  setLeaderId(0);
  playerList_.clear();
  dispatch(team_quit);
}

// Without the test for 0, a team without a leader would match a local player whose id is still 0.
bool TeamData::isLeader() const { return leaderId != 0 && leaderId == selfInfo().userId; }

Ref<FigurePlayerInfo> TeamData::getPlayer(int64_t userId) const {
  if (isSelf(userId)) return &selfInfo();
  return firstWith(playerList_, userId, &TeamPlayerInfo::userId);
}

const TeamNofullInfo::Team* TeamData::getCanJoinTeam() const {
  for (auto& team : noFullTeamList)
    if (team.playerCount < MAX_TEAM_SIZE && team.isAutoIn) return &team;
  return nullptr;
}
