/*
 * Reads the starter tables and maps from their text files and checks that they fit together. SetUp
 * packs the texts and loads them into the lists of allTemplates, so the tests see the rows through
 * the same lists as the game, and they only look rows up. For the map test, reachableCells walks
 * over the grid of a map once and keeps the result, which isReachable and expectReachable then
 * consult for one point after another. Most checks are EXPECTs, so one run can name several bad
 * rows.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <map>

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
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/npc_template.h"
#include "protocol/message_type.h"

// Rows of the starter tables must refer only to rows that exist, and players must be able to reach everything on the maps.
class StarterWorld : public testing::Test {
 protected:
  void SetUp() override {
    std::vector<std::string> errors;
    TableLoader loader(packTables(readTableTexts("starter/tables"), errors));
    // readFor does the loading in steps, so the lists are ready only after it has returned false.
    while (loader.readFor()) {}
    ASSERT_EQ(errors, std::vector<std::string>());
    // The tests loop over the rows they find. With empty tables those loops would check nothing
    // and still pass.
    ASSERT_FALSE(allTemplates::mapTemplateList->getTemplates().empty());
  }

  // The rows of the map, with "@" for each cell that can be reached from the first gate. On maps without gates, players start at the
  // beginning of the auto-fight route.
  static const std::vector<std::string>& reachableCells(int mapId) {
    // Static, so that a map is walked once per process, although SetUp loads the tables anew for
    // each test.
    static std::map<int, std::vector<std::string>> maps;
    auto [entry, isNew] = maps.try_emplace(mapId);
    auto& rows = entry->second;
    auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
    auto gates = allTemplates::gateTemplateList->getGateByScene(mapId);
    // The entry exists by now, so a map that is unknown or has no starting point keeps an empty
    // grid, and isReachable returns false for all its points.
    if (!isNew || !map || (gates.empty() && map->afkPath.empty())) return rows;
    Point start = gates.empty() ? map->afkPath[0] : gates[0]->pos();
    std::ifstream file("starter/maps/" + std::to_string(map->mapPath) + ".txt");
    // Comments and "signs" lines are no rows of the grid. Keeping one would move the rows below it
    // down by one cell. If the file can't be opened, the grid stays empty.
    for (std::string line; std::getline(file, line);)
      if (!line.starts_with("#") && !line.starts_with("signs")) rows.push_back(line);
    // A cell is 40 units wide and high, so the position 400, 300 lies in column 10, row 7.
    std::vector<std::pair<size_t, size_t>> open = {{static_cast<size_t>(start.x) / 40, static_cast<size_t>(start.y) / 40}};
    while (!open.empty()) {
      // This must be a copy, because pop_back and insert below end the life of the element.
      auto [x, y] = open.back();
      open.pop_back();
      // For column or row 0, the subtraction below wraps around to the largest size_t, so the
      // upper bounds also catch the left and top edges. Cells already visited hold "@", which is
      // not in the list of walkable characters, and therefore the loop ends.
      if (y >= rows.size() || x >= rows[y].size() || std::string_view(".,:=saA+").find(rows[y][x]) == std::string_view::npos) continue;
      rows[y][x] = '@';
      // Only the four direct neighbours count. Two areas that touch just at a corner are separate.
      open.insert(open.end(), {{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}});
    }
    return rows;
  }
  // The condition decides which table the number belongs to. Conditions not named here are taken
  // to count monsters, so a new one with another kind of target needs its own line.
  static bool hasTaskTarget(int condition, int64_t id) {
    if (condition == TaskStaticInfo::C_COLLECTITEM) return allTemplates::goodsTemplateList->getTemplate(id) != nullptr;
    if (condition == TaskStaticInfo::C_COLLECT) return allTemplates::collectTemplateList->getTemplate(id) != nullptr;
    if (condition == TaskStaticInfo::C_FILLCOUNT) return std::ranges::count(allMessageTypes(), id) > 0;
    if (condition == TaskStaticInfo::C_CLIENT || condition == TaskStaticInfo::C_COPY)
      return allTemplates::copyTemplateList->getTemplate(id) != nullptr;
    return allTemplates::monsterTemplateList->getTemplate(id) != nullptr;
  }
  static bool isReachable(int mapId, Point point) {
    auto& rows = reachableCells(mapId);
    size_t x = static_cast<size_t>(point.x) / 40, y = static_cast<size_t>(point.y) / 40;
    return y < rows.size() && x < rows[y].size() && rows[y][x] == '@';
  }
  // The message gives the place in cells, which makes it easy to find in the map file.
  static void expectReachable(int mapId, Point point, const std::string& who) {
    EXPECT_TRUE(isReachable(mapId, point)) << who << " on map " << mapId << " at " << point.x / 40 << ", " << point.y / 40;
  }
};

TEST_F(StarterWorld, EverythingOnTheMapsCanBeReached) {
  for (auto& gate : allTemplates::gateTemplateList->getTemplates()) {
    expectReachable(gate.mapId, gate.pos(), "gate " + std::to_string(gate.templateId));
    EXPECT_TRUE(allTemplates::mapTemplateList->getTemplate(gate.nextMapId)) << gate.templateId;
  }
  for (auto& npc : allTemplates::npcTemplateList->getTemplates()) {
    expectReachable(npc.mapId, {static_cast<float>(npc.sceneX), static_cast<float>(npc.sceneY)}, npc.name);
    expectReachable(npc.mapId, npc.rndPoints, "players who fly to " + npc.name);
  }
  for (auto& monster : allTemplates::monsterTemplateList->getTemplates())
    for (Point place : monster.places) expectReachable(monster.sceneId, place, monster.name);
  for (auto& collect : allTemplates::collectTemplateList->getTemplates())
    for (Point place : collect.places) expectReachable(collect.mapId, place, collect.name);
  // On a map without gates the first point is also the start of the walk, so for that point this
  // only proves that its cell is walkable. The others must be connected to it.
  for (auto& map : allTemplates::mapTemplateList->getTemplates())
    for (Point place : map.afkPath) expectReachable(map.mapId, place, "auto-fight");
}

TEST_F(StarterWorld, TasksReferOnlyToRowsThatExist) {
  auto& npcs = *allTemplates::npcTemplateList;
  for (auto& task : allTemplates::taskTemplateList->getTemplates()) {
    EXPECT_TRUE(npcs.getTemplate(task.acceptNpc)) << task.title;
    for (int64_t before : task.preTaskIds) EXPECT_TRUE(allTemplates::taskTemplateList->getTemplate(before)) << task.title;
    // Without this check, a task with no missions would pass, since the loop below would not run.
    EXPECT_FALSE(task.taskMissions.empty()) << task.title;
    for (auto& mission : task.taskMissions) {
      EXPECT_TRUE(npcs.getTemplate(mission.finishNpc)) << task.title;
      for (auto& award : mission.awardList) EXPECT_TRUE(allTemplates::goodsTemplateList->getTemplate(award.templateId)) << task.title;
      // A target is a list of numbers that begins with the id.
      for (auto& target : mission.data) {
        int64_t id = numberAt(target, 0);
        EXPECT_TRUE(hasTaskTarget(mission.condition, id)) << task.title << ' ' << id;
      }
    }
  }
}

TEST_F(StarterWorld, EveryCareerHasABasicAttack) {
  for (int career = 1; career <= 6; ++career) {
    auto skills = allTemplates::skillTemplateList->getCareerSkill(career);
    // ASSERT rather than EXPECT, because the next line reads the first element.
    ASSERT_FALSE(skills.empty()) << career;
    EXPECT_TRUE(skills[0]->isDefault()) << career;
  }
  for (auto& skill : allTemplates::skillTemplateList->getTemplates())
    for (int effect : {skill.attackEffect, skill.behitEffect})
      EXPECT_TRUE(!effect || allTemplates::effectTemplateList->getTemplate(effect)) << skill.name << ' ' << effect;
}

TEST_F(StarterWorld, EveryItemOnSaleHasAUse) {
  for (auto& shop : allTemplates::shopTemplateList->getTemplates())
    for (auto& tab : shop.shopList)
      for (auto& offer : tab.goods) {
        // The item may be null, so the message below prints the number from the offer instead of a
        // name.
        auto* item = offer.getGoodsTemplate();
        EXPECT_TRUE(item && (item->canUse || !item->triggers.empty())) << offer.goodsTemplateId;
      }
}

TEST_F(StarterWorld, PlayersCanTakeOffEveryTitleWithCombatPower) {
  // Titles without combat power may have any number, including those from GAME_MASTER upwards.
  for (auto& title : allTemplates::titleTemplateList->getTemplates())
    if (title.fight > 0) EXPECT_LT(title.id, TitleTemplateInfo::GAME_MASTER) << title.name;
}

TEST_F(StarterWorld, VipGiftsAndEquipmentPropertiesExist) {
  auto& goods = *allTemplates::goodsTemplateList;
  for (auto& vip : allTemplates::vipTemplateList->getTemplates()) {
    for (auto& gift : vip.showAwardList) EXPECT_TRUE(goods.getTemplate(gift.goodsTemplateId)) << "VIP " << vip.level;
    // These gifts are plain lists of numbers with the item first, unlike the entries of
    // showAwardList.
    for (auto& gift : vip.weekAwardList) EXPECT_TRUE(goods.getTemplate(numberAt(gift, 0))) << "VIP " << vip.level;
  }
  // The properties of an item are added to those of its category, so both lists must have the same order.
  for (auto& item : goods.getTemplates()) {
    auto* base = allTemplates::equipStrengthLevelTemplateList->getTemplate(item.categoryId, 1);
    // An item may have fewer properties than its category but not more: with two in the category,
    // a third one fails at i = 2. Items that are no equipment skip the loop, so a missing base
    // matters only for equipment.
    for (size_t i = 0; CategoryType::IsEquip(item.categoryId) && i < item.regularPropertyList.size(); ++i)
      EXPECT_TRUE(base && i < base->propertys.size() && base->propertys[i].propertyId == item.regularPropertyList[i].propertyId)
          << item.name;
  }
}
