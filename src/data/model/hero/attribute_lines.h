#pragma once
// A player's attributes, in the order in which every screen lists them.

#include <string>
#include <vector>

class DetailPlayerInfo;

struct AttributeLine {
  std::string name, value;
};

std::vector<AttributeLine> attributeLines(const DetailPlayerInfo& player);  // twelve
std::vector<AttributeLine> ownAttributeLines();                             // and how fast the own life comes back
