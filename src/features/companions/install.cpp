/*
 * Connects the companion pages to the game. CompanionScreens listens on the bus for
 * ModuleType::xiaofei and opens the panel that fits the requested page in its tab;
 * installCompanions creates it and registers the messages and checks of the feature.
 */
#include "features/companions/install.h"

#include <deque>

#include "core/events/companions.h"
#include "core/events/modules.h"
#include "core/game.h"
#include "features/companions/companion_checks.h"
#include "features/companions/companion_messages.h"
#include "features/companions/companion_tabs.h"
#include "features/companions/god_talent_panel.h"
#include "features/companions/talent_panel.h"
#include "features/companions/wing_rune_panel.h"
#include "features/companions/xiaofei_panel.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
class CompanionScreens : public Owner {
 public:
  CompanionScreens() {
    // show finds the slot of a kind at index kind - 1, so CompanionKind::ALL has to list the kinds
    // in numeric order from 1.
    for (auto kind : CompanionKind::ALL) kinds_.emplace_back(inTab(tabsOf(kind).tab));
    bus().addEventListener(ModuleType::xiaofei, &CompanionScreens::show, this);
  }

 private:
  void show(CompanionPage page) {
    using enum CompanionPage;
    auto kind = static_cast<CompanionKind::Kind>(page);  // the first pages have the numbers of their companions
    if (CompanionKind::isKnown(kind)) kinds_[kind - 1].open(kind);
    else if (page == riderTalents) riderTalents_.open(CompanionKind::rider);
    else if (page == petTalents) petTalents_.open(CompanionKind::pet);
    else if (page == runes) runes_.open();
    else if (page == godTalents) godTalents_.open();
  }

  // A deque grows at its end without moving its elements, so PanelSlot need not be movable.
  std::deque<PanelSlot<XiaofeiPanel>> kinds_;
  PanelSlot<TalentPanel> riderTalents_{inTab(PanelTab::riderTalent)}, petTalents_{inTab(PanelTab::petTanlent)};
  PanelSlot<WingRunePanel> runes_{inTab(PanelTab::wingTalent)};
  PanelSlot<GodTalentPanel> godTalents_{inTab(PanelTab::godTanlent)};
};
}  // namespace

void installCompanions(Game& game) {
  game.install<CompanionScreens>();
  registerCompanionMessages();
  addCompanionChecks();
}
