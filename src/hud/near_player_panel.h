#pragma once
// Lists the players and the objects to gather nearby. Here the player can select what is hard to tap in a crowd, and invite others to a
// team or leave it.
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class NearPlayerPanel : public PopUp {
 public:
  NearPlayerPanel();

 private:
  void tick();
  void updateView();
  void updateTeam();
  void invite();
  void leaveTeam();
  Ref<Widget> makePlayerRow(int64_t id);
  Ref<Widget> makeCollectRow(int64_t id);

  RowsById players_, collects_;
  int frameCount_ = 0;
};
