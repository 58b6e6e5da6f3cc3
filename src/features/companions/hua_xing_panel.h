#pragma once
// The special looks of a companion: each is unlocked with a card, raised by three stars, and can be worn.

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
  void update();
  void showTitle();
  void showAttributes();
  void showMaterial();

  bool isOwned() const;
  int star() const;
  const HuaXingStarTemplateInfo* starRow(int level) const;
  GoodsEntry material() const;  // what the next step costs; empty at the top

  void takeStep();
  void showBaseAttributes();
  void goToSource();

  Companion& companion_;
  CompanionStand& stand_;
  AttributeRows& attributes_;
  RowsById cells_;
  const HuaXingTemplateInfo* look_ = nullptr;  // the selected look; nullptr if the kind has no looks
};
