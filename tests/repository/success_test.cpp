// Players are told of a success only when the server has shown it, because it may refuse the request.
#include "core/events/home.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/people/league_info.h"
#include "data/model/server_clock.h"
#include "data/static/activities/operate_template.h"
#include "data/static/copies/copy_id.h"
#include "engine/scene/edit_box.h"
#include "features/companions/install.h"
#include "features/event_copies/install.h"
#include "features/guild/install.h"
#include "features/guild/league_panel.h"
#include "features/home/install.h"
#include "features/promotions/install.h"
#include "features/promotions/new_year_pages.h"
#include "protocol/companion_gear.h"
#include "protocol/copies.h"
#include "protocol/event_copies.h"
#include "protocol/friends.h"
#include "protocol/hero.h"
#include "protocol/home.h"
#include "protocol/items.h"
#include "tests/hud/fake_world.h"
#include "tests/support/items.h"
#include "tests/support/tip_capture.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/window_pages.h"

// Plays what a player does on the real screens against a fake server, and reads the tips that
// follow. Some helpers act out a request up to the point where the server would answer; others
// send the server's messages. The request helpers set up their own starting state on each call,
// because the last test plays each request twice: first followed by a refusal, then by the answer
// that proves the success.
struct SuccessTest : ScreenTest {
  static constexpr int FRIEND = 8, CHEST = 11490;
  FakeWorld world{70};
  FakeServer& server = world.server;
  TipCapture tips;

  SuccessTest()
      : ScreenTest(
            {installNet, installWorld, installHud, installCompanions, installGuild, installHome, installPromotions, installEventCopies}) {}

  // The goods go to one fixed place, where feedCompanion() looks them up again. Each call uses the
  // same place and the same goodsId.
  void carry(int templateId) {
    GoodsRecord goods{.goodsId = 5, .templateId = templateId, .count = 1, .position = GoodsInfoList::BAG, .stage = 3};
    models::goodsInfoList->updateGoods({{{goods.position, true, 0, goods}}});
  }

  void feedCompanion() {
    carry(MOUNT_HELMET);
    GoodsInfoTester::useGoods(models::goodsInfoList->getGoodsByPlace(GoodsInfoList::BAG));
  }
  // The test sends 0 before its first case and 25 as the answer, which the tip must show as
  // 炼化值+25.
  void sendHelmet(int progress) {
    constexpr int HELMET_PIECE = 10905;
    server.send(MessageType::SPECIAL_INFO, {{{.templateId = HELMET_PIECE, .stage = 3, .growValue = progress}}});
  }

  // Only the notice differs between calls, so nothing else about the guild can explain a tip.
  void sendGuild(std::string notice) {
    server.send(MessageType::LEAGUE_INFO, {.id = 1, .name = "甲帮", .level = 1, .descript = std::move(notice)});
  }
  // The membership, the old notice and the rank of leader must be there before the page opens.
  // Sending the old notice also undoes the new one when the request is played again.
  void writeNotice() {
    selfInfo().uniteId = 1;
    sendGuild("旧公告");
    server.send(MessageType::LEAGUE_GONGXIAN_INFO, {GuildJob::leader, 100, 500});
    openPage(GuildPage::info);
    app().runFrames(10);
    auto& box = static_cast<EditBox&>(widget("input"));
    // No button is tapped after the text is entered, so leaving the box has to end the editing.
    box.focus();
    box.text("新公告");
    box.blur();
    // This message still shows the old notice, so it must not be taken for the answer.
    sendGuild("旧公告");  // for another reason
  }

  // The owner decides whether this is the player's own home or that of a friend. The planting time
  // lies in the past: with 700, the herb was planted 700 seconds ago.
  void openHome(int64_t owner, int secondsSincePlanting = 0) {
    ServerTime plantedAt = serverTime() - secondsSincePlanting;
    openPage(PanelTab::home);
    server.send(
        MessageType::HOME_INFO,
        {.userId = owner, .hallLevel = 4, .hasWaterCount = 1, .owned = {{1}}, .plants = {{1, DEW_HERB_SEED, plantedAt, plantedAt}}});
    app().runFrames(30);  // a tap on a page that has just appeared under the finger is ignored
  }
  void tapInFarm(std::string_view button, int secondsSincePlanting) {
    openHome(FakeWorld::SELF, secondsSincePlanting);
    bus().dispatch(GlobalEventType::farm_openFarmPanel);
    tap(button);
  }
  // The owner of the home must already be in the list of friends when the tree is tapped, so the
  // list is sent first.
  void waterFriendsTree() {
    FriendGetList list;
    list.friends.resize(1);
    list.friends[0].userId = FRIEND;
    list.friends[0].state = FriendRecord::isFriend;
    server.send(MessageType::FRIEND_GET_LIST, list);
    openHome(FRIEND);
    tap("tree");
  }

  // The hero lives again before this returns, yet the test expects no tip at that point. Only the
  // VIP_INFO that follows may confirm that the free revival was used. Resetting the state also
  // lets the hero die again in the next call.
  void reviveForFree() {
    selfInfo().vipInfo.reliveCount = 1;
    selfOnMap()->stateInfo.setServerState(RoleState::dead);
    app().runFrames(61);
    tap("reliveBtn2");
    selfOnMap()->stateInfo.setServerCommon();
    app().runFrames(1);
  }

