#pragma once
// A team's vote on the dungeon that its leader has chosen. Members who do not answer before the countdown ends, or who enter another
// dungeon, refuse. The vote ends if the leader withdraws, or if the team gets another leader.
#include "protocol/copy_vote.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/pop_up.h"

class SceneEnterCopyPanel : public PopUp {
 public:
  explicit SceneEnterCopyPanel(CopyEnterApply vote);
  bool canOpenByItself() const override { return true; }

 private:
  void showRow(int row, const std::string& nick, int state);
  void agree(const CopyEnterAgree& answer);  // shows the vote of a member, which may also be a refusal
  void onCopyEntered();
  void refuse();
  CopyEnterApply vote_;
  CountDownLabel countDown_;
};
