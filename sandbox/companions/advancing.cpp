// Upgrades of companions: stages, pills and skills. Each attempt at the next stage adds to the wish value. When the wish value is full,
// the companion reaches the stage.
#include "data/static/companions/companion_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/hero/skill_template.h"
#include "protocol/item_uses.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/companions/companions.h"

namespace sandbox {

class Advancing : public Feature {
 public:
  explicit Advancing(World& theWorld) : Feature(theWorld) {
    for (auto kind : CompanionKind::ALL) {
      auto& messages = companionMessages(kind);
      on(messages.advance, [=, this](Player& player, auto& request) { advance(player, kind, request.autoBuy); });
      for (auto [type, pill] : {std::pair{messages.qianNeng, CompanionFacts::potential}, {messages.chengZhang, CompanionFacts::growth}})
        on(type, [=, this](Player& player, auto& request) { usePills(player, kind, pill, request.count); });
      on(messages.skill, [=, this](Player& player, auto& request) { raiseSkill(player, kind, request); });
    }
    on(MessageType::FEISHENG_UPDATE,
       [this](Player& player, auto& request) { usePills(player, request.kind, CompanionFacts::ascension, request.count); });
    on(MessageType::BLESS_USE, &Advancing::useWishCard);
    world.feature<SmallTalk>().newsSources.push_back([this](const Hero& bot) {
      auto kind = CompanionKind::ALL[bot.id % std::ssize(CompanionKind::ALL)];
      int stage = companions().read(bot, kind).stage;
      return stage > 0 ? stageNotice(kind, stage) : PlayerNotice{};
    });
  }

 private:
  static constexpr int WISH_PER_ATTEMPT = 10, MIN_STAGE_FOR_WISH_EXPIRY = 4;

  Companions& companions() { return world.feature<Companions>(); }

  // The row of the companion's current stage. If the player does not have the companion, or it is at its top stage, tells the player so and
  // returns nullptr.
  const CompanionTemplateInfo* requireUpgradableStage(Player& player, CompanionKind::Kind kind) {
    auto& facts = companionFacts(kind);
    int stage = companions().read(player.hero, facts.kind).stage;
    if (kind != facts.kind || !facts.stageRow(stage)) world.refuse(player, "尚未获得该伙伴");
    else if (stage >= CompanionStage::MAX || !facts.stageRow(stage + 1)) world.refuse(player, "已经达到最高品阶");
    else return facts.stageRow(stage);
    return nullptr;
  }

  // The price of an attempt: the companion's own items first, then those that suit all companions. With `autoBuy`, gold replaces missing
  // items. Otherwise, if items are missing, the price is more than the player has, so that paying is refused.
  Goods advancePrice(Player& player, const CompanionFacts& facts, const CompanionTemplateInfo& stage, bool autoBuy) {
    Goods price;
    int missing = stage.needItemCount;
    for (auto category : {facts.advanceItem.category, CompanionFacts::UNIVERSAL_ADVANCE_CATEGORY})
      for (auto* item : allTemplates::goodsTemplateList->getTemplateListByCategoryId(category)) {
        bool isForStage = item->canAdvance(stage.templateId);
        bool isUsable = category == CompanionFacts::UNIVERSAL_ADVANCE_CATEGORY || isForStage;
        int usedCount = isUsable ? static_cast<int>(std::min<int64_t>(missing, world.countOwned(player.hero, item->templateId))) : 0;
        if (usedCount > 0) price.push_back({item->templateId, usedCount});
        missing -= usedCount;
      }
    if (missing == 0) return price;
    auto* offer = autoBuy ? allTemplates::shopTemplateList->getForgeShopItems(facts.advanceItem.id).gold : nullptr;
    if (!offer) return {{facts.advanceItem.id, stage.needItemCount}};
    price.push_back(anyGold(offer->price * missing));
    return price;
  }

