#pragma once
// A player's attributes as texts, in the order that every screen uses.

#include <string>
#include <vector>

class DetailPlayerInfo;

struct AttributeLine {
  std::string name, value;
};

std::vector<AttributeLine> attributeLines(const DetailPlayerInfo& player);  // twelve attributes
std::vector<AttributeLine> ownAttributeLines();  // the local player's twelve attributes, followed by the health recovery rate
