/*
 * Declares the one function that sets up the event copies.
 */
#pragma once

class Game;

void installEventCopies(Game& game);
