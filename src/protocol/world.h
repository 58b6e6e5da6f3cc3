/*
 * Lays out the data of the map messages, ties each layout to its message number and wraps the
 * requests in small send functions. One fields() serves both reading and writing, so the order of
 * its calls is the order on the wire and must match what the server uses. Optional parts follow a
 * flag or a number that tells whether they are present, and skipping or adding one shifts
 * everything behind it. Movements travel as a list of corners plus the index of the corner passed
 * last, from which restOfPath() works out what is left to walk.
 */
#pragma once
// Messages about maps, the figures on them, and their movements.
#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "core/global_data.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/player.h"

// gateId -1 enters the map that the server has stored for the hero.
struct MapEnterRequest {
  int gateId = -1;
  void fields(auto& io) { io.int32(gateId); }
};
// The coordinates take 32 bits each here, so they are plain ints: a MapPoint would read only 16
// bits for each.
struct MapEnter {
  int mapId = 0, x = 0, y = 0;
  void fields(auto& io) { io.int32(mapId).int32(x).int32(y); }
};
struct MapRoundInfo {  // how far around the player the server reports figures and objects, in map cells; 1 without this message
  int cells = 1;
  void fields(auto& io) { io.ubyte(cells); }
};
struct JumpMapRequest {
  int mapId = 0;
  void fields(auto& io) { io.int32(mapId); }
};
struct UserFlyRequest {
  int mapId = 0, x = 0, y = 0;
  void fields(auto& io) { io.int32(mapId).int32(x).int32(y); }
};

struct Marriage {
  int64_t userId = 0;
  std::string nick;
  void fields(auto& io) { io.number(userId).text(nick); }
};
struct Oath {
  int position = 0;
  std::string name;
  void fields(auto& io) { io.ubyte(position).text(name); }
};

struct ChildRecord {  // a child companion
  int sex = 0, stage = 0, array = 0, outfit = 0;
  std::string name;
  // Everything except the sex, kept apart so that MapUserAdd can read the sex first and leave out
  // the rest when there is no child.
  void details(auto& io) { io.ubyte(stage).int32(array).int32(outfit).text(name); }
  // Contains the details even if sex is 0, unlike the child in MapUserAdd.
  void fields(auto& io) {
    io.ubyte(sex);
    details(io);
  }
};

struct MapUserAdd {
  struct Player {
    int64_t userId = 0;
    int warState = 0, maxHP = 0, currentHP = 0;
    FigureRecord figure;
    // Sent as an unsigned byte. For example, 100 means 5 pixels per frame, and the highest value,
    // 255, means 12.75.
    int speed = 0;  // in 1/20 pixel per frame
    MapPoint place;
    TitlesRecord titles;
    bool married = false;
    Marriage partner;
    bool sworn = false;
    Oath oath;
    int tempTitleId = 0;
    // Bits of RoleState, which can be combined: 6 is fighting and dead.
    uint32_t state = 0;
    std::vector<int> buffIds;
    // Pass it to restOfPath() together with the path to get the corners that this player still has
    // to reach.
    int passedIndex = 0;  // index of the path's corner that was passed last
    std::vector<MapPoint> path;
    int petId = 0;
    ChildRecord child;  // sex 0 = no child
    void fields(auto& io) {
      io.number(userId).int32(warState).int32(maxHP).int32(currentHP).record(figure).ubyte(speed).record(place).record(titles);
      io.boolean(married);
      // Without the flag nothing is on the wire for the partner, and the member keeps its
      // defaults. The same holds for the oath.
      if (married) io.record(partner);
      io.boolean(sworn);
      if (sworn) io.record(oath);
      io.int16(tempTitleId).uint32(state).template list<uint8_t>(buffIds, EACH_INT);
      // The sex is read here by itself instead of through record(child), because the details
      // follow only if it is not 0.
      io.int16(passedIndex).template list<int16_t>(path).int16(petId).ubyte(child.sex);
      if (child.sex != 0) child.details(io);
    }
  };
  std::vector<Player> players;  // after a change of map, the player's own hero comes first
  void fields(auto& io) { io.template list<int16_t>(players); }
};
struct MapUserRemove {
  std::vector<int64_t> userIds;
  void fields(auto& io) { io.template list<int16_t>(userIds, EACH_NUMBER); }
};

