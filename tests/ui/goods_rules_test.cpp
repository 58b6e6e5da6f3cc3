/*
 * Puts goods at numbered positions, calls the item rules or taps their buttons, and then looks at
 * the widgets on screen and at the requests that reached the fake server. Positions 5 and 7 hold
 * the worn weapon and ring, while 30 and above lie in the bag. Later calls of putGoods and
 * removeGoods play the server's answers, so their order within a test matters. Taking a request
 * also removes it from the server, so a count of 0 afterwards means that nothing more was sent.
 */
#include "core/events/player.h"
#include "core/global_data.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/system_date_info.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/goods/shop_type.h"
#include "data/static/hero/title_template.h"
#include "engine/app/touches.h"
#include "protocol/item_uses.h"
#include "protocol/outfits.h"
#include "protocol/shop.h"
#include "tests/support/fake_server.h"
#include "tests/support/game_data.h"
#include "tests/support/items.h"
#include "tests/support/own_goods.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/alert.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/rules/item_offers.h"
#include "ui/tips/tips_manager.h"

// The hero starts as a warrior of level 60. Tests that need a piece the hero cannot wear yet go
// back to level 59 before they put any goods down.
struct GoodsRulesTest : ScreenTest {
  static constexpr CategoryType::Category OTHER{300};
  FakeServer server;
  GoodsRulesTest() {
    loadTables();
    beWarrior(60);
    // A fixed date keeps the rules independent of the day on which the tests run.
    models::systemDateInfo->syncSystemDate(1700000000);
  }
  // Builds a small template row that can be used. The meaning of the two property values depends
  // on the category: for a companion's piece they hold the piece's template and the companion's
  // index.
  static GoodsTemplateInfo usable(int id, CategoryType::Category category, int first = 0, int second = 0) {
    GoodsTemplateInfo row;
    row.templateId = id;
    row.categoryId = category;
    row.iconPath = "100001";
    row.canUse = true;
    row.property = {first, second};
    return row;
  }
};

// The item is known by its id 555, not by the position it had when the window opened. It starts as
// 7 pieces at position 30, and the request must name position 41 and count 4. In the second half
// the item has left the bag while the window is open, and then nothing may be sent.
TEST_F(GoodsRulesTest, ARequestNamesTheCurrentPositionAndCountOfTheItem) {
  using namespace GoodsInfoTester;
  // The open field is a plain function pointer, so a lambda in this table must not capture
  // anything.
  struct {
    const char *what, *button;
    int templateId, request;
    void (*open)(const Ref<GoodsInfo>&);
  } cases[] = {
      {"selling", "nomalBtn1", RARE_POTION, MessageType::GOODS_SELL, sellGoods},
      {"using many", "buyBtn", POTION, MessageType::GOODS_BATCH_USE, batchUseGoods},
      {"the offer", "use_btn", POTION, MessageType::GOODS_BATCH_USE, showUseItemPanel},
      {"the tip", "btn1", IRON_ORE, MessageType::GOODS_SELL,
       [](auto& goods) { globalManager.tipsManager->showGoods(goods, GoodsTipType::BAG); }},
  };
  for (auto& [what, button, templateId, request, open] : cases) {
    open(putGoods(30, templateId, 7, 555));
    putGoods(41, templateId, 4, 555);  // the bag is sorted, and some items have been used
    // Other goods now lie at the old position. A request that still named 30 would sell or use the
    // herbs.
    putGoods(30, SPIRIT_HERB, 50);
    tap(button);
    auto sent = server.takeRequest(ClientMessage<GoodsSellRequest>(request));  // both requests consist of a position and a count
    ASSERT_TRUE(sent) << what;
    EXPECT_EQ(std::pair(sent->position, sent->count), std::pair(41, 4)) << what;

    open(putGoods(41, templateId, 7, 555));
    putGoods(41, SPIRIT_HERB, 50);
    // The offer cannot be reached once its item is gone, so only the other windows are tapped
    // here.
    if (open != showUseItemPanel) tap(button);
    EXPECT_EQ(server.takeRequestCount(request), 0) << what;
  }
}

