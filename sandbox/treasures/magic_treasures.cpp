// Every five pieces raise a magic treasure by a level.
#include "data/static/goods/fabao_template.h"
#include "protocol/treasures.h"
#include "sandbox/kept.h"

namespace sandbox {

class MagicTreasures : public Topic {
 public:
  explicit MagicTreasures(World& theWorld) : Topic(theWorld) { on(MessageType::FABAO_ADVANCE, &MagicTreasures::advance); }

 private:
  struct Treasures {
    std::map<int, int> levels;  // by id
    void fields(auto& io) { io(levels); }
  };

  void advance(Player& player, const FabaoAdvanceRequest& request) {
    auto* treasure = allTemplates::fabaoTemplateList->getTemplate(request.id);
    if (!treasure || request.count < FabaoTemplateInfo::PIECES) return world.complain(player, "raises a treasure with nothing");
    int& level = treasures_[player.id].levels[request.id];
    int steps = std::min(request.count / FabaoTemplateInfo::PIECES, FabaoTemplateInfo::MAX_LEVEL - level);
    if (steps == 0) return world.refuse(player, "法宝已经满级");
    if (!world.pay(player, {{treasure->needItemId, steps * FabaoTemplateInfo::PIECES}})) return;
    level += steps;
    player.send(MessageType::FABAO_INFO, FabaoList{{{request.id, level}}});
    world.refresh(player);
  }

  void loggedIn(Player& player) override {
    FabaoList list;
    for (auto [id, level] : treasures_.read(player.id).levels) list.treasures.push_back({id, level});
    player.send(MessageType::FABAO_INFO, list);
  }

  void addPowers(const Hero& hero, Attributes& sum) override {
    for (auto [id, level] : treasures_.read(hero.id).levels)
      if (auto* treasure = allTemplates::fabaoTemplateList->getTemplate(id)) sum.add(treasure->propertys, level);
  }

  void equipForTrial(Player& player) override {
    for (auto& treasure : allTemplates::fabaoTemplateList->getTemplates()) world.give(player, {{treasure.needItemId, 13}});
  }

  PerHero<Treasures> treasures_{world, "magicTreasures"};
};

template class Listed<MagicTreasures>;

}  // namespace sandbox
