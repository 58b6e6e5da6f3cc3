#pragma once
// The workshop: two materials make a product.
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

bool canExchange(int category = 0);  // something that is worth a red dot; 0: in any category
