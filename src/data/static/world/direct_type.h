#pragma once
#include "engine/base/geometry.h"

// The eight directions, numbered like the neighbours of a cell: row by row from the top left. In scene coordinates, y grows downward.
namespace DirectType {

enum : int { leftTop = 1, top, rightTop, left, right, leftBottom, bottom, rightBottom };

// How many views of a figure an animation has: one for all directions; front and back; or front, side and back.
enum Count { countOne = 1, countTwo, countThree };

double getRadian(Point from, Point to);
double getDegrees(Point from, Point to);
int getDir(Point from, Point to);  // one of the four diagonals
int getRandomDir();                // one of the four diagonals
bool isLeft(int direction);        // figures that look left are drawn mirrored

}  // namespace DirectType
