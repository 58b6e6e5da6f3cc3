/*
 * Shows the demon dungeons as a row of cards, lets the player enter one or sweep those won on an
 * earlier day, and supplies their result window and red dot. Whether a card is locked, won today
 * or ready to sweep is worked out from the player's level and models::copyInfo on each call, so
 * refreshCards() after an event is enough to bring the page up to date. The panel holds the
 * selection; a card reports a tap through its callback. addDemonCopies() registers everything and
 * has to run before the page can be opened through copyPages().
 */
#include "features/copies/demon_page.h"

#include "core/events/copies.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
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
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_panel_container.h"

constexpr int MIN_VIP_FOR_DEMON_SWEEP = 4;

SceneTryCopyXMItem::SceneTryCopyXMItem(const CopyTemplateInfo& copy, std::function<void()> onTapped)
    : View("copyItemView2"), copy_(copy), onTapped_(std::move(onTapped)) {
  auto* mission = copy.getFirstMission();
  // A dungeon without a mission, or a boss without a template, leaves the card without a head
  // picture.
  if (auto* boss = mission ? allTemplates::monsterTemplateList->getTemplate(mission->bossId) : nullptr)
    showPicture("headIcon", paths::getMonsterHead(boss->headPath));
  showArt("background", "outPic/XM_bg.png");
  showArt("board", "outPic/XM_frame.png");
  showArt("selectLight", "outPic/XM_select_light.png");
  set("nameLabel", copy.name);
  set("enterBtn", texts(Word::challenge));
  onTap("enterBtn", [id = copy.copyId] { bus().dispatch(GlobalEventType::playerInfo_enterCopy, {id, 1}); });
  onTap("board", onTapped_, Click::Silent);
  setSelected(false);
}

// The minimum level itself is enough: at level 30 a dungeon with minLevel 30 is open.
bool SceneTryCopyXMItem::isLocked() const { return copy_.minLevel > selfInfo().level; }

bool SceneTryCopyXMItem::isWonToday() const { return models::copyInfo->getTodayMaxMission(copy_.copyId) > 1; }

// A sweep needs an earlier win. A dungeon that is open but was never won has to be fought first.
bool SceneTryCopyXMItem::canEntrust() const { return !isLocked() && !isWonToday() && models::copyInfo->getMaxMission(copy_.copyId) >= 1; }

void SceneTryCopyXMItem::countUpdate() {
  constexpr int FIRST_GLOW = 6, DAILY_GLOW = 3;
  // A card is in one of three states: locked, won today, or open. For an open card, canEntrust()
  // comes down to the question whether it was ever won, which chooses between the first award and
  // the daily one.
  bool isOpen = !isLocked() && !isWonToday(), hasWonBefore = canEntrust();
  for (auto* part : {"background", "headIcon"}) showGrey(part, isLocked());
  set("lockLabel", isLocked() ? std::to_string(copy_.minLevel) + texts("SceneTryCopyXMItem.text1") : "");
  show("awardArea", isOpen);
  show("passMark", !isLocked() && !isOpen);
  show("enterBtn", isOpen && isSelected_);
  auto* mission = copy_.getFirstMission();
  // The award area of a card that is not open was hidden above, so its old content can stay.
  if (!isOpen || !mission) return;
  set("awardLabel", texts(hasWonBefore ? "SceneTryCopyXMItem.text3" : "SceneTryCopyXMItem.text2"));
  auto awards = Rewards::ofCareer(hasWonBefore ? mission->todayFirstAwards : mission->firstAwards, selfInfo().career);
  if (awards.empty()) return;
  auto& cell = showReward(*this, "awardCell", awards.front());
  cell.setQualityEffect(hasWonBefore ? DAILY_GLOW : FIRST_GLOW);
  // The id is copied into the handler because awards ends with this method. A tap on the cell
  // shows the tip and also selects the card, as a tap on the board does.
  cell.setClickHandler([this, templateId = awards.front().templateId] {
    showGoodsTip(templateId);
    onTapped_();
  });
}

void SceneTryCopyXMItem::setSelected(bool selected) {
  constexpr float LIFT_DISTANCE = 25;
  isSelected_ = selected;
  show("selectLight", selected);
  at<Widget>("inner").y(selected ? LIFT_DISTANCE : 0);
  // Repeats the condition from countUpdate(), so that a change of selection takes effect without
  // refreshing the whole card.
  show("enterBtn", selected && !isLocked() && !isWonToday());
}

