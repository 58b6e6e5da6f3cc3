/*
 * Turns the kind of gift into one goods template id, which then supplies both the reward cell and
 * the name label.
 */
#include "features/daily/get_task_award_view.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/static/goods/goods_template.h"
#include "data/static/tasks/task_ring_template.h"
#include "ui/kit/cells/reward_cells.h"

GetTaskAwardView::GetTaskAwardView(TaskGift::Gift gift) : PopUp("getBoxAwardPanel", "ok_btn_Copy0") {
  int templateId = gift == TaskGift::ofLoop ? TaskRingTemplateInfo::LOOP_GIFT : TaskRingTemplateInfo::GUILD_GIFT;
  showReward(*this, "grid_bg_Copy0", {templateId, 1});
  // X1 repeats the count of 1 given to showReward. An id without a template leaves the label
  // untouched.
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(templateId)) set("Label_367228", goods->name, "X1");
  set("ok_btn_Copy0", texts(Synonym::ok));
}
