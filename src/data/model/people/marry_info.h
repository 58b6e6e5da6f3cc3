/*
 * Declares two separate models that announce their changes by event. One inherits the fields of
 * its server message, so an update or a reset assigns them all at once; the other keeps a map of
 * levels by accessory id.
 */
#pragma once
// The player's marriage and the accessories that belong to it.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "engine/base/find.h"
#include "protocol/bonds.h"

class MarryInfo : public EventDispatcher, public MarryInfoUpdate {
 public:
  void updateMarryInfo(const MarryInfoUpdate& message);
  void clearAllData() { static_cast<MarryInfoUpdate&>(*this) = {}; }
  bool isMarried() const { return marryId > 0; }
};

class PeiShiInfo : public EventDispatcher {
 public:
  void initData(const PeiShiUpdate& message);
  void clearAllData() { levels_.clear(); }
  int getLevel(int id) const { return valueAt(levels_, id); }
  double getTotalFight() const;

 private:
  std::map<int, int> levels_;
};

namespace models {
extern Model<MarryInfo> marryInfo;
extern Model<PeiShiInfo> peiShiInfo;
}  // namespace models
