// The secret realm: a dungeon whose floors the player clears in order, each once a day. For gold, the player can skip the fights on
// floors that were cleared on earlier days.
#include "data/static/copies/copy_template.h"
#include "data/static/copies/sweep_cost.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"

namespace sandbox {
namespace {

class SecretRealm : public CopyKind {
 public:
  explicit SecretRealm(World& theWorld) : CopyKind(theWorld, {ID}, {.waves = 3, .minion = 10822, .minions = 3}) {}

 private:
  static constexpr int ID = CopyId::MIJING;

  static const CopyTemplateInfo* realm() { return allTemplates::copyTemplateList->getTemplate(ID); }
  static int floorOf(int missionId) { return realm() ? std::max(1, realm()->missionIdToIndex(missionId)) : 1; }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    if (floorOf(mission.missionId) != floorOf(copies().progress(player).today[ID])) return world.refuse(player, "请按顺序挑战"), false;
    return true;
  }

  void cameFurther(Player& player) override {
    constexpr int FIRST_RECORD = 5;
    int mission = copies().bestMission(player.hero, ID), floor = floorOf(mission) - 1;
    auto isAsFar = [&](auto* other) { return other->id != player.id && copies().bestMission(*other, ID) >= mission; };
    if (floor >= FIRST_RECORD && std::ranges::none_of(world.everybody(), isAsFar))
      world.talk.report(player.hero, {.code = NoticeCode::mijingKing, .value = floor});
  }

  std::optional<Goods> sweep(Player& player) override {
    int from = floorOf(copies().progress(player).today[ID]), to = floorOf(copies().progress(player).best[ID]);
    if (from >= to) return world.refuse(player, "现在无法扫荡"), std::nullopt;
    if (!world.pay(player, {gold(secretRealmSweepCost(to - from, realm()->cost))})) return {};
    Goods goods;
    for (int floor = from; floor < to; ++floor) copies().passUnfought(player, *missionAt(ID, floor), goods);
    return goods;
  }
};

}  // namespace

template class Listed<SecretRealm>;

}  // namespace sandbox
