#pragma once

void addCommonChecks();  // red dots for skills and daily rewards; also suggests that the player equips or uses new items
