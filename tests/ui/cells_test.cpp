/*
 * Checks the cells that show items, skills, rewards and costs, the tooltips opened from them, and
 * the rules for using, wearing and selling items. The fixture loads the item tables and gives the
 * hero level 5 and career 1, on which many expected results depend. Items are put into the hero's
 * bag or worn places with putGoods(). Where an action should reach the server, a FakeServer
 * collects the requests, and taking a request removes it, so a later count of 0 means that nothing
 * new was sent.
 */
#include "core/global_manager.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/skill_template.h"
#include "protocol/companions.h"
#include "protocol/items.h"
#include "tests/support/fake_server.h"
#include "tests/support/items.h"
#include "tests/support/own_goods.h"
#include "tests/support/screen_test.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/cells/skill_info_grid.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/tips/tips_manager.h"

struct CellsTest : ScreenTest {
  CellsTest() {
    loadTables();
    auto& player = selfInfo();
    player.level = 5;
    player.career = Career{1};
    player.baggageMaxCount = 60;
    models::systemDateInfo->syncSystemDate(1700000000);
  }
  template <class Cell>
  Ref<Cell> cell() {
    auto made = make<Cell>();
    made->position(480, 320);
    scene().add(*made);
    return made;
  }
  // Joins the texts of the labels directly inside the cell, in their order and without empty ones.
  // An empty result therefore means that no mark is visible.
  static std::string marks(const Node& cell) {
    std::string all;
    for (auto& child : cell.children())
      if (auto* label = dynamic_cast<Label*>(child.get()); label && !label->text().empty()) all += (all.empty() ? "" : " ") + label->text();
    return all;
  }
};

TEST_F(CellsTest, ACountOfOneIsHiddenAndLargeCountsAreShortened) {
  auto shown = cell<BaseGrid>();
  struct {
    int64_t count;
    // Counts in units of ten thousand are cut, not rounded: 25000 becomes 2万. 9999 is still
    // written in full.
    const char* text;
  } cases[] = {{1, ""}, {-1, ""}, {0, "0"}, {9999, "9999"}, {25000, "2万"}};
  for (auto [count, text] : cases) {
    shown->setCount(count);
    EXPECT_EQ(marks(*shown), text);
  }
  shown->setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(POTION));
  putGoods(31, POTION, 2);
  // With a needed count, the cell shows the owned count before it: two potions in the bag and
  // three needed give "2/3".
  shown->setNeedCount(3);
  EXPECT_EQ(marks(*shown), "2/3");
}

TEST_F(CellsTest, NewContentsRemoveAllMarksOfTheOldOnes) {
  auto shown = cell<GoodsInfoGrid>();
  auto& icon = dynamic_cast<Widget&>(*shown->children()[0]);
  auto sword = putGoods(30, LEVEL_1_SWORD);
  sword->strengthLevel = 4;
  shown->setGoodsInfo(sword);
  EXPECT_EQ(marks(*shown), "+4");
  // The lock is changed on the item, not on the cell, and must still tint the icon.
  sword->setLock(true);
  EXPECT_NE(shown->children()[0]->tint(), Colour{});
  // A cell is used again for other contents. The count, tint and item of the sword must all be
  // gone, while the icon now shows the picture of a closed position.
  shown->setCloseGrid();
  EXPECT_EQ(marks(*shown), "");
  EXPECT_EQ(shown->children()[0]->tint(), Colour{});
  EXPECT_FALSE(shown->getGoodsInfo());
  EXPECT_NE(icon.picture(), "");
  shown->setGoodsInfo({});  // the player has bought the position, which is still empty
  EXPECT_EQ(icon.picture(), "");
  shown->setGoodsInfo(putGoods(31, POTION, 3));
  EXPECT_EQ(marks(*shown), "3");
}

TEST_F(CellsTest, ASingleTapOpensTheTooltipAndADoubleTapCallsTheHandler) {
  auto shown = cell<GoodsInfoGrid>();
  shown->setGoodsInfo(putGoods(30, LEVEL_1_SWORD));
  finger.tap(*shown);
  app().runFrames(1);
  EXPECT_EQ(text("nameLabel"), "青钢剑");
  // The open tooltip must go first, because the last check relies on its label being absent.
  globalManager.tipsManager->hide();
  int doubleTapCount = 0;
  shown->setDoubleClickHandler([&] { ++doubleTapCount; });
  finger.tap(*shown);
  finger.tap(*shown);
  // Half a second, enough for a late tooltip of the first tap to appear if the double tap had not
  // cancelled it.
  app().runFrames(30);
  EXPECT_EQ(doubleTapCount, 1);
  EXPECT_FALSE(has("nameLabel"));
}

