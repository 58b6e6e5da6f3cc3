#pragma once
// Equipment of the player's companions: four pieces each.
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
  void addEquipList(const SpecialInfo& info);               // known pieces are updated in place, so references to them stay valid
  int64_t countNewProgress(const SpecialInfo& info) const;  // how much further the worn pieces are refined in `info` than here
  void clearAllData() { pieces_.clear(); }

  Ref<FiveEquipInfo> getFiveEquipInfo(CompanionKind::Kind kind, int slotNumber) const;
  Ref<FiveEquipInfo> findReplacedPiece(const GoodsTemplateInfo& item) const;  // by an item from the bag
  static int getStageByType(CompanionKind::Kind kind);                        // 0 = the player does not have it

 private:
  std::map<std::pair<CompanionKind::Kind, int>, Ref<FiveEquipInfo>> pieces_;  // by companion kind and slot number
};

// Combat power of a piece without refinement and strengthening.
double fiveEquipFight(CompanionKind::Kind kind, int stage, int slotNumber);

namespace models {
extern Model<FiveEquipList> fiveEquipList;
}
