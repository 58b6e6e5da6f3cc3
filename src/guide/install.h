#pragma once

class Game;
void installGuide(Game& game);  // what a touched link, a task and the tutorial set off
