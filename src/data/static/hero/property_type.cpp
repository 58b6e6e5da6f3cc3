/*
 * Gives each property its display name and its weight in combat power. The weights feed
 * fightCalculate(), which combatPowerOf() calls for every entry of a property list.
 */
#include "data/static/hero/property_type.h"

#include "core/texts.h"
#include "core/words.h"

namespace PropertyType {

// Several ids can share a name: the NORMAL_ or plain id of a property and its ATTR_ counterpart
// read the same to the player. An id without a name is shown as its number.
std::string getNameByType(int id) {
  switch (id) {
    case NORMAL_ATTACK:
    case ATTR_Attack: return texts(Word::attack);
    case NORMAL_DEFENSE:
    case ATTR_Defense: return texts(Word::defence);
    case PROPERTY_ATTACK: return texts("common.btnlabel38");
    case PROPERTY_DEFENSE: return texts("common.btnlabel39");
    case MUMP_DEFENSE: return texts("common.btnlabel52");
    case MAGIC_DEFENSE: return texts("common.btnlabel53");
    case FAR_DEFENSE: return texts("PropertyType.text3");
    case HEARTH_POWER:
    case ATTR_Hp: return texts("common.btnlabel31");
    case POWER_HIT:
    case ATTR_Powerhit: return texts("common.btnlabel42");
    case DELIGENCY:
    case ATTR_Deligency: return texts("common.btnlabel43");
    case HITTARGET:
    case ATTR_Hittarget: return texts("common.btnlabel40");
    case DUCK:
    case ATTR_Duck: return texts("common.btnlabel41");
    case BD_Defense: return texts("PropertyType.text5");
    case XY_Defense: return texts("PropertyType.text6");
    case SH_Defense: return texts("PropertyType.text7");
    case JS_Defense: return texts("PropertyType.text8");
    case DS_Defense: return texts("PropertyType.text9");
    case CM_Defense: return texts("PropertyType.text10");
    case ATTACK_PreAdd: return texts("PropertyType.text12");
    case ATTACK_PreReduce: return texts("PropertyType.text13");
    case HURT:
    case ATTR_Add_Reduce_Hurt: return texts("common.btnlabel51");
    case CHILD_ATTACK_PERCENT: return "攻击";
    case CHILD_DEFENSE_PERCENT: return "防御";
    case CHILD_PRO_ATT_PERCENT: return "属攻";
    case CHILD_PRO_DEF_PERCENT: return "属防";
    case CHILD_HP_PERCENT: return "生命";
  }
  return std::to_string(id);
}

// Combat power for one point of the property. The ATTR_ and CHILD_ ids are not listed, nor are
// some defences such as FAR_DEFENSE, so they get 0 and add nothing to combat power, although they
// have names.
double getPreByType(int id) {
  switch (id) {
    case NORMAL_ATTACK:
    case NORMAL_DEFENSE:
    case PROPERTY_ATTACK:
    case PROPERTY_DEFENSE:
    case MAGIC_DEFENSE: return 2.5;
    case MUMP_DEFENSE:
    case HURT: return 5;
    case HEARTH_POWER: return 0.5;
    case POWER_HIT:
    case DELIGENCY:
    case HITTARGET:
    case DUCK: return 10;
  }
  return 0;
}

// 100 points of NORMAL_ATTACK give 250, and 100 points of HEARTH_POWER give 50. The result is not
// rounded.
double fightCalculate(int id, double value) { return value * getPreByType(id); }

// Half of what fightCalculate() returns: 100 points of NORMAL_ATTACK count 125 here.
double fightPetCalculate(int id, double value) { return fightCalculate(id, value) / 2; }

}  // namespace PropertyType
