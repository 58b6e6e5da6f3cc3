#pragma once
// The album, in which the player collects costumes and the appearances of companions.

class Game;

void installAlbum(Game& game);
