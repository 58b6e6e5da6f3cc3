/*
 * Draws the bosses of the shown chapter and the chest from one snapshot, expedition_, and turns
 * taps into fights, resets and sweeps. Model events lead to updateView, which redraws everything
 * and selects anew, or to stateUpdate, which takes a new snapshot and redraws the buttons and the
 * chest. The methods for fights, resets and sweeps check the snapshot and then send a request or
 * dispatch an event. They change no progress in it themselves, so the page moves on when the model
 * reports new data.
 */
#include "features/copies/expedition_page.h"

#include "core/events/copies.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/world/effect_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/find.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/windows/alert.h"

namespace {
// Indexed by chapterIndex, which Expedition::current() keeps between 0 and CHAPTER_COUNT - 1, so
// there must be a key for each chapter.
constexpr const char* CHAPTER_TITLE_KEYS[] = {"SceneTryCopyExpeditionPanel.text9", "SceneTryCopyExpeditionPanel.text10",
                                              "SceneTryCopyExpeditionPanel.text11", "SceneTryCopyExpeditionPanel.text12",
                                              "SceneTryCopyExpeditionPanel.text19"};
}  // namespace

SceneTryCopyExpeditionPanel::SceneTryCopyExpeditionPanel() : View("copyView6") {
  using namespace GlobalEventType;
  using Page = SceneTryCopyExpeditionPanel;
  // The page does not wait for an answer: updateView at the end of the constructor draws what the
  // model holds now, and the listeners redraw it later.
  CommonMessageAdder::sendCopyMissionAwardList(CopyId::EXPEDITION);
  showArt("background", "outPic/copyYuanZhengBg.png");
  set("sweepBtn", texts(Word::sweepAll));
  set("resetBtn", texts(Word::reset));
  for (int slotNumber = 1; slotNumber <= Expedition::BOSSES_PER_CHAPTER; ++slotNumber) {
    auto& boss = *bosses_.emplace_back(&put<View>(formatText("slot%s", slotNumber), "copyItemView7"));
    boss.onTap("headIcon", [this, slotNumber] { doSelect(slotNumber); }, Click::Silent);
  }
  onTap("chest", [this] { chest_.open(expedition_); });
  onTap("fightBtn", [this] { startFight(); });
  onTap("resetBtn", [this] { askToReset(); });
  onTap("sweepBtn", [this] { askToSweep(); }, Click::Silent);

  auto& copies = *models::copyInfo;
  copies.addEventListener(playerInfo_copyTodayMax, &Page::updateView, this);
  copies.addEventListener(playerInfo_copyDataUpdate, &Page::updateView, this);
  copies.getCopyInfo(CopyId::EXPEDITION).addEventListener(playerInfo_expeditionAwardState, &Page::stateUpdate, this);
  // A VIP change affects the sweep button but no boss, so stateUpdate is enough and the player's
  // selection stays.
  selfInfo().addEventListener(playerInfo_vip, &Page::stateUpdate, this);
  bus().addEventListener(newly_enterYZCopy, &Page::fightForTutorial, this);
  updateView();
}

void SceneTryCopyExpeditionPanel::updateView() {
  // Has to come first, because the chapter title, the bosses and the selection below read the new
  // snapshot.
  stateUpdate();
  set("chapterLabel", texts(CHAPTER_TITLE_KEYS[expedition_.chapterIndex]));
  for (int slotNumber = 1; slotNumber <= Expedition::BOSSES_PER_CHAPTER; ++slotNumber) showBoss(slotNumber);
  // Selects the next boss to beat: with chapterIndex 1 and nextBossNumber 12, that is slot 12 - 9
  // = 3. If the next boss lies outside the shown chapter, all slots count as beaten and the last
  // one is selected.
  doSelect(expedition_.isInChapter() ? expedition_.nextBossNumber - expedition_.bossNumber(0) : Expedition::BOSSES_PER_CHAPTER);
}

void SceneTryCopyExpeditionPanel::showBoss(int slotNumber) {
  auto& cell = *bosses_[slotNumber - 1];
  auto* mission = Expedition::findMission(expedition_.bossNumber(slotNumber));
  auto* boss = mission ? allTemplates::monsterTemplateList->getTemplate(mission->bossId) : nullptr;
  if (boss) cell.showPicture("headIcon", paths::getMonsterHead(boss->headPath));
  // Without a mission row, the boss does not count as locked and its name is left empty.
  bool isLocked = mission && mission->needLevel > selfInfo().level;
  if (isLocked) cell.set("nameLabel", mission->needLevel, texts(Word::unlocksAtLevel));
  else cell.set("nameLabel", boss ? boss->name : "");
  cell.showGrey("headIcon", expedition_.isBeaten(slotNumber));
  cell.show("killedMark", expedition_.isBeaten(slotNumber));
}

