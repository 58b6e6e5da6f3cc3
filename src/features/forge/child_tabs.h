#pragma once
// The forge's tabs for the child companion: refining its equipment, inlaying spirit stones, and merging them.
#include "features/forge/child_equip_view.h"
#include "features/forge/forge_tab.h"
#include "protocol/child.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/controls/rows_by_id.h"

// The base of the child's tabs: shows the child's eight pieces of equipment at the left, one of which is selected.
class ChildForgeTab : public ForgeTab {
 public:
  void initEvent() override;
  void setup() override;
  void setSelectGoods(const Ref<GoodsInfo>& piece) override;

 protected:
  ChildForgeTab(std::string_view layout, const char* help);
  virtual void update() = 0;
  void showPiece();  // also shows the piece's set bonus, and disables the button while the piece is locked
  void showStone(std::string_view widgetName, const Ref<GoodsInfo>& stone, bool selected, std::function<void()> tapped);
  int pieceNumber_ = 1;

 private:
  ChildEquipView& pieces_;
};

class ChildEquipStrengthView : public ChildForgeTab {
 public:
  ChildEquipStrengthView();
  void setSelectGoods(const Ref<GoodsInfo>& piece) override;

 private:
  void update() override;
  void refine();
};

// A tab with a list of the player's stones.
class ChildStoneTab : public ChildForgeTab {
 protected:
  ChildStoneTab(std::string_view layout, const char* help);
  void initEvent() override;
  virtual void refreshStoneList() = 0;  // lists the stones that may be chosen
  virtual void selectStone(const Ref<GoodsInfo>& stone) = 0;
  virtual void drawStone(GoodsInfoGrid& cell, const Ref<GoodsInfo>& stone) = 0;
  void showStoneRows(std::vector<Ref<GoodsInfo>> stones);
  void drawStones();

 private:
  struct Item;
  Ref<Widget> makeItem(int64_t goodsId);
  void drawItem(Item& item, int64_t goodsId);
  RowsById rows_;
};

class ChildLingShiSetView : public ChildStoneTab {
 public:
  ChildLingShiSetView();

 private:
  void update() override;
  void refreshStoneList() override;
  void selectStone(const Ref<GoodsInfo>& stone) override;
  void drawStone(GoodsInfoGrid& cell, const Ref<GoodsInfo>& stone) override;
  void showShape(int shape);
  void showSelection();
  void inlayOrTakeOff();
  int selectedShape_ = 1;
  int selectedSlotNumber_ = 0;    // slot of the selected inlaid stone, 0 = none
  Ref<GoodsInfo> selectedStone_;  // the selected stone in the bag; nullptr if an inlaid stone or none is selected
};

class ChildLingShiOperateView : public ChildStoneTab {
 public:
  ChildLingShiOperateView();

 private:
  void update() override;
  void refreshStoneList() override;
  void selectStone(const Ref<GoodsInfo>& stone) override;
  void drawStone(GoodsInfoGrid& cell, const Ref<GoodsInfo>& stone) override;
  void showSlots();
  void showMainStone();
  void merge();
  std::array<Ref<GoodsInfo>, 3> slots_;  // the main stone, and the two stones that are merged into it
};
