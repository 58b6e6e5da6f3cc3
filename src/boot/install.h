#pragma once

class Game;
class Scene;
void installGame(Game& game, Scene& scene);  // everything that the game consists of, from the bottom up
