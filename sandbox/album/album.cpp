// The album of costumes and of the companions' appearances. It stores no state: whatever the hero owns counts as collected. Two, four
// and six collected pieces of a series raise the hero's attributes.
#include "protocol/album.h"

#include "data/static/activities/tu_jian_template.h"
#include "sandbox/companions/companions.h"
#include "sandbox/outfits/wardrobes.h"

namespace sandbox {

class Album : public Feature {
 public:
  explicit Album(World& theWorld) : Feature(theWorld) { on(MessageType::COLLECT_INFO, &Album::sendCollection); }

 private:
  bool hasLook(const Hero& hero, const TuJianTemplateInfo& series, const TuJianTemplateInfo::Look& look) {
    if (look.kind == TuJianTemplateInfo::COSTUME)
      return contains(world.feature<Wardrobes>().costumesOf(hero).owned, series.costumeIdFor(hero.career));
    if (!CompanionKind::isKnown(look.kind)) return false;
    auto companion = world.feature<Companions>().read(hero, CompanionKind::Kind{look.kind});
    return look.id <= companion.stage || companion.specialLooks.contains(look.id);
  }

  std::vector<int> collectedLooks(const Hero& hero, const TuJianTemplateInfo& series) {
    std::vector<int> lookNumbers;
    for (auto [lookNumber, look] : numbered(series.item))
      if (hasLook(hero, series, look)) lookNumbers.push_back(lookNumber);
    return lookNumbers;
  }

  void sendCollection(Player& player) {
    CollectInfo info;
    for (int id = 1; auto* series = allTemplates::tuJianTemplateList->getTemplate(id); ++id)
      info.series.push_back({id, collectedLooks(player.hero, *series)});
    player.send(MessageType::COLLECT_INFO, info);
  }

  void addAttributes(const Hero& hero, Attributes& sum) override {
    if (hero.isBot()) return;
    for (auto& series : allTemplates::tuJianTemplateList->getTemplates()) sum.add(series.bonusFor(collectedLooks(hero, series).size()));
  }
};

void Features::addAlbum(World& world) { world.feature<Album>(); }

}  // namespace sandbox
