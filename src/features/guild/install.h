#pragma once
// The guild: the list for who has none, and the window of the own one.

class Game;

void installGuild(Game& game);
