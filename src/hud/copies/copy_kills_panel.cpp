#include "hud/copies/copy_kills_panel.h"

#include "core/events/copy.h"
#include "core/texts.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"

CopyKillsPanel::CopyKillsPanel(Kind kind)
    : CopyFollowPanel(kind.exp.empty() ? "copyFollowView2" : "copyFollowView6"), onCopyLeft_(kind.onLeft) {
  set("Label_31649_Copy3", texts(kind.kills));
  set("Label_31649_Copy1", texts(kind.clock));
  showKills("monster_label");
  showClock("time_layer", kind.redFrom);
  leaveWhenCleared(kind.leaveDelayFrames, kind.wait);
  if (!kind.exp.empty()) showGains(kind);
}

void CopyKillsPanel::showGains(const Kind& kind) {
  set("expCaption", texts(kind.exp));
  show("boxView", kind.boxes);
  at<Widget>("boxView").position(app().windowSize().w - 103, 180);
  exp_.emplace(at<Label>("exp_label"));
  boxes_.emplace(at<Label>("box_label"));
  copy().addEventListener(GlobalEventType::playerInfo_copyExpUpdate, &CopyKillsPanel::updateExp, this);
  copy().addEventListener(GlobalEventType::playerInfo_materialBoxNum, &CopyKillsPanel::updateBoxes, this);
  updateExp();
  updateBoxes();
}

void CopyKillsPanel::updateExp() { exp_->setLabel(copy().totalExp); }
void CopyKillsPanel::updateBoxes() { boxes_->setLabel(copy().itemCount); }
