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
  explicit Demons(World& theWorld) : CopyKind(theWorld, allIds(), {.waves = 2, .minion = IMP, .minions = 3}) {}

 private:
  static constexpr int IMP = 10822;

  static std::vector<int> allIds() {
    std::vector<int> ids(CopyId::XM_LAST - CopyId::XM_FIRST + 1);
    std::iota(ids.begin(), ids.end(), int{CopyId::XM_FIRST});
    return ids;
  }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    if (copies().progress(player).today[mission.copyId] > 0) return world.refuse(player, "这个副本今天已经通关了"), false;
    return true;
  }

  std::optional<Goods> sweep(Player& player) override {
    auto& his = copies().progress(player);
    auto due = allTemplates::copyTemplateList->getXMCopy();
    std::erase_if(due, [&](auto* copy) { return his.best[copy->copyId] == 0 || his.today[copy->copyId] > 0; });
    auto* vip = allTemplates::vipTemplateList->getTemplate(player.hero.vipLevel());
    if (due.empty() || !vip || vip->xiangmoCount == 0) return world.refuse(player, "现在无法扫荡"), std::nullopt;
    int price = 0;
    for (auto* copy : due) price += copy->cost;
    if (!world.pay(player, {gold(price)})) return {};
    Goods goods;
    for (auto* copy : due) copies().passUnfought(player, *copy->getFirstMission(), goods);
    return goods;
  }
};

}  // namespace

template class Listed<Demons>;

}  // namespace sandbox
