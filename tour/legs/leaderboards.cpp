/*
 * Reads the rankings and looks at other players, through the boards, the map and the chat. Own
 * entries are compared with the hero's real combat power, and other people's pages must open
 * without the buttons for changing things. The last leg pays for diamonds to climb from unranked
 * to ranked, then passes midnight to receive the prize by mail.
 */
#include "data/static/people/channel_type.h"
#include "protocol/chat.h"
#include "protocol/friends.h"
#include "tour/tour.h"

namespace tour {

LEG(leaderboards) {
  open("rankBtn");
  station("combat_power", "slot5/playerName");
  EXPECT_EQ(number("ownRow/column3"), combat());
  drag("slot3/column2", {-120, 0});
  // The drag turns one page of five entries, so the first row now shows place 6.
  UNTIL(read("slot1/rankLabel") == "6");
  // The own row fills only when a board's data has arrived. The spirit vein board has to stay
  // last, because the steps after the loop use its page and button.
  for (auto board : {"等级榜", "坐骑榜", "宠物榜", "翅膀榜", "神兵榜", "精灵榜", "法阵榜", "龙魂榜", "法宝榜", "竞技榜", "灵脉榜"}) {
    tap(named("btn_list_Copy0") / board);
    UNTIL(!read("ownRow/rankLabel").empty());
  }
  station("spirit_veins", "slot1/playerName");
  tap("ownRow/actBtn");
  see("lingmaiPanel");

  open("rankBtn");
  tap("帮派榜");
  station("guilds", "rankClubView");
  tap("宠物榜");
  station("pets", "slot1/playerName");
  tap("slot1/actBtn");
  station("his_pet", "xiaofeiCompareView");
  tap(named("InfoQueryPanel") / "角色");
  station("himself", "RoleCompareView");
  tap("bagBtn3");
  station("his_footprints", "fashionViewPanel");
  EXPECT(!sees("getBtn") && !sees("upBtn"));
  tap("close_btn");
  tap("compareBtn");
  station("comparison", "FightComparePanel");
  tap("item4/handBtn");
  see("container");
}

LEG(inspection) {
  Guest ming("小明");
  tapPlayer(ming.id);
  tap("targetIcon");
  tap("查看");
  station("from_the_map", "InfoQueryPanel");
  tap("RoleCompareView/chatBtn");
  told(texts("MenuManager.text3"));
  tap("addFriendBtn");
  // The guest must have received the request, so the tap is proven beyond the client's own
  // display.
  UNTIL(ming.heard(MessageType::FRIEND_RESPONSE));
  closeAll();
  tap("targetIcon");
  tap("对比");
  station("comparison", "FightComparePanel");
  EXPECT_EQ(number("myFightLabel"), combat());
  closeAll();

  tap("chatBtn");
  ming.send(MessageType::CHAT, ChatRequest{.channel = ChannelType::WORLD, .message = "看看我的装备"});
  tap(named("scrollView") / "小明");
  tap("查看");
  see("RoleCompareView");
}

LEG(cross_server_recharges) {
  open("crossRechargeIcon");
  station("unranked", text("200+"));
  tap("rechargeBtn");
  tap("3280钻石");
  tap("PayPanel/closeBtn");
  UNTIL(number("rechangeLabel") > 0);
  open("crossRechargeIcon");
  // Waits for the recharge to reach the ranking, as the place is not updated at once.
  UNTIL(read("ownPlace/rankLabel") != "200+");
  station("ranked", "crossConsumenGiftPanel");
  jumpTo(23, 55);
  open("crossRechargeIcon");
  see(text(texts("common.btnlabel77")));
  midnight();
  open("mailIcon");
  see("充值榜奖励");
}

}  // namespace tour
