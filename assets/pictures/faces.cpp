#include <string>

#include "pictures/emblems.h"
#include "pictures/pieces.h"

namespace art {

// Eyes and mouths on a field of 100 x 100. Their combinations are the 35 chat emoji.
static constexpr const char* EYES[] = {
    "k E34 42 6 9; k E66 42 6 9",                                                              // open
    "k M22 46 Q34 26 46 46 L42 48 Q34 36 26 48Z; k M54 46 Q66 26 78 46 L74 48 Q66 36 58 48Z",  // glad
    // hearts
    "v M34 54 Q12 38 24 28 Q32 24 34 34 Q36 24 44 28 Q56 38 34 54Z; v M66 54 Q44 38 56 28 Q64 24 66 34 Q68 24 76 28 Q88 38 66 54Z",
    "k E34 44 6 8; k E66 44 6 8; k M20 24 L46 36 L45 41 L19 30Z; k M80 24 L54 36 L55 41 L81 30Z",  // angry
    "k E34 42 6 9; k E66 42 6 9; a M74 52 Q86 70 76 76 Q64 74 74 52Z",                             // a tear
    "i O34 42 13; i O66 42 13; k O36 44 5; k O64 44 5",                                            // astonished
    "k E34 42 6 9; k B54 40 24 5 2",                                                               // winking
};
static constexpr const char* SHUT_EYES = "k B22 42 24 5 2; k B54 42 24 5 2";
static constexpr const char* MOUTHS[] = {
    "k M28 62 Q50 84 72 62 L75 65 Q50 94 25 65Z",                                              // smiles
    "k M26 60 L74 60 Q72 90 50 90 Q28 90 26 60Z; v E50 81 13 7",                               // laughs
    "k M30 80 Q50 60 70 80 L67 83 Q50 68 33 83Z",                                              // is sad
    "k E50 74 9 11",                                                                           // says oh
    "k M28 64 Q50 78 72 64 L74 68 Q50 84 26 68Z; v M48 74 L66 71 Q70 92 58 92 Q48 92 48 74Z",  // shows its tongue
};

// Each emoji has two pictures, with open and shut eyes. The second emoji has three.
Picture face(int number) {
  int index = (number - 5) / 2 + 2;
  bool blinks = number % 2 == 0;
  if (number < 5) {
    index = number < 2 ? 0 : 1;
    blinks = number == 1 || number == 3;
  }
  bool angry = index % 7 == 3;
  Picture p(48, 48);
  drawAt(p.pen(), {2, 2, .44, .44}, [&] {
    drawParts(p.pen(), "* O50 50 46", angry ? lighten(vermilion, .35) : lighten(gold, .2), 6);
    drawParts(p.pen(), (std::string(blinks ? SHUT_EYES : EYES[index % 7]) + "; " + MOUTHS[index / 7 % 5]).c_str(), gold, 0);
  });
  return p;
}

}  // namespace art
