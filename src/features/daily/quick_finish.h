#pragma once
// Lets the player pay to finish the rings of the loop or guild task that are left today.

class Owner;

bool canBeFinishedQuickly(int activityId);
void askToFinishQuickly(Owner& asker, int activityId);  // or tells the player why it is not possible
