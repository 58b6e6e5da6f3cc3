#pragma once
#include <cstdint>

struct FabaoTemplateInfo;

int64_t piecesOf(const FabaoTemplateInfo& treasure);  // how many pieces of the treasure are in the player's bag
bool isAtTop(const FabaoTemplateInfo& treasure);
bool canRise(const FabaoTemplateInfo& treasure);
// Whether the red dot is shown. Compares the pieces with the price of the next level in the table, while canRise() uses a fixed price.
bool remindsOfATreasure();
