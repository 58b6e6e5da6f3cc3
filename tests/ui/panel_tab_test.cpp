/*
 * Checks the two steps of opening a page by its tab: getCanSelect tells whether the hero may open
 * it and reports what is missing, and handleByTab raises the event that shows it. Neither test
 * needs the real pages, as the tips are recorded and the events go to a small listener.
 */
#include "ui/panel_tab.h"

#include "core/events/copies.h"
#include "core/events/modules.h"
#include "data/model/hero/self_player_info.h"
#include "tests/support/models.h"

namespace {

// Stands in for the pages and notes which event arrived.
struct Opened : Owner {
  CompanionPage companion{};
  bool copies = false;
  void showCompanion(CompanionPage page) { companion = page; }
  void showCopies() { copies = true; }
};

}  // namespace

using PanelTabTest = ModelTest;

TEST_F(PanelTabTest, ALockedPageSaysWhatIsMissing) {
  // The level tip holds only the words after the number; the needed level 42 is put in front of
  // it.
  readTexts("PanelTabGroupType.text41=级开放\nPanelTabGroupType.text42=没有宠物\nPanelTabGroupType.text45=宠物太小\n");
  struct Case {
    PanelTab::Id tab;
    int level, petStage;
    const char* tip;
  };
  // Level 41 is just too low for dailyCopy and 42 is enough. Pet stage 0 means no pet, and stage 3
  // is still too small for petTanlent.
  for (const Case& c : {Case{PanelTab::dailyCopy, 41, 0, "42级开放"}, Case{PanelTab::dailyCopy, 42, 0, ""},
                        Case{PanelTab::pet, 1, 0, "没有宠物"}, Case{PanelTab::pet, 1, 1, ""}, Case{PanelTab::petTanlent, 1, 3, "宠物太小"},
                        Case{PanelTab::godTanlent, 1, 0, "神兵品阶没有到达二阶一星"}, Case{PanelTab::bag, 1, 0, ""}}) {
    selfInfo().level = c.level;
    selfInfo().companionStages[1] = c.petStage;
    EXPECT_EQ(PanelTab::getCanSelect(c.tab), !*c.tip) << c.tab;
    // An empty tip stands for a page that can be opened. Taking the record also clears it, so a
    // tip does not leak into the next case.
    EXPECT_EQ(takeRecorded(), c.tip) << c.tab;
  }
}

TEST(PanelTab, RaisesTheEventThatOpensThePage) {
  Opened opened;
  bus().addEventListener(ModuleType::xiaofei, &Opened::showCompanion, &opened);
  bus().addEventListener(GlobalEventType::playerInfo_showTryCopyPanel, &Opened::showCopies, &opened);
  PanelTab::handleByTab(PanelTab::wing);
  EXPECT_EQ(opened.companion, CompanionPage::wing);
  PanelTab::handleByTab(PanelTab::dailyCopy);
  EXPECT_TRUE(opened.copies);
}
