#pragma once
// Leaving the account: back to the login screen.
bool canSignOut();  // some channels do not let the game do it
void signOut();