TEST_F(GoodsRulesTest, AnOfferFollowsItsItemAndEndsWithIt) {
  // Being reachable is more than being there: after the item is removed the button can still be
  // looked up, but a touch no longer gets to it.
  auto isOffered = [this] { return touches().canReach(widget("use_btn")); };
  showUseItemPanel(putGoods(30, POTION, 7, 555));
  removeGoods(30);
  EXPECT_FALSE(isOffered());
  putGoods(31, POTION, 5, 555);  // a server may move an item with two messages
  EXPECT_TRUE(isOffered());
  EXPECT_EQ(text("equip_label"), "数量：5");
  removeGoods(31);
  // An offer for another item, 556, takes over at once while the first one is still waiting for
  // 555 to come back.
  showUseItemPanel(putGoods(32, POTION, 2, 556));
  EXPECT_EQ(text("equip_label"), "数量：2");
  removeGoods(32);
  // Up to here no time passed between removal and return. After four seconds the waiting offer has
  // been given up, so the same id coming back shows nothing.
  runSeconds(4);
  putGoods(32, POTION, 2, 556);  // an item that comes back after a while is not offered again
  EXPECT_FALSE(has("use_btn"));
}

TEST_F(GoodsRulesTest, APieceIsBetterIfTheHeroCanWearItAndGainsCombatPower) {
  enum { BADGE = 1 };
  auto badge = usable(BADGE, CategoryType::HUIZHANG);
  // One level below 60, so that LEVEL_60_SWORD is out of reach however strong it is.
  beWarrior(59);
  putGoods(5, LEVEL_10_SWORD)->strengthLevel = 3;
  // The worn sword is level 10 at +3. The same sword at +3 gains nothing and at +4 it does; a
  // level 1 sword at +4 is still weaker, and a level 20 one wins even at +0. The staff fails
  // although it is +9, because a warrior cannot wear it.
  struct {
    int templateId, strength;
    bool better;
  } cases[] = {{LEVEL_10_SWORD, 3, false}, {LEVEL_10_SWORD, 4, true},  {LEVEL_1_SWORD, 4, false},
               {LEVEL_20_SWORD, 0, true},  {LEVEL_20_STAFF, 9, false}, {LEVEL_60_SWORD, 9, false}};
  for (auto [templateId, strength, better] : cases) {
    auto goods = putGoods(30, templateId);
    goods->strengthLevel = strength;
    EXPECT_EQ(wearingGain(*goods) > 0, better) << templateId << "+" << strength;
  }
  fill(*allTemplates::goodsTemplateList, {badge});
  EXPECT_EQ(wearingGain(*putGoods(30, BADGE)), 0) << "a badge has no place";
}

// The ring slot is empty, so the ring is offered before the two better swords, with a close button
// that is disabled and a count-down that wears it by itself. A sword would replace a worn piece,
// so its offer has no count-down.
TEST_F(GoodsRulesTest, AnEmptySlotIsFilledAfterFiveSecondsButOnlyATapReplacesAWornPiece) {
  putGoods(5, LEVEL_1_SWORD);
  putGoods(30, LEVEL_10_SWORD, 1, 1);
  putGoods(31, LEVEL_20_SWORD, 1, 2);
  putGoods(32, LEVEL_5_RING, 1, 3);
  GoodsInfoTester::checkBetterEquip();
  EXPECT_EQ(text("name_label"), "青铜戒指");
  EXPECT_FALSE(widget("close_btn").enabled());
  Owner asker;
  auto above = Alert::ask(asker, {.text = "?"});
  // The five seconds are 300 frames. These 400 would use them up, so the count must stand still
  // while the alert lies above the offer.
  app().runFrames(400);
  above->dispose();
  // Frame 299 still shows one second; the single frame run further down is number 300 and sends
  // the request.
  app().runFrames(299);
  EXPECT_EQ(text("use_btn"), "装备1");
  // The ring moves just before the time is up, with the same id 3. The request must name the new
  // position 33.
  removeGoods(32);
  putGoods(33, LEVEL_5_RING, 1, 3);
  app().runFrames(1);
  EXPECT_EQ(server.takeRequest(MessageType::GOODS_MOVE)->from, 33);
  EXPECT_FALSE(has("use_btn"));
  // Plays the server's answer: the ring is now worn at position 7. With that slot filled, the next
  // check turns to the swords and picks level 20 over level 10.
  putGoods(7, LEVEL_5_RING, 1, 3);
  removeGoods(33);

  GoodsInfoTester::checkBetterEquip();
  EXPECT_EQ(text("name_label"), "碧落剑");
  EXPECT_EQ(text("equip_label"), "换下青钢剑");
  EXPECT_EQ(text("use_btn"), "装备");
  // Longer than the five seconds of the ring, to show that a replacement never happens without a
  // tap.
  app().runFrames(400);
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_FUSION), 0);
  // Replacing a worn piece sends GOODS_FUSION with the bag position, whereas filling an empty slot
  // sends GOODS_MOVE.
  tap("use_btn");
  EXPECT_EQ(server.takeRequest(MessageType::GOODS_FUSION)->position, 31);
}

