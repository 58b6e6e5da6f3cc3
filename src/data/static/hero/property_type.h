#pragma once
#include <array>
#include <string>

// Combat properties. A property above 1000 is a percentage bonus on the property whose number is 1000 lower.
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

// The properties of the wing runes, in display order.
inline constexpr std::array<int, 6> wingProertyList = {HEARTH_POWER,    NORMAL_ATTACK,    NORMAL_DEFENSE,
                                                       PROPERTY_ATTACK, PROPERTY_DEFENSE, MUMP_DEFENSE};

std::string getNameByType(int id);

// Combat power is the sum of fightCalculate() over all properties of a hero or an item. It is rounded down once, at the end.
double getPreByType(int id);  // 0 for a property that does not count
double fightCalculate(int id, double value);
double fightPetCalculate(int id, double value);  // for the equipment of pets, which counts half

}  // namespace PropertyType
