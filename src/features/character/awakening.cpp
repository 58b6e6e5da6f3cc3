/*
 * Finds the next step of the awakening and decides whether the hero can take it. Both canTakeStep
 * and checkAndTakeStep start from findNextStep and apply the same two conditions, level and items,
 * so they have to be changed together. Nothing is altered locally: the step is only requested from
 * the server.
 */
#include "features/character/awakening.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/look_template.h"
#include "data/static/hero/wake_up_template.h"
#include "engine/base/find.h"
#include "protocol/hero.h"

namespace Awakening {

static bool hasItems(const WakeUpTemplateInfo& row) {
  // Only the first entry of the price counts. RolePropertyView shows the same entry.
  auto price = entryAt(row.item, 0);
  return models::goodsInfoList->getGoodsCount(price.goodsTemplateId) >= price.count;
}

const WakeUpTemplateInfo* findNextStep() {
  // The state is the number of the last step taken: with wakeUpState 1, row 2 is next.
  return isAwakened() ? nullptr : allTemplates::wakeUpTemplateList->getTemplate(selfInfo().wakeUpState + 1);
}

bool canTakeStep() {
  auto* row = findNextStep();
  return row && selfInfo().level >= row->needLevel && hasItems(*row);
}

void checkAndTakeStep() {
  constexpr const char* LEVEL_TOO_LOW_KEYS[] = {"RolePropertyView.text11", "RolePropertyView.text12", "RolePropertyView.text13"};
  auto* row = findNextStep();
  if (!row) return;
  if (selfInfo().level < row->needLevel) {
    // A step without a text in the table is refused without a tip.
    if (auto* key = findNth(LEVEL_TOO_LOW_KEYS, row->templateId)) notice().showTip(std::to_string(row->needLevel) + texts(*key));
  } else if (!hasItems(*row)) {
    notice().showTip(texts("RolePropertyView.text10"));
  } else {
    RoleMessageSender::sendWakeUpUpdate();
  }
}

}  // namespace Awakening
