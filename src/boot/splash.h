#pragma once
#include <functional>

class Scene;
// Fades the pictures of the publisher in and out above everything else. A tap ends them, missing ones take no time.
void showSplash(Scene& scene, std::function<void()> done);
