#pragma once
#include <cstdint>

struct FabaoTemplateInfo;

int64_t countPiecesInBag(const FabaoTemplateInfo& treasure);
bool hasMaxLevel(const FabaoTemplateInfo& treasure);
bool canUpgrade(const FabaoTemplateInfo& treasure);
// Whether the red dot is shown. Reads the price of the next level from the tables, which should agree with the fixed price of canUpgrade().
bool hasAffordableUpgrade();
