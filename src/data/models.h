#pragma once
// Functions that concern all models at once.

class Game;
struct Login;

void installModels(Game& game);  // creates all models; called once
// Stores the local player's data that the server sent at login. Dispatches the event playerInfo_selfInfo on the bus.
void enterRole(const Login& login);
void clearAllData();  // called before another hero or a new connection; clears everything that the server will send again
