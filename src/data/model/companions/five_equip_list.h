#pragma once
// What the own companions wear: four pieces each. Kinds as in five_equip_template.h.
#include <map>
#include <utility>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/companion_gear.h"

struct FiveEquipTemplateInfo;
struct GoodsTemplateInfo;

class FiveEquipInfo : public RefCounted, public SpecialInfo::Piece {
 public:
  static constexpr int MAX_LEVEL = 100;  // of refinement

  explicit FiveEquipInfo(const Piece& piece) : Piece(piece) {}
  const FiveEquipTemplateInfo* getTemplate() const;
};

class FiveEquipList : public EventDispatcher {
 public:
  void addEquipList(const SpecialInfo& info);  // a piece that is held stays the same object
  void clearAllData() { pieces_.clear(); }

  Ref<FiveEquipInfo> getFiveEquipInfo(int kind, int place) const;
  Ref<FiveEquipInfo> getWornInPlaceOf(const GoodsTemplateInfo& item) const;  // what an item of the bag would replace
  static int getStageByType(int kind);                                       // of the companion; 0 = there is none

 private:
  std::map<std::pair<int, int>, Ref<FiveEquipInfo>> pieces_;  // by kind and place
};

// Combat power of a piece before it is refined or strengthened.
double fiveEquipFight(int kind, int stage, int place);

namespace models {
extern Model<FiveEquipList> fiveEquipList;
}
