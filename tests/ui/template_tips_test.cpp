/*
 * Opens the tooltips that are built from templates and checks the words on them. A test either
 * fills a template list with a few rows of its own or reads the full tables with loadTables(), and
 * must do so before it opens a tip. All visible text is then gathered from the pop-up stack and
 * searched. Pictures cover the look of some of these views.
 */
#include "ui/tips/template_tips.h"

#include "core/events/player.h"
#include "core/texts.h"
#include "data/model/goods/goods_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/lingshi_template.h"
#include "data/static/companions/wing_rune_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/welfare/vip_template.h"
#include "engine/scene/label.h"
#include "tests/support/game_data.h"
#include "tests/support/items.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/tips/sale.h"
#include "ui/tips/tips_manager.h"

struct TemplateTipsTest : ScreenTest {
  // Descriptions read by one test would otherwise still be there for the next.
  ~TemplateTipsTest() override { clearTexts(); }
  // Joins the labels in the order of the tree, without anything between them, so a phrase may also
  // match across two neighbouring labels.
  static std::string wordsOf(const Node& node) {
    auto* label = dynamic_cast<const Label*>(&node);
    std::string words = label ? label->text() : "";
    for (auto& child : node.children()) words += wordsOf(*child);
    return words;
  }
  // Searches the whole stack, so an expectation that words are missing also fails if an earlier
  // tip is still open.
  static bool says(std::string_view words) { return wordsOf(*globalManager.uiClickContainer).find(words) != std::string::npos; }
};

TEST_F(TemplateTipsTest, TheNextStageIsShownBelowOneThatIsReached) {
  fill(*allTemplates::vipTemplateList, {{.level = 1}, {.level = 2}});
  struct {
    int level;
    bool active, showsNext;
  } cases[] = {{1, false, false}, {1, true, true}, {2, true, false}};
  // Level 1 shows VIP2 only once it is active. Level 2 is the last row, so VIP3 must not appear
  // even though it is active.
  for (auto [level, active, showsNext] : cases) {
    globalManager.tipsManager->open<VipLevelTip>(*allTemplates::vipTemplateList->getTemplate(level), active);
    EXPECT_EQ(says(formatText("VIP%s", level + 1)), showsNext) << level;
  }
}

TEST_F(TemplateTipsTest, RunesAreCountedForEachStage) {
  fill(*allTemplates::wingRuneTemplateList, {{.level = 1}, {.level = 2}});
  // All seven runes are at least 10, but only 20 and 25 reach 20, so the second stage counts 2.
  // The 19 just misses it.
  globalManager.tipsManager->open<WingRuneTip>(1, true, std::array{10, 10, 19, 20, 25, 10, 10});
  EXPECT_TRUE(says("10级 (7/7)"));
  EXPECT_TRUE(says("20级 (2/7)"));
  // Stage 2 is the last row of the list, so nothing may follow it.
  globalManager.tipsManager->open<WingRuneTip>(2, true, std::array{20, 20, 20, 20, 20, 20, 20});
  EXPECT_FALSE(says("30级"));
}

TEST_F(TemplateTipsTest, WithoutASetTheFirstOneIsShown) {
  loadTables();
  // Number 0 means that there is no set yet, and the tip falls back to the first stage. Number 6
  // below already shows the second.
  globalManager.tipsManager->open<FiveEquipSuitTip>(0, CompanionKind::pet);
  EXPECT_TRUE(says("一阶宠物套装"));
  EXPECT_TRUE(says("36"));
  globalManager.tipsManager->open<FiveEquipSuitTip>(6, CompanionKind::pet);
  EXPECT_TRUE(says("二阶宠物套装"));
  EXPECT_TRUE(says("72"));
}

TEST_F(TemplateTipsTest, TheDescriptionOfASpiritStoneContainsItsBonus) {
  GoodsTemplateInfo row;
  row.templateId = 1;
  row.categoryId = CategoryType::LINGSHI_TYPE;
  // This id is the key of the text read below. The bonus comes from the other list, and its 12 is
  // written as 12% in place of the second %s.
  row.descriptionId = "1";
  fill(*allTemplates::goodsTemplateList, {row});
  fill(*allTemplates::childLingshiUpdateTemplateList, {{.stage = 1, .atrrList = {{PropertyType::CHILD_ATTACK_PERCENT, 12}}}});
  readDescriptions(ByteWriter().record(DescriptionFile{{{"1", "%s+%s"}}}).bytes());
  globalManager.tipsManager->showGoods(make<GoodsInfo>(1));
  EXPECT_TRUE(says("+12%"));
}

TEST_F(TemplateTipsTest, OnlyPricesAboveTenThousandAreShortened) {
  loadTables();
  auto& tips = *globalManager.tipsManager;
  // The limit itself is still written in full. Above it 万 stands for ten thousand, so 20000
  // becomes 2万.
  for (auto [gold, text] : {std::pair{10000, "10000"}, {20000, "2万"}}) {
    tips.showSale(POTION, {.price = {PayType::GOLD, gold}});
    EXPECT_TRUE(says(text));
  }
  // The sale tip before it showed 2万 for the same price, so the full number can only come from
  // this tip.
  tips.showDoubleElevenGoods(POTION, 1, 20000);
  EXPECT_TRUE(says("20000")) << "the festival writes its prices in full";
}

TEST(TemplateTipsPicture, SmallViews) {
  checkScreenPicture("set_of_a_companion", {}, [] {
    loadTables();
    globalManager.tipsManager->open<FiveEquipSuitTip>(6, CompanionKind::pet);
  });
  checkScreenPicture("small_views", {}, [] {
    loadTables();
    bus().dispatch(GlobalEventType::scene_showTitleItemPanel, 400);
    // open() returns the tip, which lets the test move it before the picture is taken.
    globalManager.tipsManager->open<VipLevelTip>(*allTemplates::vipTemplateList->getTemplate(2), true).x(20);
  });
}
