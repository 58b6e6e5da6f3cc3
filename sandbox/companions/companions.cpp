/*
 * Turns what is saved about a hero's companions into attributes, combat power, appearance and
 * messages. read() is the common source: it gives a copy of the saved state, or a computed
 * companion for a bot. baseProperties() starts from the table row of the stage, totalProperties()
 * adds the rest, and combatPower() and addAttributes() build on that, worked out anew at each
 * call. Changes are written through stateOf(), and refresh() then passes them on to the player and
 * the viewers. Quests, levels and requests all lead to activate(), which sets the first stage.
 */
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
// The units differ: growth is a share (5 pills add 0.1, that is 10%), ascension is in percent (5
// pills add 0.5%).
constexpr double GROWTH_PER_PILL = 0.02, ASCENSION_PERCENT_PER_PILL = 0.1;
// Share of an attribute that a skill adds to it, by skill level.
constexpr double SKILL_BONUS_BY_LEVEL[CompanionFacts::MAX_SKILL_LEVEL + 1] = {0, 0.05, 0.1, 0.2, 0.35, 0.6};

// The first row for slot 1 of this companion. Without such a row the piece is empty, which
// companionOfBot() recognizes by its templateId.
SpecialInfo::Piece trialPiece(CompanionKind::Kind kind) {
  for (auto& row : allTemplates::fiveEquipTemplateList->getTemplates())
    if (row.companion() == kind && row.place == 1) return {.templateId = row.templateId, .stage = TRIAL_STAGE};
  return {};
}

// Nothing is saved for bots. The result depends only on level, id and kind, so repeated reads
// agree with each other.
OwnedCompanion companionOfBot(const Hero& hero, CompanionKind::Kind kind) {
  OwnedCompanion companion;
  auto& facts = companionFacts(kind);
  // One stage per three levels above the minimum, plus 0 to 3 that vary by bot and kind. Seven
  // levels above it, with a remainder of 2, the stage is 1 + 2 + 2 = 5.
  int stage = hero.level < facts.minPlayerLevel ? 0 : 1 + (hero.level - facts.minPlayerLevel) / 3 + static_cast<int>((hero.id + kind) % 4);
  // A stage without a table row leaves the bot with stage 0, which means that it has no companion.
  if (!facts.stageRow(stage)) return companion;
  companion.stage = stage;
  companion.pills = {stage, stage / 2, 0};
  auto piece = trialPiece(kind);
  if (piece.templateId && stage >= piece.stage) companion.pieces[1] = piece;
  return companion;
}

// The row for the number of stars replaces that of the plain appearance; the two are not added up.
// An appearance that is in neither table adds nothing.
void addLooks(std::vector<PropertyInfo>& sum, CompanionKind::Kind kind, const OwnedCompanion& companion) {
  for (auto [id, star] : companion.specialLooks) {
    if (auto* raised = allTemplates::huaXingStarTemplateList->getTemplate(kind, id, star)) addProperties(sum, raised->attrList);
    else if (auto* look = allTemplates::huaxingTemplateList->getTemplate(kind, id)) addProperties(sum, look->atrrList);
  }
}

void addPieces(std::vector<PropertyInfo>& sum, CompanionKind::Kind kind, const OwnedCompanion& companion) {
  // The suit counts by its weakest piece: a full set with a single piece of stage 3 and the others
  // higher gets the suit of stage 3. If a slot is empty, the 0 keeps the minimum from rising above
  // 0.
  int lowestStage = companion.pieces.size() == CompanionFacts::GEAR_SLOT_COUNT ? CompanionStage::MAX : 0;
  for (auto& [slotNumber, piece] : companion.pieces) {
    lowestStage = std::min(lowestStage, piece.stage);
    auto* row = allTemplates::fiveEquipStageTemplateList->getTemplate(kind, piece.stage, slotNumber);
    if (!row) continue;
    auto* smithy = allTemplates::tieJiangTemplateList->getTemplate(piece.strengthLevel);
    // Strengthening scales the piece's own attributes: a fightPercent of 15 multiplies them by
    // 1.15. Without a row for the strength level the factor is 1.
    addProperties(sum, row->propertys, 1 + (smithy ? smithy->fightPercent : 0) / 100.0);
    // Refining adds a fixed amount per level for each attribute that the piece has. The factor of
    // strengthening does not apply to it.
    for (auto& property : row->propertys)
      addProperties(sum, {{property.propertyId, Refining::propertyPerLevel(property.propertyId)}}, piece.level);
  }
  if (auto* suit = allTemplates::fiveEquipSuitTemplateList->getTemplate(lowestStage, kind)) addProperties(sum, suit->propertys);
}

