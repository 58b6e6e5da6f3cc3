/*
 * Looks up, by the number of a dungeon, what is set up on entering, which panel is shown and which
 * result appears at the end. The settings are a fixed table, while panels and results come from
 * functions that must be registered beforehand. A page meant for the outside waits in
 * `pendingPage_` until it is fetched there.
 */
#include "hud/copies/copy_panels.h"

#include "core/events/copies.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/world/map_template.h"
#include "engine/base/find.h"
#include "protocol/bosses.h"
#include "protocol/contest.h"
#include "protocol/realms.h"
#include "ui/kit/windows/container_manager.h"

using namespace CopyId;
using namespace MessageType;

namespace {
constexpr unsigned NONE = 0, FIGHT = CopySettings::AutoFight, CAN_HIDE_PLAYERS = CopySettings::CanHidePlayers;

// The row of ANY_COPY must stay first, because settings() returns it for numbers without a row.
// Fields left out take their defaults from CopySettings: {MIJING, 60} has no flags, no request and
// the usual skills.
constexpr CopySettings COPY_SETTINGS[] = {
    {CopyPanels::ANY_COPY, 60, FIGHT},
    {CopyPanels::MAP, 0, CAN_HIDE_PLAYERS},
    {CopyPanels::WORLD_BOSS, 210, CAN_HIDE_PLAYERS, BOSS_HART_INFO},
    {CopyPanels::ELITE_BOSS, 249, CAN_HIDE_PLAYERS, BOSS_ELITE_HART_INFO},
    {DUJIE, 60, FIGHT},
    {MIJING, 60},
    {LIANYU, 114, FIGHT, COPY_MJ_INFO},
    {DATI, 261, CAN_HIDE_PLAYERS, {}, SceneSkillPanel::DaTi},
    {SKYDREAMLAND, 0, FIGHT | CAN_HIDE_PLAYERS, SKYDREAMLAND_COPYINFO},
    {CHAOS, 280, CAN_HIDE_PLAYERS},
    {TAOYUAN, 60, FIGHT | CAN_HIDE_PLAYERS},
    {MOBANG, 186, NONE, COPY_TIME_INFO},
    {SHENBANG, 186, NONE, COPY_TIME_INFO},
    {YUANGU, 186, CAN_HIDE_PLAYERS},
    {ZHANXIAN, 0},
    {YICHUI, 280, CAN_HIDE_PLAYERS, {}, SceneSkillPanel::YiChui},
    {TANBAO, 315, NONE, {}, SceneSkillPanel::TanBao},
    {BANGZHAN, 280, CAN_HIDE_PLAYERS},
    {MATERIAL, 114, FIGHT, COPY_DROP_INFO},
    {EXPEDITION, 114, FIGHT, COPY_DROP_INFO},
    {DEFENED, 280, FIGHT},
    {NEWLY[0], 60, NONE, COPY_MJ_INFO},
    {NEWLY[1], 60, NONE, COPY_MJ_INFO},
    {NEWLY[2], 60, NONE, COPY_MJ_INFO},
    {NEWLY[3], 60, NONE, COPY_MJ_INFO},
    {NEWLY[4], 60, NONE, COPY_MJ_INFO},
    {BOSSVIP1, 60, FIGHT, COPY_DROP_INFO},
    {BOSSVIP2, 60, FIGHT, COPY_DROP_INFO},
    {BOSSVIP3, 60, FIGHT, COPY_DROP_INFO},
    {TREASURE, 60, FIGHT, COPY_DROP_INFO},
    {STARCRAFT, 276, NONE, STARCRAFT_INFO},
    {CROSSBOSS, 280, FIGHT | CAN_HIDE_PLAYERS},
    {DEMON, 91, FIGHT},
    {MINESWEEPER, 220, CAN_HIDE_PLAYERS, MINE_SWEEP_INFO, SceneSkillPanel::Sweep},
    {SHU_LINGJING, 250, FIGHT | CAN_HIDE_PLAYERS},
    {HUA_LINGJING, 250, FIGHT | CAN_HIDE_PLAYERS},
};
}  // namespace

CopyPanels& copyPanels() {
  static CopyPanels panels;
  return panels;
}

const CopySettings& CopyPanels::settings(int copyId) {
  auto* found = findBy(COPY_SETTINGS, copyId, &CopySettings::copyId);
  return found ? *found : COPY_SETTINGS[0];
}

Ref<CopyFollowPanel> CopyPanels::open(int copyId) const {
  auto* build = findIn(panels_, copyId);
  // Only dungeons fall back to ANY_COPY. The maps outside have negative numbers, so WORLD_BOSS
  // (-2) without a panel of its own gives nullptr.
  if (!build && copyId > 0) build = findIn(panels_, ANY_COPY);
  return build ? (*build)() : nullptr;
}

void CopyPanels::openPageOutside(std::function<void()> page) {
  // A later call replaces a page that is still waiting.
  pendingPage_ = std::move(page);
  if (!isInCopy()) openPendingPage();
}

void CopyPanels::openPendingPage() {
  // Emptied before the call, so that the page can itself request another one. A page blocked by an
  // open window is dropped, not kept for later.
  auto page = std::exchange(pendingPage_, {});
  if (page && !layers().hasPage()) page();  // the chat does not count as a page
}

void CopyPanels::showResult(int copyId) const {
  if (auto* result = findIn(results_, copyId)) CopyCompletePanel::open((*result)(models::copyInfo->getCopyInfo(copyId)));
}
