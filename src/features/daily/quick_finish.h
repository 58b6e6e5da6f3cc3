#pragma once
// Lets the player pay to finish the rest of a daily chain of tasks: the one for all players or the one for guild members. Each task of a
// chain is called a ring.

class Owner;

bool canBeFinishedQuickly(int activityId);
void askToFinishQuickly(Owner& asker, int activityId);  // asks the player to confirm the price, or tells the player why it is not possible
