#pragma once
// Codes by which players bring their friends into the game.
#include <string>

#include "engine/services/socket.h"
#include "protocol/message_type.h"

struct InviteCodeGet {
  enum State : int { unused, ready, claimed };
  static constexpr size_t LENGTH = 10;              // of every code, in bytes
  static constexpr int MIN_LEVEL_FOR_WELCOME = 40;  // hero level for the reward for entering a friend's code

  std::string code;  // the player's own code
  int count = 0;     // number of players who have entered the code
  int award = 0;     // one decimal digit for the reward of each tier, beginning with the last digit; 0 = not claimed
  State state{};     // of the reward for entering a friend's code
  void fields(auto& io) { io.text(code).int16(count).int32(award).byte(state); }
};
struct InviteCodeUseRequest {
  std::string code;
  void fields(auto& io) { io.text(code); }
};
struct InviteCodeUse {
  enum Result : int { taken = 1, usedBefore, unknown };
  Result result{};
  void fields(auto& io) { io.byte(result); }
};
struct InviteCodeAwardRequest {
  int awardId = 0;
  void fields(auto& io) { io.int16(awardId); }
};

MESSAGE(INVITE_CODE_AWARD, 20174, InviteCodeAwardRequest, NotSent)
MESSAGE(INVITE_CODE_GET, 20175, NoFields, InviteCodeGet)
MESSAGE(INVITE_CODE_USE, 20176, InviteCodeUseRequest, InviteCodeUse)

namespace CommonMessageAdder {
inline void sendGetInviteCode() { serverSocket().send(MessageType::INVITE_CODE_GET); }
inline void sendUseInviteCode(const std::string& code) { serverSocket().send(MessageType::INVITE_CODE_USE, {code}); }
inline void sendGetInviteCodeAward(int awardId) { serverSocket().send(MessageType::INVITE_CODE_AWARD, {awardId}); }
}  // namespace CommonMessageAdder
