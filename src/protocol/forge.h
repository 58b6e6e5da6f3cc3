#pragma once
// Messages of the forge, where players improve their equipment: strengthening, advancing, gems and the martial soul.
#include "engine/services/socket.h"
#include "protocol/gems.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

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
// Before this answer, the server sends the changed equipment in a separate message.
struct ForgeResult {
  bool success = false;
  int64_t goodsId = 0;
  void fields(auto& io) { io.boolean(success).number(goodsId); }
};

struct BaoshiUpgradeRequest {
  static constexpr int EXP_PER_STEP = 10, MAX_STEPS = 127;
  int times = 0, equipmentSlot = 0, gemNumber = 0;
  bool unused = false;
  void fields(auto& io) { io.byte(times).byte(equipmentSlot).byte(gemNumber).boolean(unused); }
};

struct WuhunRecord {  // also answers WUHUN_UPDATE
  int level = 0, wish = 0;
  void fields(auto& io) { io.int16(level).int16(wish); }
};

MESSAGE(BAOSHI_UPGRADE, 20022, BaoshiUpgradeRequest, SlotGems)
MESSAGE(GOODS_ADVANCE, 20141, NotSent, NotSent)
MESSAGE(GOODS_AUTO_STRENGTH, 20142, NotSent, NotSent)
MESSAGE(GOODS_BATCH_REBUILD, 20143, NotSent, NotSent)
MESSAGE(GOODS_REBUILD, 20152, NotSent, NotSent)
MESSAGE(GOODS_REBUILD_REPLACE, 20153, NotSent, NotSent)
MESSAGE(GOODS_STRENGTH, 20156, GoodsStrengthRequest, ForgeResult)
MESSAGE(GOODS_UPGRADE, 20157, NotSent, NotSent)
MESSAGE(GOODS_UP_STAGE, 20158, GoodsUpStageRequest, ForgeResult)
MESSAGE(WUHUN_INFO, 20365, NoFields, WuhunRecord)
MESSAGE(WUHUN_UPDATE, 20366, NoFields, NotSent)

namespace FurnaceMessageSender {
inline void sendGoodsStrength(int position, int stonePosition) {
  serverSocket().send(MessageType::GOODS_STRENGTH, {position, stonePosition});
}
inline void setUpStage(int position) { serverSocket().send(MessageType::GOODS_UP_STAGE, {position}); }
inline void upgradeBaoshi(int times, int equipmentSlot, int gemNumber) {
  serverSocket().send(MessageType::BAOSHI_UPGRADE, {times, equipmentSlot, gemNumber});
}
inline void wuhunUpdate() { serverSocket().send(MessageType::WUHUN_UPDATE); }
}  // namespace FurnaceMessageSender

namespace CommonMessageAdder {
inline void getWuhunInfo() { serverSocket().send(MessageType::WUHUN_INFO); }
}  // namespace CommonMessageAdder