// The slot was empty when the offer opened, and another sword fills it before the time is up. The
// offer must then go away without sending GOODS_FUSION, or its count-down would swap out a worn
// piece that the player never agreed to change.
TEST_F(GoodsRulesTest, AnOfferForAnEmptySlotReplacesNothing) {
  showUseItemPanel(putGoods(30, LEVEL_20_SWORD, 1, 1));
  putGoods(5, LEVEL_1_SWORD, 1, 2);
  EXPECT_TRUE(app().runUntil([&] { return !has("use_btn"); }));
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_FUSION), 0);
}

// A better sword, a potion and a ring for an empty slot each push the current sword offer aside.
// Being pushed aside is not a refusal: once the ring is worn both swords come back, the better one
// first. Only the close button declines an offer, and offerItemsAgain forgets these refusals.
TEST_F(GoodsRulesTest, AnOfferToReplaceAPieceGivesWayToOthersUntilItIsDeclined) {
  putGoods(5, LEVEL_1_SWORD, 1, 1);
  // Runs the check and gives the name on the offer, or an empty string if there is none.
  auto offered = [this] {
    GoodsInfoTester::checkBetterEquip();
    return has("name_label") ? text("name_label") : "";
  };
  putGoods(30, LEVEL_10_SWORD, 1, 2);
  EXPECT_EQ(offered(), "寒铁剑");
  putGoods(31, LEVEL_20_SWORD, 1, 3);
  EXPECT_EQ(offered(), "碧落剑");
  GoodsInfoTester::checkAItemIsCanUse(putGoods(32, POTION, 1, 4));
  EXPECT_EQ(text("use_btn"), "使用");
  putGoods(33, LEVEL_5_RING, 1, 5);
  EXPECT_EQ(offered(), "青铜戒指");
  tap("use_btn");
  // The ring has to be worn now, or the empty slot would go on winning over the swords.
  putGoods(7, LEVEL_5_RING, 1, 5);
  removeGoods(33);
  for (auto name : {"碧落剑", "寒铁剑"}) {
    EXPECT_EQ(offered(), name);
    tap("close_btn");
  }
  EXPECT_EQ(offered(), "");
  GoodsInfoTester::offerItemsAgain();  // as the bag's sort button does
  EXPECT_EQ(offered(), "碧落剑");
}

TEST_F(GoodsRulesTest, AnOfferToReplaceAPieceFollowsWhatIsWorn) {
  putGoods(5, LEVEL_1_SWORD, 1, 1);
  putGoods(30, LEVEL_20_SWORD, 1, 2);
  GoodsInfoTester::checkBetterEquip();
  // The record has the id and position of the worn sword but strength 1, as if it had been forged
  // while the offer was open. The offer stays, its label shows the new strength, and one tap still
  // sends one request.
  GoodsRecord forged{.goodsId = 1, .templateId = LEVEL_1_SWORD, .strengthLevel = 1, .count = 1, .position = 5};
  models::goodsInfoList->updateGoods({{{5, true, 0, forged}}});
  EXPECT_NE(text("equip_label").find("+1"), std::string::npos);
  tap("use_btn");
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_FUSION), 1);
}

