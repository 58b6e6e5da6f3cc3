#include "features/daily/get_task_award_view.h"

#include "core/texts.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/cells/reward_cells.h"

GetTaskAwardView::GetTaskAwardView(int kind) : PopUp("getBoxAwardPanel") {
  constexpr int LOOP_GIFT = 160002, GUILD_GIFT = 160003;
  int gift = kind == ofLoop ? LOOP_GIFT : GUILD_GIFT;
  showReward(*this, "grid_bg_Copy0", {gift, 1});
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(gift)) set("Label_367228", goods->name, "X", 1);
  set("ok_btn_Copy0", texts("MarryRingTip.text3"));
  onTap("ok_btn_Copy0", [this] { dispose(); });
}
