#pragma once

// Hides the menu row and, in the field, shows the skill bar again, because the player has turned to something else.
void closeMainMenu();
