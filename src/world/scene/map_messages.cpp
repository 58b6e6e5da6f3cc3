/*
 * Turns server messages about the map into changes of the lists in sceneInfo(). MAP_ENTER goes to
 * the scene module, which removes the objects of the old map, and later messages fill the lists
 * again. Handlers for players, monsters and collection points look up the object by its ID, update
 * it if it is known and otherwise create it. Pets and children are stored under their owner's ID
 * and arrive either with the owner in MAP_USER_ADD or in a message of their own.
 */
#include "world/scene/map_messages.h"

#include "core/events/guild.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/direct_type.h"
#include "data/static/world/monster_template.h"
#include "protocol/world.h"
#include "world/objects/row_or_placeholder.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

namespace {

void mapEnter(const MapEnter& map) {
  if (globalManager.sceneModule) globalManager.sceneModule->enterMap(map.mapId);
}

// Changes an existing pet in place, so an owner never gets a second one.
void setPet(ScenePlayerInfo& owner, int petId) {
  auto& pets = sceneInfo().scenePetList;
  auto pet = pets.getPet(owner.getObjId());
  if (!pet) return pets.addPet(make<ScenePetInfo>(owner, petId));
  pet->setTemplate(petId);
  pet->setFollower(owner);
}

void setChild(ScenePlayerInfo& owner, const ChildRecord& record) {
  auto& children = sceneInfo().sceneChildList;
  SceneChildInfo::Details details{record.sex, record.stage, record.array, record.outfit, record.name};
  auto child = children.getChild(owner.getObjId());
  if (!child) return children.addChild(make<SceneChildInfo>(owner, details));
  child->setChildInfo(details);
  child->setFollower(owner);
}

// Only other players get a new figure record with the user ID filled in here; the local player's
// class is created without arguments.
Ref<ScenePlayerInfo> makePlayer(int64_t userId) {
  if (isSelf(userId)) return make<SelfScenePlayerInfo>();
  auto figure = make<FigurePlayerInfo>();
  figure->userId = userId;
  return make<ScenePlayerInfo>(figure);
}

void setFigure(FigurePlayerInfo& figure, const MapUserAdd::Player& entry) {
  figure.setFigurePlayer(entry.figure);
  figure.setPlayerTitle(entry.titles);
  figure.marryId = entry.partner.userId;
  figure.marryName = entry.partner.nick;
  figure.jieyiPos = entry.oath.position;
  figure.jieyiName = entry.oath.name;
  figure.titleInfo.setTempTitleId(entry.tempTitleId);
}

// Also runs for players who are already on the map. Place and direction are set only for new ones,
// so a repeated message does not make a known player jump.
void addPlayer(const MapUserAdd::Player& entry) {
  auto& players = sceneInfo().scenePlayerList;
  auto player = players.getPlayer(entry.userId);
  bool isNew = !player;
  if (isNew) player = makePlayer(entry.userId);
  player->warState = entry.warState;
  player->setTotalHp(entry.maxHP);
  player->setCurrentHp(entry.currentHP);
  player->speed = pixelsPerFrame(entry.speed);
  setFigure(*player->figureInfo, entry);
  if (isNew) {  // creates the local player's figure before the changes below, so that it is notified of them
    player->setScenePos(entry.place);
    auto& path = entry.path;  // a completed path tells in which direction the player looks
    // With the path A, B, C and the place C, the player looks from B towards C. A single point
    // gives no direction.
    if (path.size() > 1 && path.back() == entry.place) player->updateDir(DirectType::getDir(path[path.size() - 2], path.back()));
    // The cast is valid because makePlayer() creates a SelfScenePlayerInfo for this ID.
    if (isSelf(entry.userId)) players.setSelf(Ref<SelfScenePlayerInfo>(static_cast<SelfScenePlayerInfo*>(player.get())));
    else players.addPlayer(player);
  }
  player->stateInfo.setServerState(entry.state);
  if (!isSelf(entry.userId)) {  // the local player's buffs come in another message, and the client has chosen the path itself
    // The entry lists the buffs anew, so the old ones go first.
    player->buffInfo.clearBuffList();
    for (int id : entry.buffIds) player->buffInfo.addBuff(make<BuffItemInfo>(id));
    // A path that ends elsewhere than at the current place means that the player is still walking.
    if (!entry.path.empty() && entry.path.back() != entry.place) player->setPath(restOfPath(entry.path, entry.passedIndex));
  }
  player->buffInfo.updateBuffState();
  // A petId of 0 leaves an existing pet alone; mapPetUpdate() is what removes it. The same holds
  // for a child whose sex is 0.
  if (entry.petId > 0) setPet(*player, entry.petId);
  if (entry.child.sex > 0) setChild(*player, entry.child);
}

void mapUserAdd(const MapUserAdd& message) {
  for (auto& entry : message.players) {
    if (!selfOnMap() && !isSelf(entry.userId)) return;  // other players are ignored until the local player has been added
    addPlayer(entry);
  }
}

// Never removes the local player, who leaves only when the scene module clears the whole map.
void mapUserRemove(const MapUserRemove& message) {
  for (int64_t id : message.userIds) {
    if (isSelf(id)) continue;
    sceneInfo().scenePlayerList.removePlayer(id);
    sceneInfo().scenePetList.removePet(id);
    sceneInfo().sceneChildList.removeChild(id);
  }
}

// Chooses between a jump, a straight walk from the place shown now, and the path from the server.
// If the path already ends at the given position, nothing is started: with position (50, 50) and a
// last point of (50, 50), the monster's movement stays as it is.
void moveMonster(SceneMonsterInfo& monster, Point position, const MonsterPath& path) {
  if (path.isInstant) {
    // Ends the current walk before the jump, so that the old path does not lead the monster on
    // from the new place.
    monster.walkStop();
    monster.setScenePos(position);
  } else if (path.points.empty()) {
    monster.setPath({monster.getPosition(), position});
  } else if (path.points.back() != position) {
    monster.setPath({path.points.begin(), path.points.end()});
  }
}

void mapMonsterInfoUpdate(const MapMonsterInfoUpdate& message) {
  auto& monsters = sceneInfo().sceneMonsterList;
  for (auto& entry : message.monsters) {
    auto& row = rowOrPlaceholder(*allTemplates::monsterTemplateList, "monster", entry.templateId);
    Point position = MapPoint{entry.x, entry.y};
    auto monster = monsters.getMonster(entry.monsterId);
    bool isNew = !monster;
    if (isNew) {
      monster = make<SceneMonsterInfo>(entry.monsterId, row);
      // Only a new monster is put directly at the reported position. A known one gets there
      // through moveMonster().
      monster->setScenePos(position);
    }
    monster->warState = entry.warState;
    monster->setTemplate(row);
    monster->speed = pixelsPerFrame(entry.speed);
    monster->stateInfo.setServerState(entry.state);
    monster->setTotalHp(entry.maxHP);
    monster->setCurrentHp(entry.currentHP);
    // A new monster without hit points is never added to the list. A known one keeps the values
    // set above but gets no new movement, and stays until another message or the cleanup removes
    // it.
    if (entry.currentHP <= 0) continue;
    // Added only now, so that whoever reacts to the new monster finds its state, speed and hit
    // points filled in.
    if (isNew) monsters.addMonster(monster);
    // A new monster without path points already stands at its position, and moveMonster() would
    // give it a path from there to the same point.
    if (!isNew || !entry.path.points.empty()) moveMonster(*monster, position, entry.path);
  }
}

// For an unknown monster, sends its ID to the server instead of moving anything. A message with
// only the ID has no usable speed or path, so it must not reach the lines that apply them.
void mapMonsterMove(const MapMonsterMove& message) {
  auto monster = sceneInfo().sceneMonsterList.getMonster(message.monsterId);
  if (!monster) return SceneMessageSender::sendMonsterMove(message.monsterId);
  if (message.hasOnlyId) return;
  monster->speed = pixelsPerFrame(message.speed);
  moveMonster(*monster, message.place, message.path);
}

void mapCollectUpdate(const MapCollectUpdate& message) {
  auto& objects = sceneInfo().sceneCollectList;
  for (auto& entry : message.points) {
    if (!entry.exists) {
      objects.removeCollect(entry.collectId);
      continue;
    }
    auto object = objects.getCollect(entry.collectId);
    if (!object)
      object = make<SceneCollectInfo>(entry.collectId,
                                      rowOrPlaceholder(*allTemplates::collectTemplateList, "collection point", entry.templateId));
    object->warState = entry.warState;
    object->setScenePos(entry.place);
    // Known objects pass through here too, so addCollect() has to accept an object that is already
    // in the list.
    objects.addCollect(object);
  }
}

void mapCollectFail(const MapCollectFail& message) {
  auto& objects = sceneInfo().sceneCollectList;
  // True if the point gathered last is the one that failed and has left the list meanwhile. For
  // example, mapCollectUpdate() removes point 7, then the failure for point 7 arrives.
  bool isTakenByOthers = objects.lastGatheredId == message.collectId && !objects.getCollect(message.collectId);
  objects.setCollectClientFlagFalse(message.collectId);
  if (isTakenByOthers && CopyRules::has(globalData.currentCopyId, CopyRules::GatheringRace)) notice().showTip(texts("scene.attackTips6"));
}

// A templateId of 0 means that the player is not gathering, and is stored as -1. For the local
// player it also resets the ID of the collection point and shows a tip. Players who are not on the
// map are skipped.
void mapCollectState(const MapCollectState& message) {
  constexpr int NOTHING = -1;
  auto& players = sceneInfo().scenePlayerList;
  for (auto& entry : message.players) {
    auto player = players.getPlayer(entry.userId);
    if (!player) continue;
    player->setCollectTemplateId(entry.templateId != 0 ? entry.templateId : NOTHING);
    if (!isSelf(entry.userId) || entry.templateId != 0) continue;
    players.selfPlayer->setCollectId(NOTHING);
    notice().showTip(texts("MapInfoUpdateMessageHandler.text1"));
  }
}

// Removal needs no owner on the map, but a new pet does. The pet of an unknown owner is dropped
// here, since the MAP_USER_ADD that brings the owner names the pet as well.
void mapPetUpdate(const MapPetUpdate& message) {
  auto owner = sceneInfo().scenePlayerList.getPlayer(message.userId);
  if (message.petId <= 0) sceneInfo().scenePetList.removePet(message.userId);
  else if (owner) setPet(*owner, message.petId);
}

void mapChildUpdate(const MapChildUpdate& message) {
  auto owner = sceneInfo().scenePlayerList.getPlayer(message.userId);
  if (message.child.sex == 0) sceneInfo().sceneChildList.removeChild(message.userId);
  else if (owner) setChild(*owner, message.child);
}

void guildMapMember(const GuildMapMember& message) {
  if (!isSelf(message.userId)) return;
  selfInfo().uniteName = message.guildName;
  selfInfo().updateUniteId(message.guildId, message.job);
  // Sent last, so that listeners find the guild's name and ID already updated. Without a guild (ID
  // 0) the values change but no event follows.
  if (message.guildId > 0) bus().dispatch(GlobalEventType::league_join);
}
}  // namespace