  void advance(Player& player, CompanionKind::Kind kind, bool autoBuy) {
    auto* stage = requireUpgradableStage(player, kind);
    if (stage && world.pay(player, advancePrice(player, companionFacts(kind), *stage, autoBuy)))
      addWish(player, kind, *stage, WISH_PER_ATTEMPT);
  }

  void useWishCard(Player& player, const BlessUseRequest& request) {
    auto* stage = requireUpgradableStage(player, request.kind);
    auto* card = allTemplates::goodsTemplateList->getTemplate(companionFacts(request.kind).wishCard.id);
    if (!stage || !card) return;
    if (stage->templateId < CompanionStage::MIN_FOR_WISH_CARDS) return world.refuse(player, "三阶以上才能使用祝福卡");
    if (!world.pay(player, {{card->templateId, 1}})) return;
    player.send(MessageType::BLESS_USE, {request.kind, card->usedAmount()});
    addWish(player, request.kind, *stage, card->usedAmount());
  }

  void addWish(Player& player, CompanionKind::Kind kind, const CompanionTemplateInfo& stage, int wish) {
    auto& companion = companions().stateOf(player, kind);
    if (companion.wishExpiresAtSeconds && companion.wishExpiresAtSeconds < world.nowSeconds()) companion.clearWish();
    if (!companion.wishExpiresAtSeconds && companion.stage >= MIN_STAGE_FOR_WISH_EXPIRY)
      companion.wishExpiresAtSeconds = world.nowSeconds() + World::SECONDS_PER_DAY;
    companion.wish += wish;
    if (companion.wish >= stage.maxWishTop) {
      if (companion.look == companion.stage) companion.look = 0;  // shows the new stage, unless the player has chosen another appearance
      ++companion.stage;
      companion.clearWish();
      player.send(companionMessages(kind).advance);
      if (CompanionStage::star(companion.stage) == 1) world.talk.announceLater(player.hero, stageNotice(kind, companion.stage));
    }
    companions().refresh(player, kind);
  }

  // The notice to all players about a new stage. Three stages in a row have the same name, so addWish() sends the notice only for the first
  // of them.
  static PlayerNotice stageNotice(CompanionKind::Kind kind, int stage) {
    using namespace NoticeCode;
    constexpr std::array CODES{petStage, riderStage, wingStage, godStage, spriteStage, fazhenStage, longhunStage};
    return {.code = CODES.at(kind - 1), .templateId = stage};
  }

  void usePills(Player& player, CompanionKind::Kind kind, CompanionFacts::Pill pill, int count) {
    if (!CompanionKind::isKnown(kind) || count < 1) return world.reportInvalidRequest(player, "feeds no pill, or nobody");
    auto& companion = companions().stateOf(player, kind);
    auto* stage = companionFacts(kind).stageRow(companions().read(player.hero, kind).stage);
    if (!stage || companion.pills[pill] + count > maxPills(*stage, pill)) return world.refuse(player, "当前品阶已无法服用更多");
    if (!world.pay(player, {{companionFacts(kind).pills[pill].id, count}})) return;
    companion.pills[pill] += count;
    companions().refresh(player, kind);
  }

  void raiseSkill(Player& player, CompanionKind::Kind kind, const CompanionSkillRequest& request) {
    auto* skill = allTemplates::skillTemplateList->getTemplate(request.skillId);
    int number = skill ? request.skillId - companionFacts(kind).firstSkillId + 1 : 0;
    if (number < 1 || number > CompanionFacts::SKILLS)
      return world.reportInvalidRequest(player, "raises a skill that its companion does not have");
    auto& companion = companions().stateOf(player, kind);
    int level = companion.skillLevel(number);
    if (level < 1 || request.level != level + 1 || level > std::ssize(skill->needBooks)) return world.refuse(player, "该技能现在无法升级");
    if (!world.pay(player, {skill->needBooks[level - 1]})) return;
    ++companion.skillRaises[number - 1];
    companions().refresh(player, kind);
  }
};

void Features::addAdvancing(World& world) { world.feature<Advancing>(); }

}  // namespace sandbox
