/*
 * Chooses the picture of an animation for a direction and decides whether another animation can
 * interrupt it.
 */
#include "data/static/companions/anima_info_list.h"

#include "engine/base/find.h"

int CharacterAnimaInfo::getDirOffset(int direction) const {
  using namespace DirectType;
  bool isSeenFromBehind = direction == leftTop || direction == rightTop;
  switch (directType) {
    case countOne: return 0;
    case countTwo: return isSeenFromBehind ? dirFrameCount : 0;
    case countThree:
      // With three views, all directions except bottom and top share the middle one.
      if (direction == bottom) return 0;
      return direction == top ? 2 * dirFrameCount : dirFrameCount;
  }
  return 0;
}

std::string_view CharacterAnimaInfo::getFrameByIndex(int layer, int number, int direction) const {
  if (layer < 1 || layer > layers || number < 1 || number > dirFrameCount) return {};
  // Frame 4 of walk1 towards leftTop is index 6 + 4 - 1 = 9, "403.png".
  return frames[getDirOffset(direction) + number - 1];
}

bool CharacterAnimaInfo::canReplace(const CharacterAnimaInfo& other) const {
  // Entries are compared by address, so a copy of a listed animation would not be recognised.
  if (contains(unreplaceList, &other)) return false;
  return other.animaType != animaType || replaceSame;
}
