/*
 * Copies the costume and footprint records of a player into the models. Each update dispatches its
 * event last, so listeners read the new values. The clearing methods dispatch nothing, so a screen
 * that is open learns of the reset only by other means.
 */
#include "data/model/hero/outfit_info.h"

#include "core/events/outfits.h"
#include "data/static/companions/look_template.h"
#include "data/static/hero/fashion_template.h"
#include "protocol/outfits.h"

Model<FashionInfo> models::fashionInfo;
Model<FootPrintInfo> models::footPrintInfo;

void FashionInfo::updateFashionInfo(const FashionRecord& record) {
  currentFashion = record.current;
  hasIdList = record.owned;
  hasStarIdList.clear();
  for (auto& [id, star] : record.stars) {
    hasStarIdList.push_back(id);
    hasStarList[id] = star;
  }
  dispatch(GlobalEventType::update_FashionInfo);
}

std::map<int, int> FashionInfo::usedByChildFashion() const {
  std::map<int, int> stars;
  for (int id : hasIdList)
    if (auto* first = allTemplates::fashionStarTemplateList->getTemplate(id, 1))
      stars[entryAt(first->amountList, 0).goodsTemplateId] = valueAt(hasStarList, id);
  return stars;
}

void FashionInfo::clearAllData() {
  currentFashion = 0;
  hasIdList.clear();
  hasStarIdList.clear();
  hasStarList.clear();
}

void FootPrintInfo::updateFootPrintInfo(const FootPrintRecord& record) {
  currentFootPrint = record.current;
  // The record holds the complete set, so footprints that it does not list must disappear here.
  hasList.clear();
  for (auto& [id, star] : record.owned) hasList[id] = star;
  dispatch(GlobalEventType::update_FootPrintInfo);
}

void FootPrintInfo::clearAllData() {
  currentFootPrint = 0;
  hasList.clear();
}
