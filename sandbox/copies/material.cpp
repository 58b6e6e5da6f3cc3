// The material dungeon with its three bosses. Each boss gives its share of the day's materials when it dies. The client then shows them for
// three seconds in the middle of the screen, so the next boss comes only afterwards.
#include "core/server_time.h"
#include "data/static/copies/copy_template.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

namespace {

class MaterialCopy : public CopyKind {
 public:
  explicit MaterialCopy(World& theWorld)
      : CopyKind(theWorld, {CopyId::MATERIAL}, {.waves = 3, .bossInEachWave = true, .wavePauseSeconds = 4}) {}

 private:
  void onMonsterSlain(Run& run, Monster&, Player& killer) override {
    auto& mission = *run.mission;
    Goods materials = goodsOf(mission.getRewardItems(materialDay(daysBegunSinceOpening(world.now(), killer.hero.createdAt))));
    Goods goods{experience(mission.awardExp), copper(mission.copper)};
    for (auto i = static_cast<size_t>(run.waveNumber - 1); i < materials.size(); i += run.waves.size()) goods.push_back(materials[i]);
    copies().giveLoot(run, killer, goods);
    killer.send(MessageType::COPY_BOSSSKILL, {mission.awardExp, mission.copper});
  }
  Goods reward(Run&, Player&) override { return {}; }
};

}  // namespace

void Features::addMaterialCopy(World& world) { world.feature<MaterialCopy>(); }

}  // namespace sandbox
