#pragma once
#include <cstdint>

struct FabaoTemplateInfo;

int64_t piecesOf(const FabaoTemplateInfo& treasure);  // that the player holds
bool isAtTop(const FabaoTemplateInfo& treasure);
bool canRise(const FabaoTemplateInfo& treasure);
bool remindsOfATreasure();  // for the red dot, which goes by the table of levels
