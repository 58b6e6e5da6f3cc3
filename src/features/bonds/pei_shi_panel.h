#pragma once
// The accessories of a couple. Each is unlocked at a level of their bond, and is upgraded with an item and intimacy points.
#include "ui/kit/windows/pop_up.h"
#include "ui/kit/windows/raising_screen.h"

class BaseGrid;
struct PeiShiTemplateInfo;

bool canUpgradeAnyAccessory();

class PeiShiItem : public View {
 public:
  explicit PeiShiItem(const PeiShiTemplateInfo* row);  // nullptr shows an empty slot
  void updateInfo(bool selected);
  const PeiShiTemplateInfo* getInfo() const { return row_; }

 private:
  const PeiShiTemplateInfo* row_;
};

class PeiShiPanel : public RaisingScreen<PopUp> {
 public:
  PeiShiPanel();

 private:
  void selectNext() override;
  void updateSelect(const PeiShiTemplateInfo* row);
  void update() override { updateSelect(selected_); }
  void showProperties();
  void upgrade();
  std::vector<PeiShiItem*> items_;
  const PeiShiTemplateInfo* selected_ = nullptr;
  BaseGrid& cell_;
};
