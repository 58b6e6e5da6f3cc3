/*
 * Adopts a child and follows it through two sides of its life: growth, skills, costumes and
 * strikes in a fight, then its equipment and spirit stones. Both scenarios begin with the same
 * adoption, and the child's model shows whether a step has worked.
 */
#include "data/model/child/child_info.h"
#include "data/model/goods/goods_info_list.h"
#include "protocol/fight.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/tour.h"

namespace tour {

static void adoptChild() {
  open("friendBtn");
  tap("仙童");
  screenshot("no_child", "childPanel");
  tap("teachBtn");
  confirm();
  type("nameInput", "小豆子");
  screenshot("naming", "reChildNamePanel");
  tap("okBtn");
  // A level above zero shows that the child exists. Its window stays open, and the first scenario
  // goes on tapping there.
  WAIT_UNTIL(models::childInfo->level > 0);
}

SCENARIO(child_grows_and_strikes) {
  auto& child = *models::childInfo;
  adoptChild();
  int born = child.level, growth = child.totleNum;
  tap("levelUpBtn");
  tap("teachBtn");
  confirm();
  WAIT_UNTIL(child.level == born + 1 && child.totleNum > growth);
  screenshot("child", "小豆子");
  tap("renameBtn");
  type("nameInput", "小石头");
  tap("okBtn");
  waitFor("小石头");

  tap("skillBtn");
  tap("drawBtn");
  tap("quitBtn_Copy0");
  tap("drawTenBtn");
  confirm();
  screenshot("drawn", "zhuanAwardPanel");
  tap("quitBtn_Copy0");
  drag("pageView", {-300, 0});
  waitSeconds(1);
  tap(named("bookCell1") / picture("1151"));
  tap("equipBtn");
  WAIT_UNTIL(child.onEquipmentSkillList().size() == 1);
  screenshot("skills", "childSkillPanel");
  tap("refineBtn");
  // One draw and then ten more give eleven skills. One of them is equipped, which leaves ten, so a
  // smaller number shows that refining has used some up.
  WAIT_UNTIL(child.bagSkillList.size() < 10);
  tap("backBtn");
  tap("skillCell1");
  screenshot("skill_tip");
  tapOutside();

  tap("lookBtn");
  for (auto button : {"activateBtn", "raiseBtn", "wearBtn"}) tap(button);
  screenshot("costumes", text(texts("FashionViewPanel.text4")));
  tap("wearBtn");
  // The second tap on the same button takes the costume off again, while its level stays at 1.
  WAIT_UNTIL(child.outLookList[0].level == 1 && !child.outLookList[0].worn);
  tap("法阵");
  for (auto button : {"activateBtn", "raiseBtn", "wearBtn"}) tap(button);
  waitUntilGone("wearBtn");
  screenshot("circles", "childfazhenPanel");
  tap("ownBtn");
  screenshot("own_circle", "huaxingItem");

  relogin();
  EXPECT_SOON_EQ(child.level, born + 1);
  travelTo(2002);
  fightUntil([] { return hasExchanged(MessageType::CHILD_ATTACK); });
  screenshotAtOnce("strikes");
}

SCENARIO(child_equipment) {
  adoptChild();
  open("furnaceBtn");
  tap("forgeTab5");
  int64_t copper = purse().copper;
  tap("autoStrengthBtn");
  confirm();
  WAIT_UNTIL(purse().copper < copper);
  screenshot("refine", "ChildEquipStrength");
  tap("equipCell");
  screenshot("piece");
  tapOutside();

  tap("forgeTab7");
  // Chooses three stones from the first three rows as the material for merging.
  for (int stone = 0; stone < 3; ++stone) tap(row("ScrollView_1216208", stone));
  screenshot("merge", "ChildLingShiView");
  tap("autoStrengthBtn");
  WAIT_UNTIL(ownedCount(ROUND_SPIRIT_STONE) == 2);

  tap("forgeTab6");
  tap(row("ScrollView_1216208", 0));
  screenshot("stone_chosen");
  tap("autoStrengthBtn");
  // Setting one of the two stones into the equipment leaves one in the bag.
  WAIT_UNTIL(ownedCount(ROUND_SPIRIT_STONE) == 1);
  tap("materialCell1");
  screenshot("inlay", "ChildLingShiSetView");
  tap("equipView/equipCell1");  // choosing another piece of equipment clears the chosen stone
  tap("autoStrengthBtn");
  waitForNotice(texts("ChildLingShiSetView.text1"));
  tap("equipView/equipCell0");
  tap("materialCell1");
  tap("autoStrengthBtn");
  // With the filled place chosen, the same button takes the stone out, so the count goes from 1
  // back to 2.
  WAIT_UNTIL(ownedCount(ROUND_SPIRIT_STONE) == 2);
  EXPECT_SOON_EQ(models::goodsInfoList->getGoodsByTempId(ROUND_SPIRIT_STONE)[0]->strengthLevel, 1);
}

}  // namespace tour
