#pragma once
// The album of the looks that the player has collected.

class Game;

void installAlbum(Game& game);
