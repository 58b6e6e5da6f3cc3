/*
 * Turns a page number into the panel to open. The panel slots are created together with the
 * module, bound to their tabs, and configure() opens the matching one; an unknown number opens
 * nothing.
 */
#pragma once
// Creates the page that the tabbed window asks for: 1 to 7 the companion of that kind, 8 to 11 their talents.
#include "core/modules.h"
#include "features/companions/companion_tabs.h"
#include "features/companions/god_talent_panel.h"
#include "features/companions/talent_panel.h"
#include "features/companions/wing_rune_panel.h"
#include "features/companions/xiaofei_panel.h"

class XiaofeiModule : public Module<int> {
 public:
  XiaofeiModule() {
    // configure() finds a kind at index page - 1, so ALL has to list the kinds in ascending order
    // from 1. Page 3 opens kinds_[2].
    for (int kind : CompanionKind::ALL) kinds_.emplace_back(inTab(tabsOf(kind).tab));
  }

 protected:
  void configure(int page) override {
    // The values continue from 8: petTalents is 9, runes 10 and godTalents 11. They must not
    // overlap the kinds, which are tested first.
    enum { riderTalents = 8, petTalents, runes, godTalents };
    if (CompanionKind::isKnown(page)) kinds_[static_cast<size_t>(page - 1)].open(page);
    else if (page == riderTalents) riderTalents_.open(CompanionKind::rider);
    else if (page == petTalents) petTalents_.open(CompanionKind::pet);
    else if (page == runes) runes_.open();
    else if (page == godTalents) godTalents_.open();
  }

 private:
  std::vector<PanelSlot<XiaofeiPanel>> kinds_;
  PanelSlot<TalentPanel> riderTalents_{inTab(PanelTab::riderTalent)}, petTalents_{inTab(PanelTab::petTanlent)};
  PanelSlot<WingRunePanel> runes_{inTab(PanelTab::wingTalent)};
  PanelSlot<GodTalentPanel> godTalents_{inTab(PanelTab::godTanlent)};
};
