#pragma once
#include <functional>

class Scene;
// Fades the pictures of the publisher in and out, one after the other. Missing ones take no time.
void showSplash(Scene& scene, std::function<void()> done);
