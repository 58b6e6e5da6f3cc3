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

class CompanionGear : public Topic {
 public:
  explicit CompanionGear(World& theWorld) : Topic(theWorld) {
    on(MessageType::JINGLIAN_INFO, &CompanionGear::refine);
    on<CompanionRequest>(MessageType::SPECIAL_JINGLIAN_INFO, [this](Player& player, auto& request) {
      if (CompanionKind::isKnown(request.kind)) tellRefinement(player, request.kind);
      world.did(player, {MessageType::SPECIAL_JINGLIAN_INFO, 1, request.kind});
    });
  }

 private:
  static constexpr int WEARS_ALL_FROM = 12;  // from this stage on, a companion can wear all equipment

  Companions& companions() { return world.topic<Companions>(); }

  static const FiveEquipTemplateInfo* pieceOf(const GoodsTemplateInfo* goods) {
    auto* piece = goods && CategoryType::IsFiveEquip(goods->categoryId)
                      ? allTemplates::fiveEquipTemplateList->getTemplate(goods->property[0])
                      : nullptr;
    return piece && CompanionKind::isKnown(piece->categoryId) ? piece : nullptr;
  }

  void loggedIn(Player& player) override {
    SpecialInfo all;
    for (int kind : CompanionKind::ALL) {
      auto companion = companions().read(player.hero, kind);
      for (auto& [place, piece] : companion.pieces) all.pieces.push_back(piece);
    }
    if (!all.pieces.empty()) player.send(MessageType::SPECIAL_INFO, all);
  }

  void tellRefinement(Player& player, int kind) {
    RefineInfo info{kind, {}};
    auto companion = companions().read(player.hero, kind);
    for (auto& [place, piece] : companion.pieces) info.list.push_back({place, piece.level, piece.growValue});
    player.send(MessageType::SPECIAL_JINGLIAN_INFO, info);
  }

  void tellPiece(Player& player, int kind, const SpecialInfo::Piece& piece) {
    player.send(MessageType::SPECIAL_INFO, SpecialInfo{{piece}});
    tellRefinement(player, kind);
    companions().changed(player, kind);
  }

  Use use(Player& player, const GoodsTemplateInfo& goods, int count) override {
    auto* row = pieceOf(&goods);
    if (!row || count != 1) return Use::notMine;
    auto& companion = companions().of(player, row->categoryId);
    int stage = goods.property[2];
    auto worn = companion.pieces.find(row->place);
    if (companion.stage < std::min(stage, WEARS_ALL_FROM)) return world.tip(player, "伙伴的品阶不足"), Use::refused;
    if (worn != companion.pieces.end() && worn->second.stage >= stage) return world.tip(player, "已穿戴同样或更好的装备"), Use::refused;
    auto& piece = companion.pieces[row->place];
    piece.templateId = row->templateId;
    piece.stage = stage;
    tellPiece(player, row->categoryId, piece);
    return Use::used;
  }

  void refine(Player& player, const JinglianRequest& request) {
    auto& items = player.hero.items;
    auto item = std::ranges::find(items, request.goodsId, [](auto& entry) { return entry.second.id; });
    auto* row = item == items.end() ? nullptr : pieceOf(allTemplates::goodsTemplateList->getTemplate(item->second.templateId));
    if (!row) return world.refuse(player, "没有这件装备");
    auto& pieces = companions().of(player, row->categoryId).pieces;
    auto worn = pieces.find(row->place);
    if (worn == pieces.end() || worn->second.level >= Refining::TOP_LEVEL) return world.refuse(player, "没有可以炼化的装备");
    auto& piece = worn->second;
    piece.growValue += Refining::progressOf(fiveEquipFight(row->categoryId, item->second.stage, row->place));
    while (piece.level < Refining::TOP_LEVEL && piece.growValue >= Refining::need(piece.level))
      piece.growValue -= Refining::need(piece.level++);
    int place = item->first;
    if (--item->second.count <= 0) items.erase(item);
    world.bag.tell(player, {place});
    tellPiece(player, row->categoryId, piece);
  }
};

template class Listed<CompanionGear>;

}  // namespace sandbox
