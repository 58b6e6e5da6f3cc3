#pragma once

void remindOfTasksAndCopies();  // adds today's quests and dungeons to unfinished()
