/*
 * Declares the function that installs the settings feature.
 */
#pragma once

class Game;
void installSettings(Game& game);
