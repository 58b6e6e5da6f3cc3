#include "features/tutorial/guide_fly_view.h"

#include "core/events/trigger.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/windows/container_manager.h"

GuideFlyView::GuideFlyView(int npcId) : PopUp("guideFlyView"), npcId_(npcId) {
  constexpr int WHIRL = 5;
  set("textLabel", texts("GuideFlyView.text1"));
  if (auto effect = globalManager.effectCreator->create(WHIRL, Effect::AtEnd::Stay)) {
    add(*effect);
    effect->move(size().w / 2, -size().h / 2);
    effect->play();
  }
  layers().updateNpcTalkVisible(false);
  ticks().addTick(&GuideFlyView::tick, this);
}

void GuideFlyView::dispose() {
  if (!disposed() && parent()) layers().updateNpcTalkVisible(true);
  PopUp::dispose();
}

void GuideFlyView::tick(double seconds) {
  if ((secondsLeft_ -= seconds) <= 0) fly();
}

void GuideFlyView::fly() {
  int npcId = npcId_;
  dispose();
  if (npcId != 0) bus().dispatch(GlobalEventType::trigger_flyToNpc, npcId);
}
