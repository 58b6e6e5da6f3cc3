/*
 * Checks what a trigger leads to: a walk, an accepted task, an open window or a tip that refuses.
 * Most tests pass triggers to triggers().handlerList and watch the result where it comes out, as
 * an event on the bus, a request to the fake server or a notice. The handlers look at the shared
 * hero data and at globalData, so a test sets the level, guild or dungeon before it runs a
 * trigger. They act within the call, which is why results are compared without running frames.
 */
#include "core/events/modules.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "core/words.h"
#include "data/model/child/child_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/activities/activity_template.h"
#include "data/static/activities/matter_template.h"
#include "data/static/activities/operate_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/tasks/task_template.h"
#include "guide/install.h"
#include "protocol/tasks.h"
#include "tests/support/fake_server.h"
#include "tests/support/screen_test.h"
#include "tests/support/tip_capture.h"
#include "ui/kit/text/rich_label.h"

using namespace TriggerEventType;

struct TriggerHandlersTest : ScreenTest, Owner {
  TriggerHandlersTest() : ScreenTest({installGuide}) {
    loadTables();
    bus().addEventListener(GlobalEventType::trigger_walkToNpc, &TriggerHandlersTest::onWalk, this);
  }
  void onWalk(int npc) { walksTo = npc; }
  // Runs a list of one trigger with one parameter. The default of 0 means that no special target
  // is asked for; the shop, for example, then opens at page 1.
  static void run(TriggerEventType::Type type, TriggerEventType::Action action, int64_t param = 0) {
    triggers().handlerList({{.type = type, .actionType = action, .params = {param}}});
  }
  // Stays 0 until a walk is requested, so 0 proves that nobody has asked for one.
  int walksTo = 0;
};

TEST_F(TriggerHandlersTest, LinksInATextWalkToAnNpcOrOpenATooltip) {
  auto label = make<RichLabel>("去找{3$103$0$石大锤$100103}，带上{7$2003$0$小还丹$100001}", 400);
  label->position(200, 300);
  scene().add(*label);
  // The label splits the text into plain text, link, plain text and link, so the links are the
  // children 1 and 3. The walk goes to the last field of the first link, 100103.
  finger.tap(dynamic_cast<Widget&>(*label->children()[1]));
  EXPECT_EQ(walksTo, 100103);
  finger.tap(dynamic_cast<Widget&>(*label->children()[3]));
  // Unlike the walk, the tooltip is looked up only after a frame has run.
  app().runFrames(1);
  EXPECT_EQ(text("nameLabel"), "小还丹");
}

TEST_F(TriggerHandlersTest, ATaskIsAcceptedAndAWalkWaitsUntilTheHeroHasLeftADungeon) {
  FakeServer server;
  run(moduleEvent, acceptTask, 7);
  EXPECT_EQ(server.takeRequest(MessageType::TASK_ACCEPT)->taskId, 7);
  globalData.currentCopyId = 10003;
  // Inside the dungeon neither action starts a walk. The first is kept in outCopyTrigger for
  // later, while the second is dropped: the walk after leaving goes to 100103 and not to 100104.
  run(walk, outCopyWalkToNpc, 100103);
  run(walk, walkToNpc, 100104);
  EXPECT_EQ(walksTo, 0);
  // -1 stands for being in no dungeon. It has to be set before the kept list runs, or the walk
  // would be held back again.
  globalData.currentCopyId = -1;
  triggers().handlerList(selfInfo().outCopyTrigger);
  EXPECT_EQ(walksTo, 100103);
}

// The listeners append instead of assigning, so a trigger that opened two windows would show up as
// a longer text. Each use of open() clears it first.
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
  auto open = [](TriggerEventType::Action window, int page = 0) {
    opened.clear();
    run(popup, window, page);
    return opened;
  };
  auto& player = selfInfo();
  player.level = 24;
  EXPECT_EQ(open(shopPanel), "");
  player.level = 45;
  EXPECT_EQ(open(shopPanel), "shop 1");
  // A page of 0 was turned into 1 above; a page that is given reaches the shop unchanged.
  EXPECT_EQ(open(shopPanel, 712011), "shop 712011");
  EXPECT_EQ(open(clubPanel), "guilds");  // the hero has no guild yet
  player.uniteId = 7;
  EXPECT_EQ(open(clubPanel), "guild");
}

