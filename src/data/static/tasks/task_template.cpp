/*
 * Defines the task table, where a repeated taskId overwrites the earlier row.
 */
#include "data/static/tasks/task_template.h"

#include "data/static/table/define_table.h"

Table<TaskTemplateList> allTemplates::taskTemplateList{7, "task"};
