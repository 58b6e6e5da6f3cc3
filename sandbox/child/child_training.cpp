// Handles requests for the skills, the equipment and the spirit stones of the child companion.
#include "data/static/child/child_template.h"
#include "data/static/companions/look_template.h"
#include "sandbox/bag/bag.h"
#include "sandbox/child/children.h"

namespace sandbox {

namespace {
// Holds no state of its own: skills and pieces belong to Children, stones in the bag to the hero.
// Handlers check the request, then take payment, then change the state, so that a refusal leaves
// everything as it was. Changes to the child end with children().refresh().
class ChildTraining : public Feature {
 public:
  explicit ChildTraining(World& theWorld) : Feature(theWorld) {
    on(MessageType::CHILD_RANDOM_SKILL, &ChildTraining::drawSkills);
    on(MessageType::CHILD_OPERATE_SKILL, &ChildTraining::equipOrRemoveSkill);
    on(MessageType::CHILD_FUSION_SKILL, &ChildTraining::fuseSkills);
    on(MessageType::CHILD_EQUIP_CHANGE, &ChildTraining::refineSuit);
    on(MessageType::CHILD_EQUIP_LINGSHI_EQUIP, &ChildTraining::inlayStone);
    on(MessageType::LINGSHI_OPERATE, &ChildTraining::mergeStones);
  }

 private:
  using Child = ChildInfoRecord;
  Children& children() { return world.feature<Children>(); }

  bool payForDraws(Player& player, Child& child, int count) {
    // The free draw returns a full day after it was used, not at midnight. It covers a single
    // draw; ten draws at once leave it untouched.
    if (count == 1 && child.randomSkillTime <= world.now()) {
      child.randomSkillTime = world.now() + World::SECONDS_PER_DAY;
      return true;
    }
    // Pages pay for a single draw if there are enough of them, otherwise gold does. The same
    // number is the price in pages and in gold, and ten draws cost ten times as much gold.
    bool paysWithPages = count == 1 && world.countOwned(player.hero, Child::SKILL_PAGE_ITEM_ID) >= Child::SKILL_DRAW_PRICE;
    if (paysWithPages) return world.pay(player, {{Child::SKILL_PAGE_ITEM_ID, Child::SKILL_DRAW_PRICE}});
    return world.pay(player, {gold(Child::SKILL_DRAW_PRICE * count)});
  }

  void drawSkills(Player& player, const ChildSkillDrawRequest& request) {
    auto& child = children().stateOf(player).child;
    auto& bag = child.bagSkillList;
    auto& rows = allTemplates::childSkillAttrTemplateList->getTemplates();
    // The test for rows protects the random choice below, which needs at least one.
    bool canDraw = child.level >= Child::SKILLS_UNLOCK_LEVEL && (request.count == 1 || request.count == 10) && !rows.empty();
    if (!canDraw) return world.refuse(player, "现在无法抽取技能");
    if (std::ssize(bag) + request.count > Child::SKILL_BAG_SIZE) return world.refuse(player, "技能格不足，请先精修");
    if (!payForDraws(player, child, request.count)) return;
    ChildDrawnSkills drawn;
    // Fills the lowest free positions. If 1, 3 and 4 are taken, one draw goes to 2, and ten go to
    // 2 and 5 to 13. The space check above keeps new positions within the bag.
    for (int position = 1; std::ssize(drawn.skills) < request.count; ++position) {
      if (contains(bag, position, &ChildSkill::position)) continue;
      auto& row = world.randomElement(rows);
      bag.push_back({position, row.groupId, row.stage, 1});
      drawn.skills.push_back({row.groupId, row.stage, position});
    }
    children().refresh(player);
    player.send(MessageType::CHILD_RANDOM_SKILL, drawn);
  }

