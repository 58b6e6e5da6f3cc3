// Simple promotions of the game's operators: the first time each day that a hero sends flowers or kills a boss brings a reward by mail.
#include "data/static/hero/new_module_level_config.h"
#include "protocol/bonds.h"
#include "sandbox/gifts.h"
#include "sandbox/promotions/periods.h"

namespace sandbox {
namespace {

class OperatorGifts : public Feature {
 public:
  using Feature::Feature;

 private:
  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind == MessageType::SEND_FLOWER) mailGift(player, OperateActiveTemplateInfo::magpieFestival);
    if (deed.kind == Deed::bossKilled) mailGift(player, OperateActiveTemplateInfo::secondMagpieFestival);
  }

  void mailGift(Player& player, OperateActiveTemplateInfo::Kind kind) {
    auto* row = allTemplates::operateActiveTemplateList->getTemplate(kind);
    if (player.hero.isBot() || player.level < NewModuleLevelConfig::openLevel) return;
    if (!runningPeriod(world, player.hero, kind)) return;
    if (!mailedKinds_[player.id].insert(kind).second) return;
    world.mail(player.id, {row->name, "感谢参与活动，请收下今天的奖励。", goodsFor(player.hero, row->itemList)});
  }

  PerDay<std::set<int>> mailedKinds_{world, "operatorGifts"};
};

}  // namespace

void Features::addOperatorGifts(World& world) { world.feature<OperatorGifts>(); }

}  // namespace sandbox
