#pragma once
#include <cstdint>

struct FabaoTemplateInfo;

int64_t countPiecesInBag(const FabaoTemplateInfo& treasure);
bool hasMaxLevel(const FabaoTemplateInfo& treasure);
bool canUpgrade(const FabaoTemplateInfo& treasure);
// Whether the red dot is shown. Compares the pieces with the price of the next level in the table, while canUpgrade() uses a fixed price.
bool hasAffordableUpgrade();