void registerMapMessages() {
  auto& server = serverSocket();
  server.on(MessageType::MAP_ENTER, mapEnter);
  // MapController uses this radius to remove objects the server no longer reports: with 2 cells
  // and the player in column 10, columns 8 to 12 are kept.
  server.on(MessageType::MAP_ROUND_INFO, [](auto& message) { sceneInfo().reportedCellRadius = message.cells; });
  server.on(MessageType::MAP_USER_ADD, mapUserAdd);
  server.on(MessageType::MAP_USER_REMOVE, mapUserRemove);
  server.on(MessageType::MAP_MONSTER_INFO_UPDATE, mapMonsterInfoUpdate);
  server.on(MessageType::MAP_MONSTER_MOVE, mapMonsterMove);
  server.on(MessageType::MAP_REMOVE_MONSTER, [](auto& message) { sceneInfo().sceneMonsterList.removeMonster(message.monsterId); });
  server.on(MessageType::MAP_COLLECT_UPDATE, mapCollectUpdate);
  server.on(MessageType::MAP_COLLECT_STATE, mapCollectState);
  server.on(MessageType::MAP_COLLECT_FAIL, mapCollectFail);
  server.on(MessageType::MAP_PET_UPDATE, mapPetUpdate);
  server.on(MessageType::MAP_CHILD_UPDATE, mapChildUpdate);
  server.on(MessageType::LEAGUE_MAP_MEMBER, guildMapMember);
}
