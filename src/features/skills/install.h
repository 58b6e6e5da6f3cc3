/*
 * Declares the call that adds the skill panels to the game.
 */
#pragma once

class Game;

void installSkills(Game& game);
