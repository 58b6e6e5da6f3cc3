#pragma once
// A cell for a piece of a companion's equipment.
#include "core/events/companions.h"
#include "data/model/companions/five_equip_list.h"
#include "ui/kit/cells/base_grid.h"

class FiveEquipInfoGrid : public BaseGrid {
 public:
  explicit FiveEquipInfoGrid(FiveEquipOwner owner = FiveEquipOwner::nobody) : owner_(owner) {}

  void setInfo(const Ref<FiveEquipInfo>& piece, bool withMarks = true);  // nullptr empties the cell
  const Ref<FiveEquipInfo>& getGoodsInfo() const { return equipInfo_; }

 protected:
  void singleClick() override;

 private:
  FiveEquipOwner owner_;
  Ref<FiveEquipInfo> equipInfo_;
  Ref<Label> stageLabel_, strengthLabel_;
};
