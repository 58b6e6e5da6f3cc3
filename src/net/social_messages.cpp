/*
 * Routes messages about friends and teams into the models that hold them. Each handler passes its
 * message on as soon as it arrives and keeps no state of its own. Friend requests and team
 * requests meet in one shared list of responses, which a team update also cleans up.
 */
#include "data/model/game_setting.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/team_data.h"
#include "net/messages.h"
#include "protocol/friends.h"
#include "protocol/system.h"

void registerSocialMessages() {
  auto& server = serverSocket();
  server.on(MessageType::FRIEND_GET_LIST, [](auto& list) { models::friendList->loadData(list); });
  server.on(MessageType::FRIEND_UPDATE, [](auto& record) { models::friendList->updateFriend(record); });
  server.on(MessageType::FRIEND_ONLINE_STATE, [](auto& message) { models::friendList->updateOnline(message); });
  server.on(MessageType::FRIEDN_WATER, [](auto& message) { models::friendList->updateWater(message); });
  server.on(MessageType::FRIEND_RESPONSE, [](auto& request) { models::responseInfoList->addFriendRequest(request); });

  server.on(MessageType::TEAM_UPDATE, [](auto& team) {
    models::teamData->apply(team);
    // Invitations from players who are now in the team are no longer needed.
    for (auto& member : team.members) models::responseInfoList->forget(ResponseKind::team, member.userId);
  });
  server.on(MessageType::TEAM_NOFULL_INFO, [](auto& teams) { models::teamData->apply(teams); });
  server.on(MessageType::TEAM_RESPONSE, [](auto& request) { models::responseInfoList->addTeamRequest(request); });
  // Only the invitations value is taken from this message; the team model is left alone.
  server.on(MessageType::TEAM_CHANGE_SETTING, [](auto& team) { models::gameSetting->tempRequest = team.invitations; });
}
