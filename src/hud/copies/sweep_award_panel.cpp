/*
 * Opens a panel when the event with the goods of a sweep arrives, and fills its list over several
 * frames, one cell for each entry.
 */
#include "hud/copies/sweep_award_panel.h"

#include "core/events/copies.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "engine/scene/scroll.h"
#include "ui/kit/cells/reward_cells.h"

namespace {
struct SweepCell : View {
  explicit SweepCell(const GoodsCount& goods) : View("copyRaidsCell") { showReward(*this, "cell", {goods.templateId, goods.count}); }
};
}  // namespace

SceneCopySweepAwardPanel::SceneCopySweepAwardPanel(std::vector<GoodsCount> goods)
    : PopUp("copyRaidsOverView1", "acceptBtn"), goods_(std::move(goods)) {
  set("titleLabel", texts("SceneCopySweepAwardPanel.text1"));
  set("doneLabel", texts("SceneCopySweepAwardPanel.text2"));
  set("awardLabel", texts("SceneCopySweepAwardPanel.text3"));
  set("acceptBtn", texts(Synonym::ok));
  // Registered before the first addCells(), because that call already removes the tick if there
  // are no goods.
  ticks().addTick(&SceneCopySweepAwardPanel::addCells, this);
  // Fills the first cells now, so that the list does not start empty.
  addCells();
}

// The list may be long, so each frame adds only as many cells as fit in sight.
void SceneCopySweepAwardPanel::addCells() {
  constexpr size_t CELLS_PER_FRAME = 6;
  auto& list = at<ListView>("goodsList");
  auto count = static_cast<size_t>(list.count());
  // The length of the list is the progress: 14 goods give 6, 12 and then 14 cells, and the next
  // call ends the ticks.
  if (count == goods_.size()) return ticks().removeTick(&SceneCopySweepAwardPanel::addCells, this);
  for (size_t i = count; i < std::min(count + CELLS_PER_FRAME, goods_.size()); ++i) list.push(*make<SweepCell>(goods_[i]));
}

SweepAwards::SweepAwards() { models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyEntrus, &SweepAwards::show, this); }
