/*
 * Checks how a PlayerNotice becomes words, links and effects. Most tests send it through the fake
 * server, take the resulting chat line from the model and split it into rich text pieces; battle
 * notices are worded directly into a NoticeLine and read from its caption. The names, prices and
 * levels in the texts come from the small template tables that the fixture fills, so an id outside
 * them stands for something unknown.
 */
#include "protocol/notices.h"

#include "core/events/scene.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/static/companions/companion_template.h"
#include "data/static/companions/drevo_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/people/channel_type.h"
#include "data/static/welfare/consumen_gift_template.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/monster_template.h"
#include "net/install.h"
#include "net/notices/notice_line.h"
#include "tests/support/fake_server.h"
#include "tests/support/game_data.h"
#include "tests/support/screen_test.h"
#include "ui/kit/text/rich_text.h"

namespace {

// Fixture with a headless screen and the message handlers. It is also an Owner because it
// registers itself as a listener on the bus.
struct NoticesTest : ScreenTest, Owner {
  static constexpr int SWORD = 1, PILL = 2, NUGGET = 160441, ROCKET = 160601, BOSS = 1;
  FakeServer server;
  std::vector<int> shows;

  NoticesTest() : ScreenTest({installNet}) {
    using namespace allTemplates;
    std::vector<GoodsTemplateInfo> goods;
    // These four goods are the known ones. Tests use 99 or 160599 for goods without a template.
    for (auto [id, name] : {std::pair{SWORD, "剑"}, {PILL, "丹"}, {NUGGET, "金"}, {ROCKET, "烟花"}}) {
      goods.emplace_back().templateId = id;
      goods.back().name = name;
    }
    fill(*goodsTemplateList, goods);
    MonsterTemplateInfo boss;
    boss.monsterId = BOSS;
    boss.name = "魔王";
    boss.level = 50;
    boss.sceneId = 2110;
    fill(*monsterTemplateList, {boss});
    fill(*collectTemplateList, {{.templateId = 1}});
    fill(*drevoTemplate, {{.id = 1, .name = "魔尊"}});
    // The two counts lie on either side of a limit in the number format: 10000 is written out,
    // 10001 is shortened.
    fill(*consumenGiftTemplateList, {{ConsumenGiftTemplateInfo::spending, 1, 100, {{SWORD, 10000}, {PILL, 10001}}}});
    // Gives a table a single row with id 1. The row type is taken from the table, so one lambda
    // serves tables of different types.
    auto oneRow = [](auto& table) {
      typename std::remove_cvref_t<decltype(*table)>::RowType row;
      row.templateId = 1;
      fill(*table, {row});
    };
    std::apply([&](auto&... tables) { (oneRow(tables), ...); },
               std::tie(petTemplateList, riderTemplateList, godTemplateList, wingTemplateList, spriteTemplateList, fazhenTemplateList,
                        longhunTemplateList, mysticalShopTemplateList, vipMallTemplateList));
    // Effects don't appear in the chat line, so they are collected from the bus in the order in
    // which they start.
    bus().addEventListener(GlobalEventType::scene_flyflower, &NoticesTest::show, this);
  }
  void show(int effect) { shows.push_back(effect); }

