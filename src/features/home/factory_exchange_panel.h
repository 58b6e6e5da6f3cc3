#pragma once
// The workshop in the player's home, which turns two materials into a product.
#include "features/home/building_panel.h"

class TabGroup;

class FactoryExchangePanel : public BuildingPanel {
 public:
  FactoryExchangePanel();

 private:
  void showCategory(int category);
  void updateRedDots();
  const HomeTemplateInfo& hall_;
  TabGroup& tabs_;
  int categoryCount_ = 0;
};

bool canExchange(int category = 0);  // whether the player can make an exchange that is marked with a red dot; category 0 = any
