#pragma once
#include "ui/kit/effects/effect.h"

// Plays an effect where a part of a screen stands. It goes at its end, or with that part. None if the table has no such row.
WeakRef<Effect> playEffectOn(Node& place, int id, int z = 0);
