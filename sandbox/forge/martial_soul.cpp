// The martial soul, whose level raises the hero's attributes. Each attempt adds to the wish value, and may raise the level. When the wish
// value is full, the level certainly rises.
#include "data/static/goods/wuhun_template.h"
#include "engine/base/text.h"
#include "protocol/forge.h"
#include "sandbox/kept.h"

namespace sandbox {

class MartialSoul : public Feature {
 public:
  explicit MartialSoul(World& theWorld) : Feature(theWorld) {
    on(MessageType::WUHUN_INFO, &MartialSoul::onLogin);
    on(MessageType::WUHUN_UPDATE, &MartialSoul::attemptUpgrade);
  }

 private:
  static constexpr int SUCCESS_PERCENT = 40, WISH_PER_ATTEMPT = 10;
  struct Soul {
    int level = 0, wish = 0;
    void fields(auto& io) { io(level, wish); }
  };

  void attemptUpgrade(Player& player) {
    auto& soul = souls_[player.id];
    auto* tier = allTemplates::wuhunTemplateList->getNextTier(soul.level);
    if (!tier) return world.refuse(player, "武魂已修炼圆满");
    if (player.level < tier->needLevel) return world.refuse(player, formatText("%s级后才能继续修炼", tier->needLevel));
    if (!world.pay(player, {copper(tier->needCopper)})) return;
    soul.wish += WISH_PER_ATTEMPT;
    if (soul.wish >= tier->luckyNum || world.randomInt(1, 100) <= SUCCESS_PERCENT) {
      soul = {soul.level + 1, 0};
      world.refreshHero(player);
    }
    onLogin(player);
  }

  void onLogin(Player& player) override {
    auto& soul = souls_.read(player.id);
    player.send(MessageType::WUHUN_INFO, WuhunRecord{soul.level, soul.wish});
  }

  void addAttributes(const Hero& hero, Attributes& sum) override {
    sum.add(allTemplates::wuhunTemplateList->getPropertys(souls_.read(hero.id).level));
  }

  PerHero<Soul> souls_{world, "martialSoul"};
};

template class Listed<MartialSoul>;

}  // namespace sandbox
