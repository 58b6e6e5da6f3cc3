// Simple promotions of the game's operators: the first time each day that a hero sends flowers or kills a boss brings a reward by mail.
#include "data/static/activities/operate_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "protocol/bonds.h"
#include "sandbox/gifts.h"
#include "sandbox/promotions/periods.h"

namespace sandbox {
namespace {

class OperatorGifts : public Topic {
 public:
  using Topic::Topic;

 private:
  static constexpr int FOR_FLOWERS = 10, FOR_A_BOSS = 12;  // kinds in the table of activities

  void did(Player& player, const Deed& deed) override {
    if (deed.kind == MessageType::SEND_FLOWER) earn(player, FOR_FLOWERS);
    if (deed.kind == Deed::bossKilled) earn(player, FOR_A_BOSS);
  }

  void earn(Player& player, int kind) {
    auto* row = allTemplates::operateActiveTemplateList->getTemplate(kind);
    if (player.hero.isBot() || player.level < NewModuleLevelConfig::openLevel) return;
    if (!row || !row->period.runs(timeFor(world, player.hero))) return;
    if (!earned_[player.id].insert(kind).second) return;
    world.mail(player.id, {row->name, "感谢参与活动，请收下今天的奖励。", goodsFor(player.hero, row->itemList)});
  }

  PerDay<std::set<int>> earned_{world, "operatorGifts"};  // the kinds that have been rewarded
};

}  // namespace

template class Listed<OperatorGifts>;

}  // namespace sandbox
