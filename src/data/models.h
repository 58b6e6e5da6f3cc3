#pragma once
// The models of the game behind globalData.

class Game;

void installModels(Game& game);                             // makes each of them, once
void clearAllData();                                        // another role or a new connection: what the server will tell again
