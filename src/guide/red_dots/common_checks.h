#pragma once

void addCommonChecks();  // checks for skills, daily rewards, exchanges, and items to offer to the player
