/*
 * Draws the fields of the farm and turns taps on them into requests to the server. The field views
 * read models::farmInfo and don't change it: after a request they wait for the model's events and
 * redraw. Each redraw also calls back into FarmPanel, which greys or enables its two buttons for
 * all fields. An empty field opens the seed shop, which pages through the seed table and passes
 * the chosen seed on with the land's id. FarmAwardPanel turns the record of a harvest into text.
 */
#include "features/home/farm_panel.h"

#include "core/events/home.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/divide.h"
#include "engine/base/find.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int SEEDS_PER_PAGE = 6;
constexpr const char* WILD_LAND_FILES[] = {"outPic/home_land1.png", "outPic/home_land2.png", "outPic/home_land3.png"};
// Both lists are indexed by tier - 1, so the order of the files here is the order of the tiers.
constexpr const char* TILLED_LAND_FILES[] = {"outPic/home_land6.png", "outPic/home_land4.png", "outPic/home_land5.png"};

std::string tierName(int landId) { return texts(formatText("SeedShopPanel.text%s", landTier(landId))); }

void harvestLands(const std::vector<int>& lands) {
  if (lands.empty()) notice().showTip(texts("FarmPanel.text5"));
  else HomeMessageSender::farmHarvest(lands);
}

void waterLands(const std::vector<int>& lands) {
  if (lands.empty()) notice().showTip(texts("FarmPanel.text5"));
  else HomeMessageSender::farmWaterPlant(lands);
}

const char* landPriceKey(PayType::Type payType) {
  if (payType == PayType::GOLD) return Synonym::diamondAmount;
  if (payType == PayType::BINGDGOLD) return "FarmItemView.text3";
  return Word::copperAmount;
}

// The plants are kept in a map by land id, so the result is in ascending order of land and holds
// no land twice.
std::vector<int> findLands(bool (*isWanted)(const Plant&)) {
  std::vector<int> lands;
  for (auto& [land, plant] : models::farmInfo->plantInfoList)
    if (isWanted(plant)) lands.push_back(land);
  return lands;
}
std::vector<int> ripeLands() {
  return findLands([](auto& plant) { return plant.canHarvest(); });
}
std::vector<int> thirstyLands() {
  // A ripe plant is left out even if its watering time has passed, because it is to be harvested
  // instead.
  return findLands([](auto& plant) { return plant.secondsToRipeness() > 0 && plant.canWater(); });
}
}  // namespace

SeedShopPanel::SeedShopPanel(int landId) : PopUp("SeedShop"), landId_(landId) {
  set("titleLabel", texts("SeedShopPanel.title", tierName(landId)));
  set("tipLabel", texts("FarmItemView.text7", landTier(landId)));
  onSwipe(at<Widget>("seeds"), [this](int step) { setPage(page_ + step); });
  setPage(1);
}

void SeedShopPanel::setPage(int page) {
  auto& seeds = allTemplates::seedTemplateList->getTemplates();
  // A part-filled page counts as a page: 13 seeds make 3 pages. An empty table still has one page,
  // so the first call to setPage passes the range check below.
  int pages = std::max(1, static_cast<int>(divideUp(seeds.size(), SEEDS_PER_PAGE)));
  // Swipes pass page_ plus or minus a step without a check of their own. This line is what stops
  // them at the first and last page.
  if (page < 1 || page > pages) return;
  page_ = page;
  clearArea(at<Widget>("dots"));
  putPageDots(*this, "dots").show(pages, page);
  for (int cell = 1; cell <= SEEDS_PER_PAGE; ++cell) {
    // Positions count from 1: cell 1 of page 3 is seed 2 * 6 + 1 = 13. Past the end of the table
    // the pointer is null, which hides the widget for that cell.
    auto* seed = findNth(seeds, (page - 1) * SEEDS_PER_PAGE + cell);
    show(formatText("seed%s", cell), seed);
    if (seed) showSeed(formatText("seed%s", cell), *seed);
  }
}

