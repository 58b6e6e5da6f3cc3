// The welfare centre and the gifts of the first seven days.
#pragma once

class Game;

void installWelfare(Game& game);
