#pragma once
// Where each kind stands in the tabbed window, and who else knows it by a name of its own.
#include <string_view>

#include "core/event.h"
#include "ui/panel_tab.h"

struct CompanionTabs {
  int tab;
  int dot;            // of PopType
  int talentTab = 0;  // none: it has no talents
  std::string_view talentCaption = {};
  EventType<> autoStart{0};  // the tutorial begins to advance it
};

const CompanionTabs& tabsOf(int kind);
void openCompanionPage(int kind);
