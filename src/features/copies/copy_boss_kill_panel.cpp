#include "features/copies/copy_boss_kill_panel.h"

#include "core/events/copy.h"
#include "core/texts.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/cells/goods_info_grid.h"

CopyBossKillPanel::CopyBossKillPanel()
    : PopUp("copyBossKillPanel"), exp_(addCell("cellbg1", CategoryType::expItem)), copper_(addCell("cellbg2", CategoryType::copperItem)) {}

GoodsInfoGrid& CopyBossKillPanel::addCell(std::string_view place, int goodsId) {
  constexpr int BEST_QUALITY = 6;
  auto& cell = put<GoodsInfoGrid>(place);
  cell.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(goodsId));
  cell.setQualityEffect(BEST_QUALITY);
  return cell;
}

void CopyBossKillPanel::setData(const BossKill& gains) {
  constexpr int SECONDS = 3;
  exp_.setCount(gains.exp);
  copper_.setCount(gains.copper);
  showSeconds(SECONDS);
  count_.start(SECONDS, [this](int left) { showSeconds(left); }, [this] { dispose(); });
}

void CopyBossKillPanel::showSeconds(int left) { set("number_label", left, texts("CopyBossKillPanel.text1")); }
