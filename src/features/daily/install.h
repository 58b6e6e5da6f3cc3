#pragma once
// The day's activities with their chests, and the achievements.

class Game;

void installDaily(Game& game);
