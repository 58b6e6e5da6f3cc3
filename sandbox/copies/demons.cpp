// The demon dungeons, each of which can be won once a day. For gold, a VIP can clear without a fight all dungeons that were won on an
// earlier day.
#include <numeric>

#include "data/static/copies/copy_template.h"
#include "data/static/welfare/vip_template.h"
#include "sandbox/copies/copies.h"

namespace sandbox {
namespace {

class Demons : public CopyKind {
 public:
  explicit Demons(World& theWorld) : CopyKind(theWorld, allIds(), {.waves = 2, .minionId = IMP_ID, .minionsPerWave = 3}) {}

 private:
  static constexpr int IMP_ID = 10822;

  static std::vector<int> allIds() {
    std::vector<int> ids(CopyId::XM_LAST - CopyId::XM_FIRST + 1);
    std::iota(ids.begin(), ids.end(), int{CopyId::XM_FIRST});
    return ids;
  }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    bool isWonToday = copies().progress(player).bestToday[mission.copyId] > 0;
    if (isWonToday) world.refuse(player, "这个副本今天已经通关了");
    return !isWonToday;
  }

  std::optional<Goods> sweep(Player& player) override {
    auto& progress = copies().progress(player);
    auto sweptCopies = allTemplates::copyTemplateList->getXMCopy();
    std::erase_if(sweptCopies, [&](auto* copy) { return progress.best[copy->copyId] == 0 || progress.bestToday[copy->copyId] > 0; });
    auto* vip = allTemplates::vipTemplateList->getTemplate(player.hero.vipLevel());
    if (sweptCopies.empty() || !vip || vip->xiangmoCount == 0) {
      world.refuse(player, "现在无法扫荡");
      return {};
    }
    int price = 0;
    for (auto* copy : sweptCopies) price += copy->cost;
    if (!world.pay(player, {gold(price)})) return {};
    Goods goods;
    for (auto* copy : sweptCopies) copies().winWithoutFight(player, *copy->getFirstMission(), goods);
    return goods;
  }
};

}  // namespace

template class Listed<Demons>;

}  // namespace sandbox
