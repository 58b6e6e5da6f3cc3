#pragma once

class Game;

// Brings what the server tells about the player into the models, whatever screen is open.
void installNet(Game& game);
