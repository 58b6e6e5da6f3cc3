#include "features/copies/demon_page.h"

#include "core/events/copy.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/welfare/vip_template.h"
#include "data/static/world/monster_template.h"
#include "engine/scene/scroll.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/copies/copy_pages.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/windows/alert.h"

constexpr int DEMON_SWEEP_FROM_VIP = 4;

SceneTryCopyXMItem::SceneTryCopyXMItem(const CopyTemplateInfo& copy, std::function<void()> tapped)
    : View("copyItemView2"), copy_(copy), tapped_(std::move(tapped)) {
  auto* mission = copy.getFirstMission();
  if (auto* boss = mission ? allTemplates::monsterTemplateList->getTemplate(mission->bossId) : nullptr)
    picture("headIcon", paths::getMonsterHead(boss->headPath));
  picture("background", paths::getUISource("outPic/XM_bg.png"));
  picture("board", paths::getUISource("outPic/XM_frame.png"));
  picture("selectLight", paths::getUISource("outPic/XM_select_light.png"));
  set("nameLabel", copy.name);
  set("enterBtn", texts("SceneTryCopyExpeditionPanel.text14"));
  onTap("enterBtn", [id = copy.copyId] { bus().dispatch(GlobalEventType::playerInfo_enterCopy, {id, 1}); });
  onTap("board", tapped_, Click::Silent);
  setSelected(false);
}

bool SceneTryCopyXMItem::locked() const { return copy_.minLevel > selfInfo().level; }

bool SceneTryCopyXMItem::doneToday() const { return models::copyInfo->getTodayMaxMission(copy_.copyId) > 1; }

bool SceneTryCopyXMItem::canEntrust() const { return !locked() && !doneToday() && models::copyInfo->getMaxMission(copy_.copyId) >= 1; }

void SceneTryCopyXMItem::countUpdate() {
  constexpr int FIRST_GLOW = 6, DAILY_GLOW = 3;
  bool open = !locked() && !doneToday(), wonBefore = canEntrust();
  for (auto* part : {"background", "headIcon"}) at<Sprite>(part).grey(locked());
  set("lockLabel", locked() ? std::to_string(copy_.minLevel) + texts("SceneTryCopyXMItem.text1") : "");
  show("awardArea", open);
  show("passMark", !locked() && !open);
  show("enterBtn", open && selected_);
  auto* mission = copy_.getFirstMission();
  if (!open || !mission) return;
  set("awardLabel", texts(wonBefore ? "SceneTryCopyXMItem.text3" : "SceneTryCopyXMItem.text2"));
  auto awards = Rewards::ofCareer(wonBefore ? mission->todayFirstAwards : mission->firstAwards, selfInfo().career);
  if (awards.empty()) return;
  auto& cell = showReward(*this, "awardCell", awards.front());
  cell.setQualityEffect(wonBefore ? DAILY_GLOW : FIRST_GLOW);
  cell.setClickHandler([this, goodsId = awards.front().goodsId] {
    showTipOf(goodsId);
    tapped_();
  });
}

void SceneTryCopyXMItem::setSelected(bool selected) {
  constexpr float LIFT = 25;
  selected_ = selected;
  show("selectLight", selected);
  at<Widget>("inner").y(selected ? LIFT : 0);
  show("enterBtn", selected && !locked() && !doneToday());
}

SceneTryCopyXMPanel::SceneTryCopyXMPanel() : View("copyView2") {
  using namespace GlobalEventType;
  picture("background", paths::getUISource("outPic/xiangmo_bg.png"));
  auto& list = at<ListView>("cardList");
  list.direction(Direction::Horizontal);
  for (auto* copy : allTemplates::copyTemplateList->getXMCopy()) {
    auto card = make<SceneTryCopyXMItem>(*copy, [this, index = cards_.size()] { selectItem(index); });
    list.push(*card);
    cards_.push_back(card.get());
  }
  list.onScroll([this] { updateArrows(); });
  set("sweepBtn", texts("SceneTryCopyLYPanel.text12"));
  onTap("sweepBtn", [this] { askSweep(); });
  for (auto event : {playerInfo_copyTodayMax, playerInfo_copyDataUpdate})
    models::copyInfo->addEventListener(event, &SceneTryCopyXMPanel::update, this);
  for (auto event : {playerInfo_vip, playerInfo_level}) selfInfo().addEventListener(event, &SceneTryCopyXMPanel::update, this);
  bus().addEventListener(newly_enterXMCopy, &SceneTryCopyXMPanel::enterCopy, this);
  update();
  selectFirstOpen();
}

// Selects the first open dungeon that was not won today, otherwise the last open one, and scrolls it to the middle.
void SceneTryCopyXMPanel::selectFirstOpen() {
  size_t index = 0;
  for (size_t i = 0; i < cards_.size(); ++i) {
    if (cards_[i]->locked()) continue;
    index = i;
    if (!cards_[i]->doneToday()) break;
  }
  if (!cards_.empty()) selectItem(index);
  if (cards_.size() > 3)
    at<ListView>("cardList").jump(std::clamp((static_cast<float>(index) - 1) / static_cast<float>(cards_.size() - 3), 0.f, 1.f) * 100, 0);
  updateArrows();
}

