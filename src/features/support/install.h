/*
 * Declares the call that installs the support pages and the handler for report answers.
 */
#pragma once

class Game;
void installSupport(Game& game);