TEST_F(CellsTest, TheTooltipOfABagItemCanWearAndSellIt) {
  FakeServer server;
  globalManager.tipsManager->showGoods(putGoods(30, LEVEL_1_SWORD), GoodsTipType::BAG);
  tap("btn2");
  // Position 5 is the place of the worn weapon. It is empty here, so the sword is simply moved
  // there.
  EXPECT_EQ(server.takeRequest(MessageType::GOODS_MOVE)->to, 5);
  putGoods(5, LEVEL_1_SWORD);
  globalManager.tipsManager->showGoods(putGoods(30, LEVEL_1_SWORD), GoodsTipType::BAG);
  tap("btn2");
  tap("nomalBtn1");  // confirms that the worn sword is replaced
  // With the place taken, the same button leads to a question and then to another kind of request,
  // which names the bag position of the new sword.
  EXPECT_EQ(server.takeRequest(MessageType::GOODS_FUSION)->position, 30);
  globalManager.tipsManager->showGoods(putGoods(31, POTION, 7), GoodsTipType::BAG);
  tap("btn1");
  // The whole stack of seven is sold, not a single potion.
  EXPECT_EQ(server.takeRequest(MessageType::GOODS_SELL)->count, 7);
}

TEST_F(CellsTest, OnlyOwnedEquipmentIsShownAsWorseThanTheWornPiece) {
  auto worn = putGoods(5, LEVEL_20_SWORD);
  auto comparison = [&](const Ref<GoodsInfo>& sword) {
    globalManager.tipsManager->showGoods(sword);
    std::string difference = text("compareLabel");
    // Closes the tooltip and lets a frame pass, so that the next call does not read the label of
    // the previous one.
    globalManager.tipsManager->hide();
    app().runFrames(1);
    return difference;
  };
  auto gift = putGoods(30, LEVEL_1_SWORD);
  // An item with the id 0 does not belong to the player yet.
  gift->goodsId = 0;
  EXPECT_EQ(comparison(gift), "") << "it will be upgraded when the player gets it";
  EXPECT_EQ(comparison(putGoods(30, LEVEL_1_SWORD)), "295");
  globalManager.tipsManager->showGoods(worn);
  EXPECT_EQ(text("levelLabel"), "需要等级20");
}

TEST_F(CellsTest, TheComparisonOfEquipmentIgnoresTheGemsOfThePlace) {
  auto worn = putGoods(5, LEVEL_1_SWORD);
  // The gems raise the score of the worn sword, which the first check below confirms. If they
  // counted in the comparison, the difference would not be 295, the same as between two swords
  // without gems in the test above. The label has no sign: the arrow shows which sword is better.
  worn->setBaoshiLevel(9);
  worn->resetScore();
  globalManager.tipsManager->showGoods(putGoods(30, LEVEL_20_SWORD));
  EXPECT_GT(worn->score, worn->fight(selfInfo().level, false));
  EXPECT_EQ(text("compareLabel"), "295");
  EXPECT_EQ(widget("compareImg").picture(), "arrow/ui_arrow4.png");
}

TEST_F(CellsTest, ItemsAreUsedOnlyIfLevelAndCooldownAllowIt) {
  FakeServer server;
  GoodsInfoTester::useGoods(putGoods(30, POTION));
  GoodsInfoTester::useGoods(putGoods(30, POTION));  // refused during the cooldown
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_USE), 1);
  GoodsInfoTester::useGoods(putGoods(31, RARE_POTION));       // needs level 60
  GoodsInfoTester::goodsEquip(putGoods(32, LEVEL_20_SWORD));  // needs level 20
  // A sword is worn, not used, so this sends nothing either, although its level would fit.
  GoodsInfoTester::useGoods(putGoods(33, LEVEL_1_SWORD));
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_USE), 0);
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_MOVE), 0);
  // Selling is not bound to the level: the hero is at level 5 and the potion needs 60. Only the
  // confirmation leads to the request.
  GoodsInfoTester::sellGoods(putGoods(31, RARE_POTION));  // asks first
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_SELL), 0);
  tap("nomalBtn1");
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_SELL), 1);
}

