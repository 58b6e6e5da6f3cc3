#include "features/bonds/wheel_panel.h"

#include <algorithm>

#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/static/hero/property_type.h"
#include "data/static/people/bond_wheel.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/usable.h"

using BondWheel::LAPS_A_STAGE, BondWheel::MAX_LEVEL, BondWheel::NODES;

WheelPanel::WheelPanel(const Look& look) : BasePanel("lirevanPanel"), look_(look) {
  picture("bg", paths::getUISource(look.background));
  richText("contentLabel", descriptions(look.description));
  set("atrrLayer/getBtn", texts("LirevanPanel.text13"));
  for (int node = 1; node <= NODES; ++node) nodes_.push_back(&put<View>(filled("love%s", node), look.nodeLayout));
  for (int lap = 1; lap <= LAPS_A_STAGE; ++lap) frame(filled("loveSub%s", lap), look.lapFrame);
}

int WheelPanel::stageOf(int level) { return std::max(std::min(level, MAX_LEVEL) / NODES - 1, 0) / LAPS_A_STAGE; }

void WheelPanel::showLayer(bool wheel) {
  show("desLayer", !wheel);
  show("atrrLayer", wheel);
  show("stage", wheel);
}

void WheelPanel::showDescription() {
  showLayer(false);
  showNodes(0);
}

void WheelPanel::showWheel(int level, int points) {
  showLayer(true);
  showNodes(std::min(level, MAX_LEVEL));
  showPropertys(level);
  set("closeLabel", texts(look_.pointsKey), points);
  lookUsable(at<Button>("atrrLayer/getBtn"), level < MAX_LEVEL);
  if (level >= MAX_LEVEL) set("tipsLabel", texts("LirevanPanel.text22"));
  else set("tipsLabel", texts(look_.costKey), points, "/", BondWheel::cost(level));
}

void WheelPanel::showNodes(int level) {
  int reached = level == MAX_LEVEL ? NODES : level % NODES;
  for (int node = 0; auto* view : nodes_) {
    view->show("heartIcon", node < reached);
    view->show("selectIcon", node++ == reached);
  }
  int stage = stageOf(level), laps = level / NODES - stage * LAPS_A_STAGE;
  for (int lap = 1; lap <= LAPS_A_STAGE; ++lap) at<Sprite>(filled("loveSub%s", lap)).grey(lap > laps);
  set("stage_label", stage);
  set("stageName", texts(filled("%s%s", look_.stageKeys, stage + 1)));
}

void WheelPanel::showPropertys(int level) {
  for (int node = 0; auto& total : BondWheel::totals(level)) {
    bool next = level < MAX_LEVEL && node == level % NODES;
    ++node;
    set(filled("proName_label%s", node), PropertyType::getNameByType(total.propertyId));
    set(filled("info_label%s", node), total.propertyValue);
    set(filled("plus_label%s", node), next ? std::to_string(BondWheel::gain(level + 1)) : "");
    show(filled("up_icon%s", node), next);
  }
  set("fightValue", BondWheel::fight(level));
}

bool WheelPanel::mayRise(int level, int points) const {
  if (BondWheel::canRise(level, points)) return true;
  notice().tip(texts(level >= MAX_LEVEL ? look_.atTopKey : look_.shortKey));
  return false;
}
