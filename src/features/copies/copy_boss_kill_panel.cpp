/*
 * Shows the experience and copper gained from a boss for three seconds. The constructor creates
 * the two cells with their icons, and setData() then fills in the amounts and starts the countdown
 * that disposes of the panel, so without setData() it does not close by itself.
 */
#include "features/copies/copy_boss_kill_panel.h"

#include "core/events/copies.h"
#include "core/texts.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/cells/goods_info_grid.h"

CopyBossKillPanel::CopyBossKillPanel()
    : PopUp("copyBossKillPanel"),
      exp_(addCell("cellbg1", CategoryType::expItem)),
      copperCell_(addCell("cellbg2", CategoryType::copperItem)) {}

GoodsInfoGrid& CopyBossKillPanel::addCell(std::string_view widgetName, int templateId) {
  constexpr int BEST_QUALITY = 6;
  auto& cell = put<GoodsInfoGrid>(widgetName);
  cell.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(templateId));
  cell.setQualityEffect(BEST_QUALITY);
  return cell;
}

void CopyBossKillPanel::setData(const BossKill& gains) {
  constexpr int SHOWN_SECONDS = 3;
  exp_.setCount(gains.exp);
  copperCell_.setCount(gains.copper);
  // Written directly so that the label shows 3 from the start, whenever the first callback of the
  // countdown comes.
  showSecondsLeft(SHOWN_SECONDS);
  countDown_.start(SHOWN_SECONDS, [this](int secondsLeft) { showSecondsLeft(secondsLeft); }, [this] { dispose(); });
}

void CopyBossKillPanel::showSecondsLeft(int secondsLeft) { set("number_label", secondsLeft, texts("CopyBossKillPanel.text1")); }
