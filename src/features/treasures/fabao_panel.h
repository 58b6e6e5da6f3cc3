#pragma once
// The page of the magic treasures: six cards, and beside them the properties of the selected treasure and the cost of its next level.
#include <vector>

#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/raising_screen.h"

struct FabaoTemplateInfo;

class FabaoItemView : public View {
 public:
  explicit FabaoItemView(const FabaoTemplateInfo* info);  // nullptr shows an empty card
  const FabaoTemplateInfo* getInfo() const { return info_; }
  void updateInfo(bool isSelected);

 private:
  const FabaoTemplateInfo* info_;
};

class BaseGrid;

class FabaoPanel : public RaisingScreen<BasePanel> {
 public:
  FabaoPanel();

 private:
  void selectNext() override;  // selects the first treasure that can be upgraded, otherwise the first of all
  void select(const FabaoTemplateInfo* treasure);
  void update() override;
  void showProperties();
  void showPieces();
  void updateItem();

  std::vector<FabaoItemView*> cards_;
  BaseGrid& pieceCell_;
  const FabaoTemplateInfo* selected_ = nullptr;
};
