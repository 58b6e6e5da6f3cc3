#pragma once
// The chaos battle, in which two teams of three players fight each other.

class Game;

void addChaos(Game& game);
