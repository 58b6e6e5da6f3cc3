/*
 * Connects the dungeons to the rest of the game: server messages, windows, entry pages, tracking
 * panels, results and red dots. installCopies is the way in; it installs the windows and the
 * message handlers, then calls the add functions of the single dungeons, and addCopyDots last. The
 * message handlers here do not build windows themselves but pass the data on as events or module
 * openings, to which CopyScreens, for example, reacts. models::copyInfo must exist before the
 * call, because listeners and dot checks are attached to it at once.
 */
#include "features/copies/install.h"

#include "core/events/copies.h"
#include "core/events/player.h"
#include "core/game.h"
#include "core/modules.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/copies/copy_boss_kill_panel.h"
#include "features/copies/copy_zhuang_pan_panel.h"
#include "features/copies/demon_page.h"
#include "features/copies/expedition_page.h"
#include "features/copies/material_page.h"
#include "features/copies/mine_sweeper.h"
#include "features/copies/scene_enter_copy_panel.h"
#include "features/copies/scene_try_copy_panel.h"
#include "features/copies/spirit_realm_page.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/copies/copy_kills_panel.h"
#include "hud/copies/copy_pages.h"
#include "hud/copies/copy_panels.h"
#include "hud/copies/copy_result.h"
#include "protocol/copy_vote.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {
// Shared by the expedition and the material dungeon; the mine sweeper has a constant of its own.
constexpr int LEAVE_DELAY_FRAMES = 301;

// Turns two events of models::copyInfo into windows. The handlers in registerCopyScreenMessages
// dispatch both events, so the listeners have to be in place before such a message arrives;
// otherwise its window would not appear.
class CopyScreens : public Owner {
 public:
  CopyScreens() {
    using namespace GlobalEventType;
    models::copyInfo->addEventListener(playerInfo_copyBossKill, &CopyScreens::showBossKill, this);
    models::copyInfo->addEventListener(playerInfo_copyShowZhuangPan, &CopyScreens::showWheel, this);
  }

 private:
  void showBossKill(const BossKill& gains) { bossKill_.open().setData(gains); }
  void showWheel(const CopyWheel& wheel) { wheel_.reopen(wheel); }

  PanelSlot<CopyBossKillPanel> bossKill_{inMiddleOf(&ContainerManager::fixUIContainer, 2)};
  PanelSlot<CopyZhuangPanPanel> wheel_;
};

void registerCopyScreenMessages() {
  using namespace GlobalEventType;
  auto& server = serverSocket();
  server.on(MessageType::COPY_ENTER_APPLY, [](auto& vote) { modules().open(playerInfo_enterCopyPanel, vote); });
  server.on(MessageType::COPY_ENTER_AGREE, [](auto& answer) { bus().dispatch(copy_voteAnswer, answer); });
  server.on(MessageType::COPY_BOSSSKILL, [](auto& boss) { models::copyInfo->dispatch(playerInfo_copyBossKill, {boss.exp, boss.copper}); });
  // The mission comes from the stored record of the dungeon and not from the message, so it is the
  // one that the client knows at that moment.
  server.on(MessageType::COPY_ZHUANGPAN, [](auto& wheel) {
    models::copyInfo->dispatch(playerInfo_copyShowZhuangPan, {.copyId = wheel.copyId,
                                                              .mission = models::copyInfo->getCopyInfo(wheel.copyId).mission,
                                                              .item = {wheel.itemId, wheel.itemCount},
                                                              .exp = wheel.exp,
                                                              .copper = wheel.copper});
  });
}

// Fills the result from two sources: the experience is the total in the dungeon's record, the
// copper is read from the mission table. Without a mission row, or with fewer than two rewards,
// copper keeps its default.
CopyResult expeditionResult(const CopyInfoBase& copy) {
  constexpr int MAX_TUTORIAL_LEVEL = 45;  // above it, the page opens after the result
  CopyResult result{.captions = {.heading = "CopyExpeditionCompletePanel.text5",
                                 .copper = "CopyExpeditionCompletePanel.text3",
                                 .exp = "CopyExpeditionCompletePanel.text4",
                                 .title = "CopyExpeditionCompletePanel.text1"},
                    .exp = copy.totalExp};
  if (auto* mission = allTemplates::copyMissionTemplateList->getTemplate(copy.mission)) {
    auto rewards = mission->getRewardItems();
    if (rewards.size() > 1) result.copper = rewards[1].count;  // in the tables, the second reward of these missions is the copper
  }
  // The level is read when this runs, not when the result is built, so a level gained in between
  // counts. At level 45 no page opens, at 46 the expedition page does.
  result.openNextPage = [] {
    if (selfInfo().level > MAX_TUTORIAL_LEVEL) openPage(CopyPage::expedition);
  };
  return result;
}

