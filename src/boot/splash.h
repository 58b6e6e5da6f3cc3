#pragma once
#include <functional>

class Scene;
// Fades the publisher's pictures in and out above everything else. A tap ends the splash. Missing pictures are skipped.
void showSplash(Scene& scene, std::function<void()> done);
