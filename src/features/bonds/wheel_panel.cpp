/*
 * Draws a wheel whose nodes light up one by one as the level rises, with lap frames and a stage
 * that count full turns. Derived pages supply the artwork and text keys through Look, then call
 * either showDescription() or showWheel(), which swap the same layers. Level and points are passed
 * in on each call and not stored, so the page must call again after a change.
 */
#include "features/bonds/wheel_panel.h"

#include <algorithm>

#include "core/notice.h"
#include "core/texts.h"
#include "data/static/hero/property_type.h"
#include "data/static/people/bond_wheel.h"
#include "engine/base/find.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/usable.h"

using BondWheel::LAPS_PER_STAGE, BondWheel::MAX_LEVEL, BondWheel::NODES;

WheelPanel::WheelPanel(const Look& look) : BasePanel("lirevanPanel"), look_(look) {
  showArt("bg", look.background);
  showRichText("contentLabel", descriptions(look.description));
  set("atrrLayer/getBtn", texts("LirevanPanel.text13"));
  for (int node = 1; node <= NODES; ++node) nodes_.push_back(&put<View>(formatText("love%s", node), look.nodeLayout));
  for (int lap = 1; lap <= LAPS_PER_STAGE; ++lap) showFrame(formatText("loveSub%s", lap), look.lapFrame);
}

// The stage changes one lap late, so that a finished stage can be seen with all its frames lit. If
// there were 10 nodes and 3 laps, levels 0 to 39 would give stage 0 and level 40 stage 1.
int WheelPanel::shownStage(int level) { return std::max(std::min(level, MAX_LEVEL) / NODES - 1, 0) / LAPS_PER_STAGE; }

void WheelPanel::showWheelLayer(bool visible) {
  show("desLayer", !visible);
  show("atrrLayer", visible);
  show("stage", visible);
}

void WheelPanel::showDescription() {
  showWheelLayer(false);
  showNodes(0);
}

void WheelPanel::showWheel(int level, int points) {
  showWheelLayer(true);
  showNodes(std::min(level, MAX_LEVEL));
  showProperties(level);
  set("closeLabel", texts(look_.pointsKey), points);
  greyUnless(at<Button>("atrrLayer/getBtn"), level < MAX_LEVEL);
  if (level >= MAX_LEVEL) set("tipsLabel", texts("LirevanPanel.text22"));
  else set("tipsLabel", texts(look_.costKey), points, "/", BondWheel::pointsForNextLevel(level));
}

void WheelPanel::showNodes(int level) {
  // At the top level the remainder could be 0 and leave the wheel empty, so all nodes count as
  // reached; then no node is marked as next.
  int reached = level == MAX_LEVEL ? NODES : level % NODES;
  for (auto [node, view] : numbered(nodes_)) {
    view->show("heartIcon", node <= reached);
    view->show("selectIcon", node == reached + 1);
  }
  int stage = shownStage(level);
  // In the same example, level 30 lights 3 - 0 = 3 frames and level 40 lights 4 - 3 = 1.
  int laps = level / NODES - stage * LAPS_PER_STAGE;
  for (int lap = 1; lap <= LAPS_PER_STAGE; ++lap) showGrey(formatText("loveSub%s", lap), lap > laps);
  set("stage_label", stage);
  set("stageName", texts(formatText("%s%s", look_.stageKeys, stage + 1)));
}

void WheelPanel::showProperties(int level) {
  auto totals = BondWheel::properties(level);
  for (auto [node, total] : numbered(totals)) {
    // Each level raises the property of one node. With 10 nodes, going up from level 23 improves
    // node 23 % 10 + 1 = 4.
    bool isNextUpgrade = level < MAX_LEVEL && node == level % NODES + 1;
    set(formatText("proName_label%s", node), PropertyType::getNameByType(total.propertyId));
    set(formatText("info_label%s", node), total.propertyValue);
    set(formatText("plus_label%s", node), isNextUpgrade ? std::to_string(BondWheel::propertyGainAt(level + 1)) : "");
    show(formatText("up_icon%s", node), isNextUpgrade);
  }
  set("fightValue", BondWheel::fight(level));
}

bool WheelPanel::checkUpgrade(int level, int points) const {
  if (BondWheel::canUpgrade(level, points)) return true;
  notice().showTip(texts(level >= MAX_LEVEL ? look_.topLevelKey : look_.missingPointsKey));
  return false;
}