void SeedShopPanel::showSeed(const std::string& widgetName, const SeedTemplateInfo& seed) {
  auto* goods = allTemplates::goodsTemplateList->getTemplate(seed.templateId);
  bool isLocked = models::homeInfo->hall().farmLevel < seed.needLevel;
  Price price{seed.payType, seed.price};
  // The widgets are reused for every page, so the cell of the previous seed has to go before a new
  // one is put in.
  clearArea(at<Widget>(widgetName + "/seedCell"));
  auto& cell = put<BaseGrid>(widgetName + "/seedCell");
  cell.setGoodsTempInfo(goods);
  cell.setGray(isLocked);
  cell.touchable(false);
  set(widgetName + "/nameLabel", goods ? goods->name : seed.name);
  set(widgetName + "/lockLabel", isLocked ? texts("SeedShopPanel.locked", seed.needLevel) : "");
  showPrice(*this, widgetName + "/price", price, {.shorten = Shorten::aboveTenThousand});
  // Holds copies of what it needs, so it doesn't depend on the local variables here, which are
  // gone by the time it is used. A locked seed stays visible with its required level, but choosing
  // it does nothing.
  auto offer = [isLocked, price, seedId = seed.templateId, land = landId_] {
    if (!isLocked) globalManager.tipsManager->showSeedGoods(seedId, price, land);
  };
  onSwipe(at<Widget>(widgetName), [this](int step) { setPage(page_ + step); }, offer);
}

FarmItemView::FarmItemView(int landId, std::function<void()> onChange)
    : View("FarmItem"), landId_(landId), onChange_(std::move(onChange)), ripeningCountDown_(at<Label>("timeLabel")) {
  set("stateLabel", texts("FarmItemView.text1"));
  onTap("land", [this] { onTapLand(); });
  models::farmInfo->addEventListener(GlobalEventType::farm_infoUpdate, &FarmItemView::updateView, this);
  // The event for a single land redraws every field, because updateView doesn't look at the land
  // id that comes with it.
  models::farmInfo->addEventListener(GlobalEventType::farm_landUpdate, &FarmItemView::updateView, this);
  bus().addEventListener(GlobalEventType::farm_closeSeedShop, &FarmItemView::hideSeedShopPanel, this);
  updateView();
}

// Rebuilds the whole field from the model: first everything is reset to the look of an empty
// field, then a plant is drawn on top. That way nothing remains of a plant that has been
// harvested.
void FarmItemView::updateView() {
  auto& farm = *models::farmInfo;
  bool isOwned = farm.landList.contains(landId_);
  int tier = landTier(landId_);
  showArt("land", (isOwned ? TILLED_LAND_FILES : WILD_LAND_FILES)[tier - 1]);
  show("buyFlag", farm.checkLandCanBuy(landId_));
  show("stateLabel", false);
  bool isLaterTier = !isOwned && tier > 1;
  set("nameLabel", isLaterTier ? texts("FarmItemView.text7", tier) : "");
  set("timeLabel", "");
  // Both countdowns must stop before the plant is looked at. If the plant is gone, nothing below
  // restarts them, and an old one would go on writing to the label or call updateView later.
  ripeningCountDown_.stop();
  wateringCountDown_.stop();
  clearArea(at<Widget>("plant"));
  if (auto* plant = farm.getPlant(landId_); plant && isOwned) updatePlantView(*plant);
  // The constructor runs updateView too, so the callback is first called while the owner is still
  // creating its fields.
  onChange_();
}

void FarmItemView::updatePlantView(const Plant& plant) {
  auto secondsLeft = static_cast<double>(plant.secondsToRipeness());
  set("nameLabel", plant.seed->name);
  auto effect = playEffectOn(at<Widget>("plant"), plant.seed->getShowPath(secondsLeft > 0 ? 1 : 2));
  // A ripe plant ends here: no countdown runs, and the label that asks for water stays hidden.
  if (secondsLeft <= 0) return set("timeLabel", texts("FarmItemView.text6"));

  constexpr double SEEDLING_SCALE = 0.6;
  // The share of the growing time that has passed: with a ripeTime of 600 and 150 seconds left it
  // is 0.75, which gives a scale of 0.6 + 0.4 * 0.75 = 0.9. secondsToRipeness adds a second, so a
  // fresh plant could have more than ripeTime left, and the upper limit of 1.0 keeps growth from
  // going below 0. The lower limit of 1 avoids a division by zero.
  double growth = 1 - std::min(1.0, secondsLeft / std::max(1, plant.seed->ripeTime));
  if (effect) effect->scale(static_cast<float>(SEEDLING_SCALE + (1 - SEEDLING_SCALE) * growth));
  set("timeLabel", models::systemDateInfo->secondsToDateString8(plant.secondsToRipeness()));
  // The scale is set only on a redraw, so it doesn't grow along with the countdown. The redraw at
  // the end switches to the picture of the ripe plant.
  ripeningCountDown_.start(secondsLeft, [this] { updateView(); });
  if (plant.secondsToWatering() <= 0) show("stateLabel", true);
  else wateringCountDown_.start(static_cast<double>(plant.secondsToWatering()), [](int) {}, [this] { updateView(); });
}

