#pragma once
// The honour arena and the prestige arena: the server decides who wins a challenge, and the client shows a duel with that outcome.

class Game;

void addArenas(Game& game);
