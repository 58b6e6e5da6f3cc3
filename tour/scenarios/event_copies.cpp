#include "data/model/activities/activity_icon_list.h"
#include "data/static/copies/copy_id.h"
#include "protocol/daily.h"
#include "protocol/world.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/sandbox.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "tour/kit/guest.h"
#include "world/objects/scene_info.h"

namespace tour {

namespace {
sandbox::Player& nearestRival() {
  auto rivals = server().world.feature<sandbox::DungeonBots>().botsOn(currentRun().zone);
  auto here = heroOnServer().place;
  return **std::ranges::min_element(rivals, {}, [here](auto* rival) { return sandbox::distance(rival->place, here); });
}
}  // namespace

SCENARIO(quiz) {
  advanceClockTo(12, 1);
  enterEvent(ActivityIconList::DATI, CopyId::DATI);
  waitFor("第1题");
  EXPECT_SOON(!readText("exitBtn").empty());  // shows the time left in the dungeon
  waitSeconds(3);
  auto& rival = nearestRival();
  bool stoodLeft = rival.place.x <= 1000;
  tap("skillBtn8");
  waitForNotice("你对" + rival.hero.name + "使用了移位术");
  EXPECT_SOON(stoodLeft != (rival.place.x <= 1000));
  WAIT_UNTIL(!selfOnMap()->isCanDoAttack());  // the rival answers with a skill that stops the hero
  screenshot("held", "copyFollowView5");
  WAIT_UNTIL(selfOnMap()->isCanDoAttack());
  tap("skillBtn7");
  waitForNotice("使用了定身术");

  tap("leftArea");
  waitSeconds(3);
  for (int round = 0; round < 8 && readNumber("amountLabel") == 0; ++round) {  // until the hero's answer is right by chance
    advanceClock(15);
    waitSeconds(1);
  }
  screenshot("question", "copyFollowView5");
  advanceClock(3 * MINUTES);
  waitSeconds(6);
  screenshot("result", "copyOverView5");
  EXPECT_SOON_EQ(readNumber("txtV2"), 1000);
}

SCENARIO(treasure_dig) {
  advanceClockTo(15, 1);
  enterEvent(ActivityIconList::TANBAO, CopyId::TANBAO);
  auto before = purse();
  tap("skillBtn28");                                                          // this skill doubles the copper of the next chest
  for (int chest = 0; chest < 9 && readNumber("gold_label") == 0; ++chest) {  // repeated, because a rival may open the chest first
    tapCollect();
    waitSeconds(4);
  }
  EXPECT_SOON(readNumber("gold_label") >= 500);
  waitSeconds(10);
  screenshot("digging", "tanBaoFollowPanel");

  auto& rival = nearestRival();
  currentRun().tallies[rival.id].score = 100'000;
  tapPlayer(rival.id);
  tap("skillBtn25");
  waitSeconds(1);
  tap("skillBtn24");
  WAIT_UNTIL(readNumber("gold_label") > 10'000);
  screenshot("robbed");
  waitForNotice(texts("CopyTBInfo.text1"));  // the rival in turn takes some copper from the hero

  tap("info_btn");
  screenshot("ranks", row("list_panel", 5));
  tapOutside();
  advanceClock(5 * MINUTES);
  screenshot("result", "tanbaoOverView");
  auto dug = readNumber("tanbaoOverView/rank_label");
  tap("quit_btn");
  leaveCopy();
  EXPECT_SOON_EQ(purse().copper, before.copper + dug);
}

SCENARIO(camp_war) {
  advanceClockTo(13, 1);
  enterEvent(ActivityIconList::YUANGU, CopyId::YUANGU);
  walkTo({800, 560});
  for (int blows = 0; blows < 150 && !isVisible(picture("kill_icon")); ++blows) {
    tap("skillBtn1");
    // Heals the hero ten times a second, because several enemies together could otherwise win within a second.
    for (int tenth = 0; tenth < 10; ++tenth) {
      for (auto& [id, other] : currentRun().zone.players)
        if (other->isAlive()) other->hp = id == heroId() ? other->powers.maxHP : std::min(other->hp, 1);
      waitSeconds(0.1);
    }
  }
  waitFor("战场先锋");
  screenshot("battle", picture("kill_icon"));
  EXPECT_SOON(hasExchanged(MessageType::SCENE_WORD_SHOW));
  tap("rank_btn");
  screenshot("ranks", row("item_list", 5));
  EXPECT_SOON(isVisible("我的积分：" + readText(row("item_list", 0) / "num_label") + "分"));  // the hero has the most points
  tap("show_check");
  WAIT_UNTIL(count("yuanguRankItem") == 2);
  tapOutside();

  auto fighters = [] {  // atoi() reads 0 from the labels, which are empty right after the hero has revived
    int all = 0;
    for (auto* label : {"num_label1", "num_label2", "num_label3"}) all += std::atoi(readText(label).c_str());
    return all;
  };
  Guest passer("过客");
  passer.send(MessageType::ENTER_COPY, {CopyId::YUANGU, 1});
  WAIT_UNTIL(currentRun().members.size() == 2);
  passer.send(MessageType::MAP_ROUND_INFO);
  WAIT_UNTIL(fighters() == 7);
  passer.send(MessageType::QUIT_COPY);
  WAIT_UNTIL(fighters() == 6);

  advanceClock(5 * MINUTES);
  screenshot("result", "redHatOverView");
  tap("quit_btn");
  EXPECT_SOON(readText("exitBtn").starts_with("00:00:"));  // shows the time until everybody has to leave
  leaveCopy();
}

SCENARIO(butterfly_hunt) {
  advanceClockTo(17, 1);
  enterEvent(ActivityIconList::HUDIE, CopyId::YICHUI);
  fightUntil([] { return isVisible("yiChuiResultPanel"); });
  screenshot("tier");
  tap("okBtn");
  screenshot("hunt", "捕蝶能手");
  tap("awardBtn");
  screenshot("table", "takenMark1");
  tapOutside();
  while (!isVisible("yiChuiCardPanel")) {
    fightUntil([] { return isVisible("yiChuiResultPanel") || isVisible("yiChuiCardPanel"); });
    if (!isVisible("yiChuiCardPanel")) tap("okBtn");
  }
  tap("card2");
  screenshot("card", picture("ui_cardFront"));
  waitUntilGone("yiChuiCardPanel");
}

}  // namespace tour
