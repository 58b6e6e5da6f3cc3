/*
 * Fills the captions and binds the labels from the options, while the base class runs kills, clock
 * and leaving, and events of the dungeon's data refresh the gains.
 */
#include "hud/copies/copy_kills_panel.h"

#include "core/events/copies.h"
#include "core/texts.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"

CopyKillsPanel::CopyKillsPanel(Options options)
    : CopyFollowPanel(options.exp.empty() ? "copyFollowView2" : "copyFollowView6"), onCopyLeft_(options.onLeft) {
  set("Label_31649_Copy3", texts(options.kills));
  set("Label_31649_Copy1", texts(options.clock));
  showKills("monster_label");
  showClock("time_layer", options.redFrom);
  leaveWhenCleared(options.leaveDelayFrames, options.wait);
  // `boxes` has no effect without `exp`, because `exp` alone chooses the layout and this call.
  if (!options.exp.empty()) showGains(options);
}

void CopyKillsPanel::showGains(const Options& options) {
  set("expCaption", texts(options.exp));
  show("boxView", options.boxes);
  at<Widget>("boxView").position(app().windowSize().w - 103, 180);
  // Both labels must exist before the first update, as updateExp() and updateBoxes() use them
  // unchecked.
  exp_.emplace(at<Label>("exp_label"));
  boxes_.emplace(at<Label>("box_label"));
  copy().addEventListener(GlobalEventType::playerInfo_copyExpUpdate, &CopyKillsPanel::updateExp, this);
  copy().addEventListener(GlobalEventType::playerInfo_materialBoxNum, &CopyKillsPanel::updateBoxes, this);
  // Shows the present totals at once, without waiting for an event.
  updateExp();
  updateBoxes();
}

void CopyKillsPanel::updateExp() { exp_->setLabel(copy().totalExp); }
void CopyKillsPanel::updateBoxes() { boxes_->setLabel(copy().itemCount); }
