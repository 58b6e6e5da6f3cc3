/*
 * Breaks a career number down into base career, profession and sex, and picks the names, texts and
 * head pictures that belong to it. The other conversions build on getCareer(), which removes the
 * awakening.
 */
#include "data/static/hero/career_type.h"

#include <array>

#include "core/texts.h"
#include "core/words.h"

namespace CareerType {

// An awakened career is its base career plus 10, so 14 gives 4. Other numbers are returned
// unchanged.
BaseCareer getCareer(Career career) { return BaseCareer{isAwakened(career) ? career - 10 : career}; }

// Base careers 4 to 6 have the professions of 1 to 3: career 15 has base 5 and so profession 2.
Profession getCareerNoSex(Career career) {
  int base = getCareer(career);
  return Profession{base > 3 ? base - 3 : base};
}

// The sex does not follow from the profession or from the half of the range, so the male careers
// are listed one by one.
bool getSexByCareer(Career career) {
  int base = getCareer(career);
  return base == career1 || base == career2 || base == career6;
}

std::string getCareerName(Career career) {
  if (career >= career1 && career <= career6) return texts("Common.career" + std::to_string(career));
  if (career >= career7 && career <= career12) return texts("Common.career" + std::to_string(career - 4));  // 7 to 12
  return texts(Word::none);
}

std::string getCareerText(Career career, TextLine line) {
  constexpr int LINES = 4;  // "StartCreateRoleView.text4" to "text7" describe career 1, and so on
  return texts(formatText("StartCreateRoleView.text%s", career * LINES + line));
}

std::string_view getHeadPath(int career) {
  static constexpr std::array<std::string_view, 7> HEADS = {"",
                                                            "headIcons/ZhanHeadIcon.png",
                                                            "headIcons/FaHeadIcon.png",
                                                            "headIcons/GongHeadIcon.png",
                                                            "headIcons/ZhanHeadIcon2.png",
                                                            "headIcons/FaHeadIcon2.png",
                                                            "headIcons/GongHeadIcon2.png"};
  if (career == NPC_HEAD) return "headIcons/NPCHeadIcon.png";
  if (career == BOSS_HEAD) return "headIcons/BossHeadIcon.png";
  // The ranges must be checked before HEADS is read: numbers between the two ranges, such as 8,
  // pass through getCareer() unchanged and would lie beyond its end.
  bool isPlayer = (career >= career1 && career <= career6) || (career >= career7 && career <= career12);
  return isPlayer ? HEADS[getCareer(Career{career})] : "headIcons/MonsterHeadIcon.png";
}

}  // namespace CareerType
