#pragma once

class Game;

// Handles the messages about the player and stores their data in the models, whatever screen is open.
void installNet(Game& game);