// The order of the tests matters. Ownership comes first, since an unowned land has nothing to
// plant or harvest, and harvest comes before water, since a ripe plant may also be due for
// watering. A growing plant that needs no water ignores the tap.
void FarmItemView::onTapLand() {
  auto* plant = models::farmInfo->getPlant(landId_);
  if (!models::farmInfo->landList.contains(landId_)) offerLand();
  else if (!plant) seedShop_.open(landId_);
  else if (plant->canHarvest()) harvestLands({landId_});
  else if (plant->canWater()) waterLands({landId_});
}

void FarmItemView::offerLand() {
  auto* land = allTemplates::landTemplateList->getTemplate(landId_);
  if (!land) return;
  // onTapLand has ruled out owned lands and the line above a missing row, so a refusal here can
  // only mean that the farm's level is too low. That is why the tip names the needed level.
  if (!models::farmInfo->checkLandCanBuy(landId_)) return notice().showTip(texts("FarmItemView.text2", land->needFarmLevel));
  // The price is checked when the player agrees, not when the question is shown, so money spent or
  // gained in between counts.
  auto buy = [land] {
    if (purse::check({land->payType, land->price})) HomeMessageSender::farmBuyLand(land->templateId);
  };
  // Only chooses the wording. The price from the table is still checked in buy.
  bool isFree = landTier(landId_) == 1;
  auto question = isFree ? texts("FarmItemView.text5") : texts("FarmItemView.text4", texts(landPriceKey(land->payType), land->price));
  Alert::ask(*this, {.text = question, .onOk = buy});
}

FarmPanel::FarmPanel() : BuildingPanel("FarmPanel", Building::farm) {
  set("titleLabel", texts("FarmPanel.text1"), " Lv.", models::homeInfo->hall().farmLevel);
  setCaptions(*this, {{"harvestAllBtn", "FarmPanel.text2"},
                      {"waterAllBtn", "FarmPanel.text3"},
                      {"factoryBtn", "FarmPanel.text6"},
                      {"hintLabel", "FarmPanel.text7"}});
  for (int land = 1; land <= LandTemplateInfo::LANDS; ++land)
    put<FarmItemView>(formatText("plot%s", land), land, [this] {
      greyUnless(at<Button>("harvestAllBtn"), !ripeLands().empty());
      greyUnless(at<Button>("waterAllBtn"), !thirstyLands().empty());
    });
  // The lists are built at the moment of the tap, as plants may have ripened since the last
  // redraw. An empty list leads to a tip instead of a request.
  onTap("harvestAllBtn", [] { harvestLands(ripeLands()); });
  onTap("waterAllBtn", [] { waterLands(thirstyLands()); });
  onTap("factoryBtn", [this] {
    dispose();
    modules().open(GlobalEventType::farm_openFactoryExchangePanel);
  });
}

FarmAwardPanel::FarmAwardPanel(const FarmHarvest& harvest) : PopUp("FarmAwardPanel", "okBtn") {
  // Turns a land id into its number within its tier: land 8 in the second tier is 8 - 6 = 2, and
  // land 11 in the third is 11 - 9 = 2.
  constexpr int LANDS_BEFORE_TIER[] = {0, 6, 9};
  constexpr int AWARDS_PER_LINE = 3;
  set("titleLabel", texts("FarmAwardPanel.text2"));
  std::string lines;
  for (auto& land : harvest.lands) {
    int number = land.landId - LANDS_BEFORE_TIER[landTier(land.landId) - 1];
    lines += texts(land.isFengShou ? "FarmAwardPanel.text1" : "FarmAwardPanel.land", tierName(land.landId), number);
    // Counts only the awards that are written, so one with unknown goods is skipped without a gap.
    // Every third award written starts a new line: with four, the first three share a line and the
    // fourth stands on the next.
    for (int awardCount = 0; auto& award : land.awardList) {
      auto* goods = allTemplates::goodsTemplateList->getTemplate(award.templateId);
      if (!goods) continue;
      lines += (awardCount % AWARDS_PER_LINE ? "    " : "\n    ") + formatText("%s x %s", goods->name, award.count);
      ++awardCount;
    }
    lines += "\n";
  }
  showRichText("awardScroll", lines);
}
