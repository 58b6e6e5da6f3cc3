#pragma once
// The workshop, which turns two materials into a product.
#include "features/home/building_panel.h"

class TabGroup;

class FactoryExchangePanel : public BuildingPanel {
 public:
  FactoryExchangePanel();

 private:
  void showCategory(int category);
  void updateDots();
  const HomeTemplateInfo& hall_;
  TabGroup& tabs_;
  int categories_ = 0;
};

bool canExchange(int category = 0);  // whether an exchange is worth a red dot; category 0 means any
