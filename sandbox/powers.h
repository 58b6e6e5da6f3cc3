#pragma once
// A fighter's combat stats, and the sum of attributes that they are computed from.
#include <array>
#include <map>
#include <vector>

#include "data/static/hero/property_info.h"

namespace sandbox {

struct Powers {
  int maxHP = 1, attack = 0, defense = 0, proAttack = 0, proDefense = 0;
  int hit = 0, dodge = 0, critical = 0, tenacity = 0;
  int hurt = 0, inhurt = 0, sunder = 0, criHurt = 0;
  int otherCombat = 0;  // combat power from sources that have no field here
  int combat() const;
};

class Attributes {
 public:
  void add(int propertyId, double value) { values_[propertyId] += value; }  // a PropertyType; 1000 + PropertyType for a value in percent
  void add(const std::vector<PropertyInfo>& properties, double times = 1);
  void addCombat(double value) { combat_ += value; }  // on top of the combat power of the properties
  Powers powers() const;

 private:
  std::map<int, double> values_;
  double combat_ = 0;
};

}  // namespace sandbox
