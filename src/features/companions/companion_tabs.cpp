#include "features/companions/companion_tabs.h"

#include "core/events/guide.h"
#include "data/model/red_dots.h"
#include "data/static/companions/companion_facts.h"
#include "ui/kit/windows/ui_panel_container.h"

const CompanionTabs& tabsOf(int kind) {
  using namespace PanelTab;
  using namespace GlobalEventType;
  static constexpr CompanionTabs BY_KIND[] = {
      {&tab4, pet, PopType::pet, &tab7, petTanlent, "XiaofeiPanel.text2", newly_petAutoUpdate},
      {&tab4, rider, PopType::rider, &tab7, riderTalent, "XiaofeiPanel.text1", newly_riderAutoUpdate},
      {&tab2, wing, PopType::wing, &tab8, wingTalent, "XiaofeiPanel.text53", newly_wingAutoUpdate},
      {&tab2, god, PopType::god, &tab7, godTanlent, "XiaofeiPanel.text54", newly_godAutoUpdate},
      {&tab2, sprite, PopType::sprite},
      {&tab2, fazhen, PopType::fazhen},
      {&tab2, longhun, PopType::longhun},
  };
  return BY_KIND[companionFacts(kind).kind - 1];
}

void openCompanionPage(int kind) { openWindow(*tabsOf(kind).group, tabsOf(kind).tab); }
