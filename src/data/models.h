#pragma once
// Creates and clears the models, which hold what the server has told the client.

class Game;
struct Login;

void installModels(Game& game);  // creates all models; called once
// Stores the local player's data that the server sent at login. Dispatches the event playerInfo_selfInfo on the bus.
void enterRole(const Login& login);
void clearAllData();  // clears all that the server sends again at a login; called before another hero logs in or the client reconnects
