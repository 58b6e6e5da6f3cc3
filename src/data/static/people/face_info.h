#pragma once
#include <vector>

// The animated emoji that chat lines show as "#01" to "#35".
namespace FaceInfo {

constexpr int COUNT = 35;

// The picture numbers of an emoji ("face/0.png" and so on), one for each step of its animation. Empty if there is no such emoji.
const std::vector<int>& getFrames(int face);

}  // namespace FaceInfo
