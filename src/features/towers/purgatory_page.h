#pragma once
// The purgatory tower's page: who has come highest, the chests of every tenth floor, and the ways to go on, sweep or begin anew.
#include <array>

#include "ui/kit/effects/effect.h"
#include "ui/kit/view.h"

struct PurgatoryClimb {
  int floors = 0;  // that there are
  int best = 0;    // that were ever beaten
  int today = 1;   // the next to be fought
  static PurgatoryClimb now();
  bool chestWaits(int chest) const;  // from 1
};

class SceneTryCopyLYPanel : public View {
 public:
  static constexpr int CHESTS = 4;  // that are shown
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
