#pragma once
#include <cstdint>

struct FabaoTemplateInfo;

int64_t piecesOf(const FabaoTemplateInfo& treasure);  // how many pieces for it the player has
bool isAtTop(const FabaoTemplateInfo& treasure);
bool canRise(const FabaoTemplateInfo& treasure);
bool remindsOfATreasure();  // whether the red dot is shown; takes a level's price from the table, while canRise() uses a fixed one
