#include "ui/kit/cells/luck_grid.h"

#include "core/ticks.h"
#include "data/static/goods/goods_template.h"

LuckGrid::LuckGrid(std::vector<int> goodsIds) : goodsIds_(std::move(goodsIds)) {
  touchable(false);
  if (!goodsIds_.empty()) showGoods(goodsIds_[0]);
}

void LuckGrid::start() {
  ticks_ = 0;
  isStopping_ = false;
  step();
  ticks().addTick(&LuckGrid::tick, this);
}

void LuckGrid::stop(int finalId, std::function<void()> onStop) {
  isStopping_ = true;
  finalId_ = finalId;
  onStop_ = std::move(onStop);
}

void LuckGrid::tick() {
  constexpr int TICKS_PER_STEP = 10;
  if (++ticks_ % TICKS_PER_STEP != 0) return;
  if (!isStopping_) return step();
  showGoods(finalId_);
  ticks().removeTick(&LuckGrid::tick, this);
  if (auto onStop = std::move(onStop_)) onStop();
}

// Shows a random item, but never the same twice in a row.
void LuckGrid::step() {
  if (goodsIds_.size() < 2) return;
  std::swap(goodsIds_[0], goodsIds_[1 + random_() % (goodsIds_.size() - 1)]);
  showGoods(goodsIds_[0]);
}

void LuckGrid::showGoods(int id) {
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(id)) setGoodsTempInfo(goods);
}
