#pragma once

// The player has something else to do: the menu row slides back, and in the field the skill bar returns.
void closeMainMenu();
