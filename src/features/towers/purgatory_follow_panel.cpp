#include "features/towers/purgatory_follow_panel.h"

#include "core/global_data.h"
#include "core/texts.h"
#include "data/static/copies/copy_id.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "features/towers/purgatory_page.h"
#include "hud/copies/copy_pages.h"
#include "hud/copies/copy_result.h"
#include "protocol/copies.h"
#include "ui/kit/windows/container_manager.h"

CopyLYTipView::CopyLYTipView(int seconds, int floor)
    : PopUp("copyPopTip4"), target(floor), count_(at<Label>("timeLabel"), CountDownLabel::Seconds) {
  set("captionLabel", texts("CopyLYTipView.text1"));
  set("timeLabel", seconds);
  set("floorLabel", floor);
  count_.start(seconds, [this] { dispose(); });
}

static void placeLeapTip(View& tip) {
  onLayer(&ContainerManager::fixUIContainer, {(app().windowSize().w - tip.size().w) / 2, 105}, 3)(tip);
}

CopyLYFollowPanel::CopyLYFollowPanel()
    : CopyFollowPanel("copyFollowView4"), copper_(at<Label>("copper_label")), totalCopper_(at<Label>("total_label")), tip_(placeLeapTip) {
  using namespace GlobalEventType;
  for (int i = 1; i <= 4; ++i) set(filled("caption%s", i), texts("CopyLYFollowPanel.text" + std::to_string(i)));
  set("floor_label", PurgatoryClimb::now().today);
  showClock("time_layer", RED_FROM);
  copy().addEventListener(playerInfo_copyMonsterBall, &CopyLYFollowPanel::updateFloor, this);
  copy().addEventListener(playerInfo_copyTime, &CopyLYFollowPanel::offerLeap, this);
  copy().addEventListener(playerInfo_copyMonster, &CopyLYFollowPanel::updatePrompt, this);
  copy().addEventListener(playerInfo_copyComplete, &CopyLYFollowPanel::showResult, this);
}

void CopyLYFollowPanel::dispose() {
  tip_.close();
  if (prompt_) prompt_->dispose();
  CopyFollowPanel::dispose();
}

void CopyLYFollowPanel::updateFloor() {
  set("floor_label", copy().monsterCurrentBall);
  copper_.setLabel(copy().currentCopper);
  totalCopper_.setLabel(copy().totalCopper);
  if (tip_ && copy().monsterCurrentBall >= tip_->target) tip_.close();
}

void CopyLYFollowPanel::offerLeap() {
  constexpr int LEAP = 5;
  int floor = copy().monsterCurrentBall, seconds = static_cast<int>((int64_t{copy().totalTime} + 1) / 4);
  if (floor > 0 && floor % LEAP == 0 && floor + LEAP <= PurgatoryClimb::now().best && seconds > 0) tip_.reopen(seconds, floor + LEAP);
}

void CopyLYFollowPanel::updatePrompt() {
  constexpr int SECONDS = 5;
  bool over = copy().leftMonster <= 0 && copy().monsterCurrentBall >= copy().monsterTotalBall;
  if (prompt_ && !over) prompt_->dispose();
  if (over && !prompt_)
    prompt_ = Alert::ask(
        *this, {.text = texts("CopyLYFollowPanel.text5"), .kind = Alert::Ok, .seconds = SECONDS, .onOk = SceneMessageSender::sendQuitCopy});
}

void CopyLYFollowPanel::showResult(const std::optional<TowerResult>& run) {
  constexpr int HIGHEST = 150;
  if (!run || run->copper <= 0) return;
  CopyCompletePanel::open({.captions = {.heading = "CopyLYCompletePanel.text2",
                                        .copper = "CopyLYCompletePanel.text3",
                                        .exp = "CopyLYCompletePanel.text4",
                                        .title = "CopyLYCompletePanel.text1"},
                           .exp = run->exp,
                           .copper = run->copper,
                           .reached = std::clamp(run->mission - 1, 1, HIGHEST),
                           .leaves = true,
                           .next = [] { openCopyPage(CopyPage::purgatory); }});
}
