#pragma once
#include <string>

std::string realmName(int hard, int number);  // "普通幻境(2)"
