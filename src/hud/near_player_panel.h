#pragma once
// Lists nearby players and nearby objects that can be gathered, so that they can be selected even in a crowd. The player can also invite
// others to the team here, or leave the team.
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class NearPlayerPanel : public PopUp {
 public:
  NearPlayerPanel();

 private:
  void updateView();
  void updateTeam();
  void invite();
  void leaveTeam();
  Ref<Widget> makePlayerRow(int64_t id);
  Ref<Widget> makeCollectRow(int64_t id);

  RowsById players_, collects_;
};
