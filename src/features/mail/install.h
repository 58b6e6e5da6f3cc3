/*
 * Declares the call that adds the mailbox to the game.
 */
#pragma once

class Game;
void installMail(Game& game);
