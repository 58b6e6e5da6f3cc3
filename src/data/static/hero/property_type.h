#pragma once
#include <array>
#include <string>

// The fighting properties. A property from 1000 on is a percentage of the one whose number is 1000 less.
namespace PropertyType {

enum : int {
  NORMAL_ATTACK = 1,
  NORMAL_DEFENSE = 2,
  PROPERTY_ATTACK = 3,
  PROPERTY_DEFENSE = 4,
  MUMP_DEFENSE = 5,
  MAGIC_DEFENSE = 6,
  FAR_DEFENSE = 7,
  HEARTH_POWER = 8,
  POWER_HIT = 9,
  DELIGENCY = 10,
  HITTARGET = 11,
  DUCK = 12,
  BD_Defense = 13,
  XY_Defense = 14,
  SH_Defense = 15,
  JS_Defense = 16,
  DS_Defense = 17,
  CM_Defense = 18,
  ATTACK_PreAdd = 25,
  ATTACK_PreReduce = 26,
  HURT = 27,
  ATTR_Attack = 100,
  ATTR_Defense = 101,
  ATTR_Hp = 104,
  ATTR_Powerhit = 105,
  ATTR_Hittarget = 106,
  ATTR_Add_Reduce_Hurt = 107,
  ATTR_Deligency = 108,
  ATTR_Duck = 109,
  CHILD_ATTACK_PERCENT = 1001,
  CHILD_DEFENSE_PERCENT = 1002,
  CHILD_PRO_ATT_PERCENT = 1003,
  CHILD_PRO_DEF_PERCENT = 1004,
  CHILD_HP_PERCENT = 1008,
};

// Of the wing runes, in the order in which they are shown.
inline constexpr std::array<int, 6> wingProertyList = {HEARTH_POWER,    NORMAL_ATTACK,    NORMAL_DEFENSE,
                                                       PROPERTY_ATTACK, PROPERTY_DEFENSE, MUMP_DEFENSE};

std::string getNameByType(int id);

// Combat power is the sum of fightCalculate over all properties of a thing, rounded down once, at the end.
double getPreByType(int id);  // of one point; 0 for a property that does not count
double fightCalculate(int id, double value);
double fightPetCalculate(int id, double value);  // companion equipment of a pet counts half

}  // namespace PropertyType
