/*
 * Fills the panels shown during two kinds of copy and the pop-up that ends one of them. The follow
 * panels leave kills and clock to their base class; the second one also redraws its ball and
 * experience labels on an event. The pop-up has two ways out, its button and a timeout, and both
 * go through quit(), which tells the server before the window is disposed.
 */
#include "features/towers/trial_panels.h"

#include "core/events/copy.h"
#include "core/paths.h"
#include "core/texts.h"
#include "engine/scene/sprite.h"
#include "protocol/copies.h"

CopyDJFollowPanel::CopyDJFollowPanel() : CopyFollowPanel("copyFollowView1") {
  set("monsterCaption", texts("CopyDJFollowPanel.text1"));
  set("timeCaption", texts("CopyDJFollowPanel.text2"));
  showKills("monster_label");
  showClock("time_layer", RED_FROM);
}

CopyMJFollowPanel::CopyMJFollowPanel() : CopyFollowPanel("copyFollowView3") {
  for (int i = 1; i <= 3; ++i) set(filled("caption%s", i), texts("CopyMJFollowPanel.text" + std::to_string(i)));
  showClock("time_layer", RED_FROM);
  copy().addEventListener(GlobalEventType::playerInfo_copyMonsterBall, &CopyMJFollowPanel::monsterBallUpdate, this);
  // The event only reports later changes, so the labels get their first values here.
  monsterBallUpdate();
}

void CopyMJFollowPanel::monsterBallUpdate() {
  set("wave_label", copy().monsterCurrentBall, "/", copy().monsterTotalBall);
  set("exp_label", copy().totalExp);
}

CopyDJCompletePanel::CopyDJCompletePanel() : PopUp("copyOverView1", "quitBtn") {
  constexpr int SECONDS = 10;
  picture("background", paths::getUISource("outPic/copy_pass_bg.png"));
  onTap("quitBtn", [this] { quit(); });
  count_.restWithout(at<Button>("quitBtn"));
  count_.start(SECONDS, [](int) {}, [this] { quit(); });
  closeWithScene();
}

void CopyDJCompletePanel::quit() {
  SceneMessageSender::sendQuitCopy();
  dispose();
}
