#pragma once
// What the player could do for a companion right now. Red dots and arrows on the pages follow from it.
#include <cstdint>

#include "data/model/companions/companions.h"
#include "data/static/companions/rune_rules.h"

int64_t advanceItemsFor(const Companion& companion);                     // those in the bag that serve its stage
int pillsToTake(const Companion& companion, CompanionFacts::Pill pill);  // as many as it has room for
bool canRaiseSkill(int level);
int firstAffordableTalent(const Companion& companion);  // its place; 0 = none
Runes ownRunes();
bool canRaiseRune(int place);

void addCompanionChecks();
