/*
 * Hides the NPC talk while a banner is up, then sends the trigger that flies the player to the
 * NPC. The countdown and a touch both end in flyToNpc().
 */
#include "features/tutorial/guide_fly_view.h"

#include "core/events/trigger.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/static/world/effect_template.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/windows/container_manager.h"

GuideFlyView::GuideFlyView(int npcId) : PopUp("guideFlyView"), npcId_(npcId) {
  set("textLabel", texts("GuideFlyView.text1"));
  if (auto effect = globalManager.effectCreator->create(EffectTemplateList::gate, Effect::AtEnd::Stay)) {
    add(*effect);
    effect->move(size().w / 2, -size().h / 2);
    effect->play();
  }
  layers().updateNpcTalkVisible(false);
  ticks().addTick(&GuideFlyView::tick, this);
}

// Shows the NPC talk again only on the first call, so a repeated dispose() cannot reveal it later.
void GuideFlyView::dispose() {
  if (!isDisposed() && parent()) layers().updateNpcTalkVisible(true);
  PopUp::dispose();
}

void GuideFlyView::tick(double seconds) {
  secondsLeft_ -= seconds;
  if (secondsLeft_ <= 0) flyToNpc();
}

void GuideFlyView::flyToNpc() {
  dispose();
  // With NPC 0, the banner just closes.
  if (npcId_ != 0) bus().dispatch(GlobalEventType::trigger_flyToNpc, npcId_);
}
