#pragma once
#include "engine/base/geometry.h"

// The eight neighbours of a cell, row by row from the top left. Scene points: y grows downward.
namespace DirectType {

enum : int { leftTop = 1, top, rightTop, left, right, leftBottom, bottom, rightBottom };

// How many sides of a figure an animation has pictures for: one for all; front and back; from below, the side and above.
enum Count { countOne = 1, countTwo, countThree };

double getRadian(Point from, Point to);
double getDegrees(Point from, Point to);
int getDir(Point from, Point to);  // one of the four diagonals
int getRandomDir(int64_t whose);   // as above, and the same on every screen
bool isLeft(int direction);        // such a figure is drawn mirrored

}  // namespace DirectType
