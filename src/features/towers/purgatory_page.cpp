#include "features/towers/purgatory_page.h"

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
#include "data/static/goods/goods_template.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int FLOORS_TO_A_CHEST = 10, COST_SWEEP = 20, PURGATORY_SWEEP_FROM_VIP = 5;

const CopyTemplateInfo* purgatory() { return allTemplates::copyTemplateList->getTemplate(CopyId::LIANYU); }
CopyLYInfo& purgatoryRecord() { return models::copyInfo->copyLYInfo; }
}  // namespace

PurgatoryClimb PurgatoryClimb::now() {
  auto* tower = purgatory();
  if (!tower) return {};
  int floors = static_cast<int>(tower->missions.size());
  return {floors, std::clamp(tower->missionIdToIndex(models::copyInfo->getMaxMission(CopyId::LIANYU)) - 1, 0, floors),
          std::max(1, tower->missionIdToIndex(models::copyInfo->getTodayMaxMission(CopyId::LIANYU)))};
}

bool PurgatoryClimb::chestWaits(int chest) const {
  return best >= chest * FLOORS_TO_A_CHEST && purgatoryRecord().state >= 0 && !purgatoryRecord().getState(chest);
}

SceneTryCopyLYPanel::SceneTryCopyLYPanel() : View("copyView4") {
  using namespace GlobalEventType;
  using Page = SceneTryCopyLYPanel;
  CommonMessageAdder::sendCopyMissionAwardList(CopyId::LIANYU);
  CommonMessageAdder::sendCopyKingInfo(CopyId::LIANYU, 1, 2);
  picture("background", paths::getUISource("outPic/lianyu_bg.png"));
  if (auto* mission = purgatory() ? purgatory()->getFirstMission() : nullptr)
    showRewards(*this, "rewardArea", Rewards(mission->getRewardItems()).glance(4));
  set("rankCaption", texts("SceneTryCopyLYPanel.text8"));
  set("bestCaption", texts("SceneTryCopyLYPanel.text9"));
  set("resetCaption", texts("SceneTryCopyLYPanel.text10"));
  set("resetBtn", texts("SceneTryCopyLYPanel.text11"));
  set("sweepBtn", texts("SceneTryCopyLYPanel.text12"));
  set("continueBtn", texts("SceneTryCopyLYPanel.text13"));
  for (int place = 0; place < CHESTS; ++place) onTap(filled("img_box%s", place), [this, place] { tapChest(place); });
  onTap("continueBtn", [this] { goOn(); });
  onTap("sweepBtn", [this] { askSweep(); });
  onHelpTap(*this, "infoBtn", "10020");
  onTap("resetBtn", [this] {
    purgatoryRecord().restNum > 0 ? askReset("SceneTryCopyLYPanel.text2") : notice().tip(texts("SceneTryCopyLYPanel.text1"));
  });
  models::copyInfo->addEventListener(playerInfo_copyMissionAward, &Page::infoUpdate, this);
  models::copyInfo->addEventListener(playerInfo_copyDataUpdate, &Page::infoUpdate, this);
  selfInfo().addEventListener(playerInfo_vip, &Page::infoUpdate, this);
  bus().addEventListener(playerInfo_lianyuCopyUpdate, &Page::rankUpdate, this);
  bus().addEventListener(newly_enterLYCopy, &Page::enterForTutorial, this);
  infoUpdate();
}

void SceneTryCopyLYPanel::rankUpdate() {
  auto& record = purgatoryRecord();
  for (size_t rank = 1; rank <= 3; ++rank) {
    auto* king = rank <= record.ranking.size() && purgatory() ? &record.ranking[rank - 1] : nullptr;
    set(filled("kingLabel%s", rank), king && !king->players.empty() ? king->players.front().nick : "");
    set(filled("floorLabel%s", rank), king ? texts("SceneTryCopyLYPanel.text16", purgatory()->missionIdToIndex(king->missionId)) : "");
  }
  set("rankLabel", record.myRank > 0 ? std::to_string(record.myRank) : texts("SceneTryCopyLYPanel.text6"));
}

