/*
 * Defines four task tables; three share one row type and are looked up by level, taskLingZhu by
 * its own taskId.
 */
#include "data/static/tasks/task_ring_template.h"

#include "data/static/table/define_table.h"

Table<TaskZhenyaoTemplateList> allTemplates::taskZhenyaoTemplateList{37, "taskZhenyao"};
Table<TaskLingZhuTemplateList> allTemplates::taskLingZhuTemplateList{46, "taskLingZhu"};
Table<TaskClubTemplateList> allTemplates::taskClubTemplateList{53, "taskClub"};
Table<TaskWakeUpTemplateList> allTemplates::taskWakeUpTemplateList{116, "taskWakeUp"};
