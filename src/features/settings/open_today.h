#pragma once

void addSignOutReminders();  // lists today's quests and dungeons in the prompt that appears before the player logs out