struct MapPetUpdate {  // the pet that now follows a player; petId 0 = no pet
  int64_t userId = 0;
  int petId = 0;
  void fields(auto& io) { io.number(userId).int16(petId); }
};
struct MapChildUpdate {
  int64_t userId = 0;
  ChildRecord child;
  void fields(auto& io) { io.number(userId).record(child); }
};
struct GuildMapMember {  // somebody has joined a guild or left it
  int64_t userId = 0, guildId = 0;
  std::string guildName;
  GuildJob::Job job = GuildJob::member;
  void fields(auto& io) { io.number(userId).number(guildId).text(guildName).byte(job); }
};

struct UpdatePlayerLevel {
  int64_t userId = 0;
  int level = 0, maxHP = 0, currentHP = 0;
  void fields(auto& io) { io.number(userId).int16(level).int32(maxHP).int32(currentHP); }
};

struct PlayerPkmodeChangeRequest {
  PKmodeType::Mode mode = PKmodeType::PEACE;
  void fields(auto& io) { io.byte(mode); }
};
struct PlayerPkmodeChange {
  int64_t userId = 0;
  PKmodeType::Mode mode = PKmodeType::PEACE;
  void fields(auto& io) { io.number(userId).byte(mode); }
};

struct PlayerTempTitle {  // a title worn in a battle instead of the player's own
  int64_t userId = 0;
  int titleId = 0;
  void fields(auto& io) { io.number(userId).int16(titleId); }
};

// The new looks of a player who is already on the map. Partner and oath are optional, as in
// MapUserAdd.
struct PlayerStyleUpdate {
  int64_t userId = 0;
  std::string nick;
  int warState = 0;
  LookRecord look;
  TitlesRecord titles;
  bool married = false;
  Marriage partner;
  bool sworn = false;
  Oath oath;
  int speed = 0, currentHP = 0, maxHP = 0;
  void fields(auto& io) {
    io.number(userId).text(nick).int32(warState).record(look).record(titles);
    io.boolean(married);
    if (married) io.record(partner);
    io.boolean(sworn);
    if (sworn) io.record(oath);
    // Current health comes before maximum health here, the reverse of the order in MapUserAdd and
    // UpdatePlayerLevel.
    io.ubyte(speed).int32(currentHP).int32(maxHP);
  }
};

struct MapMonsterInfoUpdate {
  struct Monster {
    int monsterId = 0, templateId = 0, warState = 0, x = 0, y = 0, maxHP = 0, currentHP = 0, speed = 0;
    uint32_t state = 0;
    // If it has no points, x and y are the place to walk to, or to appear at when the path is
    // instant.
    MonsterPath path;
    void fields(auto& io) {
      io.int32(monsterId).int32(templateId).byte(warState).int32(x).int32(y).int32(maxHP).int32(currentHP);
      io.ubyte(speed).uint32(state).record(path);
    }
  };
  std::vector<Monster> monsters;
  // The count has 32 bits, while the other lists of records in this header have a 16-bit count.
  void fields(auto& io) { io.template list<int32_t>(monsters); }
};
struct MapMonsterMove {
  int monsterId = 0;
  MapPoint place;
  int speed = 0;
  MonsterPath path;
  bool hasOnlyId = false;  // the message contains only the id; the client asks for the rest if it does not know the monster
  void fields(auto& io) {
    io.int32(monsterId);
    // No flag on the wire marks the short form: a reader recognises it because nothing is left
    // after the id. The test must therefore stand between the id and the place, and this struct
    // must be the last thing in its message. A writer skips the test and goes by the value that
    // was set.
    if constexpr (Reads<std::remove_cvref_t<decltype(io)>>) hasOnlyId = io.bytesLeft() == 0;
    if (!hasOnlyId) io.record(place).ubyte(speed).record(path);
  }
};
// Asks for the data of a monster that the client does not know.
struct MapMonsterMoveRequest {
  int monsterId = 0;
  void fields(auto& io) { io.int32(monsterId); }
};
struct MapRemoveMonster {
  int monsterId = 0;
  void fields(auto& io) { io.int32(monsterId); }
};

