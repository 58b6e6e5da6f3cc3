#pragma once
// What the player can improve on a companion right now. Red dots and arrows on the pages depend on these functions.
#include <cstdint>

#include "data/model/companions/companions.h"
#include "data/static/companions/rune_rules.h"

int64_t countAdvanceItems(const Companion& companion);                        // in the bag, for advancing from the current stage
int countUsablePills(const Companion& companion, CompanionFacts::Pill pill);  // in the bag, as far as the companion can still take them
bool canRaiseSkill(int level);
int firstAffordableTalent(const Companion& companion);  // its slot number; 0 = none
Runes ownRunes();
bool canRaiseRune(int slotNumber);

void addCompanionChecks();
