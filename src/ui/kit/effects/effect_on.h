#pragma once
#include "ui/kit/effects/effect.h"

// Plays an effect where a part of a screen stands. It goes at its end, or with that part. None if the table has no such row.
WeakRef<Effect> playEffectOn(Node& place, int id, int z = 0);

// For an effect that loops while a condition holds, such as the glow of a chest: starts or ends it, and keeps it in `playing`.
void switchEffect(WeakRef<Effect>& playing, bool on, Node& place, int id, float scale = 1);
