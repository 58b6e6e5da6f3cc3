/*
 * Finds the tab, red dot type and tutorial event of a companion kind in a fixed table.
 */
#include "features/companions/companion_tabs.h"

#include "core/events/guide.h"
#include "data/model/red_dots.h"
#include "data/static/companions/companion_facts.h"
#include "ui/kit/windows/ui_panel_container.h"

const CompanionTabs& tabsOf(CompanionKind::Kind kind) {
  using namespace PanelTab;
  using namespace GlobalEventType;
  // The rows must stay in the order of the kinds' numbers. The shorter ones leave the talent tab
  // unset and the event number at 0.
  static constexpr CompanionTabs BY_KIND[] = {
      {pet, PopType::pet, petTanlent, "XiaofeiPanel.text2", newly_petAutoUpdate},
      {rider, PopType::rider, riderTalent, "XiaofeiPanel.text1", newly_riderAutoUpdate},
      {wing, PopType::wing, wingTalent, "XiaofeiPanel.text53", newly_wingAutoUpdate},
      {god, PopType::god, godTanlent, "XiaofeiPanel.text54", newly_godAutoUpdate},
      {sprite, PopType::sprite},
      {fazhen, PopType::fazhen},
      {longhun, PopType::longhun},
  };
  // Kinds count from 1 and rows from 0, so kind 1 reads the first row.
  return BY_KIND[companionFacts(kind).kind - 1];
}

void openCompanionPage(CompanionKind::Kind kind) { openPage(tabsOf(kind).tab); }
