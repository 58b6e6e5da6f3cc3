/*
 * Plays the life of a child in two legs: one raises it, teaches it skills and sees it strike in a
 * fight, the other improves its equipment and stones. Both begin with adoptChild(), since the
 * windows need a child, and most steps wait for the client's models to change before the next tap.
 */
#include "data/model/child/child_info.h"
#include "data/model/goods/goods_info_list.h"
#include "protocol/message_type.h"
#include "sandbox/sandbox.h"
#include "tour/tour.h"

namespace tour {

constexpr int ROUND_STONE = 153301;

static void adoptChild() {
  open("friendBtn");
  tap("仙童");
  station("no_child", "childPanel");
  tap("teachBtn");
  confirm();
  type("nameInput", "小豆子");
  station("naming", "reChildNamePanel");
  tap("okBtn");
  // A level above zero is the sign that the child exists.
  UNTIL(models::childInfo->level > 0);
}

LEG(child_grows_and_strikes) {
  auto& child = *models::childInfo;
  adoptChild();
  // These are copies, because `child` refers to the live model, which changes under the leg. The
  // same reference is read again after relogin().
  int born = child.level, growth = child.totleNum;
  tap("levelUpBtn");
  tap("teachBtn");
  confirm();
  UNTIL(child.level == born + 1 && child.totleNum > growth);
  station("child", "小豆子");

  tap("skillBtn");
  tap("drawTenBtn");
  confirm();
  station("drawn", "zhuanAwardPanel");
  tap("quitBtn_Copy0");
  tap("bookCell1");
  tap("equipBtn");
  UNTIL(child.onEquipmentSkillList().size() == 1);
  station("skills", "childSkillPanel");
  tap("refineBtn");
  UNTIL(child.bagSkillList.size() < 10);
  tap("backBtn");

  tap("lookBtn");
  tap("stepBtn");
  tap("wearBtn");
  station("costumes", "卸下");
  tap("法阵");
  station("circles", "主角法阵");

  relogin();
  EXPECT_EQ(child.level, born + 1);
  travel(2002);
  fightUntil([] { return spoken(MessageType::CHILD_ATTACK); });
  glimpse("strikes");
}

LEG(child_equipment) {
  adoptChild();
  open("furnaceBtn");
  tap("forgeTab5");
  int64_t copper = purse().copper;
  tap("autoStrengthBtn");
  confirm();
  UNTIL(purse().copper < copper);
  station("refine", "ChildEquipStrength");
  tap("equipCell");
  station("piece");
  tapOutside();

  tap("forgeTab7");
  // Puts in three stones, each time from the first row.
  for (int stone = 0; stone < 3; ++stone) tap(row("stoneList", 0));
  station("merge", "ChildLingShiView");
  tap("autoStrengthBtn");
  UNTIL(owned(ROUND_STONE) == 2);

  tap("forgeTab6");
  tap(row("stoneList", 0));
  tap("autoStrengthBtn");
  UNTIL(owned(ROUND_STONE) == 1);
  tap("materialCell1");
  station("inlay", "ChildLingShiSetView");
  tap("autoStrengthBtn");
  // The number of round stones has gone from 2 to 1 with the inlay and is back at 2 here; the
  // first one listed must then have level 1.
  UNTIL(owned(ROUND_STONE) == 2);
  EXPECT_EQ(models::goodsInfoList->getGoodsByTempId(ROUND_STONE)[0]->strengthLevel, 1);
}

}  // namespace tour
