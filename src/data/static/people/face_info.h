#pragma once
#include <vector>

// The animated faces that chat lines show as "#01" to "#35".
namespace FaceInfo {

constexpr int COUNT = 35;

// The picture numbers of a face ("face/0.png" and so on), one for each step of its animation. Empty if there is no such face.
const std::vector<int>& getFrames(int face);

}  // namespace FaceInfo
