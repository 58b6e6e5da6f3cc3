#pragma once
#include <array>
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "engine/base/divide.h"

// A boss with a map of its own: where it stands and what it drops. Its name and level are in the monster table.
struct WorldBossTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  static constexpr std::array APPEARANCE_HOURS{10, 14, 16, 22};  // every day, of all world bosses that are not elite bosses
  int monsterId = 0;
  int type = 0, kuangbao = 0;
  std::string descript;
  std::vector<int64_t> items;  // template ids
  int mapId = 0;
  std::vector<Point> posList;
  void fields(auto& io) {
    io.int32(monsterId).byte(type).byte(kuangbao).text(descript);
    column::numbers(io, items, ',');
    for (int64_t id : items) column::checkItem(io, Reward{static_cast<int>(id)});
    io.int32(mapId);
    column::points(io, posList);
  }
  bool isJingYin() const { return type == 1; }       // an elite boss
  bool isKuangbao() const { return kuangbao == 1; }  // goes berserk
};

class WorldBossTemplateList : public TemplateList<WorldBossTemplateInfo, &WorldBossTemplateInfo::monsterId> {};

// Each VIP dungeon has a mission for each range of player levels. Returns the number of the mission for this level, counted from 1.
constexpr int vipBossMissionNumber(int level) { return level < 65 ? 1 : std::min(5, (level - 45) / 10); }
// The price in gold for fighting a VIP boss again without waiting for its return.
constexpr int64_t vipBossPrice(int64_t secondsLeft) { return divideUp(secondsLeft, 240); }

namespace allTemplates {
extern Table<WorldBossTemplateList> worldBossTemplateList;
}
