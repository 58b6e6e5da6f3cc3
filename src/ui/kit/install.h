#pragma once

class Game;
class Scene;
void installKit(Game& game, Scene& scene);                  // the layers of the scene and what all screens share
