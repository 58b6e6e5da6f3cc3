/*
 * Spins on a timer: start shows a random item and schedules step every 10 ticks, and stop merely
 * leaves the final item for step, which shows it, ends the timer and runs the callback.
 */
#include "features/companions/luck_grid.h"

#include "core/ticks.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/chance.h"

LuckGrid::LuckGrid(std::vector<int> templateIds) : showIdList_(std::move(templateIds)) {
  touchable(false);
  if (!showIdList_.empty()) showGoods(showIdList_[0]);
}

void LuckGrid::start() {
  constexpr int TICKS_PER_STEP = 10;
  endsWithNextStep_ = false;
  showRandom();
  ticks().callEvery(TICKS_PER_STEP, &LuckGrid::step, this);
}

void LuckGrid::stop(int finalId, std::function<void()> onStop) {
  endsWithNextStep_ = true;
  finalId_ = finalId;
  onStop_ = std::move(onStop);
}

void LuckGrid::step() {
  if (!endsWithNextStep_) return showRandom();
  showGoods(finalId_);
  ticks().removeTick(&LuckGrid::step, this);
  // Moved out first, so the callback can spin the cell again and set a new onStop_.
  if (auto onStop = std::move(onStop_)) onStop();
}

// Never shows the same item twice in a row.
void LuckGrid::showRandom() {
  if (showIdList_.size() < 2) return;
  // Index 0 is the shown item and is left out of the draw: with ids 5, 6, 7 and a draw of 2 the
  // list becomes 7, 6, 5.
  std::swap(showIdList_[0], showIdList_[chance::integer(1, std::ssize(showIdList_) - 1)]);
  showGoods(showIdList_[0]);
}

void LuckGrid::showGoods(int id) {
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(id)) setGoodsTempInfo(goods);
}
