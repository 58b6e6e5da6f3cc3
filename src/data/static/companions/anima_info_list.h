#pragma once
#include <span>
#include <string_view>

#include "data/static/world/direct_type.h"

// One animation of a figure. In a sprite sheet, the pictures 200, 201 ... show the figure from the front, and 400, 401 ... from behind.
// Figures with only one view have 000, 001 ...
struct CharacterAnimaInfo {
  int animaType = 0;
  int dirFrameCount = 0;                     // number of pictures for each side
  std::string_view sourceValue;              // number of the action in the picture names of a sprite sheet
  int layers = 0;                            // number of the figure's layers that have pictures
  std::span<const std::string_view> frames;  // picture names, the same for every layer, one side after the other
  DirectType::Count directType = DirectType::countTwo;
  bool doRepeat = true;  // if false, the last picture stays
  int timePerFrame = 8;  // ticks

  // Unless a change is forced, these decide which animations can interrupt this one:
  bool replaceSame = false;
  std::span<const CharacterAnimaInfo* const> unreplaceList = {};  // animations that cannot interrupt this one

  int getDirOffset(int direction) const;  // index in `frames` of the first picture for this direction
  // Name of a picture, such as "203.png"; "" if there is none. `layer` and `number` count from 1.
  std::string_view getFrameByIndex(int layer, int number, int direction) const;
  bool canReplace(const CharacterAnimaInfo& other) const;  // whether `other` can interrupt this animation
};

namespace AnimaFrames {
inline constexpr std::string_view ONE[] = {"200.png", "400.png"};
inline constexpr std::string_view THREE[] = {"200.png", "201.png", "202.png", "400.png", "401.png", "402.png"};
inline constexpr std::string_view FOUR[] = {"200.png", "201.png", "202.png", "203.png", "400.png", "401.png", "402.png", "403.png"};
inline constexpr std::string_view SIX[] = {"200.png", "201.png", "202.png", "203.png", "204.png", "205.png",
                                           "400.png", "401.png", "402.png", "403.png", "404.png", "405.png"};
inline constexpr std::string_view ANY_SIDE[] = {"000.png", "001.png", "002.png", "003.png"};
inline constexpr std::string_view FLINCH[] = {"0", "0", "1", "1", "2", "2", "3", "3", "4", "4"};
}  // namespace AnimaFrames

namespace AnimaInfoList {

using namespace AnimaFrames;
using enum DirectType::Count;

inline constexpr CharacterAnimaInfo sit{101, 1, "1", 1, ONE, countTwo, true, 100000000};
inline constexpr CharacterAnimaInfo behit{102, 2, "", 4, FLINCH, countThree, false};
inline constexpr CharacterAnimaInfo hitDown{103, 1, "5", 4, ONE};
inline constexpr CharacterAnimaInfo jump{104, 0, "", 0, {}, countThree, false};
inline constexpr CharacterAnimaInfo stand1{105, 4, "6", 4, FOUR};
inline constexpr CharacterAnimaInfo stand2{106, 4, "8", 4, FOUR};
inline constexpr CharacterAnimaInfo stand3{107, 0, "", 0, {}, countThree};
inline constexpr CharacterAnimaInfo walk1{108, 6, "2", 4, SIX};
inline constexpr CharacterAnimaInfo walk2{109, 6, "7", 4, SIX};
inline constexpr CharacterAnimaInfo walk3{110, 0, "", 0, {}, countThree, false};
// attack1 is for figures without a profession, attack2 to attack4 are for heroes of the three professions.
inline constexpr CharacterAnimaInfo attack1{111, 6, "3", 4, SIX, countTwo, false, 6};
inline constexpr CharacterAnimaInfo attack2{112, 6, "3", 4, SIX, countTwo, false, 3};
inline constexpr CharacterAnimaInfo attack3{113, 6, "9", 4, SIX, countTwo, false, 3};
inline constexpr CharacterAnimaInfo attack4{114, 6, "10", 4, SIX, countTwo, false, 3};

inline constexpr CharacterAnimaInfo npcStand{201, 4, "", 1, ANY_SIDE, countOne};
inline constexpr CharacterAnimaInfo monsterStand{301, 3, "6", 1, THREE};
inline constexpr CharacterAnimaInfo monsterWalk{302, 4, "2", 1, FOUR};
inline constexpr CharacterAnimaInfo monsterAttack{303, 4, "3", 1, FOUR, countTwo, false, 6};
inline constexpr CharacterAnimaInfo monsterHitDown{304, 1, "5", 1, ONE};
inline constexpr CharacterAnimaInfo petStand{401, 4, "6", 1, FOUR};
inline constexpr CharacterAnimaInfo petWalk{402, 6, "2", 1, SIX, countTwo, true, 6};
inline constexpr CharacterAnimaInfo petAttack{403, 6, "3", 1, SIX, countTwo, false};
inline constexpr CharacterAnimaInfo collectStand{501, 4, "", 1, ANY_SIDE, countOne};

}  // namespace AnimaInfoList
