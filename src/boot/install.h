#pragma once

class Game;
class Scene;
void installGame(Game& game, Scene& scene);  // installs all parts of the game, beginning with those that others use
