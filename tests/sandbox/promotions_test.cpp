/*
 * Runs a sandbox server with a simulated clock and one client, and checks which promotion rewards,
 * letters and prizes a hero gets. A test first earns something through requests or directly
 * through the world, then either claims it with gainOf or leaves with comeBackAfter and reads the
 * letters that the next login delivers. Letters stay stored and are sent at each login, so the
 * tests compare totals, in which a reward mailed twice would stand out. The fixture's world, clock
 * and client are shared by its helpers, and comeBackAfter replaces the client, so messages the old
 * one had not read are lost.
 */
#include "protocol/promotions.h"

#include "data/static/activities/activity_template.h"
#include "data/static/activities/operate_template.h"
#include "data/static/table/table_loader.h"
#include "protocol/activities.h"
#include "protocol/arena.h"
#include "protocol/copies.h"
#include "protocol/daily.h"
#include "protocol/duel.h"
#include "protocol/item_uses.h"
#include "protocol/mail.h"
#include "protocol/welfare.h"
#include "protocol/world.h"
#include "sandbox/bag/purse.h"
#include "sandbox/companions/companions.h"
#include "sandbox/copies/copies.h"
#include "sandbox/daily/activities.h"
#include "sandbox/guild/guilds.h"
#include "tests/sandbox/fake_client.h"
#include "tests/support/items.h"

struct Promotions : testing::Test {
  // The order of these members matters, because they are initialised from top to bottom: the
  // tables before the sandbox that uses them, then the clock, and the server number before the
  // client. Destruction runs backwards, so the client goes before the clock and the game.
  bool loaded = loadTables();
  sandbox::Sandbox game;
  Clock clock{game};
  sandbox::World& world = game.world;
  int server = sandbox::TRIAL_SERVER;  // where heroes begin as if they had bought 2000 gold
  std::optional<FakeClient> anna{std::in_place, clock, server};
  int64_t id = anna->enter("anna", "安娜").value().userId;

  // Sends the same request six times, and returns by how much the number of these goods grows.
  template <class Request>
  int64_t gainOf(int templateId, ClientMessage<Request> type, const std::type_identity_t<Request>& request) {
    // Comparing two counts leaves out what the hero owned already, and gives a negative result
    // when goods are spent. type_identity_t keeps the request out of template deduction, so
    // callers can pass it in plain braces.
    int64_t before = world.countOwned(*world.hero(id), templateId);
    for (int i = 0; i < 6; ++i) anna->send(type, request);
    clock.advance(200);
    return world.countOwned(*world.hero(id), templateId) - before;
  }

  void recharge(int gold) { world.purse.recharge(*world.player(id), gold); }

  // Ends the session, moves the clock and logs the same hero in again; 0 days make a plain
  // reconnect. The old client must go first, and the 200 ms let the server handle its departure,
  // so that the skipped days count as absence.
  void comeBackAfter(int days) {
    anna.reset();
    clock.advance(200);
    clock.skipDays(days);
    anna.emplace(clock, server);
    anna->login("anna");
    anna->send(MessageType::ACCOUNT_SELECT, {id});
    anna->expect(MessageType::LOGIN);
  }

  // Returns the items in all new letters with this title.
  std::multiset<int> receiveItems(const std::string& title) {
    // Holds one element per goods entry, whatever its count, so a stack of 2 appears once. Reading
    // ends when no update comes within 200 ms. Letters with other titles are consumed as well, so
    // a later call for them finds only what arrives after this one.
    std::multiset<int> items;
    while (auto update = anna->receive(MessageType::LETTER_UPDATE, 200))
      for (auto& letter : update->letters)
        if (letter.title == title)
          for (auto& goods : letter.goods) items.insert(goods.templateId);
    return items;
  }
};

TEST_F(Promotions, ARepeatedClaimPaysOnlyAsOftenAsItWasEarned) {
  constexpr int FOR_EACH_500 = 11101, FOR_20000 = 11104;
  using Merge = CombinedActiveRecord;
  int gold = CategoryType::goldItem, boundGold = CategoryType::bindGoldItem;
  // Of the six requests, 2000 / 500 = 4 are covered by the gold the hero starts with; the last two
  // must add nothing to the 200.
  EXPECT_EQ(gainOf(boundGold, MessageType::ACTIVE_OS_AWARD, {FOR_EACH_500}), 4 * 50);
  EXPECT_EQ(gainOf(boundGold, MessageType::ACTIVE_OS_AWARD, {FOR_20000}), 0);
  EXPECT_EQ(gainOf(boundGold, MessageType::GROWUPPROJECT_PLAN, GiftRequest{1}), 0);  // the growth fund was not bought
  EXPECT_EQ(gainOf(gold, MessageType::COMBINEDACTIVE_GET, {Merge::rebate, 1}), 2000);
  EXPECT_EQ(gainOf(boundGold, MessageType::COMBINEDACTIVE_GET, {Merge::mergeGift, 0}), 200);
  EXPECT_EQ(gainOf(STAR_BADGE, MessageType::GOODS_EXCHANGE, {1, 1}), -5);
}

