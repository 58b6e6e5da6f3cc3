#include "features/tutorial/guide_rider_view.h"

#include <cmath>

#include "core/events/player.h"
#include "core/events/trigger.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"

GuideRiderView::GuideRiderView(int npcId) : PopUp("guideRiderView"), npcId_(npcId) {
  auto [width, height] = app().windowSize();
  content().position((width - size().w) / 2, (height - size().h) / 2);
  size(width, height);
  shade_->size(width, height);
  shade_->touchable(true);
  shade_->onTouch([this](const Touch& touch) { touched(touch); });
  add(*shade_, -1);
  picture("arrow", paths::getUISource("outPic/guide_riderArrow.png"), SourceStaticType::clearImmediately);
  set("textLabel", texts("GuideRiderView.text1"));
  // A hero who is already riding dismounts first.
  if (selfInfo().getIsHorse()) bus().dispatch(GlobalEventType::playerInfo_riderUpAndDown, false);
  finger_ = addFinger(*this, {});
  tick(0);
  ticks().addTick(&GuideRiderView::tick, this);
}

void GuideRiderView::tick(double seconds) {
  constexpr double WAY = 100;  // the pictured finger moves up by this many points in a second, then starts again from below
  risen_ = std::fmod(risen_ + WAY * seconds, WAY);
  if (finger_) moveFinger(*finger_, {size().w / 2, size().h / 2 - 20 + static_cast<float>(risen_)});
  if (touches().reach(*shade_) && (patience_ -= seconds) <= 0) mount();
}

void GuideRiderView::touched(const Touch& touch) {
  constexpr float SHORTEST = 50;
  if (touch.phase != Phase::Ended && touch.phase != Phase::Cancelled) return;
  if (touch.now.y - touch.start.y > SHORTEST) mount();
  else patience_ -= 3;
}

void GuideRiderView::mount() {
  int npcId = npcId_;
  dispose();
  bus().dispatch(GlobalEventType::playerInfo_riderUpAndDown, true);
  if (npcId > 0) bus().dispatch(GlobalEventType::trigger_walkToNpc, npcId);
}
