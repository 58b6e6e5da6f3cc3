/*
 * Builds the step lists of all emoji on the first call of getFrames and hands out references to
 * them from then on.
 */
#include "data/static/people/face_info.h"

#include <cstddef>

namespace FaceInfo {

namespace {

struct RepeatedFrame {
  int frame, steps;
};

std::vector<int> repeatFrames(const std::vector<RepeatedFrame>& pictures) {
  std::vector<int> frames;
  for (auto [frame, steps] : pictures) frames.insert(frames.end(), static_cast<size_t>(steps), frame);
  return frames;
}

std::vector<std::vector<int>> allFaces() {
  // Entry 0 stays empty and serves as the answer for an unknown emoji.
  std::vector<std::vector<int>> faces{{}, repeatFrames({{0, 38}, {1, 2}}), repeatFrames({{2, 4}, {3, 4}, {4, 4}})};
  // Emoji 3 holds picture 5 for 28 + 15 = 43 steps, then picture 6 for 2.
  for (int frame = 5, face = 3; face <= COUNT; frame += 2, ++face)  // each emoji blinks at a different time
    faces.push_back(repeatFrames({{frame, 28 + face * 5 % 33}, {frame + 1, 2}}));
  return faces;
}

}  // namespace

const std::vector<int>& getFrames(int face) {
  static const auto FACES = allFaces();
  bool exists = face >= 1 && face <= COUNT;
  return FACES[exists ? face : 0];
}

}  // namespace FaceInfo
