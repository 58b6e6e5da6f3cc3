#pragma once

void addCommonChecks();  // red dots for skills and daily rewards, a request for the exchanges, and suggestions to equip or use new items
