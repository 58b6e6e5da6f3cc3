/*
 * Loads the game's real tables and checks that they fit together and fit the built maps. SetUp
 * reads them again for each test and ends it at the first error, because checks on incomplete
 * tables would mislead. The tests then walk the rows and name the offending one in the message.
 * Places are checked through expectReachable, which looks them up in the grid that walkGrid has
 * read from the map's file.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <fstream>
#include <map>

#include "core/global_data.h"
#include "core/paths.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/hero/skill_template.h"
#include "data/static/hero/title_template.h"
#include "data/static/table/pack_tables.h"
#include "data/static/table/table_loader.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/welfare/vip_template.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/effect_template.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_block_type.h"
#include "data/static/world/map_file.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/npc_template.h"
#include "engine/base/bytes.h"
#include "engine/base/find.h"
#include "protocol/message_type.h"

// Rows of the game's tables must refer only to rows that exist, and players must be able to reach everything on the maps.
class GameTables : public testing::Test {
 protected:
  void SetUp() override {
    std::vector<std::string> errors;
    TableLoader loader(packTables(readTableTexts("assets/tables"), errors));
    // The loader works in portions, so it is called until nothing is left.
    while (loader.readFor()) {}
    ASSERT_EQ(errors, std::vector<std::string>());
    // Without rows the loops of the tests would have nothing to check and would pass.
    ASSERT_FALSE(allTemplates::mapTemplateList->getTemplates().empty());
  }

  // Where figures can walk on the map. The build leaves only one connected area open.
  static const WalkGrid& walkGrid(int mapId) {
    // The grids are kept from test to test, so each file is read once. References to the entries
    // of a std::map stay valid when others are added, so callers may hold on to the result.
    static std::map<int, WalkGrid> grids;
    auto [entry, isNew] = grids.try_emplace(mapId);
    auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
    // An unknown map keeps its empty grid, on which no point is reachable. A wrong map id in a row
    // is thus reported like an unreachable place.
    if (!isNew || !map) return entry->second;
    // The file is named by mapPath, which need not be the id of the map.
    std::ifstream file(paths::getMapConfigPath(std::to_string(map->mapPath)), std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(file), {});
    MapFile built;
    ByteReader(bytes).record(built);
    return entry->second = built.grid;
  }
  // What the id of a target refers to depends on the condition of the mission: an item, something
  // to gather, a type of message or a copy. Any condition that is not named here is taken to be
  // about monsters, so a new kind with other targets needs its own line.
  static bool hasTaskTarget(int condition, int64_t id) {
    if (condition == TaskStaticInfo::C_COLLECTITEM) return allTemplates::goodsTemplateList->getTemplate(id) != nullptr;
    if (condition == TaskStaticInfo::C_COLLECT) return allTemplates::collectTemplateList->getTemplate(id) != nullptr;
    if (condition == TaskStaticInfo::C_FILLCOUNT) return contains(allMessageTypes(), id);
    if (condition == TaskStaticInfo::C_CLIENT || condition == TaskStaticInfo::C_COPY)
      return allTemplates::copyTemplateList->getTemplate(id) != nullptr;
    return allTemplates::monsterTemplateList->getTemplate(id) != nullptr;
  }
  static bool isReachable(int mapId, Point point) {
    auto& grid = walkGrid(mapId);
    int column = static_cast<int>(point.x) / GlobalData::GRID_SIZE, row = static_cast<int>(point.y) / GlobalData::GRID_SIZE;
    // The cells lie row by row: with 100 columns, column 5 of row 2 is cell 2 * 100 + 5 = 205.
    // Column and row are compared with the size first, because a column beyond the edge would
    // otherwise lead to a cell of the next row.
    return column < grid.columns && row < grid.rows && grid.cells[row * grid.columns + column] != MapBlockType::empty;
  }
  static void expectReachable(int mapId, Point point, const std::string& who) {
    EXPECT_TRUE(isReachable(mapId, point)) << who << " on map " << mapId << " at " << point.x / 40 << ", " << point.y / 40;
  }
};

TEST_F(GameTables, EverythingOnTheMapsCanBeReached) {
  for (auto& gate : allTemplates::gateTemplateList->getTemplates()) {
    expectReachable(gate.mapId, gate.pos(), "gate " + std::to_string(gate.templateId));
    EXPECT_TRUE(allTemplates::mapTemplateList->getTemplate(gate.nextMapId)) << gate.templateId;
  }
  for (auto& npc : allTemplates::npcTemplateList->getTemplates()) {
    expectReachable(npc.mapId, {static_cast<float>(npc.sceneX), static_cast<float>(npc.sceneY)}, npc.name);
    // Players who fly to an NPC land at a point of its own, which can be blocked even if the NPC
    // can be reached.
    expectReachable(npc.mapId, npc.rndPoints, "players who fly to " + npc.name);
  }
  for (auto& monster : allTemplates::monsterTemplateList->getTemplates())
    for (Point place : monster.places) expectReachable(monster.sceneId, place, monster.name);
  for (auto& collect : allTemplates::collectTemplateList->getTemplates())
    for (Point place : collect.places) expectReachable(collect.mapId, place, collect.name);
  for (auto& map : allTemplates::mapTemplateList->getTemplates())
    for (Point place : map.afkPath) expectReachable(map.mapId, place, "auto-fight");
}

TEST_F(GameTables, GatesDoNotCarryAwayWhoeverGathers) {
  constexpr float MIN_DISTANCE = 210;  // a gate carries away heroes within 150 px, and they gather from up to 60 px away
  for (auto& collect : allTemplates::collectTemplateList->getTemplates())
    for (auto* gate : allTemplates::gateTemplateList->getGateByScene(collect.mapId))
      for (Point place : collect.places) {
        // The distance is measured in a straight line: a place 126 px beside and 168 px below the
        // gate is exactly 210 px away and just passes.
        Point fromGate = place - gate->pos();
        EXPECT_GE(std::hypot(fromGate.x, fromGate.y), MIN_DISTANCE) << collect.name << " at " << place.x << ", " << place.y;
      }
}

TEST_F(GameTables, TasksReferOnlyToRowsThatExist) {
  auto& npcs = *allTemplates::npcTemplateList;
  for (auto& task : allTemplates::taskTemplateList->getTemplates()) {
    EXPECT_TRUE(npcs.getTemplate(task.acceptNpc)) << task.title;
    // A task whose predecessor does not exist could not be reached by finishing that one.
    for (int64_t before : task.preTaskIds) EXPECT_TRUE(allTemplates::taskTemplateList->getTemplate(before)) << task.title;
    // The loop below would pass without a check for a task that has no missions.
    EXPECT_FALSE(task.taskMissions.empty()) << task.title;
    for (auto& mission : task.taskMissions) {
      EXPECT_TRUE(npcs.getTemplate(mission.finishNpc)) << task.title;
      for (auto& award : mission.awardList) EXPECT_TRUE(allTemplates::goodsTemplateList->getTemplate(award.templateId)) << task.title;
      for (auto& target : mission.data) {
        // The same id may be valid in one table and missing in another, so it is judged together
        // with the condition of its mission.
        int64_t id = target.id;
        EXPECT_TRUE(hasTaskTarget(mission.condition, id)) << task.title << ' ' << id;
      }
    }
  }
}

TEST_F(GameTables, EveryCareerHasABasicAttack) {
  // These are the six base careers; the awakened ones are mapped to them.
  for (int career = 1; career <= 6; ++career) {
    auto skills = allTemplates::skillTemplateList->getCareerSkill(BaseCareer{career});
    // This must end the test, because the next line reads the first skill.
    ASSERT_FALSE(skills.empty()) << career;
    // It is not enough that the career has a basic attack somewhere in its list: it must come
    // first.
    EXPECT_TRUE(skills[0]->isDefault()) << career;
  }
  for (auto& skill : allTemplates::skillTemplateList->getTemplates())
    for (int effect : {skill.attackEffect, skill.behitEffect})
      EXPECT_TRUE(!effect || allTemplates::effectTemplateList->getTemplate(effect)) << skill.name << ' ' << effect;
}

TEST_F(GameTables, EveryItemOnSaleHasAUse) {
  for (auto& shop : allTemplates::shopTemplateList->getTemplates())
    for (auto& tab : shop.shopList)
      for (auto& offer : tab.goods) {
        auto* item = offer.getGoodsTemplate();
        // An offer without an item ends the test here, since the next line reads the item.
        ASSERT_TRUE(item) << offer.goodsTemplateId;
        // An item has a use if it can be used itself or if it leads somewhere by its triggers.
        EXPECT_TRUE(item->canUse || !item->triggers.empty()) << offer.goodsTemplateId;
      }
}

TEST_F(GameTables, PlayersCanTakeOffEveryTitleWithCombatPower) {
  for (auto& title : allTemplates::titleTemplateList->getTemplates())
    if (title.fight > 0) EXPECT_LT(title.id, TitleTemplateInfo::GAME_MASTER) << title.name;
}

TEST_F(GameTables, VipGiftsAndEquipmentPropertiesExist) {
  auto& goods = *allTemplates::goodsTemplateList;
  for (auto& vip : allTemplates::vipTemplateList->getTemplates()) {
    for (auto& gift : vip.showAwardList) EXPECT_TRUE(goods.getTemplate(gift.goodsTemplateId)) << "VIP " << vip.level;
    for (auto& gift : vip.weekAwardList) EXPECT_TRUE(goods.getTemplate(gift.templateId)) << "VIP " << vip.level;
  }
  // The properties of an item are added to those of its category, so both lists must have the same order.
  for (auto& item : goods.getTemplates()) {
    // This may be null for categories that are not worn, so it must not be read before the next
    // line has passed over them. Level 1 stands for all levels of the category.
    auto* base = allTemplates::equipStrengthLevelTemplateList->getTemplate(item.categoryId, 1);
    if (!CategoryType::IsEquip(item.categoryId) || item.regularPropertyList.empty()) continue;
    ASSERT_TRUE(base) << item.name;
    // The item may have fewer properties than its category but not more, or the loop would read
    // past the end of the shorter list.
    ASSERT_LE(item.regularPropertyList.size(), base->propertys.size()) << item.name;
    // The properties are compared by position: an item with the properties 1, 2 fits a category
    // with 1, 2, 3, but one with 2, 1 does not.
    for (size_t i = 0; i < item.regularPropertyList.size(); ++i)
      EXPECT_EQ(item.regularPropertyList[i].propertyId, base->propertys[i].propertyId) << item.name;
  }
}
