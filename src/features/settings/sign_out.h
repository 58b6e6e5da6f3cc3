#pragma once
// Signs the player out of the account and returns to the login screen.
bool canSignOut();  // whether the distribution channel lets the game log the player out
void signOut();
