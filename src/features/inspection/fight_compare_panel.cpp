/*
 * Sets the player's combat power beside that of an inspected player, first in total and then by
 * source. The constructor draws both figures and walks through POWER_SOURCES; for each entry it
 * looks up the two powers and shows the difference. The button of a row leads to the page where
 * that power is raised, provided the hero's level is high enough.
 */
#include "features/inspection/fight_compare_panel.h"

#include <optional>

#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/companions/companions.h"
#include "data/model/companions/inspected_companions.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/inspection.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/find.h"
#include "ui/kit/figures/base_character.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"

namespace {

namespace From = NewModuleLevelConfig;
// Negative values, so that they can share PowerSource::kind with the companion kinds without
// clashing.
enum { EQUIPMENT = -1, GEMS = -2 };

struct PowerSource {
  std::string_view captionKey;
  int kind;  // a companion kind, EQUIPMENT or GEMS
  // The hero level from which openPowerSource() opens the page.
  int level;
  WindowPage page;
};
// The position of an entry decides which numbered item row of the layout it fills, so reordering
// the table moves the captions, numbers and buttons together.
const PowerSource POWER_SOURCES[] = {{"common.btnlabel18", EQUIPMENT, From::strengthLevel, PanelTab::furnaceStrength},
                                     {"common.btnlabel22", GEMS, From::baoshiLevel, ForgePage::gems},
                                     {Word::pet, CompanionKind::pet, From::petLevel, PanelTab::pet},
                                     {Word::rider, CompanionKind::rider, From::riderLevel, PanelTab::rider},
                                     {Word::god, CompanionKind::god, From::weaponLevel, PanelTab::god},
                                     {Word::wing, CompanionKind::wing, From::wingLevel, PanelTab::wing},
                                     {Word::sprite, CompanionKind::sprite, From::spriteLevel, PanelTab::sprite},
                                     {Word::fazhen, CompanionKind::fazhen, From::fazhenLevel, PanelTab::fazhen},
                                     {Word::longhun, CompanionKind::longhun, From::longhunLevel, PanelTab::longhun}};

// Returns nullopt only for a companion that the inspected player does not have, which is different
// from a power of 0.
std::optional<int64_t> findInspectedPower(const PlayerInspection& inspected, int kind) {
  if (kind == GEMS) return inspected.baoshiInfoList.fight;
  if (kind == EQUIPMENT) {
    // Added up as a double and cut to a whole number once at the end: 10.5 + 10.5 gives 21, where
    // cutting each piece first would give 20.
    double sum = 0;
    for (auto& [position, piece] : inspected.equipList) sum += piece->fight(inspected.playerInfo->level, false);
    return static_cast<int64_t>(sum);
  }
  auto& companion = models::inspectedCompanions->of(CompanionKind::Kind{kind});
  return companion.exists ? std::optional<int64_t>(companion.fight) : std::nullopt;
}

// Has to cover the same kinds as findInspectedPower(), or a row would compare different things.
int64_t ownPower(int kind) {
  if (kind == GEMS) return models::baoshiInfo->fight;
  return kind == EQUIPMENT ? static_cast<int64_t>(models::goodsInfoList->getEquipFight())
                           : models::companions->of(CompanionKind::Kind{kind}).fight;
}

void openPowerSource(const PowerSource& source) {
  if (selfInfo().level >= source.level) openPage(source.page);
  else notice().showTip(texts("common.btnlabel46") + std::to_string(source.level) + texts(Synonym::level));
}

}  // namespace

FightComparePanel::FightComparePanel(const PlayerInspection& inspected) : PopUp("FightComparePanel") {
  makeFullScreen({0, 0, 0, 200});
  setCaptions(*this, {{"Label_83007_Copy0", "FightComparePanel.text1"},
                      {"Label_83007_Copy1", "FightComparePanel.text2"},
                      {"Label_83007_Copy2", "FightComparePanel.text3"},
                      {"Label_83007", "FightComparePanel.text4"}});
  showArt("title_bg", "outPic/ui_fightCompareTitle.png");
  // On equal totals the inspected player counts as ahead and gets the up sign.
  bool isOtherAhead = inspected.playerInfo->combat >= selfInfo().combat;
  showSide("cp", *inspected.playerInfo, isOtherAhead, DirectType::bottom);
  showSide("my", selfInfo(), !isOtherAhead, DirectType::leftBottom);
  for (auto [number, source] : numbered(POWER_SOURCES)) {
    auto row = formatText("item%s/", number);
    set(row + "desLabel", texts(source.captionKey));
    // The handler keeps a reference to the table entry, which stays valid after the constructor
    // because POWER_SOURCES has static storage.
    onTap(row + "handBtn", [&source] { openPowerSource(source); });
    // Without an inspected power the comparison is left out, but the caption and the button of the
    // row still work.
    if (auto power = findInspectedPower(inspected, source.kind)) setCompare(row, *power, ownPower(source.kind));
  }
}

void FightComparePanel::showSide(const std::string& side, const FigurePlayerInfo& player, bool isAhead, int direction) {
  set(side + "NameLabel", player.nick);
  set(side + "FightLabel", player.combat);
  showArt(side + "SignImg", isAhead ? "outPic/compareUp.png" : "outPic/compareDown.png");
  // The figure gets its own CharacterInfo with just the career and styles, so showing it does not
  // alter the player's data.
  auto onFoot = make<CharacterInfo>();
  onFoot->career = player.career;
  onFoot->copyStyles(*player.characterInfo);
  auto& figure = put<BaseCharacter>(side + "Character", onFoot, BaseCharacter::Near);
  figure.scale(1.5f);
  figure.show(direction);
}

void FightComparePanel::setCompare(const std::string& row, int64_t inspectedPower, int64_t selfPower) {
  set(row + "valueLabel", inspectedPower);
  set(row + "compareLabel", selfPower - inspectedPower);
  showColour(row + "compareLabel", selfPower < inspectedPower ? palette::vermilion : palette::jade);
  showFrame(row + "compareImg", selfPower < inspectedPower ? "arrow/ui_arrow3.png" : "arrow/ui_arrow4.png");
  show(row + "compareImg", true);
}