// The cast cuts off fractions. baseProperties() has already rounded the part that comes from the
// current stage.
std::vector<CompanionValue> toCompanionValues(const std::vector<PropertyInfo>& values) {
  std::vector<CompanionValue> records;
  for (auto& property : values) records.push_back({property.propertyId, static_cast<int>(property.propertyValue)});
  return records;
}

}  // namespace

// The client asks for a companion with the same message type that carries its updates. Each
// handler captures its own kind by value, because the loop variable is gone when a message
// arrives.
Companions::Companions(World& theWorld) : Feature(theWorld) {
  for (auto kind : CompanionKind::ALL)
    withUpdateMessage(kind, [this, kind](auto type) { on(type, [this, kind](Player& player, auto&) { activate(player, kind); }); });
}

// Returns a copy, so changing the result saves nothing. Kinds are numbered from 1, hence the index
// kind - 1; at() throws for a kind outside the array.
OwnedCompanion Companions::read(const Hero& hero, CompanionKind::Kind kind) {
  if (hero.isBot()) return companionOfBot(hero, kind);
  auto companion = states_.read(hero.id).kinds.at(kind - 1);
  // Lowers only the copy; the saved stage stays as it is. The loop stops at 1 without looking for
  // that row, so callers must still expect stageRow() to find nothing.
  while (companion.stage > 1 && !companionFacts(kind).stageRow(companion.stage))
    --companion.stage;  // the tables may have lost stages since
  return companion;
}

// The saved state itself, for changes. Unlike read(), it neither computes companions of bots nor
// lowers a stage that has no row.
OwnedCompanion& Companions::stateOf(Player& player, CompanionKind::Kind kind) { return states_[player.id].kinds.at(kind - 1); }

// The story can give the first five companions at any level. The magic circle and the dragon soul require a certain player level.
void Companions::activate(Player& player, CompanionKind::Kind kind) {
  auto& facts = companionFacts(kind);
  // Without this check, a repeated request would set an advanced companion back to stage 1.
  if (read(player.hero, kind).stage > 0) return sendState(player, kind);
  if (!facts.stageRow(1) || (CompanionKind::canHide(kind) && player.level < facts.minPlayerLevel))
    return world.refuse(player, formatText("%s级后才能激活", facts.minPlayerLevel));
  stateOf(player, kind).stage = 1;
  refresh(player, kind);
}

// Companions that the story has not given yet come when the player reaches their level.
void Companions::onLevelUp(Player& player, int) {
  for (auto kind : CompanionKind::ALL) {
    auto& facts = companionFacts(kind);
    // Hideable companions are left to the player's own request. The check for the first row
    // matters because activate() would otherwise refuse at each further level.
    bool comesByLevel = !CompanionKind::canHide(kind) && facts.stageRow(1);
    if (comesByLevel && player.level >= facts.minPlayerLevel && !read(player.hero, kind).stage) activate(player, kind);
  }
}

// Looks through all finished quests again, not just the one that the deed is about.
void Companions::onDeed(Player& player, const Deed& deed) {
  if (deed.kind == Deed::questDone) activateEarned(player);
}

// Gives companions whose quest is done already. In a dungeon of the tutorial, the death of the boss completes the quest, but the companion
// comes only when all monsters are dead. A player who leaves in between gets the companion here.
void Companions::activateEarned(Player& player) {
  // The order matters: the number that getNewlyCopyType() returns for a dungeon selects the entry.
  // Sorting this list would give players the wrong companions.
  constexpr std::array GIVEN = {CompanionKind::rider, CompanionKind::pet, CompanionKind::wing, CompanionKind::god, CompanionKind::sprite};
  for (auto& [id, quest] : player.hero.quests) {
    auto* row = quest.finishedAtSeconds ? allTemplates::taskTemplateList->getTemplate(id) : nullptr;
    if (!row) continue;
    for (auto& mission : row->taskMissions)
      for (auto& way : mission.notFinishTrigger) {
        // The hint that leads to the quest's goal has the id of the dungeon as a parameter, and
        // the dungeon determines the companion. Hints that lead elsewhere select none.
        auto* kind = findNth(GIVEN, CopyId::getNewlyCopyType(static_cast<int>(way.param(1))));
        if (kind && !read(player.hero, *kind).stage) activate(player, *kind);
      }
  }
}

