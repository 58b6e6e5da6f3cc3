/*
 * Fills the game's global tables with a few known rows when an object is created, and empties them
 * when it is destroyed. The maps are written as files to a temporary folder, and the file
 * functions are then pointed at it. As the tables and the folder setting are shared by the whole
 * process, two such objects must not live at the same time.
 */
#pragma once
// Tables of a tiny world with two maps: a city, and a meadow with hares and a herb. A gate leads from each to the other.
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/experience_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/hero/skill_template.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "tests/support/game_data.h"

// As a base class of a test it is constructed before the test's members, so a sandbox among them
// finds the tables filled.
struct SmallWorld {
  static constexpr int CITY = 1001, MEADOW = 1002, TO_MEADOW = 1, TO_CITY = 2, ELDER = 100101, HARE = 2001, HERB = 3001;
  // With cells of 40 units, the first point is in column 25 and row 20, inside the wall. The
  // second is in column 45 and row 27, the cell without a way out.
  static constexpr MapPoint IN_THE_WALL{1020, 800}, SHUT_IN{1820, 1100};
  static constexpr int CUT = 101, BITE = 9, SWORD = 200001, POTION = 100001, QUEST = 1;
  static constexpr int HARE_TYPE = 11;  // the monster type that an attack on a hare has to name

  SmallWorld() {
    emptyTables();  // an earlier test may have loaded the game's own
    for (int path : {CITY, MEADOW})
      writeMap(folder_, path, [](int column, int row) {  // a wall at x = 1000 with a gap, and a free cell without a way out
        // Rows 0 to 4 of column 25 stay free as the gap. The second condition holds for the eight
        // cells around column 45 and row 27, but not for that cell itself, where the distance is
        // 0.
        return (column == 25 && row >= 5) || std::max(std::abs(column - 45), std::abs(row - 27)) == 1;
      });
    files::setFolders(folder_ / "", "");
    namespace all = allTemplates;
    fill(*all::mapTemplateList, {{.mapId = CITY, .mapPath = CITY, .name = "城"}, {.mapId = MEADOW, .mapPath = MEADOW, .name = "草地"}});
    fill(*all::gateTemplateList, {{TO_MEADOW, CITY, MEADOW, 1900, 200}, {TO_CITY, MEADOW, CITY, 100, 200}});
    MonsterTemplateInfo hare;
    hare.monsterId = HARE;
    hare.serverMonsterType = HARE_TYPE;
    hare.name = "野兔";
    hare.totalHp = 60;
    hare.level = 1;
    hare.sceneId = MEADOW;
    hare.places = {{600, 600}};
    fill(*all::monsterTemplateList, {hare});
    fill(*all::collectTemplateList, {{.templateId = HERB, .collectTime = 2000, .resetTime = 1, .mapId = MEADOW, .places = {{400, 200}}}});
    SkillTemplateInfo cut, bite;
    cut.templateId = CUT;
    cut.kind = SkillTemplateInfo::defaultSkill;
    cut.needCareer = BaseCareer{1};
    cut.distance = 100;
    cut.coldDownTime = {1000};
    cut.place = 1;
    bite.templateId = BITE;
    bite.distance = 100;
    bite.coldDownTime = {1000};
    fill(*all::skillTemplateList, {cut, bite});
    GoodsTemplateInfo sword, potion;
    sword.templateId = SWORD;
    sword.categoryId = CategoryType::WEAPON;
    sword.needLevel = 2;
    sword.needCareer = BaseCareer{1};
    sword.maxCount = 1;
    sword.regularPropertyList = {{PropertyType::NORMAL_ATTACK, 50}};
    potion.templateId = POTION;
    potion.categoryId = CategoryType::REDINSTANT;
    potion.maxCount = 99;
    potion.property[0] = 200;
    potion.coolDown = 30000;
    fill(*all::goodsTemplateList, {sword, potion});
    // The last number is the running total of the second: 60, then 60 + 1000 = 1060. A new row has
    // to keep to this.
    fill(*all::experienceTemplateList, {{1, 0, 0}, {2, 60, 60}, {3, 1000, 1060}});
    TaskTemplateInfo quest;
    quest.taskId = QUEST;
    quest.acceptNpc = ELDER;
    quest.minLv = 1;
    quest.maxLv = 99;
    quest.taskType = TaskStaticInfo::chief;
    quest.taskMissions.resize(1);
    auto& mission = quest.taskMissions[0];
    mission.condition = TaskStaticInfo::C_KILLMONSTER;
    mission.data = {{HARE, 3}};
    mission.awardExp = 30;
    mission.awardCopper = 50;
    mission.awardList = {{.count = 1, .templateId = SWORD}};
    fill(*all::taskTemplateList, {quest});
  }
  // Later tests in the same process must not meet these rows.
  ~SmallWorld() { emptyTables(); }

 private:
  static void emptyTables() {
    // Tries each id from 0 to 255 and skips those without a table. A table that begins anew with a
    // reader without bytes is left without rows.
    for (int id = 0; id < 256; ++id)
      if (auto* table = BaseTable::find(id)) {
        ByteReader none;
        table->beginTable(none);
      }
  }

  // Keeps the map files for as long as the object lives.
  TestFolder folder_;
};