// Taking a piece off leaves an empty slot, which would normally bring an offer for the best sword
// in the bag. The rule remembers the piece that was taken off and stays silent for it and for
// weaker ones. Unlike a refusal with the close button, this is not forgotten by offerItemsAgain.
TEST_F(GoodsRulesTest, EquipmentThatWasTakenOffIsNotOfferedAgain) {
  auto isOffered = [this] {
    GoodsInfoTester::checkBetterEquip();
    return has("use_btn");
  };
  beWarrior(59);
  putGoods(30, LEVEL_10_SWORD, 1, 1);
  putGoods(32, LEVEL_60_SWORD, 1, 3);
  // goodsDisboard gets the sword while it is still worn at position 5. The two calls after it play
  // the server's move to position 31, with the same id 2.
  GoodsInfoTester::goodsDisboard(putGoods(5, LEVEL_20_SWORD, 1, 2));
  removeGoods(5);
  putGoods(31, LEVEL_20_SWORD, 1, 2);
  EXPECT_FALSE(isOffered()) << "neither the piece that was taken off nor a weaker one is offered";
  GoodsInfoTester::offerItemsAgain();
  EXPECT_FALSE(isOffered()) << "nor after the bag has been sorted";
  // The level 60 sword has been in the bag all along; the new level is what makes it wearable and
  // so brings the offer.
  selfInfo().setLevel(60);
  EXPECT_TRUE(isOffered()) << "the hero can wear this one for the first time";
}

TEST_F(GoodsRulesTest, WhoJoinsAGuildIsOfferedItsPillOnce) {
  fill(*allTemplates::goodsTemplateList, {usable(1, CategoryType::expType), usable(2, CategoryType::CLUB_DAN)});
  // The first item can be used as well, but has another category. The request for position 31
  // shows that only the CLUB_DAN item was picked.
  putGoods(30, 1, 1, 1);
  putGoods(31, 2, 1, 2);
  selfInfo().updateUniteId(5, GuildJob::member);  // called when the hero joins a guild, and again on each change of the map
  EXPECT_TRUE(has("close_btn"));
  tap("use_btn");
  EXPECT_EQ(server.takeRequest(MessageType::GOODS_USE)->position, 31);
  // The pill is never removed from the bag, so only the memory of the first offer keeps these
  // updates from showing it again.
  for (int changes = 1; changes <= 2; ++changes) {
    selfInfo().updateUniteId(5, GuildJob::member);
    EXPECT_FALSE(has("close_btn")) << changes;
  }
}

TEST_F(GoodsRulesTest, SellingAsksForRareAndExpensiveItems) {
  // Tries to sell a fresh stack and tells whether a question appeared. Without a question the
  // goods are sold at once.
  auto ask = [this](int templateId, int count) {
    GoodsInfoTester::sellGoods(putGoods(30, templateId, count));
    return has("nomalBtn1");
  };
  EXPECT_FALSE(ask(SPIRIT_HERB, 99));
  ASSERT_TRUE(ask(FIRE_SPIRIT, 5));
  tap("checkBox");
  tap("nomalBtn1");
  // The ticked box silences the question for five fire spirits, but six of them ask again below.
  EXPECT_FALSE(ask(FIRE_SPIRIT, 5));
  // of quality 3, 5, 2 and 3; the store sells fruit for gold
  for (auto [templateId, count] : {std::pair{FIRE_SPIRIT, 6}, {THUNDER_SPIRIT, 1}, {PET_FRUIT, 900}, {PURPLE_ROBE, 1}}) {
    ASSERT_TRUE(ask(templateId, count)) << templateId;
    // For the fruit and the robe the box is disabled, so their question cannot be switched off.
    EXPECT_EQ(widget("checkBox").enabled(), templateId != PET_FRUIT && templateId != PURPLE_ROBE);
    tap("nomalBtn2");
  }
  // Three sales: the herbs, the five fire spirits that were confirmed and the five that went
  // without a question. The four stacks in the loop were declined.
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_SELL), 3);
}

