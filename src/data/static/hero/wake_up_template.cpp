/*
 * Defines the global table that holds the awakening steps by templateId.
 */
#include "data/static/hero/wake_up_template.h"

#include "data/static/table/define_table.h"

Table<WakeUpTemplateList> allTemplates::wakeUpTemplateList{115, "wakeUp"};
