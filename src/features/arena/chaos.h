#pragma once
// The chaos battle: three against three.

class Game;

void addChaos(Game& game);
