#pragma once
// Who is near, and what can be gathered there: a way to choose what a finger cannot find in a crowd, to make a team, and to leave it.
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
