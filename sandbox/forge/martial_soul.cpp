// The martial soul, whose level raises the hero's attributes. Each attempt adds to the wish value, and may raise the level. When the wish
// value is full, the level certainly rises.
#include "data/static/goods/wuhun_template.h"
#include "engine/base/text.h"
#include "protocol/forge.h"
#include "sandbox/kept.h"

namespace sandbox {

class MartialSoul : public Topic {
 public:
  explicit MartialSoul(World& theWorld) : Topic(theWorld) {
    on(MessageType::WUHUN_INFO, &MartialSoul::loggedIn);
    on(MessageType::WUHUN_UPDATE, &MartialSoul::raise);
  }

 private:
  static constexpr int CHANCE = 40, WISH_OF_A_TRY = 10;
  struct Soul {
    int level = 0, wish = 0;
    void fields(auto& io) { io(level, wish); }
  };

  void raise(Player& player) {
    auto& soul = souls_[player.id];
    auto* tier = allTemplates::wuhunTemplateList->getNextTier(soul.level);
    if (!tier) return world.refuse(player, "武魂已修炼圆满");
    if (player.level < tier->needLevel) return world.refuse(player, filled("%s级后才能继续修炼", tier->needLevel));
    if (!world.pay(player, {copper(tier->needCopper)})) return;
    soul.wish += WISH_OF_A_TRY;
    if (soul.wish >= tier->luckyNum || world.chance(1, 100) <= CHANCE) {
      soul = {soul.level + 1, 0};
      world.refresh(player);
    }
    loggedIn(player);
  }

  void loggedIn(Player& player) override {
    auto& soul = souls_.read(player.id);
    player.send(MessageType::WUHUN_INFO, WuhunRecord{soul.level, soul.wish});
  }

  void addPowers(const Hero& hero, Attributes& sum) override {
    sum.add(allTemplates::wuhunTemplateList->getPropertys(souls_.read(hero.id).level));
  }

  PerHero<Soul> souls_{world, "martialSoul"};
};

template class Listed<MartialSoul>;

}  // namespace sandbox