void SceneTryCopyExpeditionPanel::doSelect(int slotNumber) {
  selectedNumber_ = slotNumber;
  for (auto [each, boss] : numbered(bosses_)) boss->show("selectLight", each == slotNumber);
  auto* mission = Expedition::findMission(expedition_.bossNumber(slotNumber));
  showRewards(*this, "awardArea", mission ? Rewards(mission->getRewardItems()).glance(3) : Rewards{});
  set("fightBtn", texts(expedition_.isBeaten(slotNumber) ? Word::done : Word::challenge));
  // A boss beyond the next one is not beaten either, so its button stays usable; enterCopy then
  // refuses the fight.
  showUsable("fightBtn", !expedition_.isBeaten(slotNumber));
}

void SceneTryCopyExpeditionPanel::stateUpdate() {
  expedition_ = Expedition::current();
  set("resetLabel", texts("SceneTryCopyExpeditionPanel.text17", expedition_.resetsLeft));
  showUsable("sweepBtn", expedition_.sweepPrice() > 0, selfInfo().vipLevel >= ExpeditionRules::MIN_VIP_LEVEL_FOR_SWEEP);
  greyUnless(at<Button>("resetBtn"), expedition_.canReset());
  showChest();
}

void SceneTryCopyExpeditionPanel::showChest() {
  showFrame("chest", expedition_.isChestTaken ? "icon/ui_jewelBox2.png" : "icon/ui_jewelBox1.png");
  at<Widget>("chest").touchable(!expedition_.isChestTaken);
  // stateUpdate runs again and again, so the old glow has to go before a new one is added, or
  // glows would pile up on the chest.
  if (chestGlow_) chestGlow_->dispose();
  auto glow = expedition_.isChestClaimable() ? globalManager.effectCreator->create(EffectTemplateList::chestRing) : nullptr;
  if (!glow) return;
  glow->scale(2.2f);
  at<Widget>("chestGlow").add(*glow);
  glow->play();
  chestGlow_ = *glow;
}

void SceneTryCopyExpeditionPanel::startFight() {
  auto* mission = Expedition::findMission(expedition_.bossNumber(selectedNumber_));
  if (mission && mission->needLevel > selfInfo().level)
    return notice().showTip(texts("SceneTryCopyExpeditionPanel.text1", mission->needLevel));
  enterCopy("SceneTryCopyExpeditionPanel.text2");
}

// Bosses are fought in order, so the selected one must be the next. The event carries the number
// counted over all chapters: slot 3 with chapterIndex 1 is sent as 12. The tutorial comes here
// directly, without the level check of startFight.
void SceneTryCopyExpeditionPanel::enterCopy(std::string_view refusalKey) {
  int bossNumber = expedition_.bossNumber(selectedNumber_);
  if (bossNumber != expedition_.nextBossNumber || !Expedition::findMission(bossNumber)) return notice().showTip(texts(refusalKey));
  bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::EXPEDITION, bossNumber});
}

void SceneTryCopyExpeditionPanel::askToReset() {
  // The order of the checks picks the tip. The chest comes first, so that no reset is requested
  // while it waits to be claimed. At the last check resets are left, so what is missing is a
  // beaten boss.
  if (expedition_.isChestClaimable()) return notice().showTip(texts("SceneTryCopyExpeditionPanel.text7"));
  if (expedition_.resetsLeft <= 0) return notice().showTip(texts(Word::noResetsLeft));
  if (!expedition_.canReset()) return notice().showTip(texts(Word::nothingToReset));
  Alert::ask(*this, {.text = texts(Word::askReset), .onOk = [] { SceneMessageSender::sendCopyAwardReset(CopyId::EXPEDITION); }});
}

void SceneTryCopyExpeditionPanel::askToSweep() {
  if (selfInfo().vipLevel < ExpeditionRules::MIN_VIP_LEVEL_FOR_SWEEP) return notice().showTip(texts("SceneTryCopyExpeditionPanel.text3"));
  Alert::ask(*this, {.text = texts(Word::askSweepAll, expedition_.sweepPrice()), .onOk = [this] { sweep(); }});
}

void SceneTryCopyExpeditionPanel::sweep() {
  if (!purse::check({PayType::GOLD, expedition_.sweepPrice()})) return;
  models::copyInfo->sweep(CopyId::EXPEDITION, {{CopyId::EXPEDITION, expedition_.bestMissionId}});
}
