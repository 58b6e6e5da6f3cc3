#pragma once
// Messages about the equipment and the skills of the companions.
#include <vector>

#include "engine/services/socket.h"
#include "protocol/companions.h"
#include "protocol/message_type.h"

struct SpecialInfo {  // the equipment that companions wear
  // The sandbox saves this record: new fields belong at its end.
  struct Piece {
    int templateId = 0, level = 0, stage = 0, growValue = 0, strengthLevel = 0, luckValue = 0;
    void fields(auto& io) { io.int32(templateId).byte(level).byte(stage).int32(growValue).byte(strengthLevel).int32(luckValue); }
  };
  std::vector<Piece> pieces;
  void fields(auto& io) { io.template list<int16_t>(pieces); }
};

struct RefineInfo {  // how far the equipment of one kind of companion is refined
  struct Piece {
    int position = 0, level = 0, progress = 0;
    int unused1 = 0, unused2 = 0;
    void fields(auto& io) { io.int32(position).ubyte(level).int32(progress).byte(unused1).int32(unused2); }
  };
  CompanionKind::Kind kind{};
  std::vector<Piece> pieces;
  void fields(auto& io) { io.byte(kind).template list<int16_t>(pieces); }
};

MESSAGE(SPECIAL_INFO, 20285, NotSent, SpecialInfo)
MESSAGE(SPECIAL_JINGLIAN_INFO, 20286, CompanionRequest, RefineInfo)

namespace XiaofeiMessageSender {
inline void sendGetJingLianInfo(CompanionKind::Kind kind) { serverSocket().send(MessageType::SPECIAL_JINGLIAN_INFO, {kind}); }
}  // namespace XiaofeiMessageSender