void SceneTryCopyLYPanel::infoUpdate() {
  auto climb = PurgatoryClimb::now();
  int first = purgatoryRecord().getAwardLevel();
  set("bestLabel", texts("SceneTryCopyLYPanel.text17", climb.best));
  set("resetLabel", std::min(1, purgatoryRecord().restNum), texts("SceneTryCopyLYPanel.text7"));
  lookUsable(at<Button>("resetBtn"), purgatoryRecord().restNum > 0);
  set("continueLabel", texts("SceneTryCopyLYPanel.text14", climb.best));
  setUsable(at<Button>("sweepBtn"), climb.best > climb.today, selfInfo().vipLevel >= PURGATORY_SWEEP_FROM_VIP);
  percent("progressBar", static_cast<float>(2 * (std::min(climb.floors, climb.today - 1) - FLOORS_TO_A_CHEST * (first - 1))));
  for (int place = 0; place < CHESTS; ++place) {
    at<Sprite>(filled("img_box%s", place)).grey(climb.best < (first + place) * FLOORS_TO_A_CHEST);
    showChest(place, first + place, climb.chestWaits(first + place));
  }
}

void SceneTryCopyLYPanel::showChest(int place, int chest, bool waits) {
  constexpr int GLOW = 38;
  set(filled("boxLabel%s", place), texts("SceneTryCopyLYPanel.text17", chest * FLOORS_TO_A_CHEST));
  show(filled("takenMark%s", place), purgatoryRecord().getState(chest));
  switchEffect(glows_[static_cast<size_t>(place)], waits, at<Widget>(filled("img_box%s", place)), GLOW);
}

void SceneTryCopyLYPanel::tapChest(int place) {
  int chest = purgatoryRecord().getAwardLevel() + place;
  show("selectLight", true);
  at<Widget>("selectLight").position(at<Widget>(filled("img_box%s", place)).position());
  if (PurgatoryClimb::now().chestWaits(chest)) return SceneMessageSender::sendCopyAwardGet(CopyId::LIANYU, chest * FLOORS_TO_A_CHEST + 1);
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(CopyLYInfo::getAwardId(chest)))
    globalManager.tipsManager->showGoodsTemplate(*goods);
}

void SceneTryCopyLYPanel::goOn() {
  auto climb = PurgatoryClimb::now();
  if (climb.today <= climb.floors) bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::LIANYU, 1});
  else if (purgatoryRecord().restNum > 0) askReset("SceneTryCopyLYPanel.text4");
  else globalManager.tipsManager->showString(texts("SceneTryCopyLYPanel.text3"));
}

void SceneTryCopyLYPanel::enterForTutorial() { SceneMessageSender::sendEnterCopy(CopyId::LIANYU); }

void SceneTryCopyLYPanel::askReset(std::string_view question) {
  Alert::ask(*this, {.text = texts(question), .onOk = [] { SceneMessageSender::sendCopyAwardReset(CopyId::LIANYU); }});
}

void SceneTryCopyLYPanel::askSweep() {
  if (selfInfo().vipLevel < PURGATORY_SWEEP_FROM_VIP) return notice().tip(texts("SceneTryCopyLYPanel.text5"));
  Alert::ask(*this, {.text = texts("SceneTryCopyLYPanel.text15", PurgatoryClimb::now().best, COST_SWEEP), .onOk = [this] { sweep(); }});
}

void SceneTryCopyLYPanel::sweep() {
  if (!purse::check({PayType::GOLD, COST_SWEEP})) return;
  models::copyInfo->sweep(CopyId::LIANYU, {{CopyId::LIANYU, purgatory()->missionIndexToId(PurgatoryClimb::now().best)}});
}
