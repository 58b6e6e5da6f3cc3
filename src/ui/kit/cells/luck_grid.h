#pragma once
// A slot-machine cell: shows random items until stop() sets the final item.
#include <functional>
#include <random>
#include <vector>

#include "ui/kit/cells/base_grid.h"

class LuckGrid : public BaseGrid {
 public:
  explicit LuckGrid(std::vector<int> goodsIds);
  void start();
  void stop(int finalId, std::function<void()> onStop = {});  // at the next step

 private:
  void tick();
  void step();
  void showGoods(int id);

  std::vector<int> showIdList_;  // the first one is shown
  int count_ = 0;                // ticks since the start
  bool isStop_ = false;          // whether it ends with the next step
  int finalId_ = 0;
  std::function<void()> onStop_;
  std::minstd_rand random_{std::random_device()()};
};