void SceneTryCopyXMPanel::selectItem(size_t index) {
  cards_[selected_]->setSelected(false);
  cards_[selected_ = index]->setSelected(true);
  auto* mission = cards_[index]->getInfo().getFirstMission();
  showRewards(*this, "rewardArea", mission ? Rewards(mission->getRewardItems()).glance(4) : Rewards{});
}

void SceneTryCopyXMPanel::update() {
  for (auto* card : cards_) card->countUpdate();
  setUsable(at<Button>("sweepBtn"), sweepCost() > 0, selfInfo().vipLevel >= DEMON_SWEEP_FROM_VIP);
}

void SceneTryCopyXMPanel::updateArrows() {
  auto& list = at<ListView>("cardList");
  float scrolled = std::abs(list.offset().x);
  show("leftArrow", scrolled > 1);
  show("rightArrow", scrolled < list.inner().size().w - list.size().w - 1);
}

void SceneTryCopyXMPanel::enterCopy() {
  if (!cards_.empty()) bus().dispatch(GlobalEventType::playerInfo_enterCopy, {cards_[selected_]->getInfo().copyId, 1});
}

int SceneTryCopyXMPanel::sweepCost() const {
  int cost = 0;
  for (auto* card : cards_) cost += card->canEntrust() ? card->getInfo().cost : 0;
  return cost;
}

void SceneTryCopyXMPanel::askSweep() {
  if (selfInfo().vipLevel < DEMON_SWEEP_FROM_VIP) return notice().tip(texts("SceneTryCopyXMPanel.text2"));
  auto* vip = allTemplates::vipTemplateList->getTemplate(selfInfo().vipLevel);
  if (!vip || vip->xiangmoCount == 0) return notice().tip(texts("SceneTryCopyXMPanel.text1"));
  Alert::ask(*this, {.text = texts("SceneTryCopyExpeditionPanel.text16", sweepCost()), .onOk = [this] { sweep(); }});
}

void SceneTryCopyXMPanel::sweep() {
  if (!purse::check({PayType::GOLD, sweepCost()})) return;
  std::map<int, int> reached;
  for (auto* card : cards_)
    if (int id = card->getInfo().copyId; card->canEntrust()) reached[id] = id;
  models::copyInfo->sweep(cards_.front()->getInfo().copyId, std::move(reached));
}

namespace {
// The server does not send these rewards, so the client takes them from the table of missions.
CopyResult demonResult(const CopyInfoBase& copy, int) {
  constexpr int BACK_TO_DEMONS_ABOVE = 45;
  CopyResult result{.captions = {"CopyXMCompletePanel.text1", "CopyXMCompletePanel.text2", "CopyXMCompletePanel.text3",
                                 "WorldBossVipCompletePanel.text1"}};
  if (auto* mission = copy.getCopy() ? copy.getCopy()->getFirstMission() : nullptr) {
    result.exp = mission->awardExp;
    for (auto& reward : Rewards(mission->getRewardItems()))
      if (reward.goodsId == CategoryType::copperItem) result.copper = reward.count;
    if (copy.isFirstTime) result.goods = Rewards::ofCareer(mission->firstAwards, selfInfo().career);
    std::ranges::copy(Rewards::ofCareer(mission->todayFirstAwards, selfInfo().career), std::back_inserter(result.goods));
    result.goods.resize(std::min(result.goods.size(), CopyResult::CELLS));
  }
  result.next = [] {
    if (selfInfo().level > BACK_TO_DEMONS_ABOVE) openCopyPage(CopyPage::demons);
  };
  return result;
}

int demonsLeftToday() {
  return static_cast<int>(std::ranges::count_if(allTemplates::copyTemplateList->getXMCopy(), [](auto* copy) {
    return copy->minLevel <= selfInfo().level && models::copyInfo->getTodayMaxMission(copy->copyId) <= 1;
  }));
}
}  // namespace

void addDemonCopies() {
  copyPages().add<SceneTryCopyXMPanel>(CopyPage::demons, {"SceneTryCopyPanel.text2", NewModuleLevelConfig::xiangmoLevel, PopType::copy2});
  for (int copyId = CopyId::XM_FIRST; copyId <= CopyId::XM_LAST; ++copyId) copyPanels().onResult(copyId, demonResult);
  playerInfoTester()
      .add({.type = PopType::copy2, .level = NewModuleLevelConfig::xiangmoLevel, .count = demonsLeftToday})
      .on(*models::copyInfo, GlobalEventType::playerInfo_copyDataUpdate, GlobalEventType::playerInfo_copyTodayMax)
      .at(Moment::levelUp);
}
