#pragma once

// Adds red dots for skills and daily rewards, suggestions to equip or use new items, and the request for the used-up exchanges.
void addCommonChecks();