// Overwrites stage and first piece in the saved state, and sends no message. Hideable companions
// and those without a row for the trial stage are passed over.
void Companions::equipForTrial(Player& player) {
  for (auto kind : CompanionKind::ALL) {
    if (CompanionKind::canHide(kind) || !companionFacts(kind).stageRow(TRIAL_STAGE)) continue;
    stateOf(player, kind).stage = TRIAL_STAGE;
    stateOf(player, kind).pieces[1] = trialPiece(kind);
  }
}

void Companions::onLogin(Player& player) {
  for (auto kind : CompanionKind::ALL)
    if (read(player.hero, kind).stage > 0) sendState(player, kind);
  // Comes after the loop, because activate() sends the state of each new companion itself. The
  // other way round, the client would get it twice.
  activateEarned(player);
}

void Companions::refresh(Player& player, CompanionKind::Kind kind) {
  sendState(player, kind);
  world.refreshHero(player);
  // The pet is not part of the hero's figure, see fillFigure(), so viewers need a message of its
  // own about its appearance.
  if (kind == CompanionKind::pet)
    world.sendToViewers(player, MessageType::MAP_PET_UPDATE, {player.id, read(player.hero, kind).shownLook()});
}

void Companions::sendState(Player& player, CompanionKind::Kind kind) {
  auto companion = read(player.hero, kind);
  CompanionUpdate update;
  update.stage = companion.stage;
  update.wish = companion.wish;
  update.wishDate = ServerTime{companion.wishExpiresAtSeconds};
  update.qianneng = companion.pills[CompanionFacts::potential];
  update.chengzhang = companion.pills[CompanionFacts::growth];
  update.feisheng = companion.pills[CompanionFacts::ascension];
  // The combat power covers everything in totalProperties(), whereas the values sent below are
  // only those of baseProperties().
  update.fight = combatPower(player.hero, kind);
  update.huanhua = companion.look;
  update.values = toCompanionValues(baseProperties(player.hero, kind));
  // Skills are numbered from 1. A skill that the stage has not unlocked has level 0 and is left
  // out.
  for (int number = 1; number <= CompanionFacts::SKILLS; ++number)
    if (int level = companion.skillLevel(number)) update.skills.push_back({companionFacts(kind).skillId(number), level});

  switch (kind) {
    case CompanionKind::none: return;
    case CompanionKind::pet: return player.send(MessageType::PET_UPDATE, update);
    case CompanionKind::rider: return player.send(MessageType::RIDER_UPDATE, update);
    case CompanionKind::wing:
      return player.send(MessageType::WING_UPDATE, {update, companion.mainRune, toTalentLevels(companion.talentLevels)});
    case CompanionKind::god: return player.send(MessageType::GOD_UPDATE, update);
    case CompanionKind::sprite: return player.send(MessageType::SPRITE_UPDATE, update);
    case CompanionKind::fazhen: return player.send(MessageType::FAZHEN_UPDATE, {update, !companion.isHidden});
    case CompanionKind::longhun: return player.send(MessageType::LONGHUN_UPDATE, {update, !companion.isHidden});
  }
}

// Shared with the talents feature. Positions at level 0 are included, so the client gets the
// complete list.
std::vector<TalentLevel> toTalentLevels(const SlotLevels& talentLevels) {
  std::vector<TalentLevel> records;
  for (auto [slotNumber, level] : numbered(talentLevels)) records.push_back({slotNumber, level});
  return records;
}

// Each potential pill adds the attributes of the first stage. Growth pills and skills raise those of the current stage by a percentage. The
// result is rounded, so that the companion's combat power is exactly what the hero gains.
std::vector<PropertyInfo> Companions::baseProperties(const Hero& hero, CompanionKind::Kind kind) {
  auto companion = read(hero, kind);
  auto* row = companionFacts(kind).stageRow(companion.stage);
  auto* first = companionFacts(kind).stageRow(1);
  if (!row || !first) return {};
  // A copy, because the loop below changes the values and the table row must stay as it is.
  auto sum = row->baseAttrs;
  double pills = companion.pills[CompanionFacts::growth] * GROWTH_PER_PILL;
  // The first skill raises the first attribute of the row, the second skill the second, and so on;
  // attributes beyond the last skill gain from growth only. With 5 growth pills and a skill of
  // level 2, a value of 1000 becomes 1000 * (1 + 0.1 + 0.1) = 1200.
  for (auto [number, property] : numbered(sum)) {
    double skill = number <= CompanionFacts::SKILLS
                       ? SKILL_BONUS_BY_LEVEL[std::min(companion.skillLevel(number), CompanionFacts::MAX_SKILL_LEVEL)]
                       : 0;
    property.propertyValue = std::round(property.propertyValue * (1 + pills + skill));
  }
  // Added after the multiplication, so growth and skills do not raise it. If the first stage gives
  // 50, three pills add 150.
  addProperties(sum, first->baseAttrs, companion.pills[CompanionFacts::potential]);
  return sum;
}

