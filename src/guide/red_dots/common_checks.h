#pragma once

void addCommonChecks();  // red dots for skills and daily rewards; also offers new items to the player
