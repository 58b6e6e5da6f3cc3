#include "hud/chores/chore_table.h"

#include <algorithm>
#include <optional>

#include "core/events/home.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/split.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {

namespace Level = NewModuleLevelConfig;
namespace Tab = PanelTab;

constexpr int FULL_TICKETS = 5;
constexpr int MORE_EXPEDITION_VIP = 6;  // VIP level from which the player has one more attempt
constexpr int GUILD_BOSS_PAGE = 4;
constexpr std::string_view GRINDING_BANDS = "10021";  // id for descriptions(): "level,monster|level,monster", lowest level first

Model<Facts<Chore, bool>> choreFacts{Lasts::allRoles};

using Status = std::optional<std::string>;  // nullopt if there is nothing to do

Status when(bool open, std::string status = "") { return open ? Status(std::move(status)) : std::nullopt; }
Status ready(bool open) { return when(open, "（" + texts("SceneTaskPanel.text12") + "）"); }
bool counted(int popType) { return redDots().count(popType) > 0; }

Status tries(int left, int most) {
  most = std::max(most, left);
  return when(left > 0, filled("（%s/%s）", most - left, most));
}

Status tickets(int arena) {
  int held = redDots().count(PopType::arenaFight, arena);
  return when(held >= FULL_TICKETS, texts("SceneTaskPanel.text16", held));
}

Status entries(int popType, int copyId) {
  int left = redDots().count(popType);
  return tries(left, left + models::copyInfo->getCopyCount(copyId));
}

// The player has something to do while resets are left, even before the first attempt, when there is nothing to reset.
Status restarts(int copyId, int most) { return tries(models::copyInfo->getCopyInfo(copyId).restNum, most); }

int vipTry(int fromLevel) { return selfInfo().vipLevel >= fromLevel ? 1 : 0; }

int demonCopiesOpen() {
  auto reached = [](auto* copy) { return copy->minLevel <= selfInfo().level; };
  return static_cast<int>(std::ranges::count_if(allTemplates::copyTemplateList->getXMCopy(), reached));
}

template <int PAGE>
void openCopies() {
  openPage(Tab::dailyCopy, PAGE);
}

void openDemonTower() {
  openPage(Tab::home);
  bus().dispatch(GlobalEventType::openDemonPanel);
}

void goGrinding() {
  bus().dispatch(GlobalEventType::scene_stopAfk);
  bus().dispatch(GlobalEventType::scene_stopJump);
  int monster = 0;
  for (auto& band : changeStrToIntList(descriptions(GRINDING_BANDS)))
    if (band.size() >= 2 && band[0] <= selfInfo().level) monster = static_cast<int>(band[1]);
  if (!monster) return;
  bus().dispatch(GlobalEventType::trigger_walkToMonster, monster);
  models::taskItemList->isGrinding = true;
}

struct ChoreRow {
  int kind;
  const char* title;
  int level;
  Status (*status)();
  void (*open)();
};

// clang-format off
constexpr ChoreRow CHORES[] = {
    {4, "SceneTaskPanel.text1", Level::materialLevel,
     [] { return entries(PopType::copy1, CopyId::MATERIAL); }, openCopies<4>},
    {2, "SceneTaskPanel.text2", Level::xiangmoLevel, [] { return tries(redDots().count(PopType::copy2), demonCopiesOpen()); }, openCopies<2>},
    {6, "SceneTaskPanel.text3", Level::warLevel, [] { return tickets(0); }, [] { openPage(Tab::arena); }},
    {7, "SceneTaskPanel.text4", Level::zhanXianLevel, [] { return tickets(1); }, [] { openPage(Tab::arena2); }},
    {8, "SceneTaskPanel.text5", Level::worldBossVipLevel,
     [] { return ready(counted(PopType::boss)); }, [] { openPage(Tab::worldBossVip); }},
    {1, "SceneTaskPanel.text6", Level::expeditionLevel, [] { return restarts(CopyId::EXPEDITION, 1 + vipTry(MORE_EXPEDITION_VIP)); }, openCopies<0>},
    {3, "SceneTaskPanel.text7", Level::lianyuLevel, [] { return restarts(CopyId::LIANYU, 1); }, openCopies<3>},
    {9, "SceneTaskPanel.text8", Level::findTreasureLevel,
     [] { return when(counted(PopType::findTreasure)); }, [] { openPage(Tab::findTreasure); }},
    {5, "SceneTaskPanel.text9", Level::defenedLevel, [] { return entries(PopType::copy5, CopyId::DEFENED); }, openCopies<5>},
    {14, "SceneTaskPanel.text15", Level::lingJingLevel, [] { return when(models::copyInfo->lingjingInfo.count > 0); }, openCopies<7>},
    {11, "SceneTaskPanel.text10", 0,
     [] { return ready(counted(PopType::leagueBoss)); }, [] { openPage(Tab::league, GUILD_BOSS_PAGE); }},
    {10, "SceneTaskPanel.text11", Level::hangupLevel, [] { return when(true); }, goGrinding},
    {12, "SceneTaskPanel.text13", 0, [] { return when(chores().ask(Chore::demonTower)); }, openDemonTower},
    {13, "SceneTaskPanel.text14", Level::child, [] { return when(chores().ask(Chore::child)); }, [] { openPage(Tab::child); }},
};
// clang-format on

}  // namespace

Facts<Chore, bool>& chores() { return *choreFacts; }

std::vector<OpenChore> openChores() {
  std::vector<OpenChore> open;
  for (const ChoreRow& row : CHORES) {
    if (selfInfo().level < row.level) continue;
    if (Status status = row.status()) open.push_back({row.kind, texts(row.title), *status, row.open});
  }
  return open;
}
