/*
 * Plays the dungeons of the daily pages to their results, and also covers sweeping, leaving early,
 * defeat and late answers from the server. Fights run until a label or panel reports the wanted
 * state, and then the result is closed before the next page is opened. The state of the running
 * dungeon can be reached through the sandbox, which one scenario uses to force a defeat. Prices
 * are read from the confirmation and compared with the change in gold.
 */
#include "data/static/copies/copy_id.h"
#include "hud/copies/copy_pages.h"
#include "protocol/treasure_hunt.h"
#include "sandbox/bag/purse.h"
#include "sandbox/copies/copies.h"
#include "sandbox/sandbox.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "ui/panel_tab.h"

namespace tour {
namespace {
// The pause lets the recharge reach the client. Callers note the purse after this, because the
// recharge changes the gold.
void becomeVip() {
  rechargeHero(10'000);
  waitSeconds(1);
}
}  // namespace

SCENARIO(demons) {
  openCopyPage(CopyPage::demons);
  tap("copyView2/enterBtn");
  waitForCopy(CopyId::XM_FIRST);
  winUntil([] { return readText("monster_label") == "7/7"; });
  screenshot("result", "copyOverView5");
  tap("quitBtn");
  screenshot("page", "passMark");
  becomeVip();
  // The dungeon has been passed today, so a new day is needed before it can be swept.
  advanceToMidnight();
  openCopyPage(CopyPage::demons);
  auto before = purse();
  tap("sweepBtn");
  int64_t price = confirmPrice();
  tap("acceptBtn");
  waitFor("passMark");
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
}

// Auto-fight wins each of them against enemies of full strength.
SCENARIO(demon_mechanics) {
  constexpr int LAST_OPEN = 20007, CAVE_WITH_JARS = 20003, JAR = 20023;
  // Relies on consecutive dungeon ids. Each round must close its result, because the next one
  // starts again from the page.
  for (int copyId = CopyId::XM_FIRST; copyId <= LAST_OPEN; ++copyId) {
    openCopyPage(CopyPage::demons);
    tap("copyView2/enterBtn");
    waitForCopy(copyId);
    waitSeconds(1);
    // The jar has to be tapped at once, before the picture is taken and the fight begins.
    if (copyId == CAVE_WITH_JARS) tapMonster(JAR);
    screenshotAtOnce(formatText("dungeon%s", copyId));
    fightUntil([] { return isVisible("copyOverView5"); });
    tap("quitBtn");
  }
}

SCENARIO(mine_sweeper) {
  openCopyPage(CopyPage::mineSweeper);
  waitSeconds(2);
  screenshot("page", "copyView5");
  tap("enter_Continue");
  waitForCopy(CopyId::MINESWEEPER);
  tap("Label_951966");
  screenshot("rewards", "mineSweeperAwardPanel");
  tap("close_btn");
  tap("skillBtn30");
  WAIT_UNTIL(readNumber("count_label2") > 10);
  screenshot("sweeping", "sweeperFollowView");
  EXPECT_SOON_EQ(readNumber("num_label4"), 2);
  // Lets the dungeon's time run out, which brings up the result. The second visit below leaves
  // early instead and must show the same panel.
  advanceClock(3 * MINUTES);
  screenshot("result", "copyOverView5");
  EXPECT_SOON(readNumber("txtV4") >= 4000);
  waitForEndOfCopy();

  openCopyPage(CopyPage::mineSweeper);
  tap("enter_Continue");
  waitForCopy(CopyId::MINESWEEPER);
  tap("skillBtn30");
  WAIT_UNTIL(readNumber("count_label2") > 10);
  leaveCopy();
  screenshot("left", "copyOverView5");
}

SCENARIO(purgatory) {
  constexpr int FIRST_CHEST = 103001;
  openCopyPage(CopyPage::purgatory);
  tap("continueBtn");
  waitForCopy(CopyId::LIANYU);
  // Floor 11 on the label means that ten floors are behind the hero. The longer limit of 120
  // allows for that many fights.
  winUntil([] { return readNumber("floor_label") >= 11; }, 120);
  leaveCopy();
  screenshot("result", "copyOverView4");
  tap("btnGet");
  screenshot("page", "copyView4");
  tap("img_box0");
  waitFor("takenMark0");
  EXPECT_SOON_EQ(ownedCount(FIRST_CHEST), 1);

  tap("resetBtn");
  confirm();
  tap("continueBtn");
  waitForCopy(CopyId::LIANYU);
  winUntil([] { return isVisible("copyPopTip4"); });
  screenshotAtOnce("leap");
  winUntil([] { return readNumber("floor_label") > 5; });
  // The label goes from at most 5 straight to 10, which shows the leap: climbing floor by floor
  // would stop this wait at 6.
  EXPECT_SOON_EQ(readNumber("floor_label"), 10);
  leaveCopy();
  tap("btnGet");

  advanceToMidnight();
  becomeVip();
  openCopyPage(CopyPage::purgatory);
  tap("resetBtn");
  confirm();
  auto before = purse();
  tap("sweepBtn");
  confirm();
  tap("acceptBtn");
  EXPECT_SOON_EQ(purse().gold, before.gold - 20);
}

SCENARIO(purgatory_defeat) {
  openCopyPage(CopyPage::purgatory);
  tap("continueBtn");
  waitForCopy(CopyId::LIANYU);
  winUntil([] { return readNumber("floor_label") >= 3; });
  // Raises both defences of the monsters now in the zone to a million, so that the hero's blows
  // hardly count and he loses.
  for (auto& [id, monster] : currentRun().zone.monsters) monster.powers.defense = monster.powers.proDefense = 1'000'000;
  waitForDeath();
  waitSeconds(2);
  screenshot("defeat", "copyOverView4");
  EXPECT_SOON(!isVisible("relivePanel"));
  tap("btnGet");
  waitForEndOfCopy();
  waitFor("copyView4");
}

SCENARIO(treasure_hunt) {
  auto card = [](int index) { return named("findTreasureItem")[index] / "backGroundImg"; };
  waitSeconds(2);
  open("dailyIcon");
  tap(named("container") / text(PanelTab::getTabTitle(PanelTab::findTreasure)));
  tap("nextBtn");
  waitForNotice("免费翻牌");
  // The server leaves this request without an answer, so the first card tests how the client gets
  // over a lost reply.
  server().injectedFaults.unansweredTypes = {MessageType::COPY_FINDTREASURE_OPENCARD};
  tap(card(2));
  waitSeconds(30);
  // Assigning the whole struct also clears the unanswered types; from here on, answers are merely
  // 400 ms late.
  server().injectedFaults = {.delayMs = 400};
  // Three cards are tapped in a row without waiting for the answers, so the client has to count
  // its free cards by itself.
  for (int index : {0, 5, 10}) tap(card(index));
  auto before = purse();
  tap(card(15));  // costs gold: the free cards are used up, although the server has not answered yet
  int64_t price = confirmPrice();
  server().injectedFaults = {};
  WAIT_UNTIL(purse().gold == before.gold - price);
  tap(card(5));
  waitForCopy(CopyId::TREASURE);
  screenshot("inside", "copyFollowView2");
  winUntil([] { return isVisible("copyOverView5"); });
  waitForEndOfCopy();
  tapIfThere("quitBtn");
  screenshot("board", "goodsImg");
  tap("saodangBtn");
  // Adds the sweep to the price of the card, because the purse was noted before both.
  price += confirmPrice();
  screenshot("swept", "findTreasureSDAwardPanel");
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
  tap("confirm_btn");
  tap("nextBtn");
  confirm();
  waitFor(text("2/10"));
}

}  // namespace tour
