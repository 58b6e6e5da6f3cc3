#pragma once

void remindOfTasksAndCopies();  // adds today's quests and copies to unfinished()
