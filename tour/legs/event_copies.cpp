#include "data/model/activities/activity_icon_list.h"
#include "data/static/copies/copy_id.h"
#include "sandbox/copies/copies.h"
#include "sandbox/sandbox.h"
#include "tour/kit/copies.h"

namespace tour {

LEG(quiz) {
  jumpTo(12, 1);
  enterEvent(ActivityIconList::DATI, CopyId::DATI);
  see("第1题");
  EXPECT(!read("exitBtn").empty());  // what is left of the round
  tap("leftArea");
  for (int question = 2; question <= 3; ++question) {  // true and false take turns
    pass(4);
    jump(12);
    see(text(format("第%s题", question)));
  }
  EXPECT_EQ(number("amountLabel"), 1);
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
  tapCollect();
  UNTIL(number("gold_label") > 0);
  EXPECT_EQ(purse().copper, before.copper + number("gold_label"));
  station("digging", "tanBaoFollowPanel");
  tap("info_btn");
  station("ranks", row("list_panel", 5));
  tapOutside();
  jump(5 * MINUTES);
  station("result", "tanbaoOverView");
  tap("quit_btn");
  leaveCopy();
}

LEG(camp_war) {
  jumpTo(13, 1);
  enterEvent(ActivityIconList::YUANGU, CopyId::YUANGU);
  walkTo({800, 560});
  for (int blows = 0; blows < 40 && !sees(picture("kill_icon")); ++blows) {
    for (auto& [id, other] : run().field.players)
      if (other->alive()) other->hp = id == heroId() ? other->powers.maxHP : std::min(other->hp, 1);
    tap("skillBtn1");
    pass(1);
  }
  station("battle", picture("kill_icon"));
  tap("rank_btn");
  station("ranks", row("item_list", 5));
  tap("show_check");
  UNTIL(count("yuanguRankItem") == 2);
  tapOutside();
  jump(5 * MINUTES);
  station("result", "redHatOverView");
  tap("quit_btn");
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
