#pragma once
// A team enters a dungeon when all its members have agreed. Bots always agree, and join the fight.
#include "protocol/copy_vote.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

class EntryVotes : public Feature {
 public:
  explicit EntryVotes(World& theWorld);
  // `agreed`: the mates who need not answer
  void start(Player& leader, const CopyTemplateInfo& copy, const std::vector<int64_t>& mates, const std::vector<int64_t>& agreed = {});
  void cancel(int64_t leaderId, int copyId) {
    if (votes_.contains(leaderId) && votes_.at(leaderId).copyId == copyId) cancelVote(leaderId, leaderId);
  }
  void agree(int64_t memberId, int copyId);                                   // does nothing if the member is in no vote on this dungeon
  bool isInVote(int64_t heroId) { return findVote(heroId) != votes_.end(); }  // as the leader or a member

 private:
  struct Vote {
    int copyId = 0;
    int64_t startedAtMs = 0;
    std::map<int64_t, CopyVote::State> states;  // by hero id
  };
  void onLogout(Player& player) override;

  void apply(Player& leader, const CopyEnterApplyRequest& request);
  void answer(Player& player, const CopyEnterAgreeRequest& request);
  std::map<int64_t, Vote>::iterator findVote(int64_t heroId);
  CopyVote::State checkMember(Player& player, int copyId);  // CopyVote::agrees, or why the player cannot enter
  void countAnswer(int64_t leaderId, int64_t memberId, CopyVote::State state);
  void cancelVote(int64_t leaderId, int64_t hinderingId, const std::string& reason = "无法同行");
  void enterCopy(int64_t leaderId);

  std::vector<Player*> voters(int64_t leaderId);
  void sendAnswer(int64_t leaderId, int64_t heroId, CopyVote::State state);
  template <class Record>
  void sendToVoters(int64_t leaderId, ServerMessage<Record> type, const std::type_identity_t<Record>& record) {
    for (auto* player : voters(leaderId)) player->send(type, record);
  }
  Copies& copies() { return world.feature<Copies>(); }

  std::map<int64_t, Vote> votes_;  // by the leader's hero id
};

}  // namespace sandbox
