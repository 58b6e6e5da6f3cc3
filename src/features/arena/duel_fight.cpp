/*
 * Shows both fighters above a running duel and its result afterwards. The HUD fills its two sides
 * as players appear in the scene, then follows their hit points through events on each player. It
 * replaces the normal head view, which is hidden in the constructor and brought back in dispose.
 * The result pop-up depends only on the record passed to it.
 */
#include "features/arena/duel_fight.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/static/goods/category_type.h"
#include "data/static/hero/career_type.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "features/arena/arena_parts.h"
#include "features/arena/duel.h"
#include "hud/display.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/tips/tips_manager.h"
#include "world/objects/scene_info.h"

ZhanXianHeadView::ZhanXianHeadView() : CopyFollowPanel("zhanXianHeadIcon"), fightCountDown_(at<Label>("timeLabel")) {
  // Both countdowns start together in this constructor, so the 300 seconds include the count
  // before the start.
  constexpr int FIGHT_SECONDS = 300, START_SECONDS = ZxMatchBegin::COUNTDOWN_SECONDS;
  constexpr float TOP_OFFSET = 110;  // from the top of the game window to this view
  auto [width, height] = app().windowSize();
  // Spreads the layout over a window wider than the view: with 200 points to spare, the middle
  // moves right by 100 and the second head by 200.
  at<Widget>("middleView").x(at<Widget>("middleView").x() + (width - size().w) / 2);
  at<Widget>("headView2").x(at<Widget>("headView2").x() + width - size().w);
  // The height is relative to this view, which lies TOP_OFFSET below the top of the window. For a
  // height of 640 it is 110 - 640 / 4 * 1.25 = -90, which is 200 points below the top.
  at<Widget>("countLabel").position(width / 2, TOP_OFFSET - height / 4 * 1.25f);
  globalManager.display->showHeadView(false);
  sceneInfo().scenePlayerList.addEventListener(GlobalEventType::sceneInfo_addPlayer, &ZhanXianHeadView::findFighters, this);
  fightCountDown_.showAndStart(FIGHT_SECONDS);
  // Picks up players who were in the scene before the listener was added.
  findFighters();
  globalManager.tipsManager->sceneWordTip.showText(texts("ZhanXianHeadView.text1"));
  showStartCount(START_SECONDS);
  startCountDown_.start(START_SECONDS, [this](int secondsLeft) { showStartCount(secondsLeft); });
}

void ZhanXianHeadView::dispose() {
  // The check of isDisposed keeps a repeated call from showing the head view again, and display
  // may be null.
  if (!isDisposed() && globalManager.display) globalManager.display->showHeadView(true);
  CopyFollowPanel::dispose();
}

void ZhanXianHeadView::showStartCount(int secondsLeft) {
  set("countLabel", secondsLeft);
  show("countLabel", secondsLeft > 0);
}

void ZhanXianHeadView::findFighters() {
  for (auto& [id, player] : sceneInfo().scenePlayerList.getNearlyPlayerList()) {
    // Side 0 is the local player and side 1 anybody else; the widgets count from 1, as "headView1"
    // and "headView2".
    size_t side = isSelf(id) ? 0 : 1;
    // The first other player found stays the opponent while the weak reference holds. Skipping
    // filled sides also avoids adding the hit point listener again for every new arrival.
    if (fighters_[side]) continue;
    fighters_[side] = player;
    std::string head = formatText("headView%s/", side + 1);
    set(head + "nameLabel", player->getName());
    set(head + "levelLabel", player->getLevel());
    showFrame(head + "headIcon", CareerType::getHeadPath(player->getCareer()));
    player->addEventListener(GlobalEventType::sceneInfo_hpUpdate, &ZhanXianHeadView::updateBars, this);
  }
  // Draws the bars at once, since the listeners run only when hit points are updated.
  updateBars();
}

void ZhanXianHeadView::updateBars() {
  for (size_t side = 0; side < fighters_.size(); ++side)
    if (auto* player = fighters_[side].get())
      showPercent(formatText("headView%s/hpBar", side + 1),
                  static_cast<float>(percentRoundedUp(player->getCurrentHp(), player->getTotalHp())));
}

ZhanXianResultPanel::ZhanXianResultPanel(const ZxQuitInfo& fight) : PopUp("zhanXianResultPanel", "okBtn") {
  showVerdict(*this, fight.result);
  set("gradeLabel", gradeName(fight.duan));
  set("scoreLabel", fight.score);
  set("changeLabel", fight.addScore >= 0 ? "+" : "", fight.addScore);
  // A change of 0 counts as a gain and appears as "+0" in jade. A negative number brings its own
  // minus sign.
  showColour("changeLabel", fight.addScore >= 0 ? palette::jade : palette::vermilion);
  // Gains of zero or less are left out, so the area may stay empty.
  Rewards gains;
  if (fight.resultPrestige > 0) gains.push_back({CategoryType::featItem, fight.resultPrestige});
  if (fight.resultExp > 0) gains.push_back({CategoryType::expItem, fight.resultExp});
  showRewards(*this, "itemArea", gains, Align::Centre);
  onTap("okBtn", [this] { dispose(); }, Click::Silent);
}
