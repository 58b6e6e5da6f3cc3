// Handles requests for the skills, the equipment and the spirit stones of the child companion.
#include "data/static/child/child_template.h"
#include "data/static/companions/look_template.h"
#include "sandbox/bag/bag.h"
#include "sandbox/child/children.h"

namespace sandbox {

namespace {
class ChildTraining : public Topic {
 public:
  explicit ChildTraining(World& theWorld) : Topic(theWorld) {
    on(MessageType::CHILD_RANDOM_SKILL, &ChildTraining::draw);
    on(MessageType::CHILD_OPERATE_SKILL, &ChildTraining::operate);
    on(MessageType::CHILD_FUSION_SKILL, &ChildTraining::fuse);
    on(MessageType::CHILD_EQUIP_CHANGE, &ChildTraining::refine);
    on(MessageType::CHILD_EQUIP_LINGSHI_EQUIP, &ChildTraining::inlay);
    on(MessageType::LINGSHI_OPERATE, &ChildTraining::merge);
  }

 private:
  using Child = ChildInfoRecord;
  Children& children() { return world.topic<Children>(); }

  bool payDraws(Player& player, Child& child, int count) {
    if (count == 1 && child.randomSkillTime <= world.seconds()) {
      child.randomSkillTime = world.seconds() + World::DAY;
      return true;
    }
    bool byPages = count == 1 && world.owns(player.hero, Child::PAGE_ITEM) >= Child::DRAW_PRICE;
    return world.pay(player, {byPages ? GoodsEntry{Child::PAGE_ITEM, Child::DRAW_PRICE} : gold(Child::DRAW_PRICE * count)});
  }

  void draw(Player& player, const ChildByte& request) {
    auto& child = children().of(player).child;
    auto& bag = child.bagSkillList;
    auto& rows = allTemplates::childSkillAttrTemplateList->getTemplates();
    bool may = child.level >= Child::SKILLS_FROM && (request.value == 1 || request.value == 10) && !rows.empty();
    if (!may) return world.refuse(player, "现在无法抽取技能");
    if (std::ssize(bag) + request.value > Child::BAG_PLACES) return world.refuse(player, "技能格不足，请先精修");
    if (!payDraws(player, child, request.value)) return;
    ChildDrawnSkills drawn;
    for (int position = 1; std::ssize(drawn.skills) < request.value; ++position) {
      if (std::ranges::count(bag, position, &ChildSkill::position)) continue;
      auto& row = world.anyOf(rows);
      bag.push_back({position, row.groupId, row.stage, 1});
      drawn.skills.push_back({row.groupId, row.stage, position});
    }
    children().changed(player);
    player.send(MessageType::CHILD_RANDOM_SKILL, drawn);
  }

  void operate(Player& player, const ChildSkillRequest& request) {
    enum { done, sameIsEquipped, allPlacesTaken };
    auto& bag = children().of(player).child.bagSkillList;
    auto skill = std::ranges::find(bag, request.position, &ChildSkill::position);
    if (skill == bag.end()) return world.refuse(player, "没有这个技能");
    bool equips = request.operation == ChildSkillRequest::equip;
    int result = done;
    if (equips && std::ranges::count(bag, 1, &ChildSkill::equipped) >= Child::MOST_EQUIPPED) result = allPlacesTaken;
    if (equips && std::ranges::any_of(bag, [&](auto& other) { return other.equipped && other.skillId == skill->skillId; }))
      result = sameIsEquipped;
    if (result == done) skill->equipped = equips;
    result == done ? children().changed(player) : world.refuse(player);
    player.send(MessageType::CHILD_OPERATE_SKILL, ChildByte{result});
  }

  // Merges equal skills into the best of them, which is then equipped if any of them was.
  void fuse(Player& player) {
    constexpr int EXP_A_GRADE = 100, PAGES_A_GRADE = 5;
    auto& child = children().of(player).child;
    if (child.level < Child::SKILLS_FROM) return world.refuse(player, "现在无法精修");
    auto all = std::exchange(child.bagSkillList, {});
    std::ranges::stable_sort(all, std::greater{}, [](auto& skill) { return std::tuple(skill.stage, skill.exp, skill.equipped); });
    ChildFusion result{.success = 1};
    for (auto& skill : all) {
      auto kept = std::ranges::find(child.bagSkillList, skill.skillId, &ChildSkill::skillId);
      if (kept == child.bagSkillList.end()) {
        child.bagSkillList.push_back(skill);
        continue;
      }
      kept->equipped |= skill.equipped;
      kept->exp += skill.exp + EXP_A_GRADE * skill.stage;
      for (auto& step : allTemplates::childSkillExpTemplateList->getTemplates())
        if (step.stage == kept->stage && step.totleExp <= kept->exp) kept->level = std::max(kept->level, step.level);
      ++result.skills;
      result.pages += PAGES_A_GRADE * skill.stage;
    }
    if (result.pages > 0) world.give(player, {{Child::PAGE_ITEM, result.pages}});
    children().changed(player);
    player.send(MessageType::CHILD_FUSION_SKILL, result);
  }

