/*
 * Sets up two follow panels for use inside copies and a pop-up that takes the player out of one.
 * Captions are set once in the constructors, while kills and clock are handed to the base class.
 * The second follow panel listens to its copy and rewrites the ball and experience labels on each
 * event. In the pop-up, the button and the timeout share quit(), so the server is told in both
 * cases.
 */
#include "features/towers/tribulation_panels.h"

#include "core/events/copies.h"
#include "core/texts.h"
#include "engine/scene/sprite.h"
#include "protocol/copies.h"

CopyDJFollowPanel::CopyDJFollowPanel() : CopyFollowPanel("copyFollowView1") {
  set("monsterCaption", texts("CopyDJFollowPanel.text1"));
  set("timeCaption", texts("CopyDJFollowPanel.text2"));
  showKills("monster_label");
  showClock("time_layer", RED_FROM_SECONDS);
}

CopyMJFollowPanel::CopyMJFollowPanel() : CopyFollowPanel("copyFollowView3") {
  for (int i = 1; i <= 3; ++i) set(formatText("caption%s", i), texts(formatText("CopyMJFollowPanel.text%s", i)));
  showClock("time_layer", RED_FROM_SECONDS);
  copy().addEventListener(GlobalEventType::playerInfo_copyMonsterBall, &CopyMJFollowPanel::monsterBallUpdate, this);
  // Draws the current values at once, as the listener runs only on the next change.
  monsterBallUpdate();
}

void CopyMJFollowPanel::monsterBallUpdate() {
  set("wave_label", copy().monsterCurrentBall, "/", copy().monsterTotalBall);
  set("exp_label", copy().totalExp);
}

CopyDJCompletePanel::CopyDJCompletePanel() : PopUp("copyOverView1", "quitBtn") {
  constexpr int QUIT_TIMEOUT_SECONDS = 10;
  showArt("background", "outPic/copy_pass_bg.png");
  onTap("quitBtn", [this] { quit(); });
  countDown_.pauseWhileCovered(at<Button>("quitBtn"));
  // Nothing is drawn for the passing seconds, hence the empty callback; at the end the player
  // leaves as if the button had been tapped.
  countDown_.start(QUIT_TIMEOUT_SECONDS, [](int) {}, [this] { quit(); });
  closeOnMapChange();
}

void CopyDJCompletePanel::quit() {
  SceneMessageSender::sendQuitCopy();
  dispose();
}
