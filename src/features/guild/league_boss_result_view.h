#pragma once
// Shows the rewards from the dungeon of a guild boss. The button leads back to the boss page.
#include "core/global_data.h"
#include "data/static/world/map_template.h"
#include "protocol/guild.h"
#include "ui/kit/windows/pop_up.h"

class LeagueBossResultView : public PopUp {
 public:
  explicit LeagueBossResultView(const GuildCopyAward& award);
  bool canOpenByItself() const override { return true; }

 private:
  void showNote();
  int copyId_ = isInCopy() ? globalData.currentCopyId : globalData.lastCopyId;
};
