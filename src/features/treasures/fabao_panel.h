#pragma once
// The magic treasures: six cards, and beside them what the chosen one gives and takes.
#include <vector>

#include "ui/kit/shared/raising_screen.h"
#include "ui/kit/windows/base_panel.h"

struct FabaoTemplateInfo;

class FabaoItemView : public View {
 public:
  explicit FabaoItemView(const FabaoTemplateInfo* info);  // none: an empty card
  const FabaoTemplateInfo* getInfo() const { return info_; }
  void updateInfo(bool selected);

 private:
  const FabaoTemplateInfo* info_;
};

class BaseGrid;

class FabaoPanel : public RaisingScreen<BasePanel> {
 public:
  FabaoPanel();

 private:
  void chooseNext() override;  // the first treasure that can rise, or else the first of all
  void select(const FabaoTemplateInfo* treasure);
  void update() override;
  void showPropertys();
  void showPieces();
  void updateItem();

  std::vector<FabaoItemView*> cards_;
  BaseGrid& pieceCell_;
  const FabaoTemplateInfo* selected_ = nullptr;
};