std::vector<PropertyInfo> Companions::totalProperties(const Hero& hero, CompanionKind::Kind kind) {
  auto companion = read(hero, kind);
  // Equipment or appearances saved for a companion that is not active count for nothing.
  if (!companion.stage) return {};
  auto sum = baseProperties(hero, kind);
  addLooks(sum, kind, companion);
  addPieces(sum, kind, companion);
  for (auto [id, value] : companion.drawnProperties) addProperties(sum, {{id, static_cast<double>(value)}});
  // The same talentLevels hold runes for the wing and talents for other companions, so the kind
  // decides which rules read them.
  if (kind == CompanionKind::wing) addProperties(sum, Runes{companion.mainRune, companion.talentLevels}.totalProperties());
  if (CompanionKind::hasTalents(kind)) {
    addProperties(sum, TalentRules(kind).totalProperties(companion.talentLevels));
    addProperties(sum, TalentRules(kind).suitProperties(suitStage(companion.talentLevels)));
  }
  return sum;
}

int Companions::combatPower(const Hero& hero, CompanionKind::Kind kind) {
  return static_cast<int>(combatPowerOf(totalProperties(hero, kind)));
}

// The attributes of a pet serve the pet itself, so the hero gains only its combat power. All other companions add their attributes to the
// hero's. Ascension pills raise the hero's own attributes by a percentage.
void Companions::addAttributes(const Hero& hero, Attributes& sum) {
  using namespace PropertyType;
  for (auto kind : CompanionKind::ALL) {
    // Counted for the pet too, since this comes before the distinction below. 20 pills give 2
    // percent on each of the five attributes.
    double percent = read(hero, kind).pills[CompanionFacts::ascension] * ASCENSION_PERCENT_PER_PILL;
    for (int raised : {CHILD_HP_PERCENT, CHILD_ATTACK_PERCENT, CHILD_DEFENSE_PERCENT, CHILD_PRO_ATT_PERCENT, CHILD_PRO_DEF_PERCENT})
      sum.add(raised, percent);
    if (kind == CompanionKind::pet) sum.addCombat(combatPower(hero, kind));
    else sum.add(totalProperties(hero, kind));
  }
}

void Companions::fillFigure(const Hero& hero, FigureRecord& figure) {
  // The pet is left out here because fillAppearance() reports it separately. A hidden or missing
  // companion yields the look 0.
  for (auto kind : CompanionKind::ALL)
    if (kind != CompanionKind::pet) wear(figure.look, CharacterInfo::Style{companionMessages(kind).lookCode}, read(hero, kind).shownLook());
}

void Companions::fillAppearance(const Player& player, Appearance& entry) {
  entry.petId = read(player.hero, CompanionKind::pet).shownLook();
}

// Puts the equipment of all companions into one list. The slot numbers are dropped.
std::vector<InspectedPiece> Companions::inspectedPieces(const Hero& hero) {
  std::vector<InspectedPiece> worn;
  for (auto kind : CompanionKind::ALL) {
    auto companion = read(hero, kind);
    for (auto& [slotNumber, piece] : companion.pieces) worn.push_back({piece.templateId, piece.level, piece.stage, piece.strengthLevel});
  }
  return worn;
}

void Companions::sendSummaries(Player& viewer, const Hero& hero) {
  for (auto kind : CompanionKind::ALL) {
    auto companion = read(hero, kind);
    // Sent for missing companions as well, with exists set to false, so the viewer gets the same
    // number of messages for every hero.
    viewer.send(companionMessages(kind).summary, {.exists = companion.stage > 0,
                                                  .stage = companion.stage,
                                                  .qianneng = companion.pills[CompanionFacts::potential],
                                                  .chengzhang = companion.pills[CompanionFacts::growth],
                                                  .fight = combatPower(hero, kind),
                                                  .values = toCompanionValues(baseProperties(hero, kind))});
  }
}

void Features::addCompanions(World& world) { world.feature<Companions>(); }

}  // namespace sandbox
