/*
 * Covers the ties between heroes: marriage, the sworn oath with its shared garden, and the ranks
 * for presents. The other side is played either by the hero's listed friends or by guests, who
 * exchange messages with the server directly and so show both ends of a request. The helpers at
 * the top open the right tab and pick partners by sex, since marriage depends on it. Scenarios
 * read gold, power or intimacy before an action and compare afterwards, and several log in again
 * to see that the bond was kept.
 */
#include "protocol/bonds.h"

#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/marry_info.h"
#include "data/model/people/oath_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/career_type.h"
#include "sandbox/friends/friends.h"
#include "sandbox/sandbox.h"
#include "tour/kit/copies.h"
#include "tour/tour.h"

namespace tour {

// Takes the key of the title, not the title itself, and finds the tab by the text that the key
// stands for.
static void openSocialTab(const char* titleKey) {
  open("friendBtn");
  tap(text(texts(titleKey)));
}
static void openBondTab() { openSocialTab("PanelTabGroupType.text5"); }
static void openOathTab() { openSocialTab("PanelTabGroupType.text47"); }

static std::string friendOfSex(bool same) {
  // The inner comparison tells whether the sexes are equal, and the outer one matches that with
  // the wish. With `same` false, a friend whose sex differs gives false == false and is chosen.
  // The first match in list order wins, so repeated calls give the same nick while the list is
  // unchanged.
  for (auto& entry : models::friendList->getFriendList())
    if ((CareerType::getSexByCareer(entry->info->career) == CareerType::getSexByCareer(selfInfo().career)) == same)
      return entry->info->nick;
  // An empty nick means that no friend fits.
  return "";
}

static void pickFriend(const char* button, const std::string& nick) {
  tap(button);
  tap(row("list_panel", text(nick)) / "bg");
}

static void befriendGuest(const Guest& guest) { server().world.feature<sandbox::Friends>().befriend(heroId(), guest.id); }
// Gives a guest career 3 if the hero's sex is not zero, and career 1 otherwise, so that the guest
// can propose to the hero.
static int careerOfOtherSex() { return CareerType::getSexByCareer(selfInfo().career) ? 3 : 1; }

SCENARIO(marriage) {
  openBondTab();
  screenshot("single", "desLayer");
  tap("desLayer/getBtn");
  tap("dropDownImg");
  screenshot("friend_picker", "WarmTipsView");
  // A friend of the same sex is tried first, to see the proposal turned down with a notice. The
  // picker is then opened again for a valid partner.
  tap(row("list_panel", text(friendOfSex(true))) / "bg");
  tap("okBtn");
  waitForNotice("异性");
  pickFriend("dropDownImg", friendOfSex(false));
  tap("grade1");
  screenshot("proposal", "MarryApplyPanel");
  auto gold = purse().gold;
  int power = combat();
  tap("okBtn");
  int64_t price = confirmPrice();
  WAIT_UNTIL(models::marryInfo->isMarried());
  waitSeconds(1);
  screenshotAtOnce("wedding");
  EXPECT_SOON_EQ(purse().gold, gold - price);
  EXPECT_SOON(combat() > power);
  waitSeconds(10);  // until the flower animation has ended

  openBondTab();
  // Each tap raises the bond by one level. Waiting for the exact level keeps the taps from running
  // ahead of the server, and 43 is the level expected again after the login.
  for (int level = 1; level <= 43; ++level) {
    tap("atrrLayer/getBtn");
    WAIT_UNTIL(models::marryInfo->marryLevel == level);
  }
  screenshot("bond", "atrrLayer");
  tap("ringsImg");
  screenshot("ring", "GoodsInfoTip");
  tap("okBtn");
  tap("peishi_btn");
  tap("update_btn");
  WAIT_UNTIL(models::peiShiInfo->getLevel(1) == 1);
  screenshot("accessories", "peiShiPanel");
  tap("close_btn");

  int intimacy = selfInfo().qinmidu;
  tap("flowerBtn");
  screenshot("flowers", "MarrySendFlowerPanel");
  tap("goBtn");
  confirm();
  // The 99 flowers raise the intimacy by 99, counted from the value read before the gift.
  WAIT_UNTIL(selfInfo().qinmidu == intimacy + 99);
  waitFor("MarryReceivedFlowerPanel");
  tap("chatBtn");
  waitFor("FriendPanel");

  relogin();
  openBondTab();
  EXPECT_SOON_EQ(models::marryInfo->marryLevel, 43);
  tap("giveUpBtn");
  screenshot("divorce", "MarryBreakPanel2");
  tap("acceptBtn");
  waitForNotice("姻缘已解除");
  waitFor("暂无伴侣");
}

SCENARIO(bonds_between_players) {
  Guest ming("小明", careerOfOtherSex()), hong("小红");
  befriendGuest(ming);
  befriendGuest(hong);
  ming.send(MessageType::MARRY_REQUEST, {heroId(), 3});
  screenshot("proposed_to", "MarryAcceptPanel");
  tap("juJueBtn");
  // Two answers reach the guest in this order: first that the request was sent, then that the hero
  // refused it. The first must be taken out before the second can be checked.
  EXPECT_SOON_EQ(ming.receive(MessageType::MARRY_REQUEST).code, MarryResult::sent);
  EXPECT_SOON_EQ(ming.receive(MessageType::MARRY_REQUEST).code, MarryResult::refused);
  ming.discardMessages();
  ming.send(MessageType::MARRY_REQUEST, {heroId(), 3});
  tap("acceptBtn");
  EXPECT_SOON_EQ(ming.receive(MessageType::MARRY_INFOUPDATE).marryId, heroId());

  server().world.feature<sandbox::Friends>().befriend(ming.id, hong.id);
  ming.send(MessageType::OATH_REQUEST, {hong.id, heroId(), 2, "岁寒三友"});
  screenshot("asked_to_swear", "OathAcceptPanel");
  tap("acceptBtn");
  auto proposal = hong.receive(MessageType::OATH_REPLAY);
  // The hero's consent is not enough: the oath is sworn only after the third member has agreed as
  // well.
  EXPECT_SOON(!models::oathInfo->isSworn());
  // Sends back the position from the proposal that this guest received, which leaves position 3 to
  // the hero.
  hong.send(MessageType::OATH_REPLAY, {ming.id, true, proposal.position});
  WAIT_UNTIL(models::oathInfo->oathPosition == 3);
  hong.send(MessageType::TAOYUAN_UPDATE);
  WAIT_UNTIL(models::oathInfo->growth() == 100);
}

SCENARIO(proposals_from_a_bot) {
  std::string sweetheart = friendOfSex(false);
  // Opens the friend window on each call, so it works again after the first bond has been
  // accepted.
  auto whisper = [&](const std::string& words) {
    open("friendBtn");
    tap(row("itemListView", text(sweetheart)) / "headIcon");
    type("input", words);
    tap("sendBtn");
  };
  whisper("向我求婚吧");
  tap("MarryAcceptPanel/acceptBtn");
  WAIT_UNTIL(models::marryInfo->marryName == sweetheart);
  whisper("我们结义吧");
  tap("OathAcceptPanel/acceptBtn");
  WAIT_UNTIL(models::oathInfo->isSworn());
}

SCENARIO(oath_and_garden) {
  openOathTab();
  screenshot("alone", "desLayer");
  tap("desLayer/getBtn");
  type("nameInput", "桃园三杰");
  // One friend of each sex is picked, which makes sure that the two sworn partners are different
  // people.
  pickFriend("dropDownImg_2", friendOfSex(true));
  pickFriend("dropDownImg", friendOfSex(false));
  screenshot("swearing", "OathPanl");
  tap("okBtn");
  confirm();
  WAIT_UNTIL(models::oathInfo->isSworn());
  waitSeconds(10);  // until the blossom animation has ended

  openOathTab();
  tap("atrrLayer/getBtn");
  WAIT_UNTIL(models::oathInfo->oathLevel == 1);
  screenshot("oath", "atrrLayer");
  tap("flowerBtn");
  // Each tap adds 200 to the growth, so three taps lead to 600. The loop waits for each total
  // before it taps again.
  for (int growth : {200, 400, 600}) {
    tap("growBtn");
    WAIT_UNTIL(models::oathInfo->growth() == growth);
  }
  auto copper = purse().copper;
  tap("fruit1/peachIcon");
  WAIT_UNTIL(purse().copper == copper + 10000);
  screenshot("garden", "TaoYuanPanel");

  tap("enterBtn");
  waitForCopy(CopyId::TAOYUAN);
  screenshot("garden_copy", text("/12"));
  winUntil([] { return isVisible("copyOverView5"); });
  waitSeconds(0.3);  // until the icons are shown
  screenshotAtOnce("garden_result");
  waitForEndOfCopy();
  waitFor("TaoYuanPanel");
  // The single run has used up the free entry.
  EXPECT_SOON_EQ(readNumber("freeCountLabel"), 0);

  relogin();
  openOathTab();
  // The login must bring back the state of the fruits: the first is taken and the second is ready.
  EXPECT_SOON(models::oathInfo->isTaken(1) && models::oathInfo->isCanGetAward(2));
  tap("giveUpBtn");
  screenshot("leaving", "MarryBreakPanel2");
  tap("acceptBtn");
  waitFor("重新结义");
}

SCENARIO(present_ranks) {
  open("flowerRankIcon");
  screenshot("flower_rank", "flowerRankPanel");
  drag("itemView", {-200, 0});
  waitFor(named("row1") / text("7"));
  tap("showAwardLinkImg");
  screenshot("flower_prizes", "flowerRankGiftItem");

  open("yanhuaRankIcon");
  tap("giving");
  pickFriend("dropDownImg", friendOfSex(true));
  tap("goodsLabel3");
  screenshot("fireworks", "yanhuaSendPanel");
  tap("goBtn");
  confirm();
  waitFor("MarryReceivedFlowerPanel");
  screenshot("fireworks_back", "MarryReceivedFlowerPanel");
  tap("huiKuiBtn");
  tap("closeBtn");
  EXPECT_SOON_EQ(readNumber("own/meiliLabel"), 520);
  screenshot("firework_rank", "yanhuaRankPanel");
  tap("showAwardLinkImg");
  screenshot("firework_prizes", "yanhuaRankGiftItem");
  tap("closeBtn");
  tap("info_img");
  tap(named("InfoQueryPanel") / "closeBtn");
  // The panel was closed to test its own button, so it is opened a second time for the comparison.
  tap("info_img");
  tap("compareBtn");
  screenshot("rivals", "FightComparePanel");
  closeAll();
  // The prizes for the ranks arrive by mail once the day has changed.
  advanceToMidnight();
  tap("mailIcon");
  waitFor("烟花榜奖励");
}

}  // namespace tour
