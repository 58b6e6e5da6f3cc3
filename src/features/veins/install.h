#pragma once
// The spirit vein.

class Game;

void installVeins(Game& game);
