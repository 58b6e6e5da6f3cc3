#pragma once
#include <string>
#include <string_view>

// There are three professions, each with a man and a woman: careers 1 and 4, 2 and 5, 3 and 6. A hero who awakens gets the second form of
// the career, with the number + 10.
namespace CareerType {

enum : int {
  careerNone = 0,
  career1 = 1,
  career2,
  career3,
  career4,
  career5,
  career6,
  career7 = 11,
  career8,
  career9,
  career10,
  career11,
  career12,
};

inline constexpr int CHANGE_LEVEL = 50;  // player level from which the career can be changed

inline bool isAwakened(int career) { return career >= career7; }
int getCareer(int career);        // the first form of the career, 1 to 6
int getCareerNoSex(int career);   // 1 to 3
bool getSexByCareer(int career);  // whether heroes of this career are male
std::string getCareerName(int career);
enum TextLine : int { titleLine, weaponLine, storyLine, skillsLine };
std::string getCareerText(int career, TextLine line);  // what players read when they choose a career, 1 to 6
inline constexpr int NPC_HEAD = 100, BOSS_HEAD = 102;  // further numbers for getHeadPath()
std::string_view getHeadPath(int career);              // picture of the head; an unknown number stands for a monster

}  // namespace CareerType
