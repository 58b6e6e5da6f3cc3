#pragma once

// Called when the player turns to something else. Hides the menu row and, outside the city and the dungeons, shows the skill bar again.
void closeMainMenu();
