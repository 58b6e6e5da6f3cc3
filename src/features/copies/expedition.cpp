#include "features/copies/expedition.h"

#include <algorithm>

#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_template.h"

static const CopyTemplateInfo* expeditionRow() { return allTemplates::copyTemplateList->getTemplate(CopyId::EXPEDITION); }

Expedition Expedition::current() {
  constexpr int CHEST_TAKEN = 1;
  auto& copies = *models::copyInfo;
  auto& record = copies.getCopyInfo(CopyId::EXPEDITION);
  Expedition expedition{.chapterIndex = std::clamp(copies.chapter, 0, CHAPTER_COUNT - 1),
                        .bestMissionId = copies.getMaxMission(CopyId::EXPEDITION),
                        .todayMissionId = copies.getTodayMaxMission(CopyId::EXPEDITION),
                        .isChestTaken = record.state == CHEST_TAKEN,
                        .resetsLeft = record.restNum};
  if (expedition.todayMissionId != 0 && expeditionRow())
    expedition.nextBossNumber = expeditionRow()->missionIdToIndex(expedition.todayMissionId);
  if (expedition.nextBossNumber < 1) expedition.nextBossNumber = BOSSES_PER_CHAPTER * CHAPTER_COUNT + 1;
  return expedition;
}

const CopyMissionTemplateInfo* Expedition::findMission(int bossNumber) {
  return expeditionRow() ? expeditionRow()->findMission(bossNumber) : nullptr;
}

// Before the first fight after a reset, todayMissionId is 0. The price is then counted from the id of the first boss, because the
// difference to 0 would always be large enough for all bosses.
int Expedition::sweepPrice() const {
  auto* first = findMission(1);
  int64_t startId = todayMissionId == 0 && first ? first->missionId : todayMissionId;
  return ExpeditionRules::GOLD_PER_SWEPT_BOSS *
         static_cast<int>(std::clamp<int64_t>(bestMissionId - startId, 0, BOSSES_PER_CHAPTER * CHAPTER_COUNT));
}
