#include "features/copies/expedition.h"

#include <algorithm>

#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_template.h"

static const CopyTemplateInfo* expeditionRow() { return allTemplates::copyTemplateList->getTemplate(CopyId::EXPEDITION); }

Expedition Expedition::now() {
  auto& copies = *models::copyInfo;
  auto& record = copies.getCopyInfo(CopyId::EXPEDITION);
  Expedition run{.chapter = std::clamp(copies.chapter, 0, CHAPTERS - 1),
                 .bestId = copies.getMaxMission(CopyId::EXPEDITION),
                 .todayId = copies.getTodayMaxMission(CopyId::EXPEDITION),
                 .chestTaken = record.state == 1,
                 .resets = record.restNum};
  if (run.todayId != 0 && expeditionRow()) run.next = expeditionRow()->missionIdToIndex(run.todayId);
  if (run.next < 1) run.next = BOSSES * CHAPTERS + 1;
  return run;
}

const CopyMissionTemplateInfo* Expedition::mission(int position) {
  return expeditionRow() ? allTemplates::copyMissionTemplateList->getTemplate(expeditionRow()->missionIndexToId(position)) : nullptr;
}

// Before the first fight after a reset, todayId is 0. The price is then counted from the id of the first boss, because the difference to 0
// would always be large enough for all bosses.
int Expedition::sweepPrice() const {
  constexpr int GOLD_PER_BOSS = 2;
  auto* first = mission(1);
  int64_t from = todayId == 0 && first ? first->missionId : todayId;
  return GOLD_PER_BOSS * static_cast<int>(std::clamp<int64_t>(bestId - from, 0, BOSSES * CHAPTERS));
}
