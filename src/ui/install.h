#pragma once
#include <functional>

class Game;
class Owner;
class Scene;

void loadInterface(Owner& owner, std::function<void()> done);  // loads layouts and pictures of all screens; must finish before installKit()
void installKit(Game& game, Scene& scene);                     // creates the layers of the scene and everything that screens share
