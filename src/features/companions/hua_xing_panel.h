#pragma once
// The special appearances of a companion. Each is unlocked with an item, can gain three stars, and can be worn.

#include "data/model/companions/companions.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class AttributeRows;
class CompanionStand;
class HuaXingItemView;
struct HuaXingStarTemplateInfo;
struct HuaXingTemplateInfo;

class HuaXingPanel : public PopUp {
 public:
  explicit HuaXingPanel(Companion& companion);

 private:
  void addCells();
  Ref<Widget> makeCell(int id);
  void markCell(HuaXingItemView& cell, int id) const;
  void select(int id);
  void refreshLook();
  void showTitle();
  void showAttributes();
  void showMaterial();

  bool isOwned() const;
  int starCount() const;
  const HuaXingStarTemplateInfo* findStarRow(int level) const;
  GoodsEntry nextPrice() const;  // of unlocking the appearance or of its next star; empty if it has all stars

  void unlockOrAddStar();
  void showBaseAttributes();
  void goToSource();

  Companion& companion_;
  CompanionStand& stand_;
  AttributeRows& attributes_;
  RowsById cells_;
  const HuaXingTemplateInfo* selectedLook_ = nullptr;  // nullptr if this kind of companion has none
};
