#pragma once

void remindOfTasksAndCopies();  // adds both to unfinished()
