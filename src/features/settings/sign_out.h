#pragma once
// Leaving the account: back to the login screen.
bool canSignOut();  // whether the channel lets the game log the player out
void signOut();
