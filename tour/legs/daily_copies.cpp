/*
 * Plays the dungeons that can be entered anew each day, and the treasure hunt with its cards. A
 * typical leg opens the page, enters, wins and checks the result, then jumps past midnight and
 * pays to sweep the same dungeon. Prices are checked against a purse read shortly before, so the
 * order of recharge, reset and purse() matters. Two legs also change the server's state, to bring
 * about a defeat or slow answers.
 */
#include "data/static/copies/copy_id.h"
#include "hud/copies/copy_pages.h"
#include "protocol/copy_kinds.h"
#include "sandbox/bag/purse.h"
#include "sandbox/copies/copies.h"
#include "sandbox/sandbox.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "ui/panel_tab.h"

namespace tour {
namespace {
// The second that passes lets the recharge reach the client. Call this before purse(), or the new
// gold would spoil the comparison.
void becomeVip() {
  rechargeHero(10'000);
  pass(1);
}
}  // namespace

LEG(demons) {
  openCopyPage(CopyPage::demons);
  tap("copyView2/enterBtn");
  arriveInCopy(CopyId::XM_FIRST);
  winUntil([] { return read("monster_label") == "7/7"; });
  station("result", "copyOverView5");
  tap("quitBtn");
  station("page", "passMark");
  becomeVip();
  midnight();
  openCopyPage(CopyPage::demons);
  auto before = purse();
  tap("sweepBtn");
  confirm();
  tap("acceptBtn");
  see("passMark");
  EXPECT_EQ(purse().gold, before.gold - 5);
}

LEG(mine_sweeper) {
  openCopyPage(CopyPage::mineSweeper);
  pass(2);
  station("page", "copyView5");
  tap("enter_Continue");
  arriveInCopy(CopyId::MINESWEEPER);
  tap("Label_951966");
  station("rewards", "mineSweeperAwardPanel");
  tap("close_btn");
  tap("skillBtn30");
  UNTIL(number("count_label2") > 10);
  station("sweeping", "sweeperFollowView");
  EXPECT_EQ(number("num_label4"), 2);
  // Here the run ends because its time is up; the second run below is left early and must show a
  // result too.
  jump(3 * MINUTES);
  station("result", "copyOverView5");
  EXPECT(number("txtV4") >= 4000);
  arriveOutside();

  openCopyPage(CopyPage::mineSweeper);
  tap("enter_Continue");
  arriveInCopy(CopyId::MINESWEEPER);
  tap("skillBtn30");
  UNTIL(number("count_label2") > 10);
  leaveCopy();
  station("left", "copyOverView5");
}

LEG(purgatory) {
  constexpr int FIRST_CHEST = 103001;
  openCopyPage(CopyPage::purgatory);
  tap("continueBtn");
  arriveInCopy(CopyId::LIANYU);
  winUntil([] { return number("floor_label") >= 11; }, 120);
  leaveCopy();
  station("result", "copyOverView4");
  tap("btnGet");
  station("page", "copyView4");
  tap("img_box0");
  see("takenMark0");
  EXPECT_EQ(owned(FIRST_CHEST), 1);

  tap("resetBtn");
  confirm();
  tap("continueBtn");
  arriveInCopy(CopyId::LIANYU);
  winUntil([] { return sees("copyPopTip4"); });
  glimpse("leap");
  // Waits for the first floor above 5 and then demands 10: a leap over the floors between passes,
  // while an ordinary climb to floor 6 would fail.
  winUntil([] { return number("floor_label") > 5; });
  EXPECT_EQ(number("floor_label"), 10);
  leaveCopy();
  tap("btnGet");

  midnight();
  becomeVip();
  openCopyPage(CopyPage::purgatory);
  tap("resetBtn");
  confirm();
  // Read after the reset has been confirmed, so only the 20 gold of the sweep are compared.
  auto before = purse();
  tap("sweepBtn");
  confirm();
  tap("acceptBtn");
  EXPECT_EQ(purse().gold, before.gold - 20);
}

LEG(purgatory_defeat) {
  openCopyPage(CopyPage::purgatory);
  tap("continueBtn");
  arriveInCopy(CopyId::LIANYU);
  winUntil([] { return number("floor_label") >= 3; });
  auto& hero = heroOnServer();
  // With so much defense the monsters outlast the hero's attacks, so the floor cannot be won
  // before he falls.
  for (auto& [id, monster] : run().field.monsters) monster.powers.defense = monster.powers.proDefense = 1'000'000;
  // The assignment is intended: each test cuts the hero's health to at most 1, even if he has
  // healed, until a monster's hit makes it 0. Health of 500 becomes 1, while 0 stays 0 and ends
  // the wait.
  UNTIL((hero.hp = std::min(hero.hp, 1)) == 0);
  pass(2);
  station("defeat", "copyOverView4");
  EXPECT(!sees("relivePanel"));
  tap("btnGet");
  arriveOutside();
  see("copyView4");
}

LEG(treasure_hunt) {
  auto card = [](int index) { return named("findTreasureItem")[index] / "backGroundImg"; };
  pass(2);
  open("dailyIcon");
  tap(named("container") / text(PanelTab::getTabTitle(PanelTab::findTreasure)));
  tap("nextBtn");
  told("免费翻牌");
  server().trouble.unanswered = {MessageType::COPY_FINDTREASURE_OPENCARD};
  tap(card(2));
  pass(30);
  // Replaces all the trouble at once, so cards are answered again, but late. The three taps that
  // follow thus come before their answers.
  server().trouble = {.delay = 400};
  for (int index : {0, 5, 10}) tap(card(index));
  auto before = purse();
  tap(card(15));  // costs gold: the free cards are used up, although the server has not answered yet
  confirm();
  server().trouble = {};
  UNTIL(purse().gold == before.gold - 10);
  tap(card(5));
  arriveInCopy(CopyId::TREASURE);
  station("inside", "copyFollowView2");
  winUntil([] { return sees("copyOverView5"); });
  arriveOutside();
  tapIfThere("quitBtn");
  station("board", "goodsImg");
  tap("saodangBtn");
  confirm();
  station("swept", "findTreasureSDAwardPanel");
  // `before` dates from before the card that cost 10 gold, so the sweep accounts for the other 6.
  EXPECT_EQ(purse().gold, before.gold - 16);
  tap("confirm_btn");
  tap("nextBtn");
  confirm();
  see(text("2/10"));
}

}  // namespace tour
