// The secret realm: a dungeon whose floors the player clears in order, each once a day. For gold, the player can skip the fights on
// floors that were cleared on earlier days.
#include "data/static/copies/copy_template.h"
#include "data/static/copies/sweep_cost.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"

namespace sandbox {
namespace {

// Compares two positions of the player: nextMissionIdToday, the floor to fight next today, and
// nextMissionId, the first floor never beaten. Fights advance floor by floor, and a sweep covers
// the gap between the two.
class SecretRealm : public CopyKind {
 public:
  explicit SecretRealm(World& theWorld) : CopyKind(theWorld, {ID}, {.waves = 3, .minionId = GHOST_ID, .minionsPerWave = 3}) {}

 private:
  static constexpr int ID = CopyId::MIJING;

  static const CopyTemplateInfo* copyRow() { return allTemplates::copyTemplateList->getTemplate(ID); }
  static int floorOf(int missionId) { return copyRow() ? std::max(1, copyRow()->missionIdToIndex(missionId)) : 1; }

  // Accepts only today's next floor, so floors can be neither skipped nor repeated on the same
  // day.
  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    if (floorOf(mission.missionId) == floorOf(copies().progress(player).nextMissionIdToday[ID])) return true;
    world.refuse(player, "请按顺序挑战");
    return false;
  }

  void onNewBestMission(Player& player) override {
    constexpr int MIN_ANNOUNCED_FLOOR = 5;
    int missionId = copies().nextMissionId(player.hero, ID);
    int floor = floorOf(missionId) - 1;
    // Compares mission ids directly instead of floors, which relies on the ids rising with the
    // floors. A tie prevents the announcement.
    auto hasReachedAsMuch = [&](auto* other) { return other->id != player.id && copies().nextMissionId(*other, ID) >= missionId; };
    if (floor >= MIN_ANNOUNCED_FLOOR && std::ranges::none_of(world.allHeroes(), hasReachedAsMuch))
      world.talk.announceLater(player.hero, {.code = NoticeCode::mijingKing, .value = floor});
  }

  // The end is exclusive, as nextMissionId has not been beaten yet: from floor 2 to 6, the player
  // pays for four floors and gets the rewards of 2 to 5.
  std::optional<Goods> sweep(Player& player) override {
    int from = floorOf(copies().progress(player).nextMissionIdToday[ID]);
    int to = floorOf(copies().progress(player).nextMissionId[ID]);
    if (from >= to) {
      world.refuse(player, "现在无法扫荡");
      return {};
    }
    // copyRow() cannot be null here: without the row, floorOf() returns 1 for both ends, and the
    // check above has already refused.
    if (!world.pay(player, {gold(secretRealmSweepCost(to - from, copyRow()->cost))})) return {};
    Goods goods;
    for (int floor = from; floor < to; ++floor) copies().winWithoutFight(player, missionAt(ID, floor), goods);
    return goods;
  }
};

}  // namespace

void Features::addSecretRealm(World& world) { world.feature<SecretRealm>(); }

}  // namespace sandbox