struct PlayerMoveRequest {
  int64_t userId = 0;
  std::vector<MapPoint> path;  // begins at the hero's place; a single point means that the hero has stopped there
  void fields(auto& io) { io.number(userId).template list<int16_t>(path); }
};
struct PlayerMoveStepRequest {
  // Shares the field with real indexes, so it only works while paths have fewer corners than this.
  // It fits into the 16 bits of step.
  static constexpr int STOPPED = 10000;
  MapPoint place;
  int step = 0;  // index of the corner passed last, or STOPPED
  void fields(auto& io) { io.record(place).int16(step); }
};
struct PlayerMove {
  int64_t userId = 0;
  int passedIndex = 0;
  std::vector<MapPoint> path;
  void fields(auto& io) { io.number(userId).int16(passedIndex).template list<int16_t>(path); }
};

// The corners that are still ahead.
inline std::vector<Point> restOfPath(const std::vector<MapPoint>& path, int passedIndex) {
  // The number of corners to drop. With 4 corners and passedIndex 1 it is 2, which leaves the last
  // two. With -1 it is 0 and the whole path remains; with 9 it is limited to 4 and the result is
  // empty. Negative values are raised to 0 before the cast, since they would otherwise become huge
  // and drop the whole path.
  auto passed = std::min(path.size(), static_cast<size_t>(std::max(passedIndex + 1, 0)));
  // Each MapPoint becomes a Point through its conversion operator.
  return {path.begin() + static_cast<std::ptrdiff_t>(passed), path.end()};
}

struct MountStateRequest {
  bool mounted = false;
  void fields(auto& io) { io.boolean(mounted); }
};
struct MountState {
  int64_t userId = 0;
  bool mounted = false;
  int speed = 0;
  void fields(auto& io) { io.number(userId).boolean(mounted).ubyte(speed); }
};

struct MapCollectUpdate {
  // Inside MapCollectUpdate this name hides the Point of the engine's geometry.
  struct Point {
    int collectId = 0;
    bool exists = false;
    int warState = 0, templateId = 0;
    MapPoint place;
    void fields(auto& io) {
      io.int32(collectId).boolean(exists);
      // A point that has vanished is sent as its id and the flag only, so the other members then
      // say nothing about it.
      if (exists) io.int32(warState).int32(templateId).record(place);
    }
  };
  std::vector<Point> points;
  void fields(auto& io) { io.template list<int16_t>(points); }
};
struct MapCollectStartRequest {  // both 0: the player has stopped collecting
  int collectId = 0, templateId = 0;
  void fields(auto& io) { io.int32(collectId).int32(templateId); }
};
struct MapCollectFail {
  int collectId = 0;
  void fields(auto& io) { io.int32(collectId); }
};
struct MapCollectState {  // what each player is collecting; templateId 0 = no longer collecting
  struct Player {
    int64_t userId = 0;
    int templateId = 0;
    void fields(auto& io) { io.number(userId).int32(templateId); }
  };
  std::vector<Player> players;
  void fields(auto& io) { io.template list<int16_t>(players); }
};