  void equipOrRemoveSkill(Player& player, const ChildSkillRequest& request) {
    using Result = ChildSkillResult;
    auto& bag = children().stateOf(player).child.bagSkillList;
    auto* skill = findBy(bag, request.position, &ChildSkill::position);
    if (!skill) return world.refuse(player, "没有这个技能");
    bool isEquipping = request.operation == ChildSkillRequest::equip;
    auto result = Result::done;
    if (isEquipping && std::ranges::count(bag, 1, &ChildSkill::equipped) >= Child::MAX_EQUIPPED_SKILLS) result = Result::allSlotsTaken;
    // Overrides the result above if both apply. Equipping a skill that is already equipped also
    // ends here, because the search includes the skill itself.
    if (isEquipping && std::ranges::any_of(bag, [&](auto& other) { return other.equipped && other.skillId == skill->skillId; }))
      result = Result::sameIsEquipped;
    if (result == Result::done) {
      skill->equipped = isEquipping;
      children().refresh(player);
    } else world.refuseSilently(player);
    // Sent after a failure too, since the silent refusal does not give the reason.
    player.send(MessageType::CHILD_OPERATE_SKILL, Result{result});
  }

  // Merges equal skills into the best of them, which is then equipped if any of them was.
  void fuseSkills(Player& player) {
    constexpr int EXP_PER_STAGE = 100, PAGES_PER_STAGE = 5;
    auto& child = children().stateOf(player).child;
    if (child.level < Child::SKILLS_UNLOCK_LEVEL) return world.refuse(player, "现在无法精修");
    auto unfused = child.bagSkillList;
    child.bagSkillList.clear();
    // Puts the highest stage first, then the most experience, then equipped before unequipped. The
    // first skill met for an id is thus the best, and the loop can merge the others into it.
    std::ranges::stable_sort(unfused, std::greater{}, [](auto& skill) { return std::tuple(skill.stage, skill.exp, skill.equipped); });
    ChildFusion result{.success = 1};
    for (auto& skill : unfused) {
      auto* merged = findBy(child.bagSkillList, skill.skillId, &ChildSkill::skillId);
      if (!merged) {
        // The kept skill retains its position. Gaps left by merged ones are filled by later draws.
        child.bagSkillList.push_back(skill);
        continue;
      }
      merged->equipped |= skill.equipped;
      // A stage 2 skill with 30 experience adds 30 + 100 * 2 = 230, and returns 5 * 2 = 10 pages
      // below.
      merged->exp += skill.exp + EXP_PER_STAGE * skill.stage;
      // Takes the highest level whose total experience is reached within the skill's stage. The
      // maximum makes the order of the rows irrelevant and keeps the level from falling. Merging
      // does not raise the stage.
      for (auto& step : allTemplates::childSkillExpTemplateList->getTemplates())
        if (step.stage == merged->stage && step.totleExp <= merged->exp) merged->level = std::max(merged->level, step.level);
      ++result.skills;
      result.pages += PAGES_PER_STAGE * skill.stage;
    }
    if (result.pages > 0) world.give(player, {{Child::SKILL_PAGE_ITEM_ID, result.pages}});
    children().refresh(player);
    player.send(MessageType::CHILD_FUSION_SKILL, result);
  }

  // Sends the refusal itself, so callers just stop on nullptr. The pointer leads into the player's
  // stored pieces, and changes through it are lasting.
  ChildPiece* requirePiece(Player& player, int position) {
    for (auto& piece : children().stateOf(player).pieces)
      if (piece.position == position) return &piece;
    world.refuse(player, "这件装备还没有激活");
    return nullptr;
  }

  void refineSuit(Player& player, const SuitRefineRequest& request) {
    auto* piece = requirePiece(player, request.pieceNumber);
    auto* row = allTemplates::childEquipTemplateList->getTemplate(request.pieceNumber);
    // The payment stands last in the condition, so nothing is taken if the piece or its row is
    // missing.
    if (!piece || !row || !children().payWithItemsOrGold(player, entryAt(row->costGoods, 0), {copper(row->costGold)})) return;
    children().randomizeSuit(*piece);
    children().refresh(player);
  }

  static int shapeOf(int templateId) {  // 0 if the item is no spirit stone
    for (int shape = 1; shape <= ChildPiece::STONE_SHAPES; ++shape)
      if (ChildPiece::STONE_ID_BY_SHAPE[shape - 1] == templateId) return shape;
    return 0;
  }
  static int findStoneSlot(Player& player, int64_t goodsId) {  // slot of the bag; 0 if the player has no such spirit stone
    // Searches by the item's own id, because the request does not name a bag slot. An item that is
    // no spirit stone counts as not found, which keeps other equipment from being inlaid or
    // merged.
    for (auto& [bagSlot, item] : player.hero.items)
      if (item.id == goodsId && shapeOf(item.templateId)) return bagSlot;
    return 0;
  }

