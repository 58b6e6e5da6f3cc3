#pragma once
// Waits for a target, and drags lists until it is in sight.
#include <functional>
#include <string>

#include "engine/base/geometry.h"
#include "tour/kit/target.h"

namespace tour {

// The first of its kind that nothing hinders. When none comes, the leg is lost, and `verb` is what it could not do.
Node& search(const Target& target, const std::string& verb, const std::function<std::string(Node&)>& hindrance);
Point reach(const Target& target);  // where a finger meets it, once it has stopped moving
void dragFinger(Point from, Point to);

}  // namespace tour
