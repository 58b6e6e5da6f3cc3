#include "data/model/activities/activity_icon_list.h"
#include "data/static/copies/copy_id.h"
#include "protocol/daily.h"
#include "protocol/world.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/sandbox.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "tour/kit/guest.h"
#include "world/objects/scene_info.h"

namespace tour {

namespace {
sandbox::Player& nearestRival() {
  auto rivals = server().world.topic<sandbox::Fighters>().standingOn(run().field);
  auto here = heroOnServer().place;
  return **std::ranges::min_element(rivals, {}, [here](auto* rival) { return sandbox::distance(rival->place, here); });
}
}  // namespace

LEG(quiz) {
  jumpTo(12, 1);
  enterEvent(ActivityIconList::DATI, CopyId::DATI);
  see("第1题");
  EXPECT(!read("exitBtn").empty());  // shows the time left in the dungeon
  pass(3);
  auto& rival = nearestRival();
  bool stoodLeft = rival.place.x <= 1000;
  tap("skillBtn8");
  told("你对" + rival.hero.name + "使用了移位术");
  EXPECT(stoodLeft != (rival.place.x <= 1000));
  UNTIL(!selfOnMap()->isCanDoAttack());  // the rival answers with a skill that stops the hero
  station("held", "copyFollowView5");
  UNTIL(selfOnMap()->isCanDoAttack());
  tap("skillBtn7");
  told("使用了定身术");

  tap("leftArea");
  pass(3);
  for (int round = 0; round < 8 && number("amountLabel") == 0; ++round) {  // until the hero's answer is right by chance
    jump(15);
    pass(1);
  }
  station("question", "copyFollowView5");
  jump(3 * MINUTES);
  pass(6);
  station("result", "copyOverView5");
  EXPECT_EQ(number("txtV2"), 1000);
}

LEG(treasure_dig) {
  jumpTo(15, 1);
  enterEvent(ActivityIconList::TANBAO, CopyId::TANBAO);
  auto before = purse();
  tap("skillBtn28");                                                      // this skill doubles the copper of the next chest
  for (int chest = 0; chest < 9 && number("gold_label") == 0; ++chest) {  // repeated, because a rival may open the chest first
    tapCollect();
    pass(4);
  }
  EXPECT(number("gold_label") >= 500);
  pass(10);
  station("digging", "tanBaoFollowPanel");

  auto& rival = nearestRival();
  run().shares[rival.id].score = 100'000;
  tapPlayer(rival.id);
  tap("skillBtn25");
  pass(1);
  tap("skillBtn24");
  UNTIL(number("gold_label") > 10'000);
  station("robbed");
  told(texts("CopyTBInfo.text1"));  // the rival in turn takes some copper from the hero

  tap("info_btn");
  station("ranks", row("list_panel", 5));
  tapOutside();
  jump(5 * MINUTES);
  station("result", "tanbaoOverView");
  auto dug = number("tanbaoOverView/rank_label");
  tap("quit_btn");
  leaveCopy();
  EXPECT_EQ(purse().copper, before.copper + dug);
}

LEG(camp_war) {
  jumpTo(13, 1);
  enterEvent(ActivityIconList::YUANGU, CopyId::YUANGU);
  walkTo({800, 560});
  for (int blows = 0; blows < 150 && !sees(picture("kill_icon")); ++blows) {
    tap("skillBtn1");
    // Heals the hero ten times a second, because several enemies together could otherwise win within a second.
    for (int tenth = 0; tenth < 10; ++tenth) {
      for (auto& [id, other] : run().field.players)
        if (other->alive()) other->hp = id == heroId() ? other->powers.maxHP : std::min(other->hp, 1);
      pass(0.1);
    }
  }
  see("战场先锋");
  station("battle", picture("kill_icon"));
  EXPECT(spoken(MessageType::SCENE_WORD_SHOW));
  tap("rank_btn");
  station("ranks", row("item_list", 5));
  tap("show_check");
  UNTIL(count("yuanguRankItem") == 2);
  tapOutside();

  auto fighters = [] {  // atoi() reads 0 from the labels, which are empty right after the hero has revived
    int all = 0;
    for (auto* label : {"num_label1", "num_label2", "num_label3"}) all += std::atoi(read(label).c_str());
    return all;
  };
  Guest passer("过客");
  passer.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::YUANGU, 1});
  UNTIL(run().members.size() == 2);
  passer.send(MessageType::MAP_ROUND_INFO);
  UNTIL(fighters() == 7);
  passer.send(MessageType::QUIT_COPY);
  UNTIL(fighters() == 6);

  jump(5 * MINUTES);
  station("result", "redHatOverView");
  tap("quit_btn");
  EXPECT(read("exitBtn").starts_with("00:00:"));  // shows the time until everybody has to leave
  leaveCopy();
}

LEG(butterfly_hunt) {
  jumpTo(17, 1);
  enterEvent(ActivityIconList::HUDIE, CopyId::YICHUI);
  fightUntil([] { return sees("yiChuiResultPanel"); });
  station("tier");
  tap("okBtn");
  station("hunt", "捕蝶能手");
  tap("awardBtn");
  station("table", "takenMark1");
  tapOutside();
  while (!sees("yiChuiCardPanel")) {
    fightUntil([] { return sees("yiChuiResultPanel") || sees("yiChuiCardPanel"); });
    if (!sees("yiChuiCardPanel")) tap("okBtn");
  }
  tap("card2");
  station("card", picture("ui_cardFront"));
  gone("yiChuiCardPanel");
}

}  // namespace tour