  void inlayStone(Player& player, const InlayRequest& request) {
    auto* piece = requirePiece(player, request.pieceNumber);
    if (!piece) return;
    auto inlaid = std::ranges::find(piece->stones, request.slotNumber, &InlaidStone::slotNumber);
    int bagSlot = findStoneSlot(player, request.stoneId);
    if (request.action == InlayRequest::takeOff && inlaid != piece->stones.end()) {
      // The stone goes into the bag before it leaves the piece, so with a full bag it stays inlaid
      // and is not lost.
      if (!returnStone(player, *inlaid)) return world.refuse(player, "背包已满");
      piece->stones.erase(inlaid);
    } else if (bagSlot && inlaid == piece->stones.end() && request.slotNumber >= 1 && request.slotNumber <= ChildPiece::STONE_SLOTS) {
      // Takes the item out of the bag and turns it into an inlaid stone, with strengthTimes stored
      // as the type. returnStone() must reverse the same fields, or a stone would change by being
      // inlaid and taken off. The item's id is not carried over.
      auto stone = player.hero.items.extract(bagSlot).mapped();
      piece->stones.push_back({.slotNumber = request.slotNumber,
                               .stage = stone.stage,
                               .level = stone.strengthLevel,
                               .type = stone.strengthTimes,
                               .shape = shapeOf(stone.templateId),
                               .templateId = stone.templateId});
      world.bag.sendSlots(player, {bagSlot});
    } else return world.refuse(player, "现在无法镶嵌");
    children().refresh(player);
  }

  bool returnStone(Player& player, const InlaidStone& stone) {
    // Relies on the bag using its lowest free slot. If the bag chose another, the values below
    // would go to a wrong item or at() would throw.
    int bagSlot = Bag::FIRST_BAG_SLOT;
    while (player.hero.items.contains(bagSlot)) ++bagSlot;  // where the bag will put the stone
    if (world.bag.addAndReturnRest(player, {stone.templateId, 1}) > 0) return false;
    auto& item = player.hero.items.at(bagSlot);
    item.stage = stone.stage;
    item.strengthLevel = stone.level;
    item.strengthTimes = stone.type;
    // The stage, level and type were set after the bag added the stone, so the client needs the
    // slot again.
    world.bag.sendSlots(player, {bagSlot});
    return true;
  }

  void mergeStones(Player& player, const StoneMergeRequest& request) {
    auto& items = player.hero.items;
    // The first slot holds the stone to raise, the other two those that are used up. This order
    // matters below.
    std::vector stoneSlots{findStoneSlot(player, request.raisedId), findStoneSlot(player, request.firstUsedId),
                           findStoneSlot(player, request.secondUsedId)};
    auto fits = [&](int bagSlot) {
      // Slot 0 means not found. A slot that occurs twice means that one stone was named for two
      // roles, which would make the merge cheaper.
      if (!bagSlot || std::ranges::count(stoneSlots, bagSlot) > 1) return false;
      const Item& stone = items[bagSlot];
      const Item& main = items[stoneSlots[0]];
      // Stage and type may differ; the raised stone keeps its own.
      return stone.templateId == main.templateId && stone.strengthLevel == main.strengthLevel;
    };
    // The check starts with the first slot and stops at a misfit, so a missing main stone never
    // reaches items[], which would create an empty item.
    if (!std::ranges::all_of(stoneSlots, fits) || items[stoneSlots[0]].strengthLevel >= MAX_STONE_LEVEL) {
      world.refuseSilently(player);
      return player.send(MessageType::LINGSHI_OPERATE, StoneMergeResult{false});
    }
    auto& main = items[stoneSlots[0]];
    // The cost depends on the level before the raise.
    if (!world.pay(player, {copper(static_cast<int>(stoneMergeCost(main.stage, main.strengthLevel)))})) return;
    ++main.strengthLevel;
    // Erasing other entries leaves the reference to the main stone valid, as maps guarantee.
    items.erase(stoneSlots[1]);
    items.erase(stoneSlots[2]);
    world.bag.sendSlots(player, stoneSlots);
    player.send(MessageType::LINGSHI_OPERATE, StoneMergeResult{true});
  }
};
}  // namespace

void Features::addChildTraining(World& world) { world.feature<ChildTraining>(); }

}  // namespace sandbox