TEST_F(TriggerHandlersTest, WhatTheGameSuggestsIsOpenAtThatLevelOrTheRulesTellWhen) {
  TipCapture tips;
  // Runs the popup triggers of one row at the given level and reads the tip that each leaves. Only
  // a tip that ends with the unlock text counts as too early, and even that passes if the row's
  // own rules contain the same words. Other refusals are accepted, as they do not concern the
  // level.
  auto check = [&](int level, const std::vector<TriggerInfo>& suggested, const std::string& rules) {
    selfInfo().level = level;
    for (auto& trigger : suggested) {
      if (trigger.type == popup) triggers().handlerList({trigger});
      auto refusal = tips.take();
      bool isTooEarly = refusal.ends_with(texts(Word::unlocksAtLevel));
      EXPECT_TRUE(!isTooEarly || rules.find(refusal) != rules.npos) << "level " << level << ": " << rules << " leads to " << refusal;
    }
  };
  using namespace NewModuleLevelConfig;
  // A row with a lower level than its module is checked at the module's level. The explicit int
  // lets the two arguments of std::max differ in type.
  for (auto& row : allTemplates::activityTemplateList->getTemplates()) check(std::max<int>(row.level, dailyLevel), row.depoly, row.name);
  for (auto& row : allTemplates::matterTemplateList->getTemplates()) check(std::max<int>(row.level, matterLevel), row.depoly, row.tip);
  for (auto& row : allTemplates::operateActiveTemplateList->getTemplates()) check(openLevel, row.depoly, row.conditionList);
  for (auto& task : allTemplates::taskTemplateList->getTemplates())
    for (auto& mission : task.taskMissions) check(task.minLv, mission.notFinishTrigger, task.title);
}

TEST_F(TriggerHandlersTest, RefusalsSayWhatIsMissingAndUnknownActionsDoNothing) {
  // Tips and the end of auto-fight go into the same text, so an exact match also proves that a
  // refused action did not stop the auto-fight.
  struct Results : Notice, Owner {
    std::string text;
    Results() {
      useNotice(this);
      bus().addEventListener(GlobalEventType::scene_stopAfk, &Results::onAutoFightEnd, this);
    }
    // The object lives on the stack of the test, so it must be unregistered before it is gone.
    ~Results() override { useNotice(nullptr); }
    void onAutoFightEnd() { text += "auto-fight ends"; }
    void showTip(std::string_view tip) override { text += tip; }
    void showCombatChange(int64_t, int64_t) override {}
  } results;
  // Empty words mean that the action must stay silent.
  struct Case {
    TriggerEventType::Action action;
    int childLevel, petStage;
    std::string words;
  };
  selfInfo().level = 60;
  for (auto& each :
       {Case{openChildLingshi, 24, 0, "仙童25级开启灵石合成功能"}, Case{openChildFashion, 0, 0, texts("PopupTriggerHandler.text12")},
        Case{openPetTanlentPanel, 0, 0, texts("PanelTabGroupType.text45")},
        Case{openPetTanlentPanel, 0, 3, texts("PopupTriggerHandler.text7")},
        Case{openTaoYuanPanel, 0, 0, texts("PopupTriggerHandler.text10")}, Case{openHuaXingPanel, 0, 0, texts("PopupTriggerHandler.text2")},
        Case{washGoldPanel, 0, 0, texts("PopupTriggerHandler.text9")}, Case{zhuanpan3Panel, 0, 0, texts("HuaXingPanel.text2")},
        Case{newServerGift, 0, 0, ""}, Case{exchange, 0, 0, ""}}) {
    // Both values are written for every case, so nothing carries over from the case before. With
    // pet stages 0 and 3 the same panel refuses for two different reasons, and child level 24 is
    // one short of the 25 in its tip.
    models::childInfo->level = each.childLevel;
    selfInfo().companionStages[1] = each.petStage;
    run(popup, each.action);
    // Reads the text and empties it in one step, so the next case starts with nothing collected.
    EXPECT_EQ(std::exchange(results.text, {}), each.words) << each.action;
  }
  constexpr TriggerEventType::Action UNKNOWN{999};
  run(walk, UNKNOWN);
  EXPECT_EQ(results.text, "");
}
