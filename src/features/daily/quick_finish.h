#pragma once
// Paying for the rings of the loop or guild task that are left today.

class Owner;

bool canBeFinishedQuickly(int activityId);
void askToFinishQuickly(Owner& asker, int activityId);  // or tells why not
