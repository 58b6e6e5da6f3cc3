#pragma once
// Messages about world bosses, elite bosses, and bosses that several servers fight together.
#include <cstdint>
#include <string>
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"

struct WorldBossInfo {
  static constexpr int ALIVE = 1;
  int id = 0;     // the monster's id
  int state = 0;  // world boss: ALIVE or 0; elite boss: server time in seconds at which it returns, 0 while it is alive
  int64_t killId = 0;
  std::string killName;  // name of the player who has killed the boss
  void fields(auto& io) { io.int32(id).int32(state).number(killId).text(killName); }
};

struct BossUpdate {  // either world bosses or elite bosses
  std::vector<WorldBossInfo> bosses;
  void fields(auto& io) { io.template list<uint8_t>(bosses); }
};

struct SceneBossHeartInfo {  // damage dealt by one player
  int64_t id = 0, heartHp = 0;
  std::string name;
  int serverId = 0;
  void fields(auto& io) { io.number(id).number(heartHp).text(name).int16(serverId); }
};

struct BossHartInfo {
  int64_t bossHp = 0;
  std::string killerName;
  int killServerId = 0;
  std::vector<SceneBossHeartInfo> damages;
  void fields(auto& io) { io.number(bossHp).text(killerName).int16(killServerId).template list<uint8_t>(damages); }
};

struct BossEliteHartInfo {
  int64_t bossHp = 0;
  std::vector<SceneBossHeartInfo> damages;
  void fields(auto& io) { io.number(bossHp).template list<uint8_t>(damages); }
};

struct AllcrossbossHurtInfo {
  struct Boss {
    int monsterId = 0;
    bool alive = false;
    int64_t hp = 0;
    void fields(auto& io) { io.int32(monsterId).boolean(alive).number(hp); }
  };
  std::vector<Boss> bosses;
  void fields(auto& io) { io.template list<uint8_t>(bosses); }
};

struct CrossbossHurtInfoRequest {
  int monsterId = 0;
  void fields(auto& io) { io.int32(monsterId); }
};

struct CrossbossHurtInfo {
  enum Change : int { adds = 1, replaces = 2 };
  Change change = adds;  // what `damages` does with the damages that the client knows already
  int monsterId = 0;
  std::vector<SceneBossHeartInfo> damages;
  void fields(auto& io) { io.byte(change).int32(monsterId).template list<uint8_t>(damages); }
};

struct CopyWorldbossvip {
  struct Boss {
    int copyId = 0;
    int seconds = 0;  // until the boss returns
    void fields(auto& io) { io.int32(copyId).int32(seconds); }
  };
  std::vector<Boss> bosses;
  void fields(auto& io) { io.template list<uint8_t>(bosses); }
};

MESSAGE(BOSS_ELITE_HART_INFO, 20023, NoFields, BossEliteHartInfo)
MESSAGE(BOSS_HART_INFO, 20024, NoFields, BossHartInfo)
MESSAGE(BOSS_UPDATE, 20025, NoFields, BossUpdate)
MESSAGE(COPY_WORLDBOSSVIP, 20093, NoFields, CopyWorldbossvip)
MESSAGE(ALLCROSSBOSS_HURT_INFO, 20406, NoFields, AllcrossbossHurtInfo)
MESSAGE(CROSSBOSS_HURT_INFO, 20421, CrossbossHurtInfoRequest, CrossbossHurtInfo)

namespace CommonMessageAdder {
inline void sendBossUpdate() { serverSocket().send(MessageType::BOSS_UPDATE); }
inline void sendCrossBossAllInfo() { serverSocket().send(MessageType::ALLCROSSBOSS_HURT_INFO); }
inline void sendCrossBossHurtInfo(int monsterId) { serverSocket().send(MessageType::CROSSBOSS_HURT_INFO, {monsterId}); }
inline void getWorldBossVipInfo() { serverSocket().send(MessageType::COPY_WORLDBOSSVIP); }
}  // namespace CommonMessageAdder

namespace SceneMessageSender {
inline void sendGetWorldBossData() { serverSocket().send(MessageType::BOSS_HART_INFO); }
inline void sendGetJingyinBossData() { serverSocket().send(MessageType::BOSS_ELITE_HART_INFO); }
}  // namespace SceneMessageSender
