#pragma once
// The purgatory tower's page: the best players, the chests on every tenth floor, and buttons to continue, restart, or win without a fight.
#include <array>

#include "ui/kit/effects/effect.h"
#include "ui/kit/view.h"

struct PurgatoryClimb {
  int floorCount = 0;
  int bestFloor = 0;  // the highest ever beaten
  int nextFloor = 1;
  static PurgatoryClimb current();
  bool isChestClaimable(int chestNumber) const;
};

class SceneTryCopyLYPanel : public View {
 public:
  static constexpr int SHOWN_CHEST_COUNT = 4;
  SceneTryCopyLYPanel();

 private:
  void rankUpdate();
  void infoUpdate();
  void showChest(int buttonIndex, int chestNumber, bool isClaimable);
  void claimOrShowChest(int buttonIndex);
  void enterOrAskToReset();
  void enterForTutorial();
  void askToReset(std::string_view questionKey);
  void askToSweep();
  void sweep();

  std::array<WeakRef<Effect>, SHOWN_CHEST_COUNT> glows_;
};
