#pragma once
// Lets the player pay to finish the rest of the day's series of quests, or of the series for the guild. A ring is one quest of a series.

class Owner;

bool canBeFinishedQuickly(int activityId);
void askToFinishQuickly(Owner& asker, int activityId);  // asks the player to confirm the price, or tells the player why it is not possible
