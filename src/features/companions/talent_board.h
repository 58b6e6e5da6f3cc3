#pragma once
// The base of the talent pages and the rune page: seven slots in a ring, and on the rune page one in the middle. Each slot is upgraded
// with an item of its own.
#include <map>
#include <span>

#include "data/model/companions/companions.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/raising_screen.h"

class AttributeRows;

class TalentBoard : public RaisingScreen<BasePanel> {
 protected:
  struct Words {
    std::string_view backgroundPath, titleKey, upgradeKey, backKey;
    std::span<const std::string_view> attributeKeys = {};  // if empty, the names of the properties are shown
  };
  struct NextLevel {
    int itemId = 0, itemCount = 0;  // itemId 0: there is no next level
    std::vector<PropertyInfo> gains;
  };

  TalentBoard(CompanionKind::Kind kind, const Words& words);
  void addSlot(int slotNumber, std::string name, int itemId, int descriptionId);  // slot 0 lies in the middle
  void showLevel(int slotNumber, int level);
  void showTotals(const std::vector<PropertyInfo>& values, int64_t fight);

  virtual int slotToUpgrade() const = 0;
  virtual NextLevel nextLevel(int slotNumber) const = 0;
  virtual void upgrade() = 0;
  virtual void showSetBonusTip() = 0;

  Companion& companion_;
  int selectedNumber_ = -1;

 private:
  struct Slot {
    View* cell;
    std::string name;
    int itemId, descriptionId;
  };
  void selectNext() override { select(slotToUpgrade()); }
  void select(int slotNumber);
  void update() override;
  const std::string_view upgradeKey_;  // caption of the button while there is a next level
  AttributeRows& attributes_;
  std::map<int, Slot> slots_;
};
