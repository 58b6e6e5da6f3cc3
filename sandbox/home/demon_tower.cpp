// The demon tower, a dungeon in the player's home. A reset leads back to the first floor of the chapter or, if the chapter's last floor was
// beaten, on to the next chapter.
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "protocol/copies.h"
#include "sandbox/copies/copies.h"
#include "sandbox/home/homes.h"

namespace sandbox {

namespace {
// Two positions in the progress steer the climb: nextMissionIdToday is where the player stands
// now, and nextMissionId is how far the player has come overall. A reset moves only the first, and
// a sweep covers the gap between them.
class DemonTower : public CopyKind {
 public:
  explicit DemonTower(World& theWorld) : CopyKind(theWorld, {ID}, {.sendsAward = true, .keepsProgress = true}) {}

 private:
  static constexpr int ID = CopyId::DEMON, FLOORS_PER_CHAPTER = DemonTowerRules::FLOORS_PER_CHAPTER, RESETS_PER_DAY = 1;
  struct Climb {
    int chapter = 0;
    void fields(auto& io) { io(chapter); }
  };

  // Floors count from 1 across all chapters. A missing tower row or an index below 1 also gives 1.
  static int floorOf(int missionId) {
    auto* tower = allTemplates::copyTemplateList->getTemplate(ID);
    return tower ? std::max(1, tower->missionIdToIndex(missionId)) : 1;
  }
  int nextFloor(Player& player) { return floorOf(copies().progress(player).nextMissionIdToday[ID]); }
  int chapterOf(const Player& player) {
    int chapter = climbs_.read(player.id).chapter;
    while (chapter > 0 && !missionAt(ID, chapter * FLOORS_PER_CHAPTER + 1)) --chapter;  // the tower may have lost floors since
    return chapter;
  }
  int topFloor(const Player& player) { return (chapterOf(player) + 1) * FLOORS_PER_CHAPTER; }
  int towerLevel(Player& player) { return world.feature<Homes>().hall(player.hero).towerLevel; }

  // The client sends 0 if the player has won nothing in the tower today.
  int missionNumberFor(Player&, int choice) override { return std::max(1, choice); }
  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    // Once the chapter's last floor is beaten, nextFloor exceeds topFloor, so nothing more is
    // admitted until a reset.
    bool isNextFloor = towerLevel(player) > 0 && floorOf(mission.missionId) == nextFloor(player) && nextFloor(player) <= topFloor(player);
    if (!isNextFloor) world.refuse(player, "这一层现在无法挑战");
    return isNextFloor;
  }

  void reset(Player& player) override {
    int chapter = chapterOf(player);
    if (resets_.read(player.id) >= RESETS_PER_DAY) return world.refuse(player, "今日重置次数已用完");
    ++resets_[player.id];
    // Chapters count from 0, so moving from chapter 0 to 1 needs tower level 2, besides a beaten
    // last floor and an existing next one. This must run before nextMissionIdToday is overwritten,
    // because nextFloor reads it.
    if (nextFloor(player) > topFloor(player) && chapter + 1 < towerLevel(player) && missionAt(ID, nextFloor(player))) ++chapter;
    climbs_[player.id].chapter = chapter;
    auto& progress = copies().progress(player);
    // Mission ids follow ID by floor number: with 10 floors to a chapter, chapter 2 would start at
    // ID + 21.
    progress.nextMissionIdToday[ID] = ID + chapter * FLOORS_PER_CHAPTER + 1;
    player.send(MessageType::COPY_MISSION_RESET, {{ID, progress.nextMissionId[ID], progress.nextMissionIdToday[ID]}, 0, chapter});
  }

  std::optional<Goods> sweep(Player& player) override {
    int from = nextFloor(player);
    // This floor is not yet beaten, so it is left out of the sweep: with 3 today and 8 overall,
    // five floors are paid for and floors 3 to 7 are won.
    int to = floorOf(copies().progress(player).nextMissionId[ID]);
    if (from >= to) {
      world.refuse(player, "现在无法扫荡");
      return {};
    }
    if (!world.pay(player, {gold(DemonTowerRules::GOLD_PER_SWEPT_FLOOR * (to - from))})) return {};
    Goods goods;
    for (int floor = from; floor < to; ++floor) copies().winWithoutFight(player, missionAt(ID, floor), goods);
    return goods;
  }

  void showChests(Player& player, int) override {
    player.send(MessageType::COPY_MISSION_AWARD_LIST, {ID, 0, RESETS_PER_DAY - resets_.read(player.id)});
  }
  void describe(Player& player, CopyEnterCount& message) override { message.demonChapters.push_back({ID, chapterOf(player)}); }
  // Tells the client how many resets are left on the new day.
  void onNewDay(Player& player) override { showChests(player, ID); }

  PerHero<Climb> climbs_{world, "demonTower"};
  PerDay<int> resets_{world, "demonTower"};
};
}  // namespace

void Features::addDemonTower(World& world) { world.feature<DemonTower>(); }

}  // namespace sandbox
