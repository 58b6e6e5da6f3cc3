#include "hud/copies/copy_result.h"

#include <array>

#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/copies/copy_info_base.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "engine/scene/sprite.h"
#include "hud/copies/copy_panels.h"
#include "protocol/copies.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/windows/ui_click_container.h"

void CopyResult::add(const std::vector<GoodsCount>& entries, size_t first) {
  int64_t purse = 0;  // copper from the last entry that contains any; earlier ones do not count
  for (size_t i = 0; i < std::min(first, entries.size()) && goods.size() < CELLS; ++i) {
    auto [goodsId, count] = entries[i];
    auto* row = allTemplates::goodsTemplateList->getTemplate(goodsId);
    if (!row) continue;
    if (row->categoryId == CategoryType::copperType) purse = int64_t{row->property[0]} * count;
    else goods.push_back({goodsId, count});
  }
  copper += purse;
}

CopyResult CopyResult::ofDrops(const CopyInfoBase& copy) {
  CopyResult result{.exp = copy.totalExp};
  result.add(copy.itemList);
  return result;
}

CopyResult CopyResult::ofAward(const CopyInfoBase& copy) {
  CopyResult result{.exp = copy.awardExp, .copper = copy.awardCopper};
  result.add(copy.goodsList);
  return result;
}

void CopyCompletePanel::open(CopyResult result) { globalManager.uiClickContainer->addItem(*make<CopyCompletePanel>(std::move(result))); }

CopyCompletePanel::CopyCompletePanel(CopyResult result)
    : PopUp(result.captions.title.empty() ? "copyOverView5" : "copyOverView4"), leaves_(result.leaves), next_(result.next) {
  constexpr int SECONDS = 5;
  bool withGoods = result.captions.title.empty();
  withGoods ? showGoods(result) : showFigures(result);

  const char* button = withGoods ? "quitBtn" : "btnGet";
  std::string first = texts(result.captions.button);
  bool counts = first.find("%s") != first.npos;
  std::string counting = counts ? first : texts("common.btnlabel1") + "%s";
  set(button, counts ? filled(first, SECONDS) : first);
  onClose(button, [this] { close(); });
  count_.restWithout(at<Button>(button));
  count_.start(SECONDS, [this, button, counting](int left) { set(button, filled(counting, left)); }, [this] { close(); });
}

void CopyCompletePanel::showGoods(const CopyResult& result) {
  set("honourLabel", texts(result.captions.heading));
  set("honourLabel_Copy0", texts(result.captions.copper));
  if (!result.captions.exp.empty()) set("honourLabel_Copy1", texts(result.captions.exp));
  set("txtV2", result.copper);
  set("txtV4", result.exp);
  set("tipsLabel", texts("WorldBossVipCompletePanel.text5"));
  showRewards(*this, "itemArea", result.goods, Align::Centre);
  show("copperRow", result.copper > 0);
  show("expRow", !result.captions.exp.empty());
  show("itemArea", !result.goods.empty());
  closeGaps();
}

// Closes the gaps where rows without gains are hidden, and centres the remaining rows.
void CopyCompletePanel::closeGaps() {
  constexpr float GAP = 8;
  const std::array rows{&at<Widget>("copperRow"), &at<Widget>("expRow"), &at<Widget>("itemArea")};  // from top to bottom
  for (size_t gone = 0; gone < rows.size(); ++gone) {
    if (rows[gone]->enabled()) continue;
    float half = (rows[gone]->size().h + GAP) / 2;
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->y(rows[i]->y() + (i < gone ? -half : half));
  }
}

void CopyCompletePanel::showFigures(const CopyResult& result) {
  set("titleLabel_Copy1", texts(result.captions.title));
  set("honourLabel", texts(result.captions.heading));
  set("copperLabel", texts(result.captions.copper));
  set("expLabel", texts(result.captions.exp));
  show("txtMission", result.reached.has_value());
  set("txtMission", result.reached.value_or(0));
  lineUp(at<Widget>("verdictRow"), 8, Align::Centre);
  set("txtTime", result.copper);
  set("txtExp", result.exp);
}

void CopyCompletePanel::close() {
  auto next = std::exchange(next_, {});
  if (leaves_ && globalData.currentCopyId > 0) SceneMessageSender::sendQuitCopy();
  dispose();
  copyPanels().leadTo(std::move(next));
}
