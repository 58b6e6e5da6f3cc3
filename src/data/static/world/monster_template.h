#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "protocol/guard_kind.h"

struct MonsterTemplateInfo {
  int monsterId = 0;
  int serverMonsterType = 0;  // the server's number for the kind of monster
  std::string name;
  std::string picPath;  // names a figure, an effect, a pet or a collectible: see characterType()
  int totalHp = 0;
  int sceneId = 0;  // map on which it lives
  int level = 0;
  std::vector<Point> places;                // places to which players are led; each client chooses one
  int monsterWidth = 0, monsterHeight = 0;  // size of the touch area
  int offsetX = 0, offsetY = 0;
  float scale = 1;
  std::string descriptionId;
  int headPath = 0;
  int bornEffect = 0, deadEffect = 0;
  std::string titleId;
  std::string recommendLevels, mapPoints;
  int operateType = 0;  // eight decimal digits, read by the functions below; 0 = an ordinary monster
  bool isBoss = false;
  int face = 0;     // 1 = right-bottom, 2 = left-bottom, 3 = right-top, 4 = left-top, otherwise a random one, the same for all players
  int hitPosY = 0;  // vertical distance in pixels from the feet to the point where hits are shown
  std::string defaultFigure;
  Point rndPoints;  // the one of `places` that this client has chosen

  void fields(auto& io) {
    io.int32(monsterId).byte(serverMonsterType).text(name).text(picPath).int32(totalHp).int16(sceneId).int16(level);
    column::points(io, places);
    io.int32(monsterWidth).int32(monsterHeight).int16(offsetX).int16(offsetY);
    column::scaled(io, scale, 100);
    io.text(descriptionId).int32(headPath).int32(bornEffect).int32(deadEffect).text(titleId).text(recommendLevels).text(mapPoints);
    io.int32(operateType).boolean(isBoss).byte(face).int16(hitPosY).text(defaultFigure);
  }
  void derive();

  // What picPath names: 0 a figure, 2 an effect, 3 a pet of the pet table, 4 a collection point.
  int characterType() const { return digit(0); }
  bool canBeAttack() const { return digit(1) == 0; }
  bool canBeSelect() const { return digit(2) == 0; }
  bool canBeAFKSelect() const { return digit(3) == 0; }
  bool showName() const { return digit(4) == 0; }  // whether the name is shown
  bool showShadow() const { return digit(7) == 0; }
  // The row whose picture, touch area, offsets and scale are used: this one, or a substitute while picture packs are missing.
  const MonsterTemplateInfo& figure() const;

 private:
  int digit(int index) const;  // decimal digit of operateType, counted from the last one, which is 0
};

class MonsterTemplateList : public TemplateList<MonsterTemplateInfo, &MonsterTemplateInfo::monsterId> {
 public:
  std::vector<const MonsterTemplateInfo*> getMonstersByMapId(int mapId) const;  // only those that can be attacked

 private:
  void indexRow(const MonsterTemplateInfo& monster) override { byMap_[monster.sceneId].push_back(&monster); }
  int64_t beginTable(ByteReader& block) override {
    byMap_.clear();
    return TemplateList::beginTable(block);
  }
  std::map<int, std::vector<const MonsterTemplateInfo*>> byMap_;
};

// A guard that players can summon in the defence dungeon.
struct DefCopyMonsterTemplateInfo {
  int star = 0;
  GuardKind::Kind type{};
  int monsterId = 0;
  int score = 0;        // price of the guard in points
  int updateScore = 0;  // price of its upgrade to the next star in points

  void fields(auto& io) { io.byte(star).byte(type).int32(monsterId).int16(score).int16(updateScore); }
};

class DefCopyMonsterTemplateList
    : public TemplateGrid<DefCopyMonsterTemplateInfo, &DefCopyMonsterTemplateInfo::type, &DefCopyMonsterTemplateInfo::star> {
 public:
  const DefCopyMonsterTemplateInfo* getMonster(GuardKind::Kind kind, int star) const;
};

namespace allTemplates {
extern Table<MonsterTemplateList> monsterTemplateList;
extern Table<DefCopyMonsterTemplateList> defCopyMonsterTemplateList;
}  // namespace allTemplates
