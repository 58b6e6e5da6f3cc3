/*
 * Defines the experience table; the lookups by level are in its header.
 */
#include "data/static/hero/experience_template.h"

#include "data/static/table/define_table.h"

Table<ExperienceTemplateList> allTemplates::experienceTemplateList{12, "experience"};
