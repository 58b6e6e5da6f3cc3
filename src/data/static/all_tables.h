#pragma once
// All tables at once: for allTemplates, and for the program that writes them.
#include "data/static/buff_template.h"
#include "data/static/collect_template.h"
#include "data/static/effect_template.h"
#include "data/static/experience_template.h"
#include "data/static/gate_template.h"
#include "data/static/goods_template.h"
#include "data/static/map_template.h"
#include "data/static/monster_template.h"
#include "data/static/npc_template.h"
#include "data/static/skill_template.h"
#include "data/static/task_template.h"
#include "data/static/tu_jian_template.h"
