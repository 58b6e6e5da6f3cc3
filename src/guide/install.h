#pragma once

class Game;
void installGuide(Game& game);  // handles the actions of links, tasks and the tutorial
