/*
 * Applies server messages about the looks, movement, level and side of the figures on the map.
 * Messages about a single player go through registerForPlayer, which finds the player first; those
 * about any fighter look it up by kind and id. Messages about someone who is not on the map have
 * no effect, except that the local player's level and PvP mode are stored in selfInfo() even then.
 */
#include "world/scene/figure_messages.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "protocol/fight.h"
#include "protocol/guild_war.h"
#include "protocol/team.h"
#include "protocol/world.h"
#include "world/fight/attack_behavior_list.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

using namespace GlobalEventType;

namespace {

template <class Record, class Apply>
void registerForPlayer(ServerMessage<Record> type, Apply apply) {  // for messages about one player on the map
  // The handler is kept by the socket and runs long after this function has returned, so it holds
  // its own copy of apply.
  serverSocket().on(type, [apply](auto& message) {
    if (auto player = sceneInfo().scenePlayerList.getPlayer(message.userId)) apply(*player, message);
  });
}

// Companions get the speed of their owner.
void setSpeed(ScenePlayerInfo& player, int speed) {
  player.speed = pixelsPerFrame(speed);
  // Companions have the id of their owner, so the player's id finds them. A player may have
  // neither.
  if (auto pet = sceneInfo().scenePetList.getPet(player.getObjId())) pet->speed = player.speed;
  if (auto child = sceneInfo().sceneChildList.getChild(player.getObjId())) child->speed = player.speed;
}

// Sets a fighter's side and redraws the names, because their colours show who is on the local player's side.
void setSide(SceneAttackableInfo& role, int side) {
  // Redrawing touches the names of all figures, so it is skipped if the side is unchanged.
  if (role.warState == side) return;
  role.warState = side;
  if (globalManager.sceneModule) globalManager.sceneModule->figures.updateNames();
}

// The message carries the full state, even if only part of it is new. The setters take over
// everything, but the events for partner and oath are dispatched only if those differ from the
// stored values.
void playerStyleUpdate(ScenePlayerInfo& player, const PlayerStyleUpdate& message) {
  auto& figure = *player.figureInfo;
  figure.setNick(message.nick);
  setSide(player, message.warState);
  figure.setPlayerStyleBin(message.look);
  figure.setPlayerTitle(message.titles);
  auto& [partnerId, partner] = message.partner;
  // Compared before the new values are stored, because afterwards there would be no difference
  // left to find. A new name alone counts as a change too. The oath below follows the same order.
  bool hasNewPartner = figure.marryId != partnerId || figure.marryName != partner;
  figure.marryId = partnerId;
  figure.marryName = partner;
  if (hasNewPartner) player.dispatch(sceneInfo_marryUpdate);
  auto& [position, oath] = message.oath;
  bool hasNewOath = figure.jieyiPos != position || figure.jieyiName != oath;
  figure.jieyiPos = position;
  figure.jieyiName = oath;
  if (hasNewOath) player.dispatch(sceneInfo_jieyiUpdate);
  setSpeed(player, message.speed);
  // The maximum goes first, so that the current hit points are never set against an outdated one.
  player.setTotalHp(message.maxHP);
  player.setCurrentHp(message.currentHP);
}

void playerPkmodeChange(const PlayerPkmodeChange& message) {
  // The local player's mode is part of selfInfo() and is stored there without a lookup on the map.
  // The time of the change is set first, so that it is already up to date when setPKmode runs.
  if (isSelf(message.userId)) {
    selfInfo().pvpChangeDate = serverTimeRoundedUp();
    selfInfo().setPKmode(message.mode, true);
  } else if (auto player = sceneInfo().scenePlayerList.getPlayer(message.userId)) {
    player->figureInfo->setPKmode(message.mode);
  }
}

// Ignores the local player, whose path this client has reported itself.
void playerMove(ScenePlayerInfo& player, const PlayerMove& message) {
  if (!isSelf(message.userId)) player.setPath(restOfPath(message.path, message.passedIndex));
}

void revivePlayer(ScenePlayerInfo& player, const PlayerRevival& message) {
  player.setCurrentHp(message.currentHP);
  // Stops the old walk before the player is moved. Otherwise it would go on from the new position
  // along a path that belongs to the old one.
  player.walkStop();
  player.setScenePos(MapPoint{message.x, message.y});
  player.stateInfo.setServerCommon();
}

void setMounted(ScenePlayerInfo& player, const MountState& message) {
  auto& figure = *player.figureInfo;
  // The look is rebuilt only if the mount state differs, which is often not so for the local
  // player, because doRider() has changed it in advance. The speed is taken over in either case.
  if (figure.getIsHorse() != message.mounted) {
    figure.setIsHorse(message.mounted);
    figure.characterInfo->updateStyleBin();
  }
  setSpeed(player, message.speed);
}

void updatePlayerLevel(const UpdatePlayerLevel& message) {
  // A player on the map gets the level together with the hit points and the level-up event. If the
  // local player is not on the map yet, only the level is stored.
  if (auto player = sceneInfo().scenePlayerList.getPlayer(message.userId))
    player->playerUpgrade(message.level, message.maxHP, message.currentHP);
  else if (isSelf(message.userId)) selfInfo().setLevel(message.level);
}

}  // namespace

// Has to run before the first of these messages arrives. The handlers look up figures anew for
// each message and hold no references to them, so they stay valid when the map changes.
void registerFigureMessages() {
  auto& server = serverSocket();
  registerForPlayer(MessageType::PLAYER_STYLE_UPDATE, playerStyleUpdate);
  registerForPlayer(MessageType::PLAYER_MOVE, playerMove);
  registerForPlayer(MessageType::PLAYER_RELIVE, revivePlayer);
  registerForPlayer(MessageType::RIDER_UPDOWN, setMounted);
  registerForPlayer(MessageType::PLAYER_TEMP_TITLE,
                    [](auto& player, auto& title) { player.figureInfo->titleInfo.setTempTitleId(title.titleId); });
  // Team id 0 stands for no team.
  registerForPlayer(MessageType::TEAM_QUIT, [](auto& player, auto&) { player.figureInfo->teamId = 0; });
  server.on(MessageType::PLAYER_PKMODE_CHANGE, playerPkmodeChange);
  server.on(MessageType::UPDATE_PLAYER_LEVEL, updatePlayerLevel);

  // Messages about any fighter:
  server.on(MessageType::CHANGE_FIGHT_STATE, [](auto& message) {
    // The kind is needed besides the id, because ids are unique only within one type of object.
    if (auto role = sceneInfo().getAttackableRoleInfo(message.kind, message.roleId)) role->stateInfo.setServerState(message.state);
  });
  server.on(MessageType::WARSTATE_UPDATE, [](auto& message) {
    if (auto role = sceneInfo().getAttackableRoleInfo(message.kind, message.roleId)) setSide(*role, message.warState);
  });
  server.on(MessageType::PLAYER_JUMP, [](auto& jump) {
    if (auto role = sceneInfo().getAttackableRoleInfo(jump.kind, jump.roleId)) otherDoJump(*role, jump.landing, jump.type);
  });

  // Messages about the local player:
  server.on(MessageType::CLUB_WAR_MEMBERS_REPLY, [](auto& reply) {
    if (!selfOnMap()) return;
    selfOnMap()->walkStop();  // the previous path does not lead through the new position
    selfOnMap()->setScenePos(MapPoint{reply.x, reply.y});
  });
}
