#pragma once
// Installs the windows for the day's activities, with their chests, and for the achievements.

class Game;

void installDaily(Game& game);