// The box is ticked for a sword at +0 and silences the next one like it, but a sword at +15 still
// asks. Once an equal +15 sword is worn, discarding the one in the bag loses nothing and the
// question stays away.
TEST_F(GoodsRulesTest, DoNotAskAgainDoesNotCoverTheDiscardingOfABetterPiece) {
  auto ask = [this](int strength) {
    auto sword = putGoods(30, LEVEL_1_SWORD);
    sword->strengthLevel = strength;
    GoodsInfoTester::throwAway(sword);
    return has("nomalBtn1");
  };
  ASSERT_TRUE(ask(0));
  tap("checkBox");
  tap("nomalBtn1");
  EXPECT_FALSE(ask(0));
  EXPECT_TRUE(ask(15));
  tap("nomalBtn2");
  putGoods(5, LEVEL_1_SWORD, 1, 2)->strengthLevel = 15;
  EXPECT_FALSE(ask(15)) << "the worn piece is as good";
}

TEST_F(GoodsRulesTest, CommonEquipmentWithoutAGainIsDiscardedWithoutAQuestion) {
  putGoods(5, LEVEL_1_SWORD, 1, 2)->strengthLevel = 15;
  for (int quality : {2, 3}) {
    // The lookup returns a const row, so the cast is needed to change the quality for both rounds.
    const_cast<GoodsTemplateInfo*>(allTemplates::goodsTemplateList->getTemplate(LEVEL_1_SWORD))->quality = quality;
    GoodsInfoTester::throwAway(putGoods(30, LEVEL_1_SWORD));
    EXPECT_EQ(has("nomalBtn1"), quality == 3);
  }
  // Discarding sends GOODS_MOVE, the same message as wearing. Quality 2 sent it at once, and the
  // question for quality 3 was left unanswered.
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_MOVE), 1);
}

TEST_F(GoodsRulesTest, ANewTitleTakesThePlaceOfTheWornOne) {
  int id = allTemplates::titleTemplateList->getTemplates().front().id;
  // Opening the panel for a title that is already worn still shows it, and a tap still sends one
  // request. The panel closes by itself only when the title is put on while it is open, as the end
  // of this test checks.
  for (int worn : {0, id}) {
    selfInfo().titleInfo.setCurrentTitleId(worn);
    bus().dispatch(GlobalEventType::scene_showTitleItemPanel, id);
    tap("useBtn");
    EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_CHOOSE_TITLE), 1);
  }
  selfInfo().titleInfo.setCurrentTitleId(0);
  bus().dispatch(GlobalEventType::scene_showTitleItemPanel, id);
  selfInfo().titleInfo.setCurrentTitleId(id);
  EXPECT_FALSE(has("useBtn")) << "the server has put it on";
}

TEST_F(GoodsRulesTest, ThePlayerCanOpenAsManyPaidBoxesAsTheGoldAllows) {
  // 19 gold does not pay for one box, so the keypad does not open at all. 45 gold pays for two but
  // not for three, so the five that is typed becomes 2 although five boxes lie in the bag.
  setMoney({.gold = 19});
  GoodsInfoTester::useGoods(putGoods(30, STRENGTH_STONE_BOX, 5));
  EXPECT_FALSE(has("countLabel"));
  setMoney({.gold = 45});
  GoodsInfoTester::useGoods(putGoods(30, STRENGTH_STONE_BOX, 5));
  // Types a five, confirms the keypad and then confirms the question that follows it.
  for (auto key : {"btn5", "buyBtn", "nomalBtn1"}) tap(key);
  EXPECT_EQ(server.takeRequest(MessageType::ITEM_PAY_BOX)->count, 2);
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_USE), 0);
}

TEST_F(GoodsRulesTest, NothingIsUsedWhileTheAccountIsLocked) {
  fill(*allTemplates::goodsTemplateList, {usable(1, OTHER)});
  // Only LOCKED blocks the use; an account without a security key counts as open.
  for (int lock : {SecurityType::LOCKED, SecurityType::UNLOCKED, SecurityType::NO_SECURITY_KEY}) {
    globalData.securityType = lock;
    GoodsInfoTester::useGoods(putGoods(30, 1));
    EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_USE), lock == SecurityType::LOCKED ? 0 : 1);
  }
}

