/*
 * Stores marriage data and accessory levels from the server, raises negative levels to 0, and
 * dispatches an event after each update. The accessories' combat power is computed on demand from
 * the static templates.
 */
#include "data/model/people/marry_info.h"

#include <algorithm>

#include "core/events/bonds.h"
#include "data/static/hero/property_type.h"
#include "data/static/people/bond_templates.h"

Model<MarryInfo> models::marryInfo;
Model<PeiShiInfo> models::peiShiInfo;

void MarryInfo::updateMarryInfo(const MarryInfoUpdate& message) {
  static_cast<MarryInfoUpdate&>(*this) = message;
  marryLevel = std::max(marryLevel, 0);
  dispatch(GlobalEventType::playerInfo_marryUpdate);
}

void PeiShiInfo::initData(const PeiShiUpdate& message) {
  // Merges: accessories missing from the message keep their level.
  for (auto& [id, level] : message.accessories) levels_[id] = std::max(level, 0);
  dispatch(GlobalEventType::playerInfo_peiShiInfo);
}

double PeiShiInfo::getTotalFight() const {
  double fight = 0;
  for (auto& row : allTemplates::peiShiTemplateList->getTemplates())
    for (auto& property : row.propertys)
      fight += PropertyType::fightCalculate(property.propertyId, property.propertyValue * getLevel(row.id));
  return fight;
}
