#pragma once

void addCommonChecks();  // adds red dots for skills and daily rewards, and suggestions to equip or use new items
