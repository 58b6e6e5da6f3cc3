#pragma once
#include "ui/kit/effects/effect.h"

// Plays an effect on `parent`, a part of a screen. The effect is removed when it ends or when `parent` is removed. Returns nullptr if the
// effect table has no such id.
WeakRef<Effect> playEffectOn(Node& parent, int id, int z = 0);

// Starts or ends an effect that loops while a condition holds, such as the glow of a chest. `playing` keeps track of it.
void switchEffect(WeakRef<Effect>& playing, bool on, Node& parent, int id, float scale = 1);
