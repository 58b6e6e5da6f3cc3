#pragma once

// Adds red dots for skills and daily rewards, and suggestions to equip or use new items. After each login, asks the server which item
// exchanges the player has used up today.
void addCommonChecks();
