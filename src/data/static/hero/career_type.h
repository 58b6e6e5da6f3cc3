#pragma once
#include <string>
#include <string_view>

#include "core/career.h"

namespace CareerType {

inline constexpr int CHANGE_LEVEL = 50;  // player level from which the career can be changed

inline bool isAwakened(Career career) { return career >= career7; }
BaseCareer getCareer(Career career);
Profession getCareerNoSex(Career career);
bool getSexByCareer(Career career);  // whether heroes of this career are male
inline bool isForCareer(BaseCareer needed, Career career) { return needed == 0 || needed == getCareer(career); }
std::string getCareerName(Career career);
enum TextLine : int { titleLine, weaponLine, storyLine, skillsLine };
std::string getCareerText(Career career, TextLine line);  // what players read when they choose a career, 1 to 6
inline constexpr int NPC_HEAD = 100, BOSS_HEAD = 102;     // further numbers for getHeadPath()
std::string_view getHeadPath(int career);                 // picture of the head; an unknown number stands for a monster

}  // namespace CareerType
