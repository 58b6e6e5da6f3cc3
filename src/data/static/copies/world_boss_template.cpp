/*
 * Defines the table of world bosses, found by monster id.
 */
#include "data/static/copies/world_boss_template.h"

Table<WorldBossTemplateList> allTemplates::worldBossTemplateList{70, "worldBoss"};
