#include "data/model/activities/open_info.h"

#include "core/events/activity.h"
#include "data/model/companions/companions.h"
#include "data/static/activities/open_template.h"

Model<OpenInfo> models::openInfo;

void OpenInfo::setSelfInfo(const OpenProgress& progress) {
  told_ = true;
  for (auto& row : progress.rows) {
    selfInfoList_[row.id] = row;
    dispatch(GlobalEventType::playerInfo_openInfo, row.id);
  }
  dispatch(GlobalEventType::playerInfo_openInfo, std::nullopt);
}

const OpenSelfInfo* OpenInfo::getSelfInfoById(int id) const {
  auto found = selfInfoList_.find(id);
  return found == selfInfoList_.end() ? nullptr : &found->second;
}

int OpenInfo::stageToClaim(int kind) const {
  if (!told_) return 0;
  auto& companion = models::companions->of(kind);
  for (auto& row : allTemplates::openTemplateList->getTemplates()) {
    if (row.showType != OpenTemplateInfo::STAGES || row.type != companion.facts.stageAward || !row.isOpen()) continue;
    auto* progress = getSelfInfoById(row.id);
    int64_t stage = toNumber(row.conditionList).value_or(0);
    if (stage > 0 && stage <= companion.stage && (!progress || progress->count == 0)) return static_cast<int>(stage);
  }
  return 0;
}

void OpenInfo::clearAllData() {
  selfInfoList_.clear();
  told_ = false;
}