// After the number come the data that the client sends and the data that it reads. NotSent marks a
// direction that is not used, NoFields a request without data.
MESSAGE(MAP_ENTER, 12001, MapEnterRequest, MapEnter)
MESSAGE(MAP_USER_ADD, 12003, NotSent, MapUserAdd)
MESSAGE(MAP_USER_REMOVE, 12004, NotSent, MapUserRemove)
MESSAGE(MAP_MONSTER_INFO_UPDATE, 12005, NotSent, MapMonsterInfoUpdate)
MESSAGE(MAP_ROUND_INFO, 12007, NoFields, MapRoundInfo)
MESSAGE(MAP_MONSTER_MOVE, 12009, MapMonsterMoveRequest, MapMonsterMove)
MESSAGE(PLAYER_MOVE, 12010, PlayerMoveRequest, PlayerMove)
MESSAGE(PLAYER_MOVE_STEP, 12011, PlayerMoveStepRequest, NotSent)
MESSAGE(LEAGUE_MAP_MEMBER, 12014, NotSent, GuildMapMember)
MESSAGE(JUMP_MAP, 12015, JumpMapRequest, NotSent)
MESSAGE(PLAYER_STYLE_UPDATE, 12017, NotSent, PlayerStyleUpdate)
MESSAGE(MAP_PET_UPDATE, 12021, NotSent, MapPetUpdate)
MESSAGE(MAP_COLLECT_STATE, 12023, NotSent, MapCollectState)
MESSAGE(MAP_COLLECT_FAIL, 12024, NotSent, MapCollectFail)
MESSAGE(PLAYER_TEMP_TITLE, 12025, NotSent, PlayerTempTitle)
MESSAGE(MAP_CHILD_UPDATE, 12026, NotSent, MapChildUpdate)
MESSAGE(MAP_REMOVE_MONSTER, 12030, NotSent, MapRemoveMonster)
MESSAGE(MAP_COLLECT_UPDATE, 12031, NotSent, MapCollectUpdate)
MESSAGE(MAP_COLLECT_START, 12032, MapCollectStartRequest, NotSent)
MESSAGE(PLAYER_COLLECT, 20237, NoFields, NotSent)
MESSAGE(PLAYER_PKMODE_CHANGE, 20240, PlayerPkmodeChangeRequest, PlayerPkmodeChange)
MESSAGE(RIDER_UPDOWN, 20256, MountStateRequest, MountState)
MESSAGE(UPDATE_PLAYER_LEVEL, 20336, NotSent, UpdatePlayerLevel)
MESSAGE(USER_FLY, 20445, UserFlyRequest, NotSent)

namespace SceneMessageSender {
inline void sendRoundInfo() { serverSocket().send(MessageType::MAP_ROUND_INFO); }
inline void sendMapEnter(int gateId) { serverSocket().send(MessageType::MAP_ENTER, {gateId}); }
inline void sendJumpMap(int mapId) { serverSocket().send(MessageType::JUMP_MAP, {mapId}); }
inline void sendFly(int mapId, int x, int y) { serverSocket().send(MessageType::USER_FLY, {mapId, x, y}); }
// The path should begin at the hero's place; a path of one point reports a stop. Callers that no
// longer need their vector can move it in to avoid a copy.
inline void sendWalk(int64_t ownId, std::vector<MapPoint> path) { serverSocket().send(MessageType::PLAYER_MOVE, {ownId, std::move(path)}); }
// Pass PlayerMoveStepRequest::STOPPED as the step when the hero stands still.
inline void sendWalkStep(MapPoint position, int step) { serverSocket().send(MessageType::PLAYER_MOVE_STEP, {position, step}); }
inline void sendRiderUpDown(bool mounted) { serverSocket().send(MessageType::RIDER_UPDOWN, {mounted}); }
inline void sendChangePKmode(PKmodeType::Mode mode) { serverSocket().send(MessageType::PLAYER_PKMODE_CHANGE, {mode}); }
// For a MapMonsterMove with hasOnlyId set whose monster is unknown to the client.
inline void sendMonsterMove(int monsterId) { serverSocket().send(MessageType::MAP_MONSTER_MOVE, {monsterId}); }
// Call it with 0 and 0 to report that collecting has stopped. The braces fill the request in the
// order of its members, so swapped ids would still compile.
inline void sendCollectStart(int collectId, int templateId) {
  serverSocket().send(MessageType::MAP_COLLECT_START, {collectId, templateId});
}
inline void sendPlayerCollect() { serverSocket().send(MessageType::PLAYER_COLLECT); }
}  // namespace SceneMessageSender
