#pragma once
// The honour arena and the prestige arena: the server decides a challenge, and the client replays it.

class Game;

void addArenas(Game& game);