  template <class Page>
  void showPage() {
    inMiddleOf (&ContainerManager::panelContainer)(*make<Page>());
  }
  // The score of 3 is the starting point; the answer raises it to 4. It must arrive before the
  // tap.
  void handInGift() {
    showPage<NewSpringOne>();
    server.send(MessageType::NEW_YEAR_GET_PERCENT, NewYearScore{3});
    carry(NewYearTemplateInfo::GIFT_ITEM);
    tap("giveBtn");
  }
  // The first goods on offer count as wished: 3 gives positions 1, 2 and 3, the cells that
  // makeWishes() taps. The count must lie between 0 and 10, or the range would reach beyond the
  // offered goods.
  void sendWishes(int count) {
    NewYearWishInfo board;
    for (int position = 1; position <= 10; ++position) board.offered.push_back({position, DEW_HERB_SEED, position});
    board.wished = {board.offered.begin(), board.offered.begin() + count};
    server.send(MessageType::NEW_YEAR_WISH_INFO, board);
  }
  void makeWishes() {
    showPage<NewSpringTwo>();
    sendWishes(0);
    for (auto cell : {"poolCell1", "poolCell2", "poolCell3", "confirmBtn"}) tap(cell);
  }

  // The chest has to be on the map before the hero is told to collect it. The wait ends once the
  // client has sent its request, so whatever the caller sends next is the reply to it.
  void digForTreasure() {
    server.send(MessageType::COPY_ENTER_IN, {CopyId::TANBAO, 1, CopyId::TANBAO});
    world.enterMap(FakeWorld::FIELD);
    server.send(MessageType::MAP_COLLECT_UPDATE, {{{5, true, 0, CHEST, {900, 700}}}});
    selfOnMap()->setCollectId(5);
    app().runUntil([&] { return server.takeRequestCount(MessageType::PLAYER_COLLECT) > 0; });
  }
};

TEST_F(SuccessTest, IsNotToldIfSomebodyElseWasFasterToDigUpTheChest) {
  digForTreasure();
  server.send(MessageType::MAP_COLLECT_UPDATE, {{{.collectId = 5}}});
  server.send(MessageType::MAP_COLLECT_FAIL, {5});
  EXPECT_EQ(tips.take(), "宝物已被别人挖走了");
  // The same message confirms the dig in the last case of the table below. Here the failure came
  // first, so it must stay silent.
  server.send(MessageType::TB_INFO, {{}, 1, 100});  // copper that the player has stolen
  EXPECT_EQ(tips.take(), "");
}

// The score rises from 3 to 4 just as it does after handInGift(), but here the player has not
// tapped giveBtn.
TEST_F(SuccessTest, IsNotToldForTheGiftOfAnotherPlayer) {
  showPage<NewSpringOne>();
  for (int score : {3, 4}) server.send(MessageType::NEW_YEAR_GET_PERCENT, {score});
  EXPECT_EQ(tips.take(), "");
}

TEST_F(SuccessTest, IsToldWhenTheServerHasShownItAndNotBefore) {
  ServerTime now = serverTime();
  struct {
    std::string success;
    std::function<void()> request, answer;
  } cases[] = {
      {"炼化成功，炼化值+25", [&] { feedCompanion(); }, [&] { sendHelmet(25); }},
      {"公告已更新", [&] { writeNotice(); }, [&] { sendGuild("新公告"); }},
      {"收获成功", [&] { tapInFarm("harvestAllBtn", 9999); }, [&] { server.send(MessageType::HARM_HARVEST, {{{.landId = 1}}}); }},
      {"浇水成功", [&] { tapInFarm("waterAllBtn", 700); },
       [&] { server.send(MessageType::FARM_WATER_PRANT, {{{1, DEW_HERB_SEED, now, now}}}); }},
      {"浇水成功",
       [&] {
         // The tip is the same as for the farm, but here the player waters the tree at home, which
         // HOME_TREE_INFO confirms.
         openHome(FakeWorld::SELF);
         tap("tree");
       },
       [&] { server.send(MessageType::HOME_TREE_INFO, {.waterCount = 1}); }},
      {"已帮好友浇水", [&] { waterFriendsTree(); }, [&] { server.send(MessageType::HOME_COUNT_OF_HELP, {1}); }},
      {"已使用一次免费复活", [&] { reviveForFree(); }, [&] { server.send(MessageType::VIP_INFO, {}); }},
      {"献上了一个新春福袋", [&] { handInGift(); }, [&] { server.send(MessageType::NEW_YEAR_GET_PERCENT, NewYearScore{4}); }},
      {"心愿已送出", [&] { makeWishes(); }, [&] { sendWishes(3); }},
      {"挖宝成功！", [&] { digForTreasure(); }, [&] { server.send(MessageType::TB_INFO, {{}, 1, 100}); }},
  };
  // All the cases share this state: a bag with one place for the goods of carry(), a companion at
  // stage 3 like the helmet, and a helmet progress of 0.
  selfInfo().baggageMaxCount = 1;
  selfInfo().companionStages[CompanionKind::rider] = 3;
  sendHelmet(0);
  for (auto& [success, request, answer] : cases) {
    layers().closeAllWindows();
    // Tips left over from the case before would spoil the check for silence.
    tips.take();
    request();
    // A tip that comes too early gets a frame to appear in before the check.
    app().runFrames(1);
    EXPECT_EQ(tips.take(), "") << success;
    server.send(MessageType::SYS_MESS, {.type = SysMess::tip, .text = "现在不行"});
    EXPECT_EQ(tips.take(), "现在不行") << success;
    // The refusal has ended the first attempt. A second one must still be able to succeed and be
    // told.
    request();
    answer();
    EXPECT_EQ(tips.take(), success);
  }
}
