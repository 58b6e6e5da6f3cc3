#pragma once
// Messages about the equipment and the skills of the companions.
#include <vector>

#include "engine/services/socket.h"
#include "protocol/companions.h"
#include "protocol/message_type.h"

MESSAGE(SPECIAL_INFO, 20285)

struct SpecialInfo {  // the equipment that companions wear
  struct Piece {
    int templateId = 0, level = 0, stage = 0, growValue = 0, strengthLevel = 0, luckValue = 0;
    void fields(auto& io) { io.int32(templateId).byte(level).byte(stage).int32(growValue).byte(strengthLevel).int32(luckValue); }
  };
  std::vector<Piece> pieces;
  void fields(auto& io) { io.template list<int16_t>(pieces); }
};

struct RefineInfo {  // SPECIAL_JINGLIAN_INFO: how far the equipment of one kind of companion is refined
  struct Piece {
    int position = 0, level = 0, progress = 0;
    int unused1 = 0, unused2 = 0;
    void fields(auto& io) { io.int32(position).ubyte(level).int32(progress).byte(unused1).int32(unused2); }
  };
  CompanionKind::Kind kind{};
  std::vector<Piece> pieces;
  void fields(auto& io) { io.byte(kind).template list<int16_t>(pieces); }
};

struct CompanionSkillRequest {
  int skillId = 0;
  int level = 0;  // the level to reach
  void fields(auto& io) { io.int32(skillId).byte(level); }
};

namespace CommonMessageAdder {
inline void requestCompanionSkill(CompanionKind::Kind kind, int skillId, int level) {
  if (int type = companionMessages(kind).skill) serverSocket().send(type, CompanionSkillRequest{skillId, level});
}
}  // namespace CommonMessageAdder
