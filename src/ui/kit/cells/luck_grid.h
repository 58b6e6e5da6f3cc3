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
  void stop(int finalId, std::function<void()> landed = {});  // takes effect at the next step

 private:
  void tick();
  void step();
  void showGoods(int id);

  std::vector<int> showIdList_;  // the first one is shown
  int count_ = 0;
  bool isStop_ = false;
  int finalId_ = 0;
  std::function<void()> landed_;
  std::minstd_rand random_{std::random_device()()};
};