  // Returns the pieces of the chat line that a notice produces in the given tab, or nothing if it
  // produces none. The list is cleared first, since a line left from an earlier notice would
  // otherwise be taken for the new one.
  std::vector<RichPiece> line(const PlayerNotice& notice, int tab = ChannelType::WORLD) {
    models::chatItemList->clear();
    server.send(MessageType::PLAYER_NOTICE, notice);
    auto& lines = models::chatItemList->getChatItemList(tab);
    return lines.empty() ? std::vector<RichPiece>{} : parseRichText(lines.back()->message);
  }
  std::string words(const PlayerNotice& notice, int tab = ChannelType::WORLD) {
    std::string all;
    for (auto& piece : line(notice, tab)) all += piece.text;
    return all;
  }
  // Collects the action numbers of the pieces that can be clicked, in the order of the text.
  std::vector<int> links(const PlayerNotice& notice) {
    std::vector<int> actions;
    for (auto& piece : line(notice))
      if (piece.trigger) actions.push_back(piece.trigger->actionType);
    return actions;
  }
};

TEST_F(NoticesTest, EveryCodeHasATextWithoutLeftoverMarkupOrPlaceholders) {
  // Codes that have no text. For these the test demands an empty result, so giving one of them a
  // text means changing this list too.
  auto unused = [](int code) {
    return (code >= 4 && code <= 20 && code != 12) || code == 24 || (code >= 28 && code <= 35 && code != 31) || code == 40;
  };
  for (int code = 1; code <= NoticeCode::sendLingshiBossInfo; ++code) {
    // Fills nearly every field with something that has a template, so that a text which comes out
    // empty lacks wording and not data.
    PlayerNotice notice{NoticeCode::Code{code}, {.userId = 9, .nick = "甲"}, "甲", "乙", "丙", 1, 1, 1, BOSS, 5000, 10, 1, 1, 1,
                        {{SWORD, 1}, {PILL, 2}}};
    // The general value of 1 would give no text for this code, which speaks up only at certain
    // values.
    if (code == NoticeCode::lirevanUpLevel) notice.value = 60;
    NoticeLine worded(notice);
    writeBattleNotice(notice, worded);
    // A notice may go to the battle caption, the world tab or the club tab, so the three are
    // joined before looking for a text.
    std::string shown = worded.caption + words(notice) + words(notice, ChannelType::CLUB);
    EXPECT_EQ(shown.empty(), unused(code)) << code;
    // Brackets, dollar and percent signs belong to markup and placeholders; one of them in the
    // finished words means that something was not replaced or parsed.
    EXPECT_EQ(shown.find_first_of("[]{}$%"), shown.npos) << code << ": " << shown;
  }
}

TEST_F(NoticesTest, ListsAndNumbersAreFormatted) {
  using namespace NoticeCode;
  // Goods counts are shortened above 10000: 15000 becomes 1.5万 and 10001 becomes 1.0001万, while
  // 10000 stays as it is. The 10000 copper coins of the red packet do become 1万. Goods without a
  // template are left out of a list, and if no known goods remain, as with the world boss and
  // goods 99, the whole notice is dropped.
  const std::pair<PlayerNotice, std::string> cases[] = {
      {{.code = worldBossKiller, .name = "甲", .monsterId = BOSS, .goods = {{SWORD, 1}, {PILL, 2}}},
       "甲给予世界首领魔王（50级）最后一击！1个剑,2个丹"},
      {{.code = growUpPlanNotice, .name = "甲", .goods = {{SWORD, 10000}, {PILL, 15000}}}, "甲领取了成长计划的回报：丹*1.5万、剑*10000"},
      {{.code = washGoldNotice, .name = "甲", .goods = {{SWORD, 1}, {NUGGET, 2}, {PILL, 3}}},
       "甲在淘金时得到了钻石*2、丹*3，真是鸿运当头！"},
      {{.code = consumenNotice, .name = "甲", .templateId = 1}, "甲领取了消费好礼：丹*1.0001万  剑*10000  "},
      {{.code = xinfukuizeng, .name = "甲", .goods = {{SWORD, 1}, {99, 1}, {PILL, 2}}}, "甲领取了新服礼包：剑*1，丹*2"},
      {{.code = getBestRedPakectInfo, .name = "甲", .value = 10000, .kind = 3}, "甲手气最佳，抢到了1万铜币！"},
      {{.code = lirevanUpLevel, .name = "甲", .value = 299}, "甲与伴侣的情缘升到了第10重·神仙眷侣！"},
      {{.code = lirevanUpLevel, .name = "甲", .value = 300}, ""},
      {{.code = washGoldNumNotice, .value = 1}, ""},
      {{.code = worldBossBeKill, .monsterId = BOSS, .goods = {{99, 1}}}, ""},
  };
  for (auto& [notice, expected] : cases) EXPECT_EQ(words(notice), expected) << notice.code;
}

TEST_F(NoticesTest, LinksOpenPlayersItemsAndPanelsButANameIsNeverALink) {
  // Carries a player, an item and a panel, which give three links in that order.
  PlayerNotice forged{.code = NoticeCode::furnaceAdvance, .player = {.userId = 9, .nick = "甲"}, .templateId = SWORD, .stage = 1};
  EXPECT_EQ(links(forged), (std::vector{20011, 2002, 1609}));
  // Once the hero is that player, the link to the player goes away and the other two stay.
  selfInfo().userId = 9;
  EXPECT_EQ(links(forged), (std::vector{2002, 1609}));
  // The name is written like link markup with action 1502. It must come out as plain text, leaving
  // the notice's own link 1661.
  EXPECT_EQ(links({.code = NoticeCode::drevoKillBoss, .name = "{5$1502$0$点我}", .templateId = 1}), std::vector{1661});
  EXPECT_EQ(links({.code = NoticeCode::activeImage, .kind = 5}), std::vector<int>{});
}

TEST_F(NoticesTest, CelebrationsStartAnEffectUnlessThePresentIsUnknown) {
  // These goods have no template, so there are no words, while the known rocket below gets a text.
  EXPECT_EQ(words({.code = NoticeCode::sendYanhua, .templateId = 160599}), "");
  EXPECT_NE(words({.code = NoticeCode::sendYanhua, .templateId = ROCKET}), "");
  line({.code = NoticeCode::sendFlower, .templateId = 99});
  line({.code = NoticeCode::oathNotice});
  // Four notices were sent and three effects started, recorded in the order of sending.
  EXPECT_EQ(shows, (std::vector{97, 99, 2}));
}

TEST_F(NoticesTest, TheMessageNamesTheVictimBeforeTheWinner) {
  ByteWriter body;
  // Written field by field, because a record written and read by the same description would hide a
  // swap of the two names. The first name is the one whose streak of 3 is ended, the second the
  // one who ended it.
  body.int16(49).text("甲").text("乙").int16(3);
  PlayerNotice notice;
  ByteReader(body.bytes()).record(notice);
  NoticeLine worded(notice);
  writeBattleNotice(notice, worded);
  EXPECT_EQ(worded.caption, "乙终结了甲的3连斩！");
}

}  // namespace
