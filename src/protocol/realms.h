#pragma once
// The realms of the sky dream land: open maps on which everybody may spend some time each day.
#include <vector>

#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

inline constexpr int REALM_TIME_GOLD = 100;  // for another stay in the realms

struct SkydreamlandInfo {
  struct Realm {
    int64_t id = 0;
    int mapId = 0;
    int playerCount = 0;  // 100 = full
    void fields(auto& io) { io.number(id).int32(mapId).byte(playerCount); }
  };
  int leftTime = 0;  // seconds that the player may still spend in the realms today
  std::vector<Realm> realms;
  void fields(auto& io) { io.int16(leftTime).template list<uint8_t>(realms); }
};
struct SkydreamlandCopyinfo {
  ServerTime endTime{};  // when the player's stay ends
  int mapId = 0;
  int number = 0;  // number of this realm among those with the same map
  void fields(auto& io) { io.int32(endTime).int32(mapId).byte(number); }
};
struct SkydreamlandKick {
  bool isTimeUp = false;
  void fields(auto& io) { io.flag(isTimeUp); }
};
struct SkydreamlandBuy {
  bool success = false;
  void fields(auto& io) { io.flag(success); }
};
struct SkydreamlandEnterRequest {
  int64_t realmId = 0;
  void fields(auto& io) { io.number(realmId); }
};

MESSAGE(SKYDREAMLAND_BUY, 20280, NoFields, SkydreamlandBuy)
MESSAGE(SKYDREAMLAND_COPYINFO, 20281, NoFields, SkydreamlandCopyinfo)
MESSAGE(SKYDREAMLAND_ENTER, 20282, SkydreamlandEnterRequest, NotSent)
MESSAGE(SKYDREAMLAND_INFO, 20283, NoFields, SkydreamlandInfo)
MESSAGE(SKYDREAMLAND_KICK, 20284, NotSent, SkydreamlandKick)

namespace CommonMessageAdder {
inline void sendSkyDreamLand() { serverSocket().send(MessageType::SKYDREAMLAND_INFO); }
inline void sendSkyDreamLandEnter(int64_t realmId) { serverSocket().send(MessageType::SKYDREAMLAND_ENTER, {realmId}); }
inline void sendSkyDreamLandBuy() { sendPaid(MessageType::SKYDREAMLAND_BUY); }
inline void sendSkyDreamLandInfo() { serverSocket().send(MessageType::SKYDREAMLAND_COPYINFO); }
}  // namespace CommonMessageAdder
