#pragma once
// The skill tab: raising skills, and the plans of those who are awakened.

class Game;

void installSkills(Game& game);
