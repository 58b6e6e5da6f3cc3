/*
 * Raises the hero's companions through their windows and checks the result in the companion
 * models. The mount gets the longest scenario; others cover runes, draws, the pet's part in a
 * fight and the actions that the remaining kinds share. The helpers work on the page that is open:
 * one advances by a stage, another goes on to collect the gift equipment and comes back to the
 * page. Each step waits for the model, since the next tap depends on the stage reached.
 */
#include "data/model/companions/companions.h"

#include "data/model/companions/five_equip_list.h"
#include "protocol/fight.h"
#include "protocol/world.h"
#include "tests/support/items.h"
#include "tour/tour.h"

namespace tour {

namespace {

using namespace CompanionKind;

// Returns a reference to the model itself, so a caller that keeps it sees later changes without
// asking again.
Companion& own(CompanionKind::Kind kind) { return models::companions->of(kind); }

void advance(CompanionKind::Kind kind) {
  // The stage is read before the tap, and exactly one more is expected. The page of this kind must
  // be open, and a single tap must be enough to advance.
  int before = own(kind).stage;
  tap("start_btn");
  WAIT_UNTIL(own(kind).stage == before + 1);
}

// Advances to the second grade, whose gift is equipment that is put on automatically once the window is closed.
void reachSecondGrade(CompanionKind::Kind kind, const char* icon, const char* tab) {
  advance(kind);
  tap("btnGetBack");
  closeAll();
  // Pieces 2 and 3 must both have arrived before the window is opened again.
  WAIT_UNTIL(models::fiveEquipList->getFiveEquipInfo(kind, 2) && models::fiveEquipList->getFiveEquipInfo(kind, 3));
  open(icon);
  tap(tab);
}

}  // namespace

SCENARIO(companions_mount) {
  auto& mount = own(rider);
  open("riderBtn");
  waitSeconds(12);
  screenshot("mount", "xiaofeiPanel");
  auto power = combat();
  auto items = ownedCount(mount.facts.advanceItem.id);
  advance(rider);
  EXPECT_SOON(ownedCount(mount.facts.advanceItem.id) < items);
  EXPECT_SOON(combat() > power);
  screenshot("stage_gift", "xiaofeiReturns");
  tap("btnGetBack");
  waitSeconds(20);

  tap("pill1/up_btn");
  tap("pill2/up_btn");
  tap("pill3/up_btn");
  // One tap on each button takes several pills at once. The extra parentheses keep the commas of
  // the array from splitting the macro's arguments.
  WAIT_UNTIL(mount.pills == (std::array{8, 4, 2}));
  tap("skill_bg1/upIcon");
  WAIT_UNTIL(mount.skillLevel(mount.facts.skillId(1)) == 2);
  tap("skill_bg1");
  screenshot("skill_tip", "xiaofeiSkillTip");
  tapOutside();
  tap("animaEquip1");
  screenshot("worn_piece", "fiveEquipTipBar");
  tapOutside();

  tap("left_btn");
  tap("huanhua_btn");
  // The mount is at stage 4, as the last check confirms, so one step to the left shows the look of
  // stage 3.
  WAIT_UNTIL(mount.huanhua == 3);
  drag("swipeArea", {-120, 0});
  // Two pages on from stage 3 is stage 5, which the mount hasn't reached yet.
  drag("swipeArea", {-120, 0});
  screenshot("stage_ahead", "notReachedLabel");

  tap("huaxing_btn");
  screenshot("special_look", "huaxingPanel");
  tap("active_btn");
  tap("starUp_btn");
  tap("huaxingPanel/huanhua_btn");
  WAIT_UNTIL(mount.huanhua == 101 && mount.starsOf(101) == 1);
  screenshot("special_look_worn");
  tap("huaxingPanel/closeBtn");

  tap("start_btn");
  // From here a tap adds to the wish instead of raising the stage, so the helper that waits for a
  // new stage can't be used.
  WAIT_UNTIL(mount.wish > 0);
  tap("start_btn");
  tap("wishInfo_btn");
  screenshot("wish", "xiaofeiZhufuPanel");
  tapOutside();
  tap("panelClose_btn");
  screenshot("close_warning", "xiaofeiClosePanel");
  // This choice keeps the window open, and the talents are reached from the same page.
  tap("ok_btn");

  tap("talentBtn");
  tap("cell_view2");
  tap("start_btn");
  // The list counts from zero, so the second cell is entry 1.
  WAIT_UNTIL(mount.talentList[1] == 10);
  screenshot("talents", "talentPanel");
  tap("atrrTips");
  screenshot("talent_suit");
  tapOutside();

  open("playerBtn");
  // Fetched before the item is used, so that its growth can be watched while the helmet leaves the
  // bag.
  auto helmet = models::fiveEquipList->getFiveEquipInfo(rider, 1);
  tap(named("baseBag") / item(MOUNT_HELMET));
  screenshot("piece_in_the_bag", "fiveEquipTipHead");
  tap("btn1");
  WAIT_UNTIL(helmet->growValue > 0 && ownedCount(MOUNT_HELMET) == 0);

  closeAll();
  dragAt({480, 200}, {0, 150});
  WAIT_UNTIL(hasExchanged(MessageType::RIDER_UPDOWN));
  screenshot("riding");

  relogin();
  WAIT_UNTIL(mount.stage == 4 && mount.huanhua == 101 && mount.starsOf(101) == 1 && mount.talentList[1] == 10);
}

SCENARIO(companions_wing_and_god_weapon) {
  open("wingBtn");
  reachSecondGrade(wing, "wingBtn", "tab1");
  screenshot("wing", "xiaofeiPanel");
  tap("talentBtn");
  tap("cell_view1");
  tap("start_btn");
  // The first rune is refused as long as the main rune is too low. Once that has reached level 5,
  // the same button raises the first one.
  waitForNotice(texts("WingRunePanel.text12"));
  tap("cell_view8");
  tap("start_btn");
  WAIT_UNTIL(own(wing).mainRuneLevel == 5);
  tap("start_btn");
  WAIT_UNTIL(own(wing).runeList[0] > 0);
  screenshot("runes", "talentPanel");
  tap("talentBtn");

  tap("tab2");
  reachSecondGrade(god, "wingBtn", "tab2");
  screenshot("god_weapon", "xiaofeiPanel");
  tap("talentBtn");
  auto before = purse();
  int power = combat();
  for (int freeDraw = 1; freeDraw <= 4; ++freeDraw) {
    tap("start_btn");
    WAIT_UNTIL(combat() > power);
    // The new power becomes the measure for the next draw, so each of the four free draws has to
    // add something.
    power = combat();
  }
  tap("start_btn");
  // The fifth draw is no longer free, and the price confirmed here must be what the purse loses.
  int64_t price = confirmPrice();
  WAIT_UNTIL(combat() > power);
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
  screenshot("draw", "shenbingB");
}

SCENARIO(companions_on_the_map) {
  constexpr int PEACH_WOOD = 2002;
  open("wingBtn");
  tap("tab3");
  waitSeconds(12);
  screenshot("sprite", "xiaofeiPanel");
  // Only the first pair names its type; the list takes that type for the second one too.
  for (auto [tab, kind] : {std::pair{"tab4", fazhen}, {"tab5", longhun}}) {
    tap(tab);
    advance(kind);  // the first tap activates the companion
    advance(kind);
    waitSeconds(6);
    screenshot(kind == fazhen ? "array" : "dragon_soul");
  }
  closeAll();
  screenshot("all_seven");

  open("riderBtn");
  tap("tab2");
  reachSecondGrade(pet, "riderBtn", "tab2");
  screenshot("pet", "xiaofeiPanel");
  tap("talentBtn");
  tap("start_btn");
  WAIT_UNTIL(own(pet).talentList[0] > 0);
  screenshot("pet_talents", "talentPanel");
  tap("talentBtn");
  while (own(pet).stage < CompanionStage::MIN_FOR_WISH_CARDS) advance(pet);
  tap("btnGetBack");
  tap("wish_btn");
  // A wish card fills the wish directly, without an attempt to advance.
  WAIT_UNTIL(own(pet).wish == 50);
  tap("panelClose_btn");
  // The wish is not empty, so closing asks first, and this choice leaves the window in spite of
  // it.
  tap("cancel_btn");

  travelTo(PEACH_WOOD);
  tapMonster();
  // Fights on until the pet's own attack message has been seen, since the hero's hits alone would
  // prove nothing about the pet.
  fightUntil([] { return hasExchanged(MessageType::PET_ATTACK); });
  screenshotAtOnce("pet_strikes");
}

// All kinds but the mount, which has a scenario of its own. Each kind has its own messages for the same actions.
SCENARIO(companions_of_every_kind) {
  // Says where a kind is found: the icon that opens the window and the tab inside it.
  struct Page {
    Kind kind;
    const char *icon, *tab;
  };
  for (Page page : {Page{pet, "riderBtn", "tab2"},
                    {wing, "wingBtn", "tab1"},
                    {god, "wingBtn", "tab2"},
                    {sprite, "wingBtn", "tab3"},
                    {fazhen, "wingBtn", "tab4"},
                    {longhun, "wingBtn", "tab5"}}) {
    auto& companion = own(page.kind);
    open(page.icon);
    tap(page.tab);
    while (companion.stage < CompanionStage::toUnlockSkill(1)) advance(page.kind);
    // The loop above stops at the stage that unlocks skill 1, because that skill is raised to
    // level 2 below.
    tap("btnGetBack");
    tap("pill1/up_btn");
    tap("pill2/up_btn");
    // Asks just for more than zero, which suits kinds that get different amounts from a pill.
    WAIT_UNTIL(companion.pills[CompanionFacts::potential] > 0 && companion.pills[CompanionFacts::growth] > 0);
    tap("skill_bg1/upIcon");
    WAIT_UNTIL(companion.skillLevel(companion.facts.skillId(1)) == 2);
    // Kinds that can't be hidden are finished here, and the next turn opens its own page.
    if (!canHide(page.kind)) continue;
    tap("show_btn");
    closeAll();
    // The companion is shown at first, so one tap on the button has to hide it.
    WAIT_UNTIL(!companion.isShow);
  }
}

}  // namespace tour
