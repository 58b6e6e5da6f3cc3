// What texts and tables tell players about prices, combat power and opening hours agrees with the rules.
#include <cmath>
#include <map>
#include <regex>

#include "core/texts.h"
#include "data/model/copies/sky_dream_land_info.h"
#include "data/model/system_date_info.h"
#include "data/static/activities/event_gift_template.h"
#include "data/static/activities/festival_template.h"
#include "data/static/activities/open_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/copies/world_boss_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/fabao_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/hero/title_template.h"
#include "data/static/table/table_loader.h"
#include "data/static/welfare/vip_template.h"
#include "data/static/welfare/welfare_template.h"
#include "features/guard/guard_page.h"
#include "protocol/cross_rank.h"
#include "protocol/duel.h"
#include "sandbox/event_hours.h"
#include "tests/sandbox/fake_player.h"
#include "tests/sandbox/store_prices.h"
#include "tests/support/models.h"

namespace {

// The combat power gained from these cards. The first card unlocks a companion's costume, and the other cards add stars to the costume.
int64_t powerOfCards(const Rewards& goods) {
  // Only one costume counts: the first in the table whose unlocking card is among the goods.
  // Without such a card the result is 0.
  for (auto& look : allTemplates::huaxingTemplateList->getTemplates())
    for (auto& entry : goods) {
      if (entry.templateId != entryAt(look.itemList, 0).goodsTemplateId) continue;
      // One card is spent on unlocking. With 6 cards, and stars that cost 2 and 4, 5 cards are
      // left at first and 3 after the first star; the second star is too dear, so the result is
      // the power at star 1.
      int64_t power = look.fight, cardsLeft = entry.count - 1;
      for (int star = 1;; ++star) {
        auto* raised = allTemplates::huaXingStarTemplateList->getTemplate(look.type, look.id, star);
        if (!raised || entryAt(raised->amountList, 0).count > cardsLeft) return power;
        cardsLeft -= entryAt(raised->amountList, 0).count;
        // The value of a star is the costume's whole power at that star, so it replaces the
        // earlier one and is not added to it.
        power = raised->fightValue;
      }
    }
  return 0;
}

// Prizes of the weekly companion rankings. Prizes that are shown as figures state their combat power, all others their worth.
std::vector<const OpenTemplateInfo*> racePrizes(bool asFigures) {
  // The pointers lead into the table, so they hold only until its rows are loaded again.
  std::vector<const OpenTemplateInfo*> prizes;
  // Only rows with exactly four entries to show are prizes. A first entry above 0 marks those
  // shown as figures, and the tests take the last entry as the stated value.
  for (auto& row : allTemplates::openTemplateList->getTemplates())
    if (row.showList.size() == 4 && asFigures == (row.shown(0) > 0)) prizes.push_back(&row);
  return prizes;
}

// Works with the game's own tables. They are loaded by the first member, because members are
// initialised in the order of their declaration and the sandbox comes after it. The result is kept
// for SetUp(), since a fatal assertion cannot stand in an initialiser.
struct StatedValues : ModelTest {
  bool hasTables = loadTables();
  sandbox::Sandbox server;
  Clock clock{server};
  FakePlayer anna{clock, "anna", "安娜"};

