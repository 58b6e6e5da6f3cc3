#pragma once
// The tab of each kind of companion in the companions window, with its red dot, its talent tab and its tutorial event.
#include <string_view>

#include "core/event.h"
#include "ui/panel_tab.h"

struct CompanionTabs {
  int tab;
  int popType;
  int talentTab = 0;  // 0 if the companion has no talents
  std::string_view talentCaptionKey = {};
  EventType<> startEvent{0};  // the tutorial dispatches this event to start advancing the companion
};

const CompanionTabs& tabsOf(int kind);
void openCompanionPage(int kind);