TEST_F(CellsTest, TheArrowUpgradesASkillUpToLevelSix) {
  constexpr auto WING = CompanionKind::wing;
  FakeServer server;
  auto& skill = allTemplates::skillTemplateList->getTemplates().front();
  auto shown = make<SkillInfoGrid>(WING);
  shown->position(480, 320);
  scene().add(*shown);
  shown->setGoodsTempInfo(&skill);
  shown->setUpIcon(true);
  // At level 5 the tap requests level 6. At level 6, the highest, the tap must send nothing, so
  // one request remains in total.
  for (int level : {5, 6}) {
    shown->setLevel(level);
    tap("upIcon");
  }
  EXPECT_EQ(server.takeRequest(MessageType::WING_SKILLUPDATE)->level, 6);
  EXPECT_EQ(server.takeRequestCount(MessageType::WING_SKILLUPDATE), 0);
}

TEST_F(CellsTest, RewardsFitTheirPlaceAndCostsFollowTheBag) {
  auto view = make<View>("ShopSaleItemView");
  scene().add(*view);
  // Twelve rewards are more than the area holds side by side at full spacing, so the right edge of
  // the last cell is compared with that of the area.
  auto cells = showRewards(*view, "descriptArea", Rewards(12, {POTION, 2}));
  Rect place = view->at<Widget>("descriptArea").windowRect();
  EXPECT_LE(cells.back()->windowRect().x + cells.back()->windowRect().w, place.x + place.w);
  // The two swords are meant for different base careers, so one hero cannot get both. Of the four
  // entries, two cells remain.
  auto rewards = Rewards::ofCareer({{LEVEL_1_SWORD, 1, BaseCareer{1}}, {LEVEL_1_SWORD, 1, BaseCareer{2}}, {POTION, 1}, {1, 1}}, Career{11});
  EXPECT_EQ(showRewards(*view, "descriptArea", rewards).size(), 2u);
  auto sword = showRewards(*view, "descriptArea", Rewards::ofAllCareers({{LEVEL_1_SWORD, 1, BaseCareer{}, 5}}));
  EXPECT_EQ(marks(*sword[0]), "");

  // The potions come into the bag after the cell is made, so "5/3" shows that the cell follows the
  // bag by itself.
  auto& cost = showCost(*view, "goodsCell", POTION, 3);
  putGoods(30, POTION, 5);
  EXPECT_EQ(marks(cost), "5/3");
}

TEST(CellsPicture, Items) {
  checkScreenPicture("cells", {}, [] {
    loadTables();
    auto board = make<Layout>();
    board->size(app().windowSize().w, app().windowSize().h);
    board->fill(Colour::hex(0xF6EBD3));
    app().scene()->add(*board);
    int at = 0;
    for (int templateId : {100001, 100002, 100007, 100009, 100010, 110100, 110101, 110102, 110201, 102001, 102003, 101001}) {
      auto goods = make<GoodsInfo>(templateId);
      // `at` goes up only in the position() call below, so count, strength and stage belong to the
      // same cell: the first gets 1, 0 and 0, the second 8, 1 and 1.
      goods->count = 1 + at * 7;
      goods->strengthLevel = at % 4;
      goods->stage = at % 3;
      auto cell = make<GoodsInfoGrid>();
      cell->position(60.f + 82 * static_cast<float>(at++), 300);
      cell->setGoodsInfo(goods);
      board->add(*cell);
    }
  });
}

TEST(CellsPicture, TheTooltipOfAnItem) {
  for (auto [name, templateId] : {std::pair{"tip_sword", 110102}, std::pair{"tip_potion", 100003}})
    checkScreenPicture(name, {}, [templateId = templateId] {
      loadTables();
      selfInfo().level = 20;  // the bonuses of equipment depend on the level
      auto goods = make<GoodsInfo>(templateId);
      goods->position = 40;
      globalManager.tipsManager->showGoods(goods, GoodsTipType::BAG);
    });
}
