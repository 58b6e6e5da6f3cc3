#pragma once
// The tab of each kind of companion in the companions window, with its red dot, its talent tab and its tutorial event.
#include <optional>
#include <string_view>

#include "core/event.h"
#include "protocol/companion_kind.h"
#include "ui/panel_tab.h"

struct CompanionTabs {
  PanelTab::Id tab;
  PopType::Type popType;
  std::optional<PanelTab::Id> talentTab;  // only of companions with talents
  std::string_view talentCaptionKey = {};
  BusEvent<> startEvent{0};  // the tutorial dispatches this event to start advancing the companion
};

const CompanionTabs& tabsOf(CompanionKind::Kind kind);
void openCompanionPage(CompanionKind::Kind kind);
