#pragma once
// Messages about posts: offices that players win by defeating their guardians. There are two lists, "gods" and "demons". Each is identified
// by the id of its dungeon.

#include "core/career.h"
#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/copies.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/player.h"

struct PostRecord {
  static constexpr int MAX_VICTIMS = 3;
  struct Victim {
    int64_t userId = 0;
    int serverId = 0;
    std::string name;
    int fight = 0;
    void fields(auto& io) { io.number(userId).int16(serverId).text(name).int32(fight); }
  };
  int id = 0;
  int64_t userId = 0;  // the player who holds the post; 0 = a monster holds it
  int serverId = 0;
  std::string nick = {};
  Career career{};
  LookRecord look = {};
  int killCount = 0, deadCount = 0;
  std::vector<Victim> beKillPlayer = {};  // the players whom the sender has killed
  void fields(auto& io) {
    io.byte(id).number(userId);
    if (userId != 0) io.int16(serverId).text(nick).byte(career).record(look);
    io.int32(killCount).int32(deadCount).template list<uint8_t>(beKillPlayer);
  }
};

struct DvInfo {
  int copyId = 0;
  std::vector<PostRecord> posts = {};
  ServerTime cdTime{};  // from when the player may challenge again
  void fields(auto& io) { io.int32(copyId).template list<int16_t>(posts).int32(cdTime); }
};

struct DvResetTime {
  static constexpr int PRICE = 30;  // gold
  int copyId = 0;
  ServerTime cdTime{};  // from when the player may challenge again
  void fields(auto& io) { io.int32(copyId).int32(cdTime); }
};

struct DvResult {
  bool success = false;
  int value = 0;  // after a victory, id of the player's new post; after a defeat, number of challengers who have failed to win the post
  void fields(auto& io) { io.boolean(success).int32(value); }
};

struct DrevorankChange {
  int postId = 0;
  std::string name;
  void fields(auto& io) { io.byte(postId).text(name); }
};

MESSAGE(DV_INFO, 20106, CopyRequest, DvInfo)
MESSAGE(DV_RESET_TIME, 20107, CopyRequest, DvResetTime)
MESSAGE(DV_RESULT, 20108, NotSent, DvResult)
MESSAGE(DREVORANK_CHANGE, 20424, NotSent, DrevorankChange)

namespace CommonMessageAdder {
inline void sendDrevoInfo(int copyId) { serverSocket().send(MessageType::DV_INFO, {copyId}); }
inline void sendDrevoResetTime(int copyId) { sendPaid(MessageType::DV_RESET_TIME, {copyId}); }
}  // namespace CommonMessageAdder
