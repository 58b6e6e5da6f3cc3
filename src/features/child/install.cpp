/*
 * Connects the child feature to the game. Server messages become model updates, bus events or
 * tips, and open panels react to those events instead of reading the messages themselves. The
 * reminders and the chore ask the child model for its current state whenever one of their triggers
 * fires.
 */
#include "features/child/install.h"

#include "core/events/modules.h"
#include "core/events/player.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/child/child_look_panel.h"
#include "features/child/child_panel.h"
#include "features/child/child_skill_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/chores/chore_table.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {
class ChildPages : public Owner {  // the child's page and the page of the child's skills share one tab
 public:
  // The module event leads to the child's page, even if the skills page was open before.
  ChildPages() { bus().addEventListener(ModuleType::child, &ChildPages::showChild, this); }

 private:
  void showChild() {
    // Each of the two methods closes the other page before it opens its own, so they do not lie on
    // top of each other in the tab. The callback passed to open() is the way across: showSkills()
    // for the child's page, showChild() for the back button of the skills page.
    skills_.close();
    page_.open([this] { showSkills(); });
  }
  void showSkills() {
    page_.close();
    skills_.open([this] { showChild(); });
  }
  PanelSlot<ChildPanel> page_{inTab(PanelTab::child)};
  PanelSlot<ChildSkillPanel> skills_{inTab(PanelTab::child)};
};

void onFusion(const ChildFusion& result) {
  // A refused fusion sends no event, so the skill panel keeps its selection.
  if (!result.success) return notice().showTip(texts("ChildMessageHandler.cooling"));
  if (result.skills == 0 && result.pages == 0) notice().showTip(texts("ChildMessageHandler.text2"));
  else {
    notice().showTip(texts("ChildMessageHandler.text3", result.skills));
    notice().showTip(texts("ChildMessageHandler.text4", result.pages));
  }
  // Sent even if the fusion yielded neither skills nor pages, so the panel redraws after each
  // successful answer.
  bus().dispatch(GlobalEventType::fusion_skill_return);
}

void registerChildMessages() {
  auto& server = serverSocket();
  server.on(MessageType::CHILD_INFO, [](auto& child) { models::childInfo->updateChildInfo(child); });
  server.on(MessageType::CHILD_EQUIP_INFO, [](auto& worn) { models::childEquipInfo->updateEquipInfo(worn); });
  server.on(MessageType::CHILD_FUSION_SKILL, onFusion);
  server.on(MessageType::CHILD_RANDOM_SKILL, [](auto& drawn) { bus().dispatch(GlobalEventType::random_skill_return, drawn); });
  server.on(MessageType::CHILD_OPERATE_SKILL, [](auto& result) {
    // Only a completed operation makes the panels redraw. The two refusals below change nothing
    // and just show a tip.
    if (result.code == ChildSkillResult::done) bus().dispatch(GlobalEventType::equipmentSkillUpdate);
    if (result.code == ChildSkillResult::sameIsEquipped) notice().showTip(texts("ChildMessageHandler.text1"));
    if (result.code == ChildSkillResult::allSlotsTaken) notice().showTip(texts("ChildMessageHandler.text5"));
  });
  server.on(MessageType::LINGSHI_OPERATE, [](auto& result) {
    if (result.success) models::childEquipInfo->dispatch(GlobalEventType::childInfo_equipmentUpdate);
    else notice().showTip(texts("ChildLingShiOperateView.refused"));
  });
}

void addChildReminders() {
  using namespace GlobalEventType;
  auto& child = *models::childInfo;
  // Level 0 means that there is no child yet, and at the highest level there is nothing left to
  // gain, so neither raises the reminder.
  auto levelIsFree = [&child] { return child.level > 0 && child.level < ChildInfo::MAX_LEVEL && child.secondsToLevel() <= 0; };
  auto drawIsFree = [&child] { return child.level >= ChildInfo::SKILLS_UNLOCK_LEVEL && child.secondsToFreeDraw() <= 0; };
  auto remind = [&](Reminder reminder, std::function<int()> count) {
    // Both conditions depend on a countdown that can run out without any message from the server.
    // The check every half minute notices that; childInfoUpdate covers the changes that the server
    // reports.
    playerInfoTester()
        .add({.level = NewModuleLevelConfig::child, .reminder = reminder, .count = std::move(count)})
        .on(child, childInfoUpdate)
        .at(Moment::everyHalfMinute);
  };
  remind(Reminder::child, levelIsFree);
  remind(Reminder::childSkillFree, drawIsFree);
  // The chore stands while the hero's level suffices but the child is still at level 0. Either
  // side can change that, so it listens to both models.
  suppliedChores()
      .supply(Chore::child, [&child] { return child.level == 0 && selfInfo().level >= NewModuleLevelConfig::child; })
      .on(child, childInfoUpdate)
      .on(selfInfo(), playerInfo_level);
}
}  // namespace

void installChild(Game& game) {
  game.install<ChildPages>();
  game.install<PanelSlot<ChildFashionViewPanel>>(ModuleType::childFashion, inTab(PanelTab::childFashion));
  game.install<PanelSlot<ChildHuaXingPanel>>(ModuleType::childFazhen, inTab(PanelTab::childFazhen));
  registerChildMessages();
  addChildReminders();
}
