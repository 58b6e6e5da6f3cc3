/*
 * Turns the gains of a dungeon into a pop-up that closes after five seconds or on its button. A
 * CopyResult is built from the drops or from the award, and its title decides between the layout
 * with goods and the one with numbers. Both ways of closing run close(), which leaves the dungeon
 * if requested and hands the next page to copyPanels().
 */
#include "hud/copies/copy_result.h"

#include <array>

#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/copies/copy_info_base.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/map_template.h"
#include "engine/scene/sprite.h"
#include "hud/copies/copy_panels.h"
#include "protocol/copies.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/windows/ui_click_container.h"

void CopyResult::add(const std::vector<GoodsCount>& entries, size_t maxEntries) {
  int64_t lastCopper = 0;
  // Skipped entries and copper items still use up `maxEntries`, though they take no place in
  // `goods`. Once `goods` is full the loop ends, so copper behind that point is not counted.
  for (size_t i = 0; i < std::min(maxEntries, entries.size()) && goods.size() < MAX_GOODS; ++i) {
    auto [templateId, count] = entries[i];
    auto* row = allTemplates::goodsTemplateList->getTemplate(templateId);
    if (!row) continue;
    // Overwrites the copper of an earlier item: 2 items of 100 followed by 3 items of 50 give 150,
    // not 350.
    if (row->categoryId == CategoryType::copperType) lastCopper = int64_t{row->usedAmount()} * count;
    else goods.push_back({templateId, count});
  }
  copper += lastCopper;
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
    : PopUp(result.captions.title.empty() ? "copyOverView5" : "copyOverView4"),
      leavesCopy_(result.leavesCopy),
      openNextPage_(result.openNextPage) {
  constexpr int SECONDS = 5;
  bool hasGoods = result.captions.title.empty();
  if (hasGoods) showGoods(result);
  else showNumbers(result);

  const char* button = hasGoods ? "quitBtn" : "btnGet";
  std::string caption = texts(result.captions.button);
  bool showsSeconds = caption.find("%s") != caption.npos;
  std::string countDownCaption = showsSeconds ? caption : texts(Word::ok) + "%s";
  set(button, showsSeconds ? formatText(caption, SECONDS) : caption);
  onClose(button, [this] { close(); });
  countDown_.pauseWhileCovered(at<Button>(button));
  countDown_.start(
      SECONDS, [this, button, countDownCaption](int secondsLeft) { set(button, formatText(countDownCaption, secondsLeft)); },
      [this] { close(); });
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
  // Must follow the calls of show(), because it reads which rows are hidden. It moves rows from
  // where they stand, so it may run only once.
  closeGaps();
}

// Closes the gaps where rows without gains are hidden, and centres the remaining rows.
void CopyCompletePanel::closeGaps() {
  constexpr float GAP = 8;
  const std::array rows{&at<Widget>("copperRow"), &at<Widget>("expRow"), &at<Widget>("itemArea")};  // from top to bottom
  for (size_t hidden = 0; hidden < rows.size(); ++hidden) {
    if (rows[hidden]->enabled()) continue;
    // Each side takes half of the gap, which keeps the block centred: for a hidden row 32 high,
    // the rows before and after it each move by (32 + 8) / 2 = 20.
    float offset = (rows[hidden]->size().h + GAP) / 2;
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->y(rows[i]->y() + (i < hidden ? -offset : offset));
  }
}

void CopyCompletePanel::showNumbers(const CopyResult& result) {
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
  // Moved out before dispose(), so that handing on the page does not depend on this object.
  auto openNextPage = std::exchange(openNextPage_, {});
  // The player may have left already while the pop-up was open, and then there is nothing to quit.
  if (leavesCopy_ && isInCopy()) SceneMessageSender::sendQuitCopy();
  dispose();
  // If the player is still inside, the page waits there until a map outside is ready.
  copyPanels().openPageOutside(std::move(openNextPage));
}
