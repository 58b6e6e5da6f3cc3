#include "sandbox/companions/companions.h"

#include <cmath>

#include "data/static/companions/companion_template.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/companions/refine_rules.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/property_type.h"
#include "data/static/tasks/task_template.h"
#include "engine/base/text.h"
#include "sandbox/map/sight.h"

namespace sandbox {

namespace {

// The stage of the companions with which heroes of the trial server begin. The next stage unlocks talents and the first skill.
constexpr int TRIAL_STAGE = 3;
constexpr double GROWTH_PILL = 0.02, ASCENSION_PERCENT = 0.1;
constexpr double SKILL_SHARES[] = {0, 0.05, 0.1, 0.2, 0.35, 0.6};  // share of an attribute that a skill adds to it, by skill level

SpecialInfo::Piece firstPiece(int kind) {
  for (auto& row : allTemplates::fiveEquipTemplateList->getTemplates())
    if (row.categoryId == kind && row.place == 1) return {.templateId = row.templateId, .stage = TRIAL_STAGE};
  return {};
}

KeptCompanion companionOfBot(const Hero& hero, int kind) {
  KeptCompanion companion;
  auto& facts = companionFacts(kind);
  int stage = hero.level < facts.level ? 0 : 1 + (hero.level - facts.level) / 3 + static_cast<int>((hero.id + kind) % 4);
  if (!facts.stageRow(stage)) return companion;
  companion.stage = stage;
  companion.pills = {stage, stage / 2, 0};
  if (auto piece = firstPiece(kind); piece.templateId && stage >= piece.stage) companion.pieces[1] = piece;
  return companion;
}

void addLooks(std::vector<PropertyInfo>& sum, int kind, const KeptCompanion& companion) {
  for (auto [id, star] : companion.specialLooks) {
    if (auto* raised = allTemplates::huaXingStarTemplateList->getTemplate(kind, id, star)) addProperties(sum, raised->attrList);
    else if (auto* look = allTemplates::huaxingTemplateList->getTemplate(kind, id)) addProperties(sum, look->atrrList);
  }
}

void addPieces(std::vector<PropertyInfo>& sum, int kind, const KeptCompanion& companion) {
  int lowest = companion.pieces.size() == CompanionFacts::PLACES ? CompanionStage::TOP : 0;
  for (auto& [place, piece] : companion.pieces) {
    lowest = std::min(lowest, piece.stage);
    auto* row = allTemplates::fiveEquipStageTemplateList->getTemplate(kind, piece.stage, place);
    if (!row) continue;
    auto* smithy = allTemplates::tieJiangTemplateList->getTemplate(piece.strengthLevel);
    addProperties(sum, row->propertys, 1 + (smithy ? smithy->fightPercent : 0) / 100.0);
    for (auto& one : row->propertys) addProperties(sum, {{one.propertyId, Refining::valueOfALevel(one.propertyId)}}, piece.level);
  }
  if (auto* suit = allTemplates::fiveEquipSuitTemplateList->getTemplate(lowest, kind)) addProperties(sum, suit->propertys);
}

std::vector<CompanionValue> onTheWire(const std::vector<PropertyInfo>& values) {
  std::vector<CompanionValue> told;
  for (auto& one : values) told.push_back({one.propertyId, static_cast<int>(one.propertyValue)});
  return told;
}

}  // namespace

Companions::Companions(World& theWorld) : Topic(theWorld) {
  for (int kind : CompanionKind::ALL) {
    int type = companionMessages(kind).update;
    if (CompanionKind::canHide(kind)) on<CompanionShow>(type, [this, kind](Player& player, auto&) { activate(player, kind); });
    else on(type, [this, kind](Player& player) { activate(player, kind); });
  }
}

KeptCompanion Companions::read(const Hero& hero, int kind) {
  return hero.isBot() ? companionOfBot(hero, kind) : kept_.read(hero.id).kinds.at(static_cast<size_t>(kind - 1));
}

KeptCompanion& Companions::of(Player& player, int kind) { return kept_[player.id].kinds.at(static_cast<size_t>(kind - 1)); }

// Gives the player a companion. The story can give the first five at any level. The magic circle and the dragon soul require a certain
// player level.
void Companions::activate(Player& player, int kind) {
  auto& facts = companionFacts(kind);
  if (read(player.hero, kind).stage > 0) return tell(player, kind);
  if (!facts.stageRow(1) || (CompanionKind::canHide(kind) && player.level < facts.level))
    return world.refuse(player, filled("%s级后才能激活", facts.level));
  of(player, kind).stage = 1;
  changed(player, kind);
}

// Companions that the story has not given yet come when the player reaches their level.
void Companions::levelled(Player& player, int) {
  for (int kind : CompanionKind::ALL) {
    auto& facts = companionFacts(kind);
    if (!CompanionKind::canHide(kind) && player.level >= facts.level && facts.stageRow(1) && !read(player.hero, kind).stage)
      activate(player, kind);
  }
}

void Companions::did(Player& player, const Deed& deed) {
  if (deed.kind == Deed::questDone) handOver(player);
}

// Gives companions whose quest is done already. In a dungeon of the tutorial, the death of the boss completes the quest, but the companion
// comes only when all monsters are dead. A player who leaves in between gets the companion here.
void Companions::handOver(Player& player) {
  constexpr std::array GIVEN = {CompanionKind::rider, CompanionKind::pet, CompanionKind::wing, CompanionKind::god, CompanionKind::sprite};
  for (auto& [id, quest] : player.hero.quests) {
    auto* row = quest.finished ? allTemplates::taskTemplateList->getTemplate(id) : nullptr;
    if (!row) continue;
    for (auto& mission : row->taskMissions)
      for (auto& way : mission.notFinishTrigger)
        if (int copy = CopyId::getNewlyCopyType(static_cast<int>(way.param(1))); copy && !read(player.hero, GIVEN.at(copy - 1)).stage)
          activate(player, GIVEN.at(copy - 1));
  }
}

void Companions::equipForTrial(Player& player) {
  for (int kind : CompanionKind::ALL) {
    if (CompanionKind::canHide(kind) || !companionFacts(kind).stageRow(TRIAL_STAGE)) continue;
    of(player, kind).stage = TRIAL_STAGE;
    of(player, kind).pieces[1] = firstPiece(kind);
  }
}

void Companions::loggedIn(Player& player) {
  for (int kind : CompanionKind::ALL)
    if (read(player.hero, kind).stage > 0) tell(player, kind);
  handOver(player);
}

void Companions::changed(Player& player, int kind) {
  tell(player, kind);
  world.refresh(player);
  if (kind == CompanionKind::pet)
    world.tell(player, MessageType::MAP_PET_UPDATE, MapPetUpdate{player.id, read(player.hero, kind).shownLook()});
}

void Companions::tell(Player& player, int kind) {
  auto companion = read(player.hero, kind);
  CompanionUpdate update;
  update.stage = companion.stage;
  update.wish = companion.wish;
  update.wishDate = companion.wishDate;
  update.qianneng = companion.pills[CompanionFacts::potential];
  update.chengzhang = companion.pills[CompanionFacts::growth];
  update.feisheng = companion.pills[CompanionFacts::ascension];
  update.fight = fight(player.hero, kind);
  update.huanhua = companion.look;
  update.values = onTheWire(values(player.hero, kind));
  for (int number = 1; number <= CompanionFacts::SKILLS; ++number)
    if (int level = companion.skillLevel(number)) update.skills.push_back({companionFacts(kind).skillId(number), level});

  int type = companionMessages(kind).update;
  if (CompanionKind::canHide(kind)) player.send(type, HidingCompanionUpdate{update, !companion.hidden});
  else if (kind == CompanionKind::wing) player.send(type, WingUpdate{update, companion.mainRune, levelsOnTheWire(companion.places)});
  else player.send(type, update);
}

std::vector<TalentLevel> levelsOnTheWire(const PlaceLevels& places) {
  std::vector<TalentLevel> told;
  for (int level : places) told.push_back({static_cast<int>(told.size()) + 1, level});
  return told;
}

// Each potential pill adds the attributes of the first stage. Growth pills and skills raise those of the current stage by a percentage. The
// result is rounded, so that the companion's combat power is exactly what the hero gains.
std::vector<PropertyInfo> Companions::values(const Hero& hero, int kind) {
  auto companion = read(hero, kind);
  auto *row = companionFacts(kind).stageRow(companion.stage), *first = companionFacts(kind).stageRow(1);
  if (!row || !first) return {};
  auto sum = row->baseAttrs;
  double pills = companion.pills[CompanionFacts::growth] * GROWTH_PILL;
  int number = 0;
  for (auto& one : sum) {
    double skill = ++number <= CompanionFacts::SKILLS ? SKILL_SHARES[companion.skillLevel(number)] : 0;
    one.propertyValue = std::round(one.propertyValue * (1 + pills + skill));
  }
  addProperties(sum, first->baseAttrs, companion.pills[CompanionFacts::potential]);
  return sum;
}

std::vector<PropertyInfo> Companions::allGiven(const Hero& hero, int kind) {
  auto companion = read(hero, kind);
  if (!companion.stage) return {};
  auto sum = values(hero, kind);
  addLooks(sum, kind, companion);
  addPieces(sum, kind, companion);
  for (auto [id, value] : companion.drawn) addProperties(sum, {{id, static_cast<double>(value)}});
  if (kind == CompanionKind::wing) addProperties(sum, Runes{companion.mainRune, companion.places}.total());
  if (CompanionKind::hasTalents(kind)) {
    addProperties(sum, TalentRules(kind).total(companion.places));
    addProperties(sum, TalentRules(kind).suit(suitStage(companion.places)));
  }
  return sum;
}

int Companions::fight(const Hero& hero, int kind) { return static_cast<int>(combatOf(allGiven(hero, kind))); }

// The attributes of a pet serve the pet itself, so the hero gains only its combat power. All other companions add their attributes to the
// hero's. Ascension pills raise the hero's own attributes by a percentage.
void Companions::addPowers(const Hero& hero, Attributes& sum) {
  using namespace PropertyType;
  for (int kind : CompanionKind::ALL) {
    double percent = read(hero, kind).pills[CompanionFacts::ascension] * ASCENSION_PERCENT;
    for (int raised : {CHILD_HP_PERCENT, CHILD_ATTACK_PERCENT, CHILD_DEFENSE_PERCENT, CHILD_PRO_ATT_PERCENT, CHILD_PRO_DEF_PERCENT})
      sum.add(raised, percent);
    if (kind == CompanionKind::pet) sum.addCombat(fight(hero, kind));
    else sum.add(allGiven(hero, kind));
  }
}

void Companions::dress(const Hero& hero, FigureRecord& figure) {
  for (int kind : CompanionKind::ALL)
    if (kind != CompanionKind::pet) wear(figure.look, companionMessages(kind).lookCode, read(hero, kind).shownLook());
}

void Companions::appear(const Player& player, Appearance& entry) { entry.petId = read(player.hero, CompanionKind::pet).shownLook(); }

std::vector<InspectedPiece> Companions::piecesOf(const Hero& hero) {
  std::vector<InspectedPiece> all;
  for (int kind : CompanionKind::ALL) {
    auto companion = read(hero, kind);
    for (auto& [place, piece] : companion.pieces) all.push_back({piece.templateId, piece.level, piece.stage, piece.strengthLevel});
  }
  return all;
}

void Companions::tellSummaries(Player& viewer, const Hero& hero) {
  for (int kind : CompanionKind::ALL) {
    auto companion = read(hero, kind);
    viewer.send(companionMessages(kind).summary,
                CompanionSummary{companion.stage > 0, companion.stage, companion.pills[CompanionFacts::potential],
                                 companion.pills[CompanionFacts::growth], fight(hero, kind), onTheWire(values(hero, kind))});
  }
}

template class Listed<Companions>;

}  // namespace sandbox
