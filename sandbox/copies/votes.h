#pragma once
// A team enters a dungeon when all its members have agreed. Bots always agree, and join the fight.
#include "protocol/copy_vote.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

class Votes : public Topic {
 public:
  explicit Votes(World& theWorld);
  void ask(Player& leader, const CopyTemplateInfo& copy, const std::vector<int64_t>& mates);
  void cancel(int64_t leaderId, int copyId) {
    if (votes_.contains(leaderId) && votes_.at(leaderId).copyId == copyId) callOff(leaderId, leaderId);
  }
  bool concern(int64_t heroId) { return voteOf(heroId) != votes_.end(); }  // whether the hero leads a vote or takes part in one

 private:
  struct Vote {
    int copyId = 0;
    int64_t askedAt = 0;            // time in ms at which the members were asked
    std::map<int64_t, int> states;  // by hero id: the member's CopyVote::State
  };
  void loggedOut(Player& player) override;

  void apply(Player& leader, const CopyEnterApplyRequest& request);
  void answer(Player& player, const CopyEnterAgreeRequest& request);
  std::map<int64_t, Vote>::iterator voteOf(int64_t heroId);
  int fitness(Player& player, int copyId);
  void count(int64_t leaderId, int64_t memberId, int state);
  void callOff(int64_t leaderId, int64_t whoStays, const std::string& why = "无法同行");
  void setOut(int64_t leaderId);

  std::vector<Player*> voters(int64_t leaderId);
  void tellAnswer(int64_t leaderId, int64_t heroId, int state);
  template <class Record>
  void tell(int64_t leaderId, int type, const Record& record) {
    for (auto* player : voters(leaderId)) player->send(type, record);
  }
  Copies& copies() { return world.topic<Copies>(); }

  std::map<int64_t, Vote> votes_;  // by the leader's hero id
};

}  // namespace sandbox
