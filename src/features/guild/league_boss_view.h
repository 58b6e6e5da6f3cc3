#pragma once
// The guild's boss dungeons: the progress in each, and the nine bosses of the chosen dungeon.
#include "ui/kit/view.h"

struct CopyTemplateInfo;

class LeagueBossItemView : public View {
 public:
  LeagueBossItemView(const CopyTemplateInfo* copy, std::function<void(const CopyTemplateInfo&)> onChosen);

 private:
  void showProgress();
  void askToReset();

  const CopyTemplateInfo& copy_;
};

// The bosses of one dungeon. Covers the list of dungeons.
class LeagueBossView2 : public View {
 public:
  explicit LeagueBossView2(const CopyTemplateInfo& copy);

 private:
  void showBosses();
  void enter();

  const CopyTemplateInfo& copy_;
  int bossNumber_ = 1;  // the current boss, counted from 1; 10 when all nine are dead
};

class LeagueBossView : public View {
 public:
  LeagueBossView();
};
