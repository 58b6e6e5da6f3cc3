#pragma once
// Finds a target, something on the screen that a scenario taps or expects: waits until it appears, and scrolls lists to it.
#include <functional>
#include <string>

#include "engine/base/geometry.h"
#include "tour/kit/target.h"

namespace tour {

// Returns the first match for which `obstacle` returns an empty string. If none appears within 30 seconds, the scenario ends, and the
// report says "could not", followed by `verb` and the target.
Node& waitForMatch(const Target& target, const std::string& verb, const std::function<std::string(Node&)>& obstacle);
Point waitForTouchPoint(const Target& target);  // where a finger can touch the target, once it has stopped moving
void dragFinger(Point from, Point to);

}  // namespace tour
