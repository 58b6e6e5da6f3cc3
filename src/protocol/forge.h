#pragma once
// Messages of the forge, where players improve their equipment: strengthening, advancing, gems and the martial soul.
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

MESSAGE(BAOSHI_UPGRADE, 20022)
MESSAGE(GOODS_ADVANCE, 20141)
MESSAGE(GOODS_AUTO_STRENGTH, 20142)
MESSAGE(GOODS_BATCH_REBUILD, 20143)
MESSAGE(GOODS_REBUILD, 20152)
MESSAGE(GOODS_REBUILD_REPLACE, 20153)
MESSAGE(GOODS_STRENGTH, 20156)
MESSAGE(GOODS_UPGRADE, 20157)
MESSAGE(GOODS_UP_STAGE, 20158)
MESSAGE(WUHUN_INFO, 20365)
MESSAGE(WUHUN_UPDATE, 20366)

struct GoodsStrengthRequest {
  static constexpr int BUY_STONES = 1000;  // value of `stonePosition` that lets the server buy the missing stones
  int position = 0;
  int stonePosition = 0, perfectPosition = 0;  // in the bag; 0 = none
  void fields(auto& io) { io.int32(position).int32(stonePosition).int32(perfectPosition); }
};
struct GoodsUpStageRequest {
  int position = 0;
  void fields(auto& io) { io.int32(position); }
};
// Answers GOODS_STRENGTH and GOODS_UP_STAGE. Before this answer, the server sends the changed equipment in a separate message.
struct ForgeResult {
  bool success = false;
  int64_t goodsId = 0;
  void fields(auto& io) { io.boolean(success).number(goodsId); }
};

struct BaoshiUpgradeRequest {
  static constexpr int EXP_PER_STEP = 10, MAX_STEPS = 127;
  int times = 0, equipmentSlot = 0, gemSlot = 0;
  bool unused = false;
  void fields(auto& io) { io.byte(times).byte(equipmentSlot).byte(gemSlot).boolean(unused); }
};

struct WuhunRecord {  // WUHUN_INFO, also the answer to WUHUN_UPDATE
  int level = 0, wish = 0;
  void fields(auto& io) { io.int16(level).int16(wish); }
};

namespace FurnaceMessageSender {
inline void sendGoodsStrength(int position, int stonePosition) {
  serverSocket().send(MessageType::GOODS_STRENGTH, GoodsStrengthRequest{position, stonePosition});
}
inline void setUpStage(int position) { serverSocket().send(MessageType::GOODS_UP_STAGE, GoodsUpStageRequest{position}); }
inline void upgradeBaoshi(int times, int equipmentSlot, int gemSlot) {
  serverSocket().send(MessageType::BAOSHI_UPGRADE, BaoshiUpgradeRequest{times, equipmentSlot, gemSlot});
}
inline void wuhunUpdate() { serverSocket().send(MessageType::WUHUN_UPDATE); }
}  // namespace FurnaceMessageSender

namespace CommonMessageAdder {
inline void getWuhunInfo() { serverSocket().send(MessageType::WUHUN_INFO); }
}  // namespace CommonMessageAdder
