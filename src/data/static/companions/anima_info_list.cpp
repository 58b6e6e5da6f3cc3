#include "data/static/companions/anima_info_list.h"

#include <algorithm>

int CharacterAnimaInfo::getDirOffset(int direction) const {
  using namespace DirectType;
  switch (directType) {
    case countOne: return 0;
    case countTwo: return direction == leftTop || direction == rightTop ? dirFrameCount : 0;
    case countThree:
      if (direction == bottom) return 0;
      return direction == top ? 2 * dirFrameCount : dirFrameCount;
  }
  return 0;
}

std::string_view CharacterAnimaInfo::getFrameByIndex(int layer, int index, int direction) const {
  if (layer < 1 || layer > layers || index < 1 || index > dirFrameCount) return {};
  return frames[static_cast<size_t>(getDirOffset(direction) + index - 1)];
}

bool CharacterAnimaInfo::canReplace(const CharacterAnimaInfo& other) const {
  if (std::ranges::find(unreplaceList, &other) != unreplaceList.end()) return false;
  return other.animaType != animaType || replaceSame;
}
