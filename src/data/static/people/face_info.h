#pragma once
#include <vector>

// The animated faces that chat lines show as "#01" to "#35".
namespace FaceInfo {

constexpr int COUNT = 35;

// The numbers of a face's pictures, "face/0.png" and so on, one for each step of its film; empty for any other number.
const std::vector<int>& getFrames(int face);

}  // namespace FaceInfo
