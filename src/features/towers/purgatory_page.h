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
  bool isChestClaimable(int chest) const;  // `chest` is counted from 1
};

class SceneTryCopyLYPanel : public View {
 public:
  static constexpr int SHOWN_CHEST_COUNT = 4;
  SceneTryCopyLYPanel();

 private:
  void rankUpdate();
  void infoUpdate();
  void showChest(int button, int chest, bool isClaimable);  // the page has buttons for four chests, 0 to 3; `chest` as above
  void claimOrShowChest(int button);
  void enterOrAskToReset();
  void enterForTutorial();
  void askToReset(std::string_view questionKey);
  void askToSweep();
  void sweep();

  std::array<WeakRef<Effect>, SHOWN_CHEST_COUNT> glows_;
};
