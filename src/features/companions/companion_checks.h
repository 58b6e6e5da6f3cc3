#pragma once
// What the player can improve on a companion right now. Red dots and arrows on the pages depend on these functions.
#include <cstdint>

#include "data/model/companions/companions.h"
#include "data/static/companions/rune_rules.h"

int64_t advanceItemsFor(const Companion& companion);                     // number of items in the bag for advancing from the current stage
int pillsToTake(const Companion& companion, CompanionFacts::Pill pill);  // number of pills in the bag that the companion can still take
bool canRaiseSkill(int level);
int firstAffordableTalent(const Companion& companion);  // position of the talent, counted from 1; 0 = none
Runes ownRunes();
bool canRaiseRune(int place);

void addCompanionChecks();