// The level and PopType::copy3 given for the page are also those of the dot check in addCopyDots;
// change them together.
void addExpedition() {
  copyPages().add<SceneTryCopyExpeditionPanel>(CopyPage::expedition,
                                               {"SceneTryCopyPanel.text1", NewModuleLevelConfig::expeditionLevel, PopType::copy3});
  copyPanels().add<CopyKillsPanel>(CopyId::EXPEDITION, CopyKillsPanel::Options{.kills = "CopyExpeditionFollowPanel.text1",
                                                                               .clock = "CopyExpeditionFollowPanel.text2",
                                                                               .exp = "CopyExpeditionFollowPanel.text3",
                                                                               .redFrom = CopyKillsPanel::RED_FROM_SECONDS,
                                                                               .leaveDelayFrames = LEAVE_DELAY_FRAMES,
                                                                               .wait = CopyKillsPanel::Wait::Restarts});
  copyPanels().onResult(CopyId::EXPEDITION, expeditionResult);
}

void addMaterialCopy() {
  copyPages().add<SceneTryCopyMaterialPanel>(CopyPage::material, {Word::materials, NewModuleLevelConfig::materialLevel, PopType::copy1});
  copyPanels().add<CopyKillsPanel>(CopyId::MATERIAL, CopyKillsPanel::Options{.kills = "CopyMaterialFollowPanel.text1",
                                                                             .clock = "CopyMaterialFollowPanel.text2",
                                                                             .exp = "CopyMaterialFollowPanel.text3",
                                                                             .boxes = true,
                                                                             .redFrom = CopyKillsPanel::RED_FROM_SECONDS,
                                                                             .leaveDelayFrames = LEAVE_DELAY_FRAMES,
                                                                             .wait = CopyKillsPanel::Wait::Restarts});
  // Starts from the drops, where the spirit realm starts from the award, and replaces just the
  // button's caption. The page opens next at any level, unlike after the expedition.
  copyPanels().onResult(CopyId::MATERIAL, [](const CopyInfoBase& copy) {
    auto result = CopyResult::ofDrops(copy);
    result.captions.button = "CopyMaterialCompletePanel.text1";
    result.openNextPage = [] { openPage(CopyPage::material); };
    return result;
  });
}

void addSpiritRealm() {
  copyPages().add<SceneTryCopyLJPanel>(
      CopyPage::spiritRealm, {"SceneTryCopyPanel.text7", NewModuleLevelConfig::lingJingLevel, {PopType::copy5, Dot::spiritRealm}});
  // The page is opened from here, once the dungeon has been left, because the result handler below
  // sets no openNextPage.
  copyPanels().add<CopyKillsPanel>(CopyId::QIN_QI_LINGJING, CopyKillsPanel::Options{.onLeft = [] { openPage(CopyPage::spiritRealm); }});
  copyPanels().onResult(CopyId::QIN_QI_LINGJING, [](const CopyInfoBase& copy) {
    auto result = CopyResult::ofAward(copy);
    result.captions.button = CONTEST_CAPTIONS.button;
    return result;
  });
}

// Each check pairs a count with the events after which it is looked at again; a change that raises
// none of them would leave the dot stale. The count functions outlive this call, so they refer to
// the model and its expedition record, which must stay where they are in memory. Negative counts
// of entries or attempts are raised to 0.
void addCopyDots() {
  using namespace GlobalEventType;
  using namespace NewModuleLevelConfig;
  auto& checks = playerInfoTester();
  auto& copies = *models::copyInfo;
  auto& expedition = copies.getCopyInfo(CopyId::EXPEDITION);
  auto materialEntries = [&copies] { return std::max(0, copies.getCopyLeftCount(CopyId::MATERIAL)); };
  auto spiritRealmAttemptsLeft = [&copies] { return std::max(0, copies.lingjingInfo.count); };
  checks.add({.type = PopType::copy1, .level = materialLevel, .count = materialEntries})
      .on(copies, playerInfo_copyDataUpdate, playerInfo_copyCount)
      .on(selfInfo(), playerInfo_vip);
  // The spirit realm and the mine sweeper share PopType::copy5, so the part is needed to tell them
  // apart.
  checks.add({.type = PopType::copy5, .part = Dot::spiritRealm, .level = lingJingLevel, .count = spiritRealmAttemptsLeft})
      .on(copies, playerInfo_copyDataUpdate);
  checks.add({.type = PopType::copy3, .level = expeditionLevel, .count = [&expedition] { return expedition.restNum; }})
      .on(expedition, playerInfo_expeditionAwardState);
  // The expedition page sends the same request when it is built. This one asks without it, so the
  // dot does not depend on a visit to the page.
  checks.at(Moment::longAfterLogin, [] { CommonMessageAdder::sendCopyMissionAwardList(CopyId::EXPEDITION); }, expeditionLevel);
}
}  // namespace

void installCopies(Game& game) {
  game.install<PanelSlot<SceneTryCopyPanel>>(GlobalEventType::playerInfo_showTryCopyPanel, inTab(PanelTab::dailyCopy));
  // The team's vote on a dungeon is shown above pop-ups, because it has a time limit.
  game.install<PanelSlot<SceneEnterCopyPanel>>(GlobalEventType::playerInfo_enterCopyPanel, inMiddleOf(&ContainerManager::tipContainer, 1));
  game.install<CopyScreens>();
  registerCopyScreenMessages();
  copyPanels().add<CopyKillsPanel>(CopyPanels::ANY_COPY, CopyKillsPanel::Options{});
  addExpedition();
  addMaterialCopy();
  addSpiritRealm();
  addDemonCopies();
  addMineSweeper();
  addCopyDots();
}
