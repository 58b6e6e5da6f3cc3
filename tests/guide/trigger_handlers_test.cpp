#include "core/events/modules.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/triggers.h"
#include "data/model/child/child_info.h"
#include "data/model/hero/self_player_info.h"
#include "guide/install.h"
#include "protocol/tasks.h"
#include "tests/support/fake_server.h"
#include "tests/support/screen_test.h"
#include "ui/kit/text/rich_label.h"

struct TriggerHandlersTest : ScreenTest, Owner {
  TriggerHandlersTest() : ScreenTest({installGuide}) {
    loadTables();
    bus().addEventListener(GlobalEventType::trigger_walkToNpc, &TriggerHandlersTest::walk, this);
  }
  void walk(int npc) { walksTo = npc; }
  int walksTo = 0;
};

TEST_F(TriggerHandlersTest, LinksInATextWalkToAnNpcOrOpenATooltip) {
  auto label = make<RichLabel>("去找{3$103$0$石大锤$100103}，带上{7$2003$0$小还丹$100001}", 400);
  label->position(200, 300);
  scene().add(*label);
  finger.tap(dynamic_cast<Widget&>(*label->children()[1]));
  EXPECT_EQ(walksTo, 100103);
  finger.tap(dynamic_cast<Widget&>(*label->children()[3]));
  app().runFrames(1);
  EXPECT_EQ(text("nameLabel"), "小还丹");
}

TEST_F(TriggerHandlersTest, ATaskIsAcceptedAndAWalkWaitsUntilTheHeroHasLeftADungeon) {
  FakeServer server;
  triggers().handlerList({TriggerInfo::parse("5$1511$0$ $7")});
  EXPECT_EQ(server.takeRequest(MessageType::TASK_ACCEPT)->taskId, 7);
  globalData.currentCopyId = 10003;
  triggers().handlerList({TriggerInfo::parse("3$105$0$ $100103")});
  triggers().handlerList({TriggerInfo::parse("3$103$0$ $100104")});
  EXPECT_EQ(walksTo, 0);
  globalData.currentCopyId = -1;
  triggers().handlerList(selfInfo().outCopyTrigger);
  EXPECT_EQ(walksTo, 100103);
}

static std::string opened;
struct Windows : Owner {
  Windows() {
    bus().addEventListener(ModuleType::shop, &Windows::showShop, this);
    bus().addEventListener(ModuleType::league, &Windows::showGuild, this);
    bus().addEventListener(ModuleType::leagueList, &Windows::showGuilds, this);
  }
  void showShop(int page) { opened += formatText("shop %s", page); }
  void showGuild() { opened += "guild"; }
  void showGuilds() { opened += "guilds"; }
};

TEST_F(TriggerHandlersTest, WindowsOpenFromTheirLevelOn) {
  Windows windows;
  auto open = [](const char* trigger) {
    opened.clear();
    triggers().handlerList({TriggerInfo::parse(trigger)});
    return opened;
  };
  auto& player = selfInfo();
  player.level = 24;
  EXPECT_EQ(open("2$1819$0$ $0"), "");
  player.level = 45;
  EXPECT_EQ(open("2$1819$0$ $0"), "shop 1");
  EXPECT_EQ(open("2$1819$0$ $712011"), "shop 712011");  // the page that the trigger names
  EXPECT_EQ(open("2$1651$0$ $0"), "guilds");            // the hero has no guild yet
  player.uniteId = 7;
  EXPECT_EQ(open("2$1651$0$ $0"), "guild");
}

TEST_F(TriggerHandlersTest, RefusalsSayWhatIsMissingAndUnknownActionsDoNothing) {
  struct Results : Notice, Owner {
    std::string text;
    Results() {
      useNotice(this);
      bus().addEventListener(GlobalEventType::scene_stopAfk, &Results::onAutoFightEnd, this);
    }
    ~Results() override { useNotice(nullptr); }
    void onAutoFightEnd() { text += "auto-fight ends"; }
    void showTip(std::string_view tip) override { text += tip; }
    void showCombatChange(int64_t, int64_t) override {}
  } results;
  struct Case {
    const char* trigger;
    int childLevel, petStage;
    std::string words;
  };
  selfInfo().level = 60;
  for (auto& each :
       {Case{"2$1824$0$ $0", 24, 0, "仙童25级开启灵石合成功能"}, Case{"2$1826$0$ $0", 0, 0, texts("PopupTriggerHandler.text12")},
        Case{"2$1719$0$ $0", 0, 0, texts("PanelTabGroupType.text45")}, Case{"2$1719$0$ $0", 0, 3, texts("PopupTriggerHandler.text7")},
        Case{"2$1810$0$ $0", 0, 0, texts("PopupTriggerHandler.text10")}, Case{"2$1695$0$ $0", 0, 0, texts("PopupTriggerHandler.text2")},
        Case{"2$1812$0$ $0", 0, 0, texts("PopupTriggerHandler.text9")}, Case{"2$1802$0$ $0", 0, 0, texts("HuaXingPanel.text2")},
        Case{"2$1814$0$ $0", 0, 0, ""}, Case{"2$1603$0$ $0", 0, 0, ""}, Case{"3$999$0$ $0", 0, 0, ""}}) {
    models::childInfo->level = each.childLevel;
    selfInfo().companionStages[1] = each.petStage;
    triggers().handlerList({TriggerInfo::parse(each.trigger)});
    EXPECT_EQ(std::exchange(results.text, {}), each.words) << each.trigger;
  }
}
