#include "features/copies/expedition_page.h"

#include "core/events/copy.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/windows/alert.h"

namespace {
constexpr const char* CHAPTER_TITLES[] = {"SceneTryCopyExpeditionPanel.text9", "SceneTryCopyExpeditionPanel.text10",
                                          "SceneTryCopyExpeditionPanel.text11", "SceneTryCopyExpeditionPanel.text12",
                                          "SceneTryCopyExpeditionPanel.text19"};
constexpr int SWEEP_FROM_VIP = 8, CHEST_GLOW = 38;
}  // namespace

SceneTryCopyExpeditionPanel::SceneTryCopyExpeditionPanel() : View("copyView6") {
  using namespace GlobalEventType;
  using Page = SceneTryCopyExpeditionPanel;
  CommonMessageAdder::sendCopyMissionAwardList(CopyId::EXPEDITION);
  picture("background", paths::getUISource("outPic/copyYuanZhengBg.png"));
  set("sweepBtn", texts("SceneTryCopyExpeditionPanel.text15"));
  set("resetBtn", texts("SceneTryCopyLYPanel.text11"));
  for (int slot = 1; slot <= Expedition::BOSSES; ++slot) {
    auto& boss = *bosses_.emplace_back(&put<View>(filled("slot%s", slot), "copyItemView7"));
    boss.onTap("headIcon", [this, slot] { doSelect(slot); }, Click::Silent);
  }
  onTap("chest", [this] { chest_.open(run_); });
  onTap("fightBtn", [this] { fight(); });
  onTap("resetBtn", [this] { askReset(); });
  onTap("sweepBtn", [this] { askSweep(); }, Click::Silent);

  auto& copies = *models::copyInfo;
  copies.addEventListener(playerInfo_copyTodayMax, &Page::updateView, this);
  copies.addEventListener(playerInfo_copyDataUpdate, &Page::updateView, this);
  copies.getCopyInfo(CopyId::EXPEDITION).addEventListener(playerInfo_expeditionAwardState, &Page::stateUpdate, this);
  selfInfo().addEventListener(playerInfo_vip, &Page::stateUpdate, this);
  bus().addEventListener(newly_enterYZCopy, &Page::fightForTutorial, this);
  updateView();
}

void SceneTryCopyExpeditionPanel::dispose() {
  chest_.close();
  View::dispose();
}

void SceneTryCopyExpeditionPanel::updateView() {
  stateUpdate();
  set("chapterLabel", texts(CHAPTER_TITLES[run_.chapter]));
  for (int slot = 1; slot <= Expedition::BOSSES; ++slot) showBoss(slot);
  doSelect(run_.inChapter() ? run_.next - run_.position(0) : Expedition::BOSSES);
}

void SceneTryCopyExpeditionPanel::showBoss(int slot) {
  auto& cell = *bosses_[static_cast<size_t>(slot - 1)];
  auto* mission = Expedition::mission(run_.position(slot));
  auto* boss = mission ? allTemplates::monsterTemplateList->getTemplate(mission->bossId) : nullptr;
  if (boss) cell.picture("headIcon", paths::getMonsterHead(boss->headPath));
  cell.set("nameLabel", boss ? boss->name : "");
  cell.at<Sprite>("headIcon").grey(run_.beaten(slot));
  cell.show("killedMark", run_.beaten(slot));
}

void SceneTryCopyExpeditionPanel::doSelect(int slot) {
  selected_ = slot;
  for (int each = 1; auto* boss : bosses_) boss->show("selectLight", each++ == slot);
  auto* mission = Expedition::mission(run_.position(slot));
  showRewards(*this, "awardArea", mission ? Rewards(mission->getRewardItems()).glance(3) : Rewards{});
  set("fightBtn", texts(run_.beaten(slot) ? "ActivityAchievementItem.text1" : "SceneTryCopyExpeditionPanel.text14"));
  setUsable(at<Button>("fightBtn"), !run_.beaten(slot));
}

void SceneTryCopyExpeditionPanel::stateUpdate() {
  run_ = Expedition::now();
  set("resetLabel", texts("SceneTryCopyExpeditionPanel.text17", run_.resets));
  setUsable(at<Button>("sweepBtn"), run_.sweepPrice() > 0, selfInfo().vipLevel >= SWEEP_FROM_VIP);
  lookUsable(at<Button>("resetBtn"), run_.canReset());
  showChest();
}

void SceneTryCopyExpeditionPanel::showChest() {
  frame("chest", run_.chestTaken ? "icon/ui_jewelBox2.png" : "icon/ui_jewelBox1.png");
  at<Widget>("chest").touchable(!run_.chestTaken);
  if (glow_) glow_->dispose();
  auto glow = run_.chestWaits() ? globalManager.effectCreator->create(CHEST_GLOW) : nullptr;
  if (!glow) return;
  glow->scale(2.2f);
  at<Widget>("chestGlow").add(*glow);
  glow->play();
  glow_ = *glow;
}

void SceneTryCopyExpeditionPanel::fight() {
  auto* mission = Expedition::mission(run_.position(selected_));
  if (mission && mission->needLevel > selfInfo().level) return notice().tip(texts("SceneTryCopyExpeditionPanel.text1", mission->needLevel));
  enterCopy("SceneTryCopyExpeditionPanel.text2");
}

void SceneTryCopyExpeditionPanel::enterCopy(std::string_view refusal) {
  int position = run_.position(selected_);
  if (position != run_.next || !Expedition::mission(position)) return notice().tip(texts(refusal));
  bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::EXPEDITION, position});
}

void SceneTryCopyExpeditionPanel::askReset() {
  if (run_.chestWaits()) return notice().tip(texts("SceneTryCopyExpeditionPanel.text7"));
  if (run_.resets <= 0) return notice().tip(texts("SceneTryCopyExpeditionPanel.text6"));
  if (!run_.canReset()) return notice().tip(texts("SceneTryCopyExpeditionPanel.text4"));
  Alert::ask(*this, {.text = texts("SceneTryCopyExpeditionPanel.text5"),
                     .onOk = [] { SceneMessageSender::sendCopyAwardReset(CopyId::EXPEDITION); }});
}

void SceneTryCopyExpeditionPanel::askSweep() {
  if (selfInfo().vipLevel < SWEEP_FROM_VIP) return notice().tip(texts("SceneTryCopyExpeditionPanel.text3"));
  Alert::ask(*this, {.text = texts("SceneTryCopyExpeditionPanel.text16", run_.sweepPrice()), .onOk = [this] { sweep(); }});
}

void SceneTryCopyExpeditionPanel::sweep() {
  if (!purse::check({PayType::GOLD, run_.sweepPrice()})) return;
  models::copyInfo->sweep(CopyId::EXPEDITION, {{CopyId::EXPEDITION, run_.bestId}});
}
