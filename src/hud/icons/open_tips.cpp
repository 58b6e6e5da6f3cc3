/*
 * Holds the table of unlocks in the order in which players reach them, and finds the row to
 * announce next. The figures are built only when a row's preview function is called, so looking up
 * the tip stays cheap. The first rows are companions and count as reached when the player owns
 * them; the later rows count by level. COMPANION_OF_TIP must list the companions in the same order
 * as the table.
 */
#include "hud/icons/open_tips.h"

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/character_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/companion_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "protocol/companion_kind.h"
#include "ui/kit/companions/companion_figure.h"
#include "ui/kit/figures/base_character.h"
#include "ui/kit/figures/source_cache_manager.h"

namespace {

constexpr float PREVIEW_MIDDLE_Y = 50;  // height of the preview's middle above the feet
constexpr int FIRST_STAGE = 1, NOBLE_MOUNT_STAGE = 4;

Ref<Node> makeFigure(const Ref<CharacterInfo>& look, float scale) {
  auto figure = make<BaseCharacter>(look);
  figure->scale(scale);
  figure->show(DirectType::bottom);
  return figure;
}

Ref<Node> makeCreature(std::string_view kind, std::string picture, float scale) {
  auto look = make<CharacterInfo>(kind);
  look->picture = std::move(picture);
  return makeFigure(look, scale);
}

// Builds a character that consists of the mount alone: the default clothes are switched off and
// only the rider style is set.
Ref<Node> makeMount(int stage) {
  auto look = make<CharacterInfo>();
  look->showDefaultCloth = false;
  look->defaultAnima = &AnimaInfoList::stand2;
  look->setStyleBin(CharacterInfo::rider, stage);
  auto figure = makeFigure(look, 0.55f);
  figure->y(PREVIEW_MIDDLE_Y);  // the picture leaves room for a rider above the mount
  return figure;
}

Ref<Node> makePicture(std::string_view file) {
  auto picture = make<Sprite>();
  globalManager.sourceCacheManager->setImage(*picture, paths::getUISource(file), SourceStaticType::clearFiveM);
  picture->y(PREVIEW_MIDDLE_Y);
  return picture;
}

// Previews a companion that is shown as an effect.
OpenTipPreview previewCompanion(CompanionKind::Kind kind, float scale) {
  // Without a row for the first stage there is neither a name nor a figure, and the bubble opens
  // empty.
  auto* stage = companionFacts(kind).stageRow(FIRST_STAGE);
  if (!stage) return {};
  // The career of the player is passed on, so the preview is made for the player's own character.
  auto figure = make<CompanionFigure>(kind, FIRST_STAGE, selfInfo().career);
  figure->scale(scale);
  figure->y(PREVIEW_MIDDLE_Y);
  return {stage->name, figure};
}

OpenTipPreview previewMount() {
  auto* mount = allTemplates::riderTemplateList->getTemplate(FIRST_STAGE);
  // Unlike the other companions, a mount missing from the table still gets its figure, only
  // without a name.
  return {mount ? mount->name : "", makeMount(FIRST_STAGE)};
}

OpenTipPreview previewPet() {
  auto* pet = allTemplates::petTemplateList->getTemplate(FIRST_STAGE);
  if (!pet) return {};
  // The picture for display is preferred; picPath stands in if there is none.
  return {pet->name, makeCreature(SourceStaticType::pet, pet->showPath.empty() ? pet->picPath : pet->showPath, 0.7f)};
}

OpenTipPreview previewWing() { return previewCompanion(CompanionKind::wing, 0.8f); }
OpenTipPreview previewSprite() { return previewCompanion(CompanionKind::sprite, 0.75f); }
OpenTipPreview previewGodWeapon() { return previewCompanion(CompanionKind::god, 0.65f); }

// The companion rows use the first key, the feature rows the second. OpenTipView puts the text
// after the level.
constexpr std::string_view GIVEN_KEY = Word::claim, UNLOCKED_KEY = Word::open;

// clang-format off
constexpr OpenTipInfo OPEN_TIPS[] = {
    {"icon/mainmenu_in_btn11.png", 5, GIVEN_KEY, previewMount},
    {"icon/mainmenu_in_btn10.png", 10, GIVEN_KEY, previewPet},
    {"icon/mainmenu_in_btn2.png", 15, GIVEN_KEY, previewWing},
    {"icon/mainmenu_in_btn4.png", 20, GIVEN_KEY, previewGodWeapon},
    {"icon/mainmenu_in_btn3.png", 25, GIVEN_KEY, previewSprite},
    {"icon/mainmenu_in_btn11.png", NewModuleLevelConfig::riderLevel, UNLOCKED_KEY,
     [] { return OpenTipPreview{texts("OpenTipView.text1"), makeMount(NOBLE_MOUNT_STAGE)}; }},
    {"icon/mainmenu_in_btn9.png", NewModuleLevelConfig::wuhunLevel, UNLOCKED_KEY,
     [] { return OpenTipPreview{texts("OpenTipView.text2"), makePicture("outPic/ui_wuhun_icon.png")}; }},
    {"icon/mainmenu_rightBtn8.png", NewModuleLevelConfig::worldBossLevel, UNLOCKED_KEY,
     [] { return OpenTipPreview{texts("OpenTipView.text3"), makeCreature(SourceStaticType::monster, "102022", 0.6f)}; }},
    {"icon/ui_copy.png", NewModuleLevelConfig::dujieLevel, UNLOCKED_KEY,
     [] { return OpenTipPreview{texts("OpenTipView.text4"), makeCreature(SourceStaticType::monster, "102020", 0.6f)}; }},
    {"icon/mainmenu_btn6.png", NewModuleLevelConfig::clubLevel, UNLOCKED_KEY,
     [] { return OpenTipPreview{texts("OpenTipView.text5"), makePicture("outPic/ui_club_icon.png")}; }},
};
// clang-format on

// The companions in the first rows of OPEN_TIPS.
constexpr int COMPANION_OF_TIP[] = {CompanionKind::rider, CompanionKind::pet, CompanionKind::wing, CompanionKind::god,
                                    CompanionKind::sprite};

}  // namespace

// Returns the row after the last one that the player has reached; nullptr if no row is left.
const OpenTipInfo* getOpenTipInfo() {
  // The level in a companion's row is only announced, not tested here: a player at level 12
  // without a pet has not reached the pet's row.
  auto isReached = [](size_t row) {
    if (row < std::size(COMPANION_OF_TIP)) return selfInfo().companionStages[COMPANION_OF_TIP[row]] > 0;
    return selfInfo().level >= OPEN_TIPS[row].level;
  };
  // Searches from the end, so gaps before the last reached row are skipped. A player who owns the
  // wing (row 2) but no pet (row 1) stops the loop at next = 3 and gets the god weapon. With
  // nothing reached, next falls to 0 and the mount is announced. If the last row is reached, the
  // loop does not run and the result is nullptr. The pointer leads into a constant table, so
  // OpenTipView can keep it and compare it by address.
  size_t next = std::size(OPEN_TIPS);
  while (next > 0 && !isReached(next - 1)) --next;
  return next < std::size(OPEN_TIPS) ? &OPEN_TIPS[next] : nullptr;
}
