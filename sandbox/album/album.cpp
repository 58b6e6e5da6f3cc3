// The album of costumes and of the companions' appearances. It stores no state: whatever the hero owns counts as collected. Two, four
// and six collected pieces of a series raise the hero's attributes.
#include "data/static/activities/tu_jian_template.h"
#include "protocol/daily.h"
#include "sandbox/companions/companions.h"
#include "sandbox/hero/wardrobes.h"

namespace sandbox {

class Album : public Topic {
 public:
  explicit Album(World& theWorld) : Topic(theWorld) { on(MessageType::COLLECT_INFO, &Album::show); }

 private:
  bool hasLook(const Hero& hero, const TuJianTemplateInfo& series, const std::vector<int64_t>& look) {
    int kind = static_cast<int>(numberAt(look, 0)), id = static_cast<int>(numberAt(look, 1));
    if (kind == TuJianTemplateInfo::COSTUME)
      return std::ranges::count(world.topic<Wardrobes>().costumesOf(hero).owned, series.costumeFor(hero.career)) > 0;
    if (!CompanionKind::isKnown(kind)) return false;
    auto companion = world.topic<Companions>().read(hero, kind);
    return id <= companion.stage || companion.specialLooks.contains(id);
  }

  std::vector<int> slotsOf(const Hero& hero, const TuJianTemplateInfo& series) {
    std::vector<int> slots;
    for (int slot = 1; auto& look : series.item) {
      if (hasLook(hero, series, look)) slots.push_back(slot);
      ++slot;
    }
    return slots;
  }

  void show(Player& player) {
    CollectInfo info;
    for (int id = 1; auto* series = allTemplates::tuJianTemplateList->getTemplate(id); ++id)
      info.series.push_back({id, slotsOf(player.hero, *series)});
    player.send(MessageType::COLLECT_INFO, info);
  }

  void addPowers(const Hero& hero, Attributes& sum) override {
    if (hero.isBot()) return;
    for (auto& series : allTemplates::tuJianTemplateList->getTemplates()) sum.add(series.bonusFor(slotsOf(hero, series).size()));
  }
};

template class Listed<Album>;

}  // namespace sandbox
