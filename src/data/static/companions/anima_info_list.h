#pragma once
#include <string>
#include <string_view>

// One animation of a figure. A sheet holds the pictures 200, 201 ... for those who face the viewer and 400, 401 ... for
// those who face away; figures with one view have 000, 001 ...
struct CharacterAnimaInfo {
  int animaType = 0;
  int dirFrameCount = 0;         // pictures for one view
  std::string_view sourceValue;  // the action in the names of a sheet's pictures
  int views = 2;                 // 1: the same for every direction
  bool doRepeat = true;          // otherwise the last picture stays
  int timePerFrame = 8;          // ticks

  std::string getFrameByIndex(int index, int direction) const;  // "203.png"; from 1; "" outside
};

namespace AnimaInfoList {

inline constexpr CharacterAnimaInfo sit{101, 1, "1", 2, true, 100000000}, hitDown{103, 1, "5"}, stand1{105, 4, "6"},
    stand2{106, 4, "8"},                                                        // the second of each is mounted
    walk1{108, 6, "2"}, walk2{109, 6, "7"}, attack1{111, 6, "3", 2, false, 6},  // without a career, then one for each profession
    attack2{112, 6, "3", 2, false, 3}, attack3{113, 6, "9", 2, false, 3}, attack4{114, 6, "10", 2, false, 3}, npcStand{201, 4, "", 1},
    monsterStand{301, 3, "6"}, monsterWalk{302, 4, "2"}, monsterAttack{303, 4, "3", 2, false, 6}, monsterHitDown{304, 1, "5"},
    petStand{401, 4, "6"}, petWalk{402, 6, "2", 2, true, 6}, petAttack{403, 6, "3", 2, false}, collectStand{501, 4, "", 1};

}
