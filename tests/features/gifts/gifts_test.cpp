/*
 * Tests the red packets that other players send and the pages with gifts for a new server or a
 * limited time. Much depends on the clock: it is set just before a limit, then moved past it, and
 * the screen is checked afterwards. The player has id 7, which tells own packets from those of
 * others.
 */
#include "core/events/gifts.h"

#include "core/events/global.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "data/model/server_clock.h"
#include "data/model/system_date_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "engine/app/headless_frames.h"
#include "engine/scene/scroll.h"
#include "features/gifts/install.h"
#include "protocol/welfare.h"
#include "tests/support/fake_server.h"
#include "tests/support/own_goods.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct GiftsTest : ScreenTest {
  FakeServer server;
  GiftsTest() : ScreenTest({installGifts}) {
    loadTables();
    beWarrior(30);
    selfInfo().userId = 7;
  }
  // A packet is a grandchild of the tip container, so both levels are walked and only the name
  // redPacket counts.
  int countShownPackets() {
    int count = 0;
    for (auto& overlay : layers().tipContainer->children())
      for (auto& child : overlay->children()) count += child->name() == "redPacket";
    return count;
  }
};

TEST_F(GiftsTest, OnlyTheNewestRedPacketsOfOtherPlayersAreShown) {
  // Sender 7 is the player, and the message from 8 carries a 0 where the later ones have 5.
  // Neither shows a packet.
  server.send(MessageType::RED_PACKET_INFO, {7, 1, "自己", 0, 1});
  server.send(MessageType::RED_PACKET_INFO, {8, 1, "小明", 0, 4});
  EXPECT_EQ(countShownPackets(), 0);
  // 12 senders with 3 packets each make 36, of which the newest 30 stay. The 6 dropped ones came
  // from senders 10 and 11, so a tapped one belongs to 12 or later.
  for (int sender = 10; sender < 22; ++sender) server.send(MessageType::RED_PACKET_INFO, {sender, 1, "小明", 5, 3});
  EXPECT_EQ(countShownPackets(), 30);
  runSeconds(4);
  tap("redPacket");
  EXPECT_GE(server.takeRequest(MessageType::RED_PACKET_GET).value().userId, 12);
  EXPECT_EQ(countShownPackets(), 29);
  int64_t silence = 2000;
  serverSocket().setTransport([&](auto&, int) { return std::make_unique<SilentConnection>(silence); });
  serverSocket().connect("server", 1, server, [](bool) {});
  app().runFrames(1);
  tap("redPacket");
  EXPECT_EQ(countShownPackets(), 29) << "it stays while the connection is silent";
  bus().dispatch(GlobalEventType::scene_reConnect);
  EXPECT_EQ(countShownPackets(), 0);
}

TEST_F(GiftsTest, TheGiftsOfANewServerEndAfterItsSeventhDay) {
  constexpr int OPENING = 1'700'000'000, WEEK = 7 * 86400;
  globalData.openTime = ServerTime{OPENING};
  models::systemDateInfo->syncSystemDate(OPENING + WEEK - 60);
  // One pack was claimed, the gifts are offered, no gold was bought, and the claimed pack is number 3.
  serverSocket().deliver(MessageType::CONSUMENEWSERVERGIFT, std::string("\x01\x01\0\0\0\0\x03", 7));
  bus().dispatch(GlobalEventType::scene_show_newServerGift);
  EXPECT_TRUE(widget("takenMark").enabled());
  // The seven days are over exactly at OPENING + WEEK, and the hourly event makes the page notice.
  models::systemDateInfo->syncSystemDate(OPENING + WEEK);
  app().runFrames(1);
  bus().dispatch(GlobalEventType::global_systemHour);
  EXPECT_FALSE(has("takenMark"));
}

TEST_F(GiftsTest, LootDoesNotScrollTheListOfGifts) {
  openPage(PanelTab::consumenGift);
  app().runFrames(30);
  auto& list = scene().at<ListView>("itemView");
  list.scrollToPercent(0, 100);
  app().runFrames(2);
  // The list stands at its end, so a jump caused by the change of copper would show in the offset.
  Point there = list.offset();
  setMoney({.copper = 30});
  app().runFrames(2);
  EXPECT_EQ(list.offset().y, there.y);
}

TEST_F(GiftsTest, TheTimeLeftOfADailyEventStartsAgainAtMidnight) {
  constexpr int DAY = 86400, MIDNIGHT = 19'676 * DAY;
  struct Case {
    int hoursAsleep, ends;
    std::string_view shown;
  };
  // Shortly after midnight a full day has just dropped to 23:59. After 8 hours in one frame, 24 -
  // 8 leaves a little under 16 hours, so 15:59. An end that has not moved shows the event as over.
  for (auto& each : {Case{0, MIDNIGHT + DAY, "23:59"}, {0, MIDNIGHT, "活动已结束"}, {8, MIDNIGHT + DAY, "15:59"}}) {
    globalManager.uiPanelContainer->close();
    app().runFrames(30);
    models::systemDateInfo->syncSystemDate(MIDNIGHT - 2);
    models::consumenGiftInfo->endTime = ServerTime{MIDNIGHT};
    openPage(PanelTab::consumenGift);
    delayNextFrame(each.hoursAsleep * 3'600'000);
    app().runUntil([] { return serverTime() >= ServerTime{MIDNIGHT}; });
    models::consumenGiftInfo->endTime = ServerTime{each.ends};  // after midnight, the server sends the event's end again
    runSeconds(5);
    // Only the start of the text is compared, since the seconds run on.
    EXPECT_EQ(text("time_layer_Copy0").substr(0, each.shown.size()), each.shown);
  }
}
