/*
 * Accompanies a run through the purgatory tower. The panel listens to the running copy: a new
 * floor refreshes the labels, the clock may bring up the leap tip, a change of monsters may bring
 * up the prompt to leave, and the end of the run opens the result window. The leap tip goes away
 * by itself when its countdown ends, or earlier when refreshFloor() sees that its target floor is
 * reached.
 */
#include "features/towers/purgatory_follow_panel.h"

#include "core/texts.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "features/towers/purgatory_page.h"
#include "hud/copies/copy_result.h"
#include "protocol/copies.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_panel_container.h"

CopyLYTipView::CopyLYTipView(int seconds, int floor)
    : PopUp("copyPopTip4"), targetFloor(floor), countDown_(at<Label>("timeLabel"), CountDownLabel::Seconds) {
  set("captionLabel", texts("CopyLYTipView.text1"));
  set("timeLabel", seconds);
  set("floorLabel", floor);
  countDown_.start(seconds, [this] { dispose(); });
}

static void placeLeapTip(View& tip) {
  onLayer(&ContainerManager::fixUIContainer, {(app().windowSize().w - tip.size().w) / 2, 105}, 3)(tip);
}

CopyLYFollowPanel::CopyLYFollowPanel()
    : CopyFollowPanel("copyFollowView4"),
      copperLabel_(at<Label>("copper_label")),
      totalCopper_(at<Label>("total_label")),
      leapTip_(*this, placeLeapTip) {
  using namespace GlobalEventType;
  for (int i = 1; i <= 4; ++i) set(formatText("caption%s", i), texts(formatText("CopyLYFollowPanel.text%s", i)));
  set("floor_label", PurgatoryClimb::current().nextFloor);
  showClock("time_layer", RED_FROM_SECONDS);
  copy().addEventListener(playerInfo_copyMonsterBall, &CopyLYFollowPanel::refreshFloor, this);
  copy().addEventListener(playerInfo_copyTime, &CopyLYFollowPanel::offerLeap, this);
  copy().addEventListener(playerInfo_copyMonster, &CopyLYFollowPanel::refreshLeavePrompt, this);
  copy().addEventListener(playerInfo_copyComplete, &CopyLYFollowPanel::showResult, this);
}

// The prompt is closed along with the panel. The weak reference is empty if the player has closed
// it already.
void CopyLYFollowPanel::dispose() {
  if (leavePrompt_) leavePrompt_->dispose();
  CopyFollowPanel::dispose();
}

void CopyLYFollowPanel::refreshFloor() {
  set("floor_label", copy().monsterCurrentBall);
  copperLabel_.setLabel(copy().currentCopper);
  totalCopper_.setLabel(copy().totalCopper);
  if (leapTip_ && copy().monsterCurrentBall >= leapTip_->targetFloor) leapTip_.close();
}

void CopyLYFollowPanel::offerLeap() {
  constexpr int LEAP_FLOORS = PurgatoryRules::FLOORS_PER_LEAP;
  int floor = copy().monsterCurrentBall;
  // Widening before adding 1 keeps a totalTime at the top of the int range from overflowing.
  int seconds = static_cast<int>(PurgatoryRules::leapSeconds(int64_t{copy().totalTime} + 1));
  // With five floors per leap and a best floor of 14, floor 5 offers a leap to 10, but floor 10
  // offers none, as 15 was never beaten. Floor 0 needs its own test because 0 % 5 is 0 too.
  bool canLeap = floor > 0 && floor % LEAP_FLOORS == 0 && floor + LEAP_FLOORS <= PurgatoryClimb::current().bestFloor;
  // When no leap can be offered, a tip that is already open stays.
  if (canLeap && seconds > 0) leapTip_.reopen(seconds, floor + LEAP_FLOORS);
}

void CopyLYFollowPanel::refreshLeavePrompt() {
  constexpr int LEAVE_TIMEOUT_SECONDS = 5;
  // Both parts are needed: a floor without monsters in the middle of the tower does not end the
  // run.
  bool isOver = copy().leftMonster <= 0 && copy().monsterCurrentBall >= copy().monsterTotalBall;
  if (leavePrompt_ && !isOver) leavePrompt_->dispose();
  // The event can come again while the prompt is open. The weak reference keeps a second one from
  // being put on top of it.
  if (isOver && !leavePrompt_)
    leavePrompt_ = Alert::ask(*this, {.text = texts("CopyLYFollowPanel.text5"),
                                      .kind = Alert::Ok,
                                      .timeoutSeconds = LEAVE_TIMEOUT_SECONDS,
                                      .onOk = SceneMessageSender::sendQuitCopy});
}

// A run without copper opens no window. The floor shown as reached is one below run->floor: 38
// gives 37, while 1 still gives 1 because of the clamp.
void CopyLYFollowPanel::showResult(const std::optional<TowerResult>& run) {
  constexpr int MAX_FLOOR = 150;
  if (!run || run->copper <= 0) return;
  CopyCompletePanel::open({.captions = {.heading = "CopyLYCompletePanel.text2",
                                        .copper = "CopyLYCompletePanel.text3",
                                        .exp = "CopyLYCompletePanel.text4",
                                        .title = "CopyLYCompletePanel.text1"},
                           .exp = run->exp,
                           .copper = run->copper,
                           .reached = std::clamp(run->floor - 1, 1, MAX_FLOOR),
                           .leavesCopy = true,
                           .openNextPage = [] { openPage(CopyPage::purgatory); }});
}
