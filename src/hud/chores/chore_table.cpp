/*
 * Works out which daily chores the hero can do now. findOpenChores() walks a constant table, skips
 * rows above the hero's level and asks each remaining row for its status, which either hides the
 * chore or supplies its text. The statuses come from red dot counts, dungeon data and values that
 * features supply through suppliedChores(). Results are not kept, so a caller must ask again after
 * a change.
 */
#include "hud/chores/chore_table.h"

#include <algorithm>
#include <optional>

#include "core/events/home.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/split.h"
#include "core/texts.h"
#include "data/model/arena/arena_info.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"

namespace {

namespace Level = NewModuleLevelConfig;
namespace Tab = PanelTab;

constexpr std::string_view GRINDING_MONSTERS_ID = "10021";  // id for descriptions(): "level,monster|level,monster", lowest level first

Model<SuppliedValues<Chore, bool>> choresOfFeatures{Lifetime::allRoles};

using Status = std::optional<std::string>;  // nullopt if there is nothing to do

// An open chore may have an empty status text. It is still listed, because only nullopt hides a
// chore.
Status statusIf(bool open, std::string status = "") { return open ? Status(std::move(status)) : std::nullopt; }
Status readyIf(bool open) { return statusIf(open, "（" + texts("SceneTaskPanel.text12") + "）"); }
bool hasRedDot(PopType::Type popType) { return redDots().count(popType) > 0; }

// Shows used attempts out of the maximum: 1 left of 3 gives 2/3. The maximum is raised to at least
// attemptsLeft, so 3 left of 2 gives 0/3 and not -1/2.
Status statusOfAttempts(int attemptsLeft, int maxAttempts) {
  maxAttempts = std::max(maxAttempts, attemptsLeft);
  return statusIf(attemptsLeft > 0, formatText("（%s/%s）", maxAttempts - attemptsLeft, maxAttempts));
}

// The chore is listed only once the tickets have reached MAX_ATTEMPTS. With fewer it stays hidden,
// even if some are left.
Status statusOfTickets(Dot::Part arena) {
  int ticketCount = redDots().count({PopType::arenaFight, arena});
  return statusIf(ticketCount >= ArenaInfo::MAX_ATTEMPTS, texts("SceneTaskPanel.text16", ticketCount));
}

// The maximum is rebuilt as attempts left plus entries made: 2 left and 1 made give a maximum of
// 3, shown as 1/3.
Status statusOfEntries(PopType::Type popType, int copyId) {
  int attemptsLeft = redDots().count(popType);
  return statusOfAttempts(attemptsLeft, attemptsLeft + models::copyInfo->getCopyCount(copyId));
}

// The player has something to do while resets are left, even before the first attempt, when there is nothing to reset.
Status statusOfResets(int copyId, int maxAttempts) { return statusOfAttempts(models::copyInfo->getCopyInfo(copyId).restNum, maxAttempts); }

// Counts the demon dungeons whose minimum level the hero has reached. The count is the maximum in
// the chore's status, so it grows with the hero: 5 unlocked and a red dot count of 2 give 3/5.
int countDemonCopies() {
  auto isUnlocked = [](auto* copy) { return copy->minLevel <= selfInfo().level; };
  return static_cast<int>(std::ranges::count_if(allTemplates::copyTemplateList->getXMCopy(), isUnlocked));
}

// Gives each page its own plain function, because ChoreRow::open is a function pointer and cannot
// carry a page with it.
template <CopyPage::Page PAGE>
void openCopies() {
  openPage(PAGE);
}

void openDemonTower() {
  openPage(Tab::home);
  bus().dispatch(GlobalEventType::openDemonPanel);
}

void startGrinding() {
  bus().dispatch(GlobalEventType::scene_stopAfk);
  bus().dispatch(GlobalEventType::scene_stopJump);
  // Each fitting entry overwrites the one before, so the last that fits wins, which is why the
  // text must be sorted by level. For "10,501|20,502|30,503" and a hero of level 25, the id
  // becomes 501, then 502, and 30 is too high. Entries with fewer than two numbers are skipped.
  // The id stays 0 if the hero is below every level, and then no walk starts.
  int monsterId = 0;
  for (auto& levelAndMonster : changeStrToIntList(descriptions(GRINDING_MONSTERS_ID)))
    if (levelAndMonster.size() >= 2 && levelAndMonster[0] <= selfInfo().level) monsterId = static_cast<int>(levelAndMonster[1]);
  if (!monsterId) return;
  bus().dispatch(GlobalEventType::trigger_walkToMonster, monsterId);
  // Reached only if a monster was found, so the flag is not set without a walk.
  models::taskItemList->isGrinding = true;
}

// Holds only plain values and function pointers, which lets the table be constexpr. Lambdas used
// in it must therefore capture nothing. A level of 0 means that the chore has no level limit here.
struct ChoreRow {
  Chore kind;
  const char* titleKey;
  int level;
  Status (*status)();
  void (*open)();
};

// clang-format off
constexpr ChoreRow CHORES[] = {
    {Chore::material, "SceneTaskPanel.text1", Level::materialLevel,
     [] { return statusOfEntries(PopType::copy1, CopyId::MATERIAL); }, openCopies<CopyPage::material>},
    {Chore::demons, "SceneTaskPanel.text2", Level::xiangmoLevel, [] { return statusOfAttempts(redDots().count(PopType::copy2), countDemonCopies()); }, openCopies<CopyPage::demons>},
    {Chore::honourArena, "SceneTaskPanel.text3", Level::warLevel, [] { return statusOfTickets(Dot::honourArena); }, [] { openPage(Tab::arena); }},
    {Chore::prestigeArena, "SceneTaskPanel.text4", Level::zhanXianLevel, [] { return statusOfTickets(Dot::prestigeArena); }, [] { openPage(Tab::arena2); }},
    {Chore::vipBosses, "SceneTaskPanel.text5", Level::worldBossVipLevel,
     [] { return readyIf(hasRedDot(PopType::boss)); }, [] { openPage(Tab::worldBossVip); }},
    {Chore::expedition, "SceneTaskPanel.text6", Level::expeditionLevel, [] { return statusOfResets(CopyId::EXPEDITION, ExpeditionRules::resetsPerDay(selfInfo().vipLevel)); }, openCopies<CopyPage::defaultPage>},
    {Chore::purgatory, "SceneTaskPanel.text7", Level::lianyuLevel, [] { return statusOfResets(CopyId::LIANYU, 1); }, openCopies<CopyPage::purgatory>},
    {Chore::treasureHunt, "SceneTaskPanel.text8", Level::findTreasureLevel,
     [] { return statusIf(hasRedDot(PopType::findTreasure)); }, [] { openPage(Tab::findTreasure); }},
    {Chore::guard, "SceneTaskPanel.text9", Level::defenedLevel, [] { return statusOfEntries(PopType::copy5, CopyId::DEFENED); }, openCopies<CopyPage::guard>},
    {Chore::spiritRealm, "SceneTaskPanel.text15", Level::lingJingLevel, [] { return statusIf(models::copyInfo->lingjingInfo.count > 0); }, openCopies<CopyPage::spiritRealm>},
    {Chore::guildBosses, "SceneTaskPanel.text10", 0,
     [] { return readyIf(hasRedDot(PopType::leagueBoss)); }, [] { openPage(GuildPage::bosses); }},
    {Chore::grinding, "SceneTaskPanel.text11", Level::hangupLevel, [] { return statusIf(true); }, startGrinding},
    {Chore::demonTower, "SceneTaskPanel.text13", 0, [] { return statusIf(suppliedChores().get(Chore::demonTower)); }, openDemonTower},
    {Chore::child, "SceneTaskPanel.text14", Level::child, [] { return statusIf(suppliedChores().get(Chore::child)); }, [] { openPage(Tab::child); }},
};
// clang-format on

}  // namespace

SuppliedValues<Chore, bool>& suppliedChores() { return *choresOfFeatures; }

// The result follows the order of the rows in CHORES, not the enum's numbers: material comes first
// although its value is 4.
std::vector<OpenChore> findOpenChores() {
  std::vector<OpenChore> open;
  for (const ChoreRow& row : CHORES) {
    // Tested before status(), so no status is computed for a chore that is still locked.
    if (selfInfo().level < row.level) continue;
    if (Status status = row.status()) open.push_back({row.kind, texts(row.titleKey), *status, row.open});
  }
  return open;
}
