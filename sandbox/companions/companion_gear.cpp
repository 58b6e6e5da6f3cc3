// The equipment of companions. A better piece of equipment replaces the worn one and takes over its refinement. Spare pieces are used up to
// refine worn ones.
#include "core/events/companion.h"
#include "data/model/companions/five_equip_list.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/companions/refine_rules.h"
#include "data/static/goods/goods_template.h"
#include "protocol/item_uses.h"
#include "sandbox/bag/bag.h"
#include "sandbox/companions/companions.h"

namespace sandbox {

class CompanionGear : public Feature {
 public:
  explicit CompanionGear(World& theWorld) : Feature(theWorld) {
    on(MessageType::JINGLIAN_INFO, &CompanionGear::refine);
    on<CompanionRequest>(MessageType::SPECIAL_JINGLIAN_INFO, [this](Player& player, auto& request) {
      if (CompanionKind::isKnown(request.kind)) sendRefinement(player, request.kind);
      world.reportDeed(player, {MessageType::SPECIAL_JINGLIAN_INFO, 1, request.kind});
    });
  }

 private:
  static constexpr int MIN_STAGE_FOR_ALL_GEAR = 12;

  Companions& companions() { return world.feature<Companions>(); }

  static const FiveEquipTemplateInfo* gearRow(const GoodsTemplateInfo* goods) {
    auto* piece = goods && CategoryType::IsFiveEquip(goods->categoryId)
                      ? allTemplates::fiveEquipTemplateList->getTemplate(goods->property[0])
                      : nullptr;
    return piece && CompanionKind::isKnown(piece->categoryId) ? piece : nullptr;
  }

  void onLogin(Player& player) override {
    SpecialInfo gear;
    for (int kind : CompanionKind::ALL) {
      auto companion = companions().read(player.hero, kind);
      for (auto& [slot, piece] : companion.pieces) gear.pieces.push_back(piece);
    }
    if (!gear.pieces.empty()) player.send(MessageType::SPECIAL_INFO, gear);
  }

  void sendRefinement(Player& player, int kind) {
    RefineInfo info{kind, {}};
    auto companion = companions().read(player.hero, kind);
    for (auto& [slot, piece] : companion.pieces) info.list.push_back({slot, piece.level, piece.growValue});
    player.send(MessageType::SPECIAL_JINGLIAN_INFO, info);
  }

  void refreshPiece(Player& player, int kind, const SpecialInfo::Piece& piece) {
    player.send(MessageType::SPECIAL_INFO, SpecialInfo{{piece}});
    sendRefinement(player, kind);
    companions().refresh(player, kind);
  }

  Use useItem(Player& player, const GoodsTemplateInfo& goods, int count) override {
    auto* row = gearRow(&goods);
    if (!row || count != 1) return Use::notMine;
    auto& companion = companions().stateOf(player, row->categoryId);
    int stage = goods.property[2];
    auto worn = companion.pieces.find(row->place);
    if (companion.stage < std::min(stage, MIN_STAGE_FOR_ALL_GEAR)) {
      world.showTip(player, "伙伴的品阶不足");
      return Use::refused;
    }
    if (worn != companion.pieces.end() && worn->second.stage >= stage) {
      world.showTip(player, "已穿戴同样或更好的装备");
      return Use::refused;
    }
    auto& piece = companion.pieces[row->place];
    piece.templateId = row->templateId;
    piece.stage = stage;
    refreshPiece(player, row->categoryId, piece);
    return Use::used;
  }

  void refine(Player& player, const JinglianRequest& request) {
    auto& items = player.hero.items;
    auto item = std::ranges::find(items, request.goodsId, [](auto& entry) { return entry.second.id; });
    auto* row = item == items.end() ? nullptr : gearRow(allTemplates::goodsTemplateList->getTemplate(item->second.templateId));
    if (!row) return world.refuse(player, "没有这件装备");
    auto& pieces = companions().stateOf(player, row->categoryId).pieces;
    auto worn = pieces.find(row->place);
    if (worn == pieces.end() || worn->second.level >= Refining::MAX_LEVEL) return world.refuse(player, "没有可以炼化的装备");
    auto& piece = worn->second;
    piece.growValue += Refining::progressForFeeding(fiveEquipFight(row->categoryId, item->second.stage, row->place));
    while (piece.level < Refining::MAX_LEVEL && piece.growValue >= Refining::progressForNextLevel(piece.level)) {
      piece.growValue -= Refining::progressForNextLevel(piece.level);
      ++piece.level;
    }
    int slot = item->first;
    --item->second.count;
    if (item->second.count <= 0) items.erase(item);
    world.bag.sendSlots(player, {slot});
    refreshPiece(player, row->categoryId, piece);
  }
};

template class Listed<CompanionGear>;

}  // namespace sandbox
