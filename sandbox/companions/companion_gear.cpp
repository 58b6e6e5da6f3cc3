// The equipment of companions. A better piece of equipment replaces the worn one and takes over its refinement. Spare pieces are used up to
// refine worn ones.
#include "core/events/companions.h"
#include "data/model/companions/five_equip_list.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/companions/refine_rules.h"
#include "data/static/goods/goods_template.h"
#include "protocol/item_uses.h"
#include "sandbox/bag/bag.h"
#include "sandbox/companions/companions.h"

namespace sandbox {

// Both ways to change a piece, wearing and refining, identify the goods through gearRow() and work
// on the pieces stored in the companion's state, one for each place. Both finish with
// refreshPiece().
class CompanionGear : public Feature {
 public:
  explicit CompanionGear(World& theWorld) : Feature(theWorld) {
    on(MessageType::JINGLIAN_INFO, &CompanionGear::refine);
    on(MessageType::SPECIAL_JINGLIAN_INFO, [this](Player& player, auto& request) {
      if (CompanionKind::isKnown(request.kind)) sendRefinement(player, request.kind);
      world.reportDeed(player, {MessageType::SPECIAL_JINGLIAN_INFO, 1, request.kind});
    });
  }

 private:
  Companions& companions() { return world.feature<Companions>(); }

  // Returns nullptr for anything that is not equipment of a known companion, including null goods.
  // Callers can therefore use the row's companion without checking it again.
  static const FiveEquipTemplateInfo* gearRow(const GoodsTemplateInfo* goods) {
    if (!goods || !CategoryType::IsFiveEquip(goods->categoryId)) return nullptr;
    auto* piece = allTemplates::fiveEquipTemplateList->getTemplate(goods->companionPieceId());
    return piece && CompanionKind::isKnown(piece->companion()) ? piece : nullptr;
  }

  void onLogin(Player& player) override {
    SpecialInfo gear;
    for (auto kind : CompanionKind::ALL) {
      auto companion = companions().read(player.hero, kind);
      for (auto& [slotNumber, piece] : companion.pieces) gear.pieces.push_back(piece);
    }
    if (!gear.pieces.empty()) player.send(MessageType::SPECIAL_INFO, gear);
  }

  void sendRefinement(Player& player, CompanionKind::Kind kind) {
    RefineInfo info{kind, {}};
    auto companion = companions().read(player.hero, kind);
    for (auto& [slotNumber, piece] : companion.pieces) info.pieces.push_back({slotNumber, piece.level, piece.growValue});
    player.send(MessageType::SPECIAL_JINGLIAN_INFO, info);
  }

  // The first message carries only the changed piece, the second the refinement of all the
  // companion's pieces. Call it after the change is stored, since the later steps read the saved
  // state.
  void refreshPiece(Player& player, CompanionKind::Kind kind, const SpecialInfo::Piece& piece) {
    player.send(MessageType::SPECIAL_INFO, {{piece}});
    sendRefinement(player, kind);
    companions().refresh(player, kind);
  }

  // On success it does not take the item out of the bag itself, unlike refine(), and only returns
  // `used`.
  UseResult useItem(Player& player, const GoodsTemplateInfo& goods, int count) override {
    auto* row = gearRow(&goods);
    if (!row || count != 1) return UseResult::notMine;
    auto& companion = companions().stateOf(player, row->companion());
    int stage = goods.stageOfPiece();
    auto* worn = findIn(companion.pieces, row->place);
    // The required stage is capped. If the cap were 5, a piece of stage 3 would need a companion
    // of stage 3, but a piece of stage 8 only one of stage 5.
    if (companion.stage < std::min(stage, CompanionStage::MIN_FOR_ALL_GEAR)) {
      world.showTip(player, "伙伴的品阶不足");
      return UseResult::refused;
    }
    if (worn && worn->stage >= stage) {
      world.showTip(player, "已穿戴同样或更好的装备");
      return UseResult::refused;
    }
    // Creates the entry if the place is empty, which is why it comes after the refusals. Only the
    // template and stage are overwritten, so level and growValue carry over from the old piece.
    auto& piece = companion.pieces[row->place];
    piece.templateId = row->templateId;
    piece.stage = stage;
    refreshPiece(player, row->companion(), piece);
    return UseResult::used;
  }

  void refine(Player& player, const JinglianRequest& request) {
    auto& items = player.hero.items;
    // The request names one particular item by its own id, while the map is keyed by bag slot,
    // hence the search.
    auto item = std::ranges::find(items, request.goodsId, [](auto& entry) { return entry.second.id; });
    auto* row = item == items.end() ? nullptr : gearRow(rowOf(item->second));
    if (!row) return world.refuse(player, "没有这件装备");
    // The fed piece refines whatever is worn at its own place on its own companion.
    auto* worn = findIn(companions().stateOf(player, row->companion()).pieces, row->place);
    if (!worn || worn->level >= Refining::MAX_LEVEL) return world.refuse(player, "没有可以炼化的装备");
    worn->growValue += Refining::progressForFeeding(fiveEquipFight(row->companion(), item->second.stage, row->place));
    // One feeding can bring several levels. If the next two cost 100 and 150, a growValue of 270
    // gives both and leaves 20 towards the following one. At the top level the loop stops and the
    // remainder stays.
    while (worn->level < Refining::MAX_LEVEL && worn->growValue >= Refining::progressForNextLevel(worn->level)) {
      worn->growValue -= Refining::progressForNextLevel(worn->level);
      ++worn->level;
    }
    // The slot is copied first because erase() makes the iterator invalid, and the client must
    // still be told about the emptied slot.
    int bagSlot = item->first;
    --item->second.count;
    if (item->second.count <= 0) items.erase(item);
    world.bag.sendSlots(player, {bagSlot});
    refreshPiece(player, row->companion(), *worn);
  }
};

void Features::addCompanionGear(World& world) { world.feature<CompanionGear>(); }

}  // namespace sandbox