TEST_F(Promotions, OnTheTrialServerTheOpeningDaysGoalReturnsAndNeedsANewRecharge) {
  constexpr int DAY_ONE = 11179;
  auto claim = [&] { return gainOf(CategoryType::bindGoldItem, MessageType::ACTIVE_OS_AWARD, {DAY_ONE}); };
  EXPECT_EQ(claim(), 60);
  comeBackAfter(70);
  EXPECT_EQ(claim(), 0);
  recharge(60);
  EXPECT_EQ(claim(), 60);
}

TEST_F(Promotions, UnclaimedSpendingRewardsAreMailedWhenTheirPageBeginsAnew) {
  constexpr int FOR_EACH_500 = 11106;
  world.pay(*world.player(id), {sandbox::gold(500)});
  EXPECT_EQ(gainOf(STRENGTH_STONE, MessageType::ACTIVE_OS_AWARD, {FOR_EACH_500}), 10);
  for (int weeks = 0; weeks < 2; ++weeks) {
    comeBackAfter(7);
    // The second week expects the same two items, not four: the stored letter is sent again, but
    // no new one is written.
    EXPECT_EQ(receiveItems("消费有礼"), (std::multiset{COPPER_BAG, STAR_BADGE})) << "only unclaimed rewards are mailed, and only once";
  }
}

TEST_F(Promotions, UnclaimedRewardsOfADayAreMailedOnce) {
  for (int days = 0; days < 2; ++days) {
    comeBackAfter(1);
    EXPECT_EQ(receiveItems("当日充值"),
              (std::multiset<int>{COPPER_BAG, CategoryType::SKILL_BOOK, PET_FRUIT, FINE_STRENGTH_STONE, STAR_BADGE}));
  }
}

