#pragma once
// Who the own player is: attributes, titles, the awakening, name and career.

class Game;

void installCharacter(Game& game);
