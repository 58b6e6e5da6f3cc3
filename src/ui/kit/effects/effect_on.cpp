/*
 * Attaches an effect to a node and leaves the caller only a weak reference, which also serves as
 * the on or off state.
 */
#include "ui/kit/effects/effect_on.h"

#include "core/global_manager.h"
#include "ui/kit/effects/effect_creator.h"

WeakRef<Effect> playEffectOn(Node& parent, int id, int z) {
  auto effect = globalManager.effectCreator->create(id);
  if (!effect) return {};
  parent.add(*effect, z);
  effect->move(0, 0);
  effect->play();
  return effect;
}

void switchEffect(WeakRef<Effect>& playing, bool on, Node& parent, int id, float scale) {
  if (on == static_cast<bool>(playing.get())) return;
  if (!on) return playing->dispose();
  playing = playEffectOn(parent, id);
  // Replaces the scale that create() took from the effect table, so a value of 1 keeps that of the
  // table.
  if (playing && scale != 1) playing->scale(scale);
}