SceneTryCopyXMPanel::SceneTryCopyXMPanel() : View("copyView2") {
  using namespace GlobalEventType;
  showArt("background", "outPic/xiangmo_bg.png");
  auto& list = at<ListView>("cardList");
  list.direction(Direction::Horizontal);
  for (auto* copy : allTemplates::copyTemplateList->getXMCopy()) {
    // The index is taken before the card is added, so it equals the card's later position in
    // cards_.
    auto card = make<SceneTryCopyXMItem>(*copy, [this, index = cards_.size()] { selectItem(index); });
    list.push(*card);
    cards_.push_back(card.get());
  }
  list.onScroll([this] { updateArrows(); });
  set("sweepBtn", texts(Synonym::sweepAll));
  onTap("sweepBtn", [this] { askToSweep(); });
  for (auto event : {playerInfo_copyTodayMax, playerInfo_copyDataUpdate})
    models::copyInfo->addEventListener(event, &SceneTryCopyXMPanel::refreshCards, this);
  // The level can unlock cards, and the VIP level decides whether the sweep button is usable.
  for (auto event : {playerInfo_vip, playerInfo_level}) selfInfo().addEventListener(event, &SceneTryCopyXMPanel::refreshCards, this);
  bus().addEventListener(newly_enterXMCopy, &SceneTryCopyXMPanel::enterCopy, this);
  refreshCards();
  selectFirstOpen();
}

// Selects the first open dungeon that was not won today, otherwise the last open one, and scrolls it to the middle.
void SceneTryCopyXMPanel::selectFirstOpen() {
  constexpr size_t VISIBLE_CARDS = 3;
  size_t index = 0;
  for (size_t i = 0; i < cards_.size(); ++i) {
    if (cards_[i]->isLocked()) continue;
    // Remembers the latest open card and stops at the first one not won today. If cards 0 and 1
    // are won and 2 is locked, index 1 remains; if all are locked, it is 0.
    index = i;
    if (!cards_[i]->isWonToday()) break;
  }
  if (!cards_.empty()) selectItem(index);
  if (cards_.size() > VISIBLE_CARDS) {
    // One card is left visible before the selected one. With 8 cards and index 4 the share is (4 -
    // 1) / (8 - 3) = 0.6, so 60 percent; index 0 gives a negative share, which is clamped to 0.
    // The condition above also keeps the divisor from being 0.
    float share = (static_cast<float>(index) - 1) / static_cast<float>(cards_.size() - VISIBLE_CARDS);
    at<ListView>("cardList").scrollToPercent(std::clamp(share, 0.f, 1.f) * 100, 0);
  }
  updateArrows();
}

void SceneTryCopyXMPanel::selectItem(size_t index) {
  // The old card is deselected first, so that tapping the selected card again leaves it selected.
  // The index must be valid, so there has to be at least one card.
  cards_[selectedIndex_]->setSelected(false);
  selectedIndex_ = index;
  cards_[index]->setSelected(true);
  auto* mission = cards_[index]->getInfo().getFirstMission();
  showRewards(*this, "rewardArea", mission ? Rewards(mission->getRewardItems()).glance(4) : Rewards{});
}

void SceneTryCopyXMPanel::refreshCards() {
  for (auto* card : cards_) card->countUpdate();
  // A cost of 0 means here that there is nothing to sweep.
  showUsable("sweepBtn", sweepCost() > 0, selfInfo().vipLevel >= MIN_VIP_FOR_DEMON_SWEEP);
}

void SceneTryCopyXMPanel::updateArrows() {
  auto& list = at<ListView>("cardList");
  // The offset is compared by its absolute value. One unit of tolerance at both ends hides the
  // arrow despite rounding: content 1000 wide in a list of 600 loses the right arrow from 399.
  float scrolled = std::abs(list.offset().x);
  show("leftArrow", scrolled > 1);
  show("rightArrow", scrolled < list.inner().size().w - list.size().w - 1);
}

void SceneTryCopyXMPanel::enterCopy() {
  if (!cards_.empty()) bus().dispatch(GlobalEventType::playerInfo_enterCopy, {cards_[selectedIndex_]->getInfo().copyId, 1});
}