TEST_F(Promotions, UnclaimedRewardsOfEachFeatureAreMailedOnce) {
  auto& player = *world.player(id);
  recharge(300);
  for (auto& row : allTemplates::activityTemplateList->getTemplates())
    world.feature<sandbox::Activities>().countActivity(player, row.templateId, row.count);
  anna->send(MessageType::BRISK_AWARD_ACCEPT, BriskAwardRequest{80});
  anna->send(MessageType::BUY_MOTH_CARD);
  anna->send(MessageType::MONTH_CARD_FETCH, GiftRequest{2});
  anna->send(MessageType::MONTH_AWARD_SIGN);
  anna->send(MessageType::MAP_ENTER, {-1});
  anna->send(MessageType::MAP_ROUND_INFO);
  anna->send(MessageType::ZX_MATCH_BEGIN);
  clock.waitUntil([&] { return world.feature<sandbox::Copies>().runOf(player); });
  anna->send(MessageType::QUIT_COPY);  // loses the duel

  // Each row names a letter title, one kind of goods and the total expected under that title. The
  // monthly card, for example, must bring 29 * 120 = 3480 bound gold besides what was fetched by
  // hand.
  struct {
    const char* title;
    int templateId, count;
  } constexpr LETTERS[] = {{"活跃宝箱", STRENGTH_STONE, 5},
                           {"专享福利", STRENGTH_STONE, 30},
                           {"消费好礼", STRENGTH_STONE, 15},
                           {"新服礼包", COIN_MOUSE_CARD, 2},
                           {"VIP周礼", STRENGTH_STONE, 20},
                           {"月卡奖励", CategoryType::bindGoldItem, 29 * 120},
                           {"签到奖励", CategoryType::copperItem, 20'000},
                           {"充值返利", CategoryType::goldItem, 330},
                           {"斩仙台段位奖励", CategoryType::featItem, 100}};
  for (int days : {40, 1}) {
    comeBackAfter(days);
    std::map<std::pair<std::string, int>, int> mailed;
    while (auto update = anna->receive(MessageType::LETTER_UPDATE, 200))
      for (auto& letter : update->letters) {
        // Currencies have fields of their own in a letter. Entering them under their template IDs
        // lets the table check them in the same way as goods.
        mailed[{letter.title, CategoryType::goldItem}] += letter.gold;
        mailed[{letter.title, CategoryType::bindGoldItem}] += letter.bindGold;
        mailed[{letter.title, CategoryType::copperItem}] += letter.copper;
        for (auto& goods : letter.goods) mailed[{letter.title, goods.templateId}] += goods.count;
      }
    // For a letter that never came, operator[] creates a 0, so the check fails with its title
    // instead of throwing. The inner parentheses keep the macro from splitting its argument at the
    // comma.
    for (auto [title, templateId, count] : LETTERS) EXPECT_EQ((mailed[{title, templateId}]), count) << title << " after " << days;
  }
}

TEST_F(Promotions, OnlyLettersWithTheSameTextAreMerged) {
  // The first and the third letter agree in title and text and become one, so these three and the
  // welcome arrive as 4 - 1 = 3. Logging in again delivers the stored letters together in one
  // update.
  for (auto* words : {"第一名", "第二名", "第一名"}) world.mail(id, {"榜", words, {{STRENGTH_STONE, 1}}, true});
  comeBackAfter(0);
  EXPECT_EQ(anna->expect(MessageType::LETTER_UPDATE).letters.size(), 3u)
      << "the two equal letters are merged; the third letter is the welcome";
}

TEST_F(Promotions, UnclaimedArenaAwardsAreMailedInOneLetterForUpToAWeek) {
  constexpr auto KIND = ArenaKind::honour;
  anna->send(MessageType::ARENA_RANK, {KIND});
  auto rival = anna->expect(MessageType::ARENA_RANK).entries.back();
  anna->send(MessageType::ARENA_FIGHT, {.kind = KIND, .userId = rival.userId, .rank = rival.rank});
  for (int day = 1; day <= 9; ++day) {
    comeBackAfter(1);
    auto letters = anna->expect(MessageType::LETTER_UPDATE).letters;
    std::erase_if(letters, [](auto& letter) { return letter.title != "排名奖励"; });
    ASSERT_EQ(letters.size(), 1u);
    // Unclaimed days add up until the seventh: 3 * 500 = 1500 on day 3, and 3500 on days 7, 8 and
    // 9. The experience likewise stops at 7 * 1'120'000 = 7'840'000.
    EXPECT_EQ(letters[0].goods.at(0).count, std::min(day, 7) * 500) << day;
    EXPECT_NE(letters[0].content.find("经验×" + std::to_string(std::min(day, 7) * 1'120'000)), std::string::npos)
        << "the text names the experience, because it is too much for the count of an item";
  }
}

TEST_F(Promotions, AVipGetsTheWeeklyGiftOnceAWeek) {
  for (int week = 0; week < 2; ++week) {
    // The six requests bring 2 stones in total, and after seven days 2 more. A gift paid for each
    // request would add 12.
    EXPECT_EQ(gainOf(STRENGTH_STONE, MessageType::VIP_WEEK_AWARD, GiftRequest{1}), 2);
    comeBackAfter(7);
  }
}

TEST_F(Promotions, AHeroWhoJoinsALeadingGuildCanClaimItsPrizeAtOnce) {
  anna->dropMessages();
  auto& guilds = world.feature<sandbox::Guilds>();
  guilds.join(*guilds.byStrength().front(), id);
  EXPECT_EQ(anna->expect(MessageType::COMBINEDACTIVE_INFO).clubAward, 1);
  guilds.leave(id);
  EXPECT_EQ(anna->expect(MessageType::COMBINEDACTIVE_INFO).clubAward, 0);
}

TEST_F(Promotions, OldLettersAreKeptForAPlayerWhoWasAwayAndDeletedOtherwise) {
  constexpr int MANY = 150;
  auto letters = [&] {
    int count = 0;
    while (auto update = anna->receive(MessageType::LETTER_UPDATE, 200)) {
      EXPECT_LE(update->letters.size(), 100u) << "a message has at most 100 letters";
      count += static_cast<int>(std::ranges::count(update->letters, "旧信", &LetterRecord::title));
    }
    return count;
  };
  // The running number gives each letter a different text, so they cannot be merged. At up to 100
  // letters per message, 150 need at least two messages.
  for (int i = 0; i < MANY; ++i) world.mail(id, {"旧信", std::to_string(i), {}});
  comeBackAfter(60);
  EXPECT_EQ(letters(), MANY);
  // Six visits, six days apart, cover 36 days. The letters survived 60 days of absence but not
  // these, because now the player had chances to read them. Only the last visit's client is read
  // below, so copies sent at earlier logins are not counted.
  for (int week = 0; week < 6; ++week) comeBackAfter(6);
  EXPECT_EQ(letters(), 0);
}

TEST_F(Promotions, EachPackIsMailedOnceWhenItsAmountIsReached) {
  recharge(1000);
  recharge(60);
  EXPECT_EQ(receiveItems("合服充值礼包"), (std::multiset{COMPANION_BOOK, COMPANION_BOOK, WATER_QILIN_CARD, BUTTERFLY_WING_CARD}));
  // The packs are read before these requests, because receiveItems would also consume the red
  // packet letters. Three requests must still bring each of the two items once.
  for (int i = 0; i < 3; ++i) anna->send(MessageType::RED_PACKET_INFO, {RedPacketRequest::world, 1});
  EXPECT_EQ(receiveItems("红包积分奖励"), (std::multiset{COPPER_BAG, FINE_STRENGTH_STONE}));
}

TEST_F(Promotions, ARaceIsJudgedOnceAWeek) {
  constexpr int FIRST_PRIZE = SPRITE_STAR;
  world.feature<sandbox::Companions>().stateOf(*world.player(id), CompanionKind::sprite).stage = CompanionStage::MAX;
  for (auto [days, prizes] : {std::pair{6, 0u}, {1, 1u}, {1, 1u}, {6, 2u}}) {
    comeBackAfter(days);
    EXPECT_EQ(receiveItems("竞技奖励").count(FIRST_PRIZE),
              prizes);  // each login sends all letters again, so earlier prizes are counted, too
  }
}

TEST_F(Promotions, OnlyTheFirstBossOfADayBringsALetter) {
  for (size_t days : {1, 2}) {
    for (int i = 0; i < 2; ++i) world.reportDeed(*world.player(id), {sandbox::Deed::bossKilled});
    comeBackAfter(1);
    // With a letter for each boss, the counts would be 2 and 4 instead of 1 and 2.
    EXPECT_EQ(receiveItems("并肩除妖").count(MAGPIE_FEATHER), days);
  }
}

TEST_F(Promotions, WhenTheNewYearIsOverBagsWithoutAGiftReturnAndTheNextYearBeginsAnew) {
  constexpr int FOR_A_GIFT = 6;
  auto& season = allTemplates::operateActiveTemplateList->getTemplate(OperateActiveTemplateInfo::newYearGifts)->period;
  anna.reset();
  clock.ms = secondsSince1970(season.finishData - 60) * 1000;
  server = sandbox::FIRST_SERVER;
  id = anna.emplace(clock, server).enter("anna", "小波").value().userId;
  world.give(*world.player(id), {{LUCKY_BAG, FOR_A_GIFT + 9}});
  auto handIn = [&](int count) {
    for (int i = 0; i < count; ++i) anna->send(MessageType::NEW_YEAR_GIVE);
    clock.advance(200);
    return world.countOwned(*world.hero(id), LUCKY_BAG);
  };
  EXPECT_EQ(handIn(FOR_A_GIFT + 2), 7);
  clock.advance(60'000);
  // The two bags without a gift come back as one stack, which receiveItems reports as a single
  // item.
  EXPECT_EQ(receiveItems("新春集福"), (std::multiset{LUCKY_BAG})) << "at midnight";
  EXPECT_EQ(handIn(1), 7) << "the event is over";
  comeBackAfter(1);
  EXPECT_EQ(receiveItems("新春集福").size(), 1u) << "only one letter, which each login sends again";
}

// On the trial server, the New Year event has no end, so players can complete the collection again each day.
TEST_F(Promotions, AFullNewYearCollectionBeginsAnewOnTheNextDay) {
  constexpr int BAGS_PER_COLLECTION = 30;
  world.give(*world.player(id), {{LUCKY_BAG, 2 * BAGS_PER_COLLECTION}});
  auto handIn = [&] {
    int64_t before = world.countOwned(*world.hero(id), LUCKY_BAG);
    for (int i = 0; i <= BAGS_PER_COLLECTION; ++i) anna->send(MessageType::NEW_YEAR_GIVE);
    clock.advance(200);
    return before - world.countOwned(*world.hero(id), LUCKY_BAG);
  };
  EXPECT_EQ(handIn(), BAGS_PER_COLLECTION);
  comeBackAfter(1);
  EXPECT_EQ(handIn(), BAGS_PER_COLLECTION);
}