TEST_F(GoodsRulesTest, BlessingsNeedStageSevenAndOwnedCostumesCannotBeUsed) {
  // The costume is recognised by its template id, since its category is OTHER. WING is both the
  // index of the wing's stage and the kind that the request must name.
  constexpr int WING = 3, BLESSING = 1, COSTUME = CategoryType::FASHION_FIRST;
  fill(*allTemplates::goodsTemplateList, {usable(BLESSING, CategoryType::WING_BLESS), usable(COSTUME, OTHER)});
  for (int stage : {6, 7}) {
    selfInfo().companionStages[WING] = stage;
    GoodsInfoTester::useGoods(putGoods(30, BLESSING));
  }
  // Stage 6 sent nothing and stage 7 sent one request, so none is left after this one is taken.
  EXPECT_EQ(server.takeRequest(MessageType::BLESS_USE)->kind, WING);
  EXPECT_EQ(server.takeRequestCount(MessageType::BLESS_USE), 0);
  GoodsInfoTester::useGoods(putGoods(31, COSTUME));
  // The costume becomes owned between two equal calls, so the single GOODS_USE counted below comes
  // from the first.
  models::fashionInfo->updateFashionInfo({.owned = {COSTUME}});
  GoodsInfoTester::useGoods(putGoods(31, COSTUME));
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_USE), 1);
}

TEST_F(GoodsRulesTest, ACompanionWearsABetterPieceAndRefinesWithAnyOther) {
  constexpr int MOUNT = 2, PIECE = 5, ITEM = 1, WORN_STAGE = 3;
  FiveEquipTemplateInfo piece;
  piece.templateId = PIECE;
  piece.categoryId = CompanionKind::rider;
  piece.place = 1;
  fill(*allTemplates::fiveEquipTemplateList, {piece});
  fill(*allTemplates::goodsTemplateList, {usable(ITEM, CategoryType::FIVE_EQUIP, PIECE, MOUNT)});
  // At mount stage 4 a piece of stage 5 can neither be worn nor fed, while at stage 12 even a
  // piece of stage 15 is worn. A piece of stage 3 is no better than the worn one, so it refines
  // that piece at level 99 and does nothing at level 100.
  struct {
    int mountStage, itemStage, wornLevel, uses, feeds;
  } cases[] = {{4, 5, 0, 0, 0}, {12, 15, 0, 1, 0}, {4, 3, 99, 0, 1}, {4, 3, 100, 0, 0}};
  for (auto [mountStage, itemStage, wornLevel, uses, feeds] : cases) {
    selfInfo().companionStages[MOUNT] = mountStage;
    models::fiveEquipList->addEquipList({{{.templateId = PIECE, .level = wornLevel, .stage = WORN_STAGE}}});
    auto item = putGoods(30, ITEM);
    item->stage = itemStage;
    GoodsInfoTester::useGoods(item);
    // Wearing asks for confirmation first; refining sends its request without a question.
    if (uses) tap("nomalBtn1");
    EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_USE), uses) << itemStage;
    EXPECT_EQ(server.takeRequestCount(MessageType::JINGLIAN_INFO), feeds) << wornLevel;
  }
}

TEST_F(GoodsRulesTest, APurchaseNeedsMoneyAndRoomInTheBag) {
  ShopGoodsTemplateInfo offer{.shopId = 7, .goodsTemplateId = POTION, .payType = PayType::GOLD, .price = 50};
  setMoney({.gold = 50, .bindGold = 60});
  // Two cost 100 and the hero has 50 gold. The 60 bound gold does not count for a purchase in
  // GOLD, but with the last argument true in the two checks below it does: 110 / 50 gives 2.
  EXPECT_EQ(GoodsInfoTester::goodsBuy(offer, 2), "钻石不足");
  EXPECT_TRUE(GoodsInfoTester::shopGoodsMoneyCheck(offer, 2, false, true));
  EXPECT_EQ(GoodsInfoTester::getCanBuyCount(offer, true), 2);
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_BUY), 0);
  // An empty string means that the request was sent; otherwise the result is the reason for the
  // refusal.
  EXPECT_EQ(GoodsInfoTester::goodsBuy(offer, 1), "");
  EXPECT_NE(GoodsInfoTester::goodsBuy(offer, 1), "") << "the first one still waits for its answer";
  // Ends the wait for the first answer, so that the next refusal can only come from the full bag.
  serverSocket().endWaits();
  selfInfo().baggageMaxCount = 0;
  EXPECT_NE(GoodsInfoTester::goodsBuy(offer, 1), "");
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_BUY), 1);
}
