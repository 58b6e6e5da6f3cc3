#pragma once
// The models of the game as a whole.

class Game;
struct Login;

void installModels(Game& game);      // makes each of them, once
void enterRole(const Login& login);  // the own player as the server knows it; raises playerInfo_selfInfo on the bus
void clearAllData();                 // another role or a new connection: what the server will tell again
