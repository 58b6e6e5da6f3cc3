// Adds the welfare centre, where players claim gifts for signing in, levels and VIP levels, and the gifts of the first seven days.
#pragma once

class Game;

void installWelfare(Game& game);