  void SetUp() override { ASSERT_TRUE(hasTables) << "build the target \"resources\", and start the test in the project's folder"; }
  // Sets the server's clock and the client's date model to the same second of the following day,
  // because some rules ask the one and some the other. Each call moves on by a day, so time does
  // not run backwards even if the second is earlier than the last one.
  void advanceToNextDay(int secondOfDay) {
    int64_t seconds = secondsSince1970(server.world.endOfToday()) + secondOfDay;
    clock.ms = seconds * 1000;
    clock.advance(50);
    models::systemDateInfo->clearAllData();
    models::systemDateInfo->setTimeZone(sandbox::World::TIME_ZONE_HOURS);
    models::systemDateInfo->syncSystemDate(seconds);
  }
};

TEST_F(StatedValues, StatedCombatPowerIsTheOneThatIsGiven) {
  // The prefixes in the keys keep rows of different tables apart, and they name the row when a
  // comparison fails.
  std::map<std::string, std::pair<int64_t, int64_t>> stated;  // by name: the stated power and the given one
  for (auto& vip : allTemplates::vipTemplateList->getTemplates()) {
    auto* title = allTemplates::titleTemplateList->getTemplate(vip.titleId);
    auto* mount = allTemplates::huaxingTemplateList->getTemplate(2, 103);
    bool isHighestLevel = vip.level == allTemplates::vipTemplateList->maxLevel();
    // A level without a title gives the power of its item. The highest level gives that of the
    // mount, whatever was found before.
    int64_t given = title ? title->fight : vip.itemFight();
    if (isHighestLevel) given = mount->fight;
    stated["VIP " + std::to_string(vip.level)] = {vip.vipPanelFight, given};
  }
  // All treasures are held to one figure, 50, while the given power is worked out from the
  // properties of each.
  for (auto& treasure : allTemplates::fabaoTemplateList->getTemplates()) stated[treasure.name] = {50, combatPowerOf(treasure.propertys)};
  for (auto* pack : allTemplates::newServerGiftTemplateList->getTemplateList())
    stated["pack " + std::to_string(pack->templateId)] = {pack->fightCount, powerOfCards(pack->award_list)};
  for (auto* prize : racePrizes(true))
    stated["race " + std::to_string(prize->id)] = {prize->shown(3), powerOfCards(Rewards::ofAllCareers(prize->itemList))};
  for (auto& [what, powers] : stated) EXPECT_EQ(powers.first, powers.second) << what;
}

TEST_F(StatedValues, StatedWorthFollowsFromTheStoresPrices) {
  std::map<std::string, std::pair<int64_t, int64_t>> stated;
  // Goods that state no worth are left out.
  for (auto& goods : allTemplates::goodsTemplateList->getTemplates())
    if (goods.worth()) stated[goods.name] = {goods.worth(), worthOf(goods.templateId)};
  for (auto& vip : allTemplates::vipTemplateList->getTemplates()) {
    int64_t worth = 0;
    // Each gift counts as often as it is given: 3 pieces worth 100 each add 300.
    for (auto& gift : vip.showAwardList) worth += worthOf(gift.goodsTemplateId) * gift.count;
    stated["VIP " + std::to_string(vip.level)] = {vip.totalWorth, worth};
  }
  for (auto* prize : racePrizes(false))
    stated["race " + std::to_string(prize->id)] = {prize->shown(3), worthOf(Rewards::ofAllCareers(prize->itemList))};
  // The worths stand in the order of the rows in each list. If a list is shorter, at() throws and
  // the test fails. The first row of type 3 gets the key "merged servers 30".
  for (auto& [type, worths] : std::map<int, std::vector<int>>{{3, {4888, 2888, 1888}}, {4, {11888, 1888, 988}}})
    for (size_t i = 0; i < worths.size(); ++i)
      stated["merged servers " + std::to_string(type) + std::to_string(i)] = {
          worths[i], worthOf(allTemplates::combinedActiveTemplateList->getList(type).at(i)->awardList)};
  for (auto& [what, worths] : stated) EXPECT_EQ(worths.first, worths.second) << what;
}

TEST_F(StatedValues, DiscountsAreTakenFromTheStoresPrice) {
  // The discount is the part of the price that remains, in tenths, and halves are rounded up: 7
  // tenths of 255 are 178.5, so the price has to be 179. Values outside 1 to 9 mean no discount,
  // and nothing is compared.
  auto check = [](std::string_view where, const Rewards& goods, PayType::Type payType, int64_t tenths, int64_t price) {
    if (tenths > 0 && tenths < 10)
      EXPECT_EQ(price, std::llround(static_cast<double>(usualPrice(goods, payType) * tenths) / 10)) << where << ' ' << goods[0].templateId;
  };
  for (auto& row : allTemplates::shopLimitTemplateList->getTemplates()) {
    auto& offer = row.offer;
    check("limited", {{offer.goodsTemplateId, 1}}, offer.payType, offer.priceOff, offer.price);
    // An old price counts as a claim only if it is higher than the present one.
    if (offer.oldPrice > offer.price) EXPECT_EQ(offer.oldPrice, usualPrice(offer.goodsTemplateId, offer.payType)) << row.id;
  }
  for (auto& row : allTemplates::mysticalShopTemplateList->getTemplates())
    check("mystical", Rewards::ofAllCareers(row.itemList), row.payType, row.flag, row.price);
  for (auto& row : allTemplates::vipMallTemplateList->getTemplates())
    check("mall", Rewards::ofAllCareers(row.itemList), row.payType, row.flag, row.price);
  for (auto& row : allTemplates::doubleElevenViewOneTemplateList->getTemplates())
    check("flash sale", row.award, PayType::GOLD, row.discount, row.price);
  for (auto& row : allTemplates::doubleElevenViewThreeTemplateList->getTemplates())
    for (auto& offer : row.itemList) check("festival", {{offer.templateId, offer.count}}, PayType::GOLD, offer.discount, offer.price);
  for (auto& row : allTemplates::doubleElevenViewTwoTemplateList->getTemplates())
    for (int number = 1; number <= DoubleElevenViewTwoTemplateInfo::GOODS; ++number) {
      // The offers are numbered from 1. They are not checked for a discount in tenths, only for a
      // correct old price and a lower new one.
      auto offer = row.offer(number);
      EXPECT_EQ(offer.oldPrice, usualPrice({{offer.templateId, offer.count}}, PayType::GOLD)) << "group buy " << offer.templateId;
      EXPECT_LT(offer.price, offer.oldPrice) << "group buy " << offer.templateId;
    }
}

TEST_F(StatedValues, TheStoreShowsAndDescribesAllThatItSells) {
  auto& pages = allTemplates::shopTemplateList->getShopList(ShopType::SHOP_STORE)->shopList;
  EXPECT_EQ(pages.size(), 2) << "the window has no page for " << pages.back().name;
  // A description id that is not a number counts as 0 and so fails like a missing one.
  for (auto& page : pages)
    for (auto& offer : page.goods) EXPECT_GT(toNumber(offer.descriptionId).value_or(0), 0) << offer.getGoodsTemplate()->name;
}

// Finds times with two digits for the minutes: "9:30" gives (9 * 60 + 30) * 60 = 34,200. An hour
// without minutes is not found.
std::vector<int> timesIn(const std::string& text) {  // in seconds since midnight
  static const std::regex TIME(R"((\d+):(\d\d))");
  std::vector<int> times;
  // The iterator without arguments marks the end of the matches.
  for (std::sregex_iterator time(text.begin(), text.end(), TIME), end; time != end; ++time)
    times.push_back((std::stoi((*time)[1]) * 60 + std::stoi((*time)[2])) * 60);
  return times;
}

// Pairs each text with a function that reads the state of its rule, and requires that state to
// change at every time the text names. Only the change counts, not its direction, so opening
// times, closing times and appearances can share one check.
TEST_F(StatedValues, TextsAndTablesAgreeWithTheRules) {
  auto& world = server.world;
  auto isContestOpen = [&] { return sandbox::hoursOf(ActivityIconList::STARCRAFT).isNow(world); };
  // Asks the server as a player would; each answer other than "closed" counts as open.
  auto isDuelOpen = [&] {
    anna.send(MessageType::ZX_MATCH_BEGIN);
    return anna.expect(MessageType::ZX_MATCH_BEGIN).code != ZxMatchBegin::closed;
  };
  auto isGuardDungeonOpen = [] { return isGuardOpen(); };
  auto isRankingClosed = [&] { return world.secondOfDay() >= CrossRank::CLOSING_TIME_SECONDS; };
  // Counts the appearances up to now, so the result changes at each of them although nothing opens
  // or closes.
  auto appearancesOfBosses = [&] {
    return std::ranges::count_if(WorldBossTemplateInfo::APPEARANCE_HOURS, [&](int hour) { return hour * 3600 <= world.secondOfDay(); });
  };
  struct Case {
    std::string text;
    // A number can hold both kinds of state: open or closed becomes 1 or 0, and appearances are
    // counted.
    std::function<int64_t()> state;
  };
  for (auto& [text, state] : {Case{descriptions("10027"), isContestOpen},
                              {texts("ZhanXianMessageHandler.text2"), isDuelOpen},
                              {texts("SceneTryCopySHPanel.text3"), isGuardDungeonOpen},
                              {texts("SceneTryCopySHPanel.text8"), isGuardDungeonOpen},
                              {texts("SceneWorldMapView.text4"), SkyDreamLandInfo::isOpen},
                              {texts("SkyDreamLandPanel.text3"), SkyDreamLandInfo::isOpen},
                              {texts("WorldBossPanel.text1"), appearancesOfBosses},
                              {texts("WorldBossItem.text3"), appearancesOfBosses},
                              {texts("WorldBossItem.text4"), appearancesOfBosses},
                              {texts("WorldBossItem.text5"), appearancesOfBosses},
                              {texts("WorldBossItem.text6"), appearancesOfBosses},
                              {texts("WorldBossItem.text7"), appearancesOfBosses},
                              {texts("RankCrossRechargePanel.text1"), isRankingClosed},
                              {descriptions("10026"), isRankingClosed},
                              {descriptions("10053"), isRankingClosed}}) {
    // Without this, a text in which no time is found would pass unchecked.
    EXPECT_FALSE(timesIn(text).empty()) << text;
    for (int time : timesIn(text)) {
      constexpr int SECONDS_AROUND = 30;
      // For 20:00, which is second 72,000, the state is read at 71,970 on one day and at 72,030 on
      // the next.
      advanceToNextDay(time - SECONDS_AROUND);
      auto before = state();
      advanceToNextDay(time + SECONDS_AROUND);
      EXPECT_NE(state(), before) << text << " at second " << time;
    }
  }
  for (auto& row : allTemplates::fabaoLevelTemplateList->getTemplates())  // for the red dot; the button has a fixed price
    EXPECT_EQ(row.count, row.level * FabaoTemplateInfo::PIECES_PER_LEVEL);
}

}  // namespace
