#pragma once
// A team votes on whether it enters the dungeon that its leader has chosen.
#include <string>
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"

namespace CopyVote {
enum State : int { waiting, agrees, refuses, levelTooLow, noEntryLeft, busy };
}

struct CopyEnterApply {
  static constexpr int ANSWER_SECONDS = 30;  // then the client refuses
  struct Member {
    int serverId = 0;
    std::string nick;
    void fields(auto& io) { io.int16(serverId).text(nick); }
  };
  int unused1 = 0, copyId = 0, stage = 0;
  std::string leaderNick;
  int unused2 = 0;
  std::vector<Member> members;  // without the leader
  void fields(auto& io) { io.byte(unused1).int32(copyId).int16(stage).text(leaderNick).byte(unused2).template list<int32_t>(members); }
};
struct CopyEnterApplyRequest {  // asks the whole team to vote on entering the dungeon
  int copyId = 0, unused1 = 1, unused2 = 0;
  void fields(auto& io) { io.int32(copyId).int16(unused1).byte(unused2); }
};
struct CopyEnterAgree {
  CopyVote::State state = CopyVote::waiting;
  CopyEnterApply::Member member;
  void fields(auto& io) { io.byte(state).record(member); }
};
struct CopyEnterAgreeRequest {
  CopyVote::State answer = CopyVote::agrees;
  int copyId = 0, stage = 0;
  void fields(auto& io) { io.int16(answer).int32(copyId).int16(stage); }
};

MESSAGE(COPY_ENTER_AGREE, 20072, CopyEnterAgreeRequest, CopyEnterAgree)
MESSAGE(COPY_ENTER_APPLY, 20073, CopyEnterApplyRequest, CopyEnterApply)

namespace SceneMessageSender {
inline void sendEnterCopyApply(int copyId) { serverSocket().send(MessageType::COPY_ENTER_APPLY, {copyId}); }
inline void sendEnterCopyAgree(CopyVote::State answer, int copyId, int stage) {
  serverSocket().send(MessageType::COPY_ENTER_AGREE, {answer, copyId, stage});
}
}  // namespace SceneMessageSender
