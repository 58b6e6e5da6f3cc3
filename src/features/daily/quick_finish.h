#pragma once
// Lets the player pay to finish the rest of a daily chain of tasks: the chain for all players or the one for guild members.

class Owner;

bool canBeFinishedQuickly(int activityId);
void askToFinishQuickly(Owner& asker, int activityId);  // asks the player to confirm the price, or tells the player why it is not possible
