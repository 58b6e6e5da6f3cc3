#pragma once
// Where each kind stands in the tabbed window, and who else knows it by a name of its own.
#include <string_view>

#include "core/event.h"
#include "ui/panel_tab.h"

struct CompanionTabs {
  const PanelTab::Group* group;
  int tab;
  int dot;                                       // of PopType
  const PanelTab::Group* talentGroup = nullptr;  // none: it has no talents
  int talentTab = 0;
  std::string_view talentCaption = {};
  EventType<> autoStart{0};  // the tutorial begins to advance it
};

const CompanionTabs& tabsOf(int kind);
void openCompanionPage(int kind);
