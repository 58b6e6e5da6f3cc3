#pragma once
// Shows the rewards from the dungeon of a guild boss. The button leads back to the boss page.
#include "core/global_data.h"
#include "protocol/league.h"
#include "ui/kit/windows/pop_up.h"

class LeagueBossResultView : public PopUp {
 public:
  explicit LeagueBossResultView(const ClubcopyAward& award);
  bool canOpenByItself() const override { return true; }

 private:
  void showNote();
  int copyId_ = globalData.currentCopyId > 0 ? globalData.currentCopyId : globalData.lastCopyId;
};