  ChildPiece* pieceAt(Player& player, int position) {
    for (auto& piece : children().of(player).pieces)
      if (piece.position == position) return &piece;
    world.refuse(player, "这件装备还没有激活");
    return nullptr;
  }

  void refine(Player& player, const ChildByte& request) {
    auto* piece = pieceAt(player, request.value);
    auto* row = allTemplates::childEquipTemplateList->getTemplate(request.value);
    if (!piece || !row || !children().payOrBuy(player, firstGoods(row->costGoods), {copper(row->costGold)})) return;
    children().drawSuit(*piece);
    children().changed(player);
  }

  static int shapeOf(int templateId) {  // 0 if the item is no spirit stone
    for (int shape = 1; shape <= ChildPiece::SHAPES; ++shape)
      if (ChildPiece::STONE_OF_SHAPE[shape - 1] == templateId) return shape;
    return 0;
  }
  static int placeOfStone(Player& player, int64_t goodsId) {  // position in the bag; 0 if the player has no such spirit stone
    for (auto& [place, item] : player.hero.items)
      if (item.id == goodsId && shapeOf(item.templateId)) return place;
    return 0;
  }

  void inlay(Player& player, const InlayRequest& request) {
    auto* piece = pieceAt(player, request.position);
    if (!piece) return;
    auto inlaid = std::ranges::find(piece->stones, request.slot, &InlaidStone::slot);
    int place = placeOfStone(player, request.goodsId);
    if (request.action == InlayRequest::takeOff && inlaid != piece->stones.end()) {
      if (!returnStone(player, *inlaid)) return world.refuse(player, "背包已满");
      piece->stones.erase(inlaid);
    } else if (place && inlaid == piece->stones.end() && request.slot >= 1 && request.slot <= ChildPiece::SLOTS) {
      auto stone = player.hero.items.extract(place).mapped();
      piece->stones.push_back(
          {request.slot, stone.stage, stone.strengthLevel, stone.strengthTimes, shapeOf(stone.templateId), stone.templateId});
      world.bag.tell(player, {place});
    } else return world.refuse(player, "现在无法镶嵌");
    children().changed(player);
  }

  bool returnStone(Player& player, const InlaidStone& stone) {
    int place = Bag::FIRST;
    while (player.hero.items.contains(place)) ++place;  // where the bag will put the stone
    if (world.bag.put(player, {stone.templateId, 1}) > 0) return false;
    auto& item = player.hero.items.at(place);
    item.stage = stone.stage;
    item.strengthLevel = stone.level;
    item.strengthTimes = stone.type;
    world.bag.tell(player, {place});
    return true;
  }

  void merge(Player& player, const StoneMergeRequest& request) {
    auto& items = player.hero.items;
    std::vector places{placeOfStone(player, request.main), placeOfStone(player, request.first), placeOfStone(player, request.second)};
    auto fits = [&](int place) {
      return place && std::ranges::count(places, place) == 1 && items[place].templateId == items[places[0]].templateId &&
             items[place].strengthLevel == items[places[0]].strengthLevel;
    };
    if (!std::ranges::all_of(places, fits) || items[places[0]].strengthLevel >= TOP_STONE_LEVEL) {
      world.refuse(player);
      return player.send(MessageType::LINGSHI_OPERATE, ChildByte{0});
    }
    auto& main = items[places[0]];
    if (!world.pay(player, {copper(static_cast<int>(stoneMergeCost(main.stage, main.strengthLevel)))})) return;
    ++main.strengthLevel;
    items.erase(places[1]);
    items.erase(places[2]);
    world.bag.tell(player, places);
    player.send(MessageType::LINGSHI_OPERATE, ChildByte{1});
  }
};
}  // namespace

template class Listed<ChildTraining>;

}  // namespace sandbox
