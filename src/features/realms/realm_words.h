#pragma once
#include <string>

std::string realmName(int hard, int number);  // "普通幻境(2)"
std::string combatLimitText(int combat);      // always in units of 10,000: "0.5万"
