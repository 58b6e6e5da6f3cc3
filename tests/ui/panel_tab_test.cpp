#include "ui/panel_tab.h"

#include <gtest/gtest.h>

#include "core/event.h"
#include "core/events/copy.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"

namespace {

struct Tips : Notice {
  std::string last;
  void tip(std::string_view text) override { last = text; }
  void fightChange(int64_t, int64_t) override {}
};

struct Opened : Owner {
  static inline int page = 0;
  bool copies = false;
  void showCopies() { copies = true; }
};

struct CompanionModule : Module<int> {
  void configure(int page) override { Opened::page = page; }
};

}

TEST(PanelTab, RefusesWithATip) {
  readTexts("PanelTabGroupType.text41=级开放\nPanelTabGroupType.text42=没有宠物\nPanelTabGroupType.text45=宠物太小\n");
  Tips tips;
  useNotice(&tips);
  struct Case { int tab; PanelTab::Player player; const char* tip; };
  for (const Case& c : std::initializer_list<Case>{{PanelTab::dailyCopy, {41, {}}, "42级开放"},
                                                   {PanelTab::dailyCopy, {42, {}}, ""},
                                                   {PanelTab::pet, {1, {}}, "没有宠物"},
                                                   {PanelTab::pet, {1, {0, 1}}, ""},
                                                   {PanelTab::petTanlent, {1, {0, 3}}, "宠物太小"},
                                                   {PanelTab::godTanlent, {1, {}}, "神兵品阶没有到达二阶一星"},
                                                   {PanelTab::heart, {1, {}}, ""}}) {
    tips.last.clear();
    EXPECT_EQ(PanelTab::getCanSelect(c.tab, c.player), !*c.tip) << c.tab;
    EXPECT_EQ(tips.last, c.tip) << c.tab;
  }
  useNotice(nullptr);
  forgetTexts();
}

TEST(PanelTab, OpensAModuleOnItsPageOrRaisesAnEvent) {
  modules().add<CompanionModule>(ModuleType::xiaofei);
  Opened opened;
  bus().addEventListener(GlobalEventType::playerInfo_showTryCopyPanel, &Opened::showCopies, &opened);
  PanelTab::handleByTab(PanelTab::wing);
  EXPECT_EQ(Opened::page, 3);
  PanelTab::handleByTab(PanelTab::dailyCopy);
  EXPECT_TRUE(opened.copies);
  modules().clear();
}