int SceneTryCopyXMPanel::sweepCost() const {
  int cost = 0;
  for (auto* card : cards_) cost += card->canEntrust() ? card->getInfo().cost : 0;
  return cost;
}

void SceneTryCopyXMPanel::askToSweep() {
  // The missing VIP level is reported before the VIP table is consulted, so a player below the
  // limit reads about that and not about a missing sweep right.
  if (selfInfo().vipLevel < MIN_VIP_FOR_DEMON_SWEEP) return notice().showTip(texts("SceneTryCopyXMPanel.text2"));
  auto* vip = allTemplates::vipTemplateList->getTemplate(selfInfo().vipLevel);
  if (!vip || vip->xiangmoCount == 0) return notice().showTip(texts("SceneTryCopyXMPanel.text1"));
  Alert::ask(*this, {.text = texts(Word::askSweepAll, sweepCost()), .onOk = [this] { sweep(); }});
}

void SceneTryCopyXMPanel::sweep() {
  // The cost is computed anew because the cards may have changed while the question was open.
  if (!purse::check({PayType::GOLD, sweepCost()})) return;
  std::map<int, int> sweptMissions;
  for (auto* card : cards_) {
    int id = card->getInfo().copyId;
    if (card->canEntrust()) sweptMissions[id] = id;  // any number above 1 means that the player has won there today
  }
  models::copyInfo->sweep(cards_.front()->getInfo().copyId, std::move(sweptMissions));
}

namespace {
// The server does not send these rewards, so the client takes them from the table of missions.
CopyResult demonResult(const CopyInfoBase& copy) {
  constexpr int MAX_TUTORIAL_LEVEL = 45;  // above it, the page opens after the result
  CopyResult result{
      .captions = {"CopyXMCompletePanel.text1", "CopyXMCompletePanel.text2", "CopyXMCompletePanel.text3", Word::okWithSeconds}};
  if (auto* mission = copy.getCopy() ? copy.getCopy()->getFirstMission() : nullptr) {
    result.exp = mission->awardExp;
    for (auto& reward : Rewards(mission->getRewardItems()))
      if (reward.templateId == CategoryType::copperItem) result.copper = reward.count;
    // First-time awards are put before the daily ones, so that they are the last to be dropped
    // when the list is cut to MAX_GOODS.
    if (copy.isFirstTime) result.goods = Rewards::ofCareer(mission->firstAwards, selfInfo().career);
    std::ranges::copy(Rewards::ofCareer(mission->todayFirstAwards, selfInfo().career), std::back_inserter(result.goods));
    result.goods.resize(std::min(result.goods.size(), CopyResult::MAX_GOODS));
  }
  // The level is read when the result closes and not when it is built, so a level gained in
  // between counts.
  result.openNextPage = [] {
    if (selfInfo().level > MAX_TUTORIAL_LEVEL) openPage(CopyPage::demons);
  };
  return result;
}

// Uses the same two conditions as isLocked() and isWonToday(), but reads the templates directly,
// because the red dot is needed while no cards exist. Both places have to change together.
int demonsLeftToday() {
  return static_cast<int>(std::ranges::count_if(allTemplates::copyTemplateList->getXMCopy(), [](auto* copy) {
    return copy->minLevel <= selfInfo().level && models::copyInfo->getTodayMaxMission(copy->copyId) <= 1;
  }));
}
}  // namespace

void addDemonCopies() {
  copyPages().add<SceneTryCopyXMPanel>(CopyPage::demons, {"SceneTryCopyPanel.text2", NewModuleLevelConfig::xiangmoLevel, PopType::copy2});
  // The ids from XM_FIRST to XM_LAST, both included, share one result function. The page and the
  // red dot use the same opening level, so the dot does not point to a page that is still closed.
  for (int copyId = CopyId::XM_FIRST; copyId <= CopyId::XM_LAST; ++copyId) copyPanels().onResult(copyId, demonResult);
  playerInfoTester()
      .add({.type = PopType::copy2, .level = NewModuleLevelConfig::xiangmoLevel, .count = demonsLeftToday})
      .on(*models::copyInfo, GlobalEventType::playerInfo_copyDataUpdate, GlobalEventType::playerInfo_copyTodayMax)
      .at(Moment::levelUp);
}
