#pragma once
// A slot-machine cell: shows random items until stop() sets the final item.
#include <functional>
#include <vector>

#include "ui/kit/cells/base_grid.h"

class LuckGrid : public BaseGrid {
 public:
  explicit LuckGrid(std::vector<int> templateIds);
  void start();
  void stop(int finalId, std::function<void()> onStop = {});  // at the next step

 private:
  void step();
  void showRandom();
  void showGoods(int id);

  std::vector<int> showIdList_;  // the first one is shown
  bool endsWithNextStep_ = false;
  int finalId_ = 0;
  std::function<void()> onStop_;
};
