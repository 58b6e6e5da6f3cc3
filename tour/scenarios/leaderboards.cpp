/*
 * Looks at other players from the rankings, the map and the chat, and follows the hero's own place
 * in a recharge ranking. The hero's numbers in the client's windows are compared with combat().
 * Each way to another player ends in the same kind of inspection window. The recharge scenario
 * depends on the clock: the event closes first, and its awards arrive after midnight.
 */
#include "core/words.h"
#include "data/static/people/channel_type.h"
#include "protocol/chat.h"
#include "protocol/friends.h"
#include "tour/tour.h"

namespace tour {

SCENARIO(leaderboards) {
  open("rankBtn");
  screenshot("combat_power", "slot5/playerName");
  EXPECT_SOON_EQ(readNumber("ownRow/column3"), combat());
  // A page has five slots, so after turning to the second one the first slot must show rank 6.
  drag("slot3/column2", {-120, 0});
  WAIT_UNTIL(readText("slot1/rankLabel") == "6");
  for (auto board : {"等级榜", "坐骑榜", "宠物榜", "翅膀榜", "神兵榜", "精灵榜", "法阵榜", "龙魂榜", "法宝榜", "竞技榜", "灵脉榜"}) {
    tap(named("btn_list_Copy0") / board);
    WAIT_UNTIL(!readText("ownRow/rankLabel").empty());
  }
  screenshot("spirit_veins", "slot1/playerName");
  tap("ownRow/actBtn");
  waitFor("lingmaiPanel");

  open("rankBtn");
  tap("帮派榜");
  screenshot("guilds", "rankClubView");
  tap("宠物榜");
  screenshot("pets", "slot1/playerName");
  tap("slot1/actBtn");
  screenshot("his_pet", "xiaofeiCompareView");
  tap(named("InfoQueryPanel") / "角色");
  screenshot("himself", "RoleCompareView");
  tap("bagBtn3");
  screenshot("his_footprints", "fashionViewPanel");
  // These are somebody else's footprints, so there must be nothing to obtain or to upgrade.
  EXPECT_SOON(!isVisible("getBtn") && !isVisible("upBtn"));
  tap("close_btn");
  tap("compareBtn");
  screenshot("comparison", "FightComparePanel");
  tap("item4/handBtn");
  waitFor("container");
}

SCENARIO(inspection) {
  Guest ming("小明");
  tapPlayer(ming.id);
  tap("targetIcon");
  tap("查看");
  screenshot("from_the_map", "InfoQueryPanel");
  tap("RoleCompareView/chatBtn");
  waitForNotice(texts("MenuManager.text3"));
  tap("addFriendBtn");
  WAIT_UNTIL(ming.hasReceived(MessageType::FRIEND_RESPONSE));
  closeAll();
  tap("targetIcon/hpBar");  // the whole frame belongs to the portrait
  tap("对比");
  screenshot("comparison", "FightComparePanel");
  EXPECT_SOON_EQ(readNumber("myFightLabel"), combat());
  closeAll();

  tap("chatBtn");
  // The message puts the guest's name into the chat, where tapping it opens the same menu as his
  // portrait does.
  ming.send(MessageType::CHAT, {.channel = ChannelType::WORLD, .message = "看看我的装备"});
  tap(named("scrollView") / "小明");
  tap("查看");
  waitFor("RoleCompareView");
}

SCENARIO(cross_server_recharges) {
  open("crossRechargeIcon");
  screenshot("unranked", text("200+"));
  tap("rechargeBtn");
  tap("3280钻石");
  tap("PayPanel/closeBtn");
  WAIT_UNTIL(readNumber("rechangeLabel") > 0);
  open("crossRechargeIcon");
  // The window showed 200+ while the hero had no place. It is opened again after the payment has
  // been counted, and must then show a real rank.
  WAIT_UNTIL(readText("ownPlace/rankLabel") != "200+");
  screenshot("ranked", "crossConsumenGiftPanel");
  // Five minutes before midnight the event is already over, but the award is not awaited until the
  // day has changed.
  advanceClockTo(23, 55);
  open("crossRechargeIcon");
  waitFor(text(texts(Word::eventOver)));
  advanceToMidnight();
  open("mailIcon");
  waitFor("充值榜奖励");
}

}  // namespace tour
