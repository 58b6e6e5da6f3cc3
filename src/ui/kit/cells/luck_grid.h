#pragma once
// A slot-machine cell: it cycles through items until it is told where to stop.
#include <functional>
#include <random>
#include <vector>

#include "ui/kit/cells/base_grid.h"

class LuckGrid : public BaseGrid {
 public:
  explicit LuckGrid(std::vector<int> goodsIds);  // shows the first
  void start();
  void stop(int finalId, std::function<void()> landed = {});  // with its next step

 private:
  void tick();
  void step();
  void showGoods(int id);

  std::vector<int> showIdList_;  // the one on show is the first
  int count_ = 0;
  bool isStop_ = false;
  int finalId_ = 0;
  std::function<void()> landed_;
  std::minstd_rand random_{std::random_device()()};
};
