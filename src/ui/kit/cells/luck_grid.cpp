/*
 * Changes the item in a cell every ten ticks. start() shows an item and registers tick(); stop()
 * just notes the final item, which the next tenth tick shows before it unregisters itself and runs
 * the callback.
 */
#include "ui/kit/cells/luck_grid.h"

#include "core/ticks.h"
#include "data/static/goods/goods_template.h"

LuckGrid::LuckGrid(std::vector<int> goodsIds) : showIdList_(std::move(goodsIds)) {
  touchable(false);
  if (!showIdList_.empty()) showGoods(showIdList_[0]);
}

void LuckGrid::start() {
  count_ = 0;
  isStop_ = false;
  step();
  ticks().addTick(&LuckGrid::tick, this);
}

void LuckGrid::stop(int finalId, std::function<void()> onStop) {
  isStop_ = true;
  finalId_ = finalId;
  onStop_ = std::move(onStop);
}

void LuckGrid::tick() {
  constexpr int TICKS_PER_STEP = 10;
  if (++count_ % TICKS_PER_STEP != 0) return;
  if (!isStop_) return step();
  showGoods(finalId_);
  ticks().removeTick(&LuckGrid::tick, this);
  // Moved out first, so that the callback can call stop() again without replacing the function
  // that is running.
  if (auto onStop = std::move(onStop_)) onStop();
}

// Shows a random item, but never the same twice in a row.
void LuckGrid::step() {
  // With a single id the modulo below would divide by zero.
  if (showIdList_.size() < 2) return;
  std::swap(showIdList_[0], showIdList_[1 + random_() % (showIdList_.size() - 1)]);
  showGoods(showIdList_[0]);
}

void LuckGrid::showGoods(int id) {
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(id)) setGoodsTempInfo(goods);
}
