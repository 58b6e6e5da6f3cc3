#pragma once
// The page of the player's farm with its twelve fields, the shop for seeds, and the pop-up that shows a harvest.
#include "features/home/building_panel.h"
#include "features/home/home_info.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/panel_slot.h"

class SeedShopPanel : public PopUp {
 public:
  explicit SeedShopPanel(int landId);

 private:
  void setPage(int page);
  void showSeed(const std::string& widgetName, const SeedTemplateInfo& seed);
  int landId_, page_ = 0;
};

class FarmItemView : public View {
 public:
  FarmItemView(int landId, std::function<void()> onChange);

 private:
  void updateView();
  void updatePlantView(const Plant& plant);
  void onTapLand();
  void offerLand();
  void hideSeedShopPanel() { seedShop_.close(); }

  int landId_;
  std::function<void()> onChange_;
  CountDownLabel ripeningCountDown_;
  CountDown wateringCountDown_;
  ScreenPanelSlot<SeedShopPanel> seedShop_{*this};
};

class FarmPanel : public BuildingPanel {
 public:
  FarmPanel();
};

class FarmAwardPanel : public PopUp {
 public:
  explicit FarmAwardPanel(const FarmHarvest& harvest);
};
