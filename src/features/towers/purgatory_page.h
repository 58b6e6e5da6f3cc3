#pragma once
// The purgatory tower's page: the best players, the chests on every tenth floor, and buttons to continue, restart, or win without a fight.
#include <array>

#include "ui/kit/effects/effect.h"
#include "ui/kit/view.h"

struct PurgatoryClimb {
  int floors = 0;  // in the whole tower
  int best = 0;    // the highest floor ever beaten
  int today = 1;   // the next floor to fight
  static PurgatoryClimb now();
  bool chestWaits(int chest) const;  // `chest` is counted from 1
};

class SceneTryCopyLYPanel : public View {
 public:
  static constexpr int CHESTS = 4;  // chests that are shown
  SceneTryCopyLYPanel();

 private:
  void rankUpdate();
  void infoUpdate();
  void showChest(int place, int chest, bool waits);
  void tapChest(int place);
  void goOn();
  void enterForTutorial();
  void askReset(std::string_view question);
  void askSweep();
  void sweep();

  std::array<WeakRef<Effect>, CHESTS> glows_;
};
