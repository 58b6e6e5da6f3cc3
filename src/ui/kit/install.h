#pragma once
#include <functional>

class Game;
class Owner;
class Scene;

void loadInterface(Owner& owner, std::function<void()> done);  // layouts and pictures of all screens; comes first
void installKit(Game& game, Scene& scene);                     // the layers of the scene and what all screens share
