#pragma once

// Hides the row of menu buttons when the player does something else. Outside the city and the dungeons, also shows the skill bar again.
void closeMainMenu();
