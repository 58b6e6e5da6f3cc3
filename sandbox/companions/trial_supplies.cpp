// Free materials for companions on the trial server. A hero gets the materials for a companion when its page is opened for the first time,
// because the materials for all seven companions would fill a third of the bag.
#include "data/static/companions/five_equip_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/goods_template.h"
#include "sandbox/companions/companions.h"

namespace sandbox {

class CompanionSupplies : public Feature {
 public:
  using Feature::Feature;

 private:
  struct SuppliedKinds {
    std::set<int> kinds;
    void fields(auto& io) { io(kinds); }
  };

  static Goods suppliesOf(const CompanionFacts& facts) {
    auto& goods = *allTemplates::goodsTemplateList;
    Goods supplies{{facts.advanceItem.id, 300}, {facts.wishCard.id, 5}};
    for (auto& pill : facts.pills) supplies.push_back({pill.id, 20});
    for (auto* book : goods.getTemplateListByCategoryId(CompanionFacts::SKILL_BOOK_CATEGORY)) supplies.push_back({book->templateId, 10});
    for (auto* look : allTemplates::huaxingTemplateList->ofKind(facts.kind))
      if (allTemplates::huaXingStarTemplateList->getTemplate(facts.kind, look->id, 1))  // appearances without stars are for VIPs only
        supplies.push_back({entryAt(look->itemList, 0).goodsTemplateId, 7});
    if (CompanionKind::hasTalents(facts.kind))
      for (int slotNumber = 1; slotNumber <= 3; ++slotNumber) supplies.push_back({TalentRules(facts.kind).itemId(slotNumber), 30});
    if (facts.kind == CompanionKind::wing)
      for (int slotNumber = 0; slotNumber <= 2; ++slotNumber) supplies.push_back({Runes{}.itemForNextLevel(slotNumber), 15});
    for (auto* piece : goods.getTemplateListByCategoryId(CategoryType::FIVE_EQUIP))
      if (piece->companionOfPiece() == facts.kind) {
        supplies.insert(supplies.begin(), {piece->templateId, 1});  // a spare piece of equipment, consumed to refine the worn one
        break;
      }
    return supplies;
  }

  void onDeed(Player& player, const Deed& deed) override {
    CompanionKind::Kind kind{static_cast<int>(deed.objectId)};
    if (deed.kind != MessageType::SPECIAL_JINGLIAN_INFO || !player.hero.isOnTrial() || !CompanionKind::isKnown(kind)) return;
    if (suppliedKinds_[player.id].kinds.insert(kind).second) world.give(player, suppliesOf(companionFacts(kind)));
  }

  PerHero<SuppliedKinds> suppliedKinds_{world, "companionSupplies"};
};

void Features::addCompanionSupplies(World& world) { world.feature<CompanionSupplies>(); }

}  // namespace sandbox
