#include "features/home/farm_panel.h"

#include "core/events/home.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/shared/price_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/text/wording.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int SEEDS_A_PAGE = 6;
constexpr const char* WILD_LANDS[] = {"outPic/home_land1.png", "outPic/home_land2.png", "outPic/home_land3.png"};
constexpr const char* TILLED_LANDS[] = {"outPic/home_land6.png", "outPic/home_land4.png", "outPic/home_land5.png"};

std::string tierName(int landId) { return texts(filled("SeedShopPanel.text%s", landTier(landId))); }

void harvestLands(const std::vector<int>& lands) {
  if (!lands.empty()) HomeMessageSender::farmHarvest(lands);
  notice().tip(texts(lands.empty() ? "FarmPanel.text5" : "FarmPanel.text4"));
}

void waterLands(const std::vector<int>& lands) {
  if (!lands.empty()) HomeMessageSender::farmWaterPlant(lands);
  notice().tip(texts(lands.empty() ? "FarmPanel.text5" : "HomePanel.text1"));
}

std::vector<int> landsWhere(bool (*wanted)(const Plant&)) {
  std::vector<int> lands;
  for (auto& [land, plant] : models::farmInfo->plantInfoList)
    if (wanted(plant)) lands.push_back(land);
  return lands;
}
std::vector<int> ripeLands() {
  return landsWhere([](auto& plant) { return plant.harvestable(); });
}
std::vector<int> thirstyLands() {
  return landsWhere([](auto& plant) { return plant.secondsToRipeness() > 0 && plant.waterable(); });
}
}  // namespace

SeedShopPanel::SeedShopPanel(int landId) : PopUp("SeedShop"), landId_(landId) {
  set("titleLabel", texts("SeedShopPanel.title", tierName(landId)));
  set("tipLabel", landTier(landId) > 1 ? texts("FarmItemView.text7", landTier(landId)) : "");
  onSwipe(at<Widget>("seeds"), [this](int step) { setPage(page_ + step); });
  setPage(1);
}

void SeedShopPanel::setPage(int page) {
  auto& seeds = allTemplates::seedTemplateList->getTemplates();
  int pages = std::max(1, (static_cast<int>(seeds.size()) + SEEDS_A_PAGE - 1) / SEEDS_A_PAGE);
  if (page < 1 || page > pages) return;
  page_ = page;
  emptied(at<Widget>("dots"));
  putPageDots(*this, "dots").show(pages, page);
  for (int cell = 1; cell <= SEEDS_A_PAGE; ++cell) {
    auto index = static_cast<size_t>((page - 1) * SEEDS_A_PAGE + cell - 1);
    show(filled("seed%s", cell), index < seeds.size());
    if (index < seeds.size()) showSeed(filled("seed%s", cell), seeds[index]);
  }
}

void SeedShopPanel::showSeed(const std::string& place, const SeedTemplateInfo& seed) {
  auto* goods = allTemplates::goodsTemplateList->getTemplate(seed.templateId);
  bool locked = models::homeInfo->hall().farmLevel < seed.needLevel;
  Price price{seed.payType, seed.price};
  emptied(at<Widget>(place + "/seedCell"));
  auto& cell = put<BaseGrid>(place + "/seedCell");
  cell.setGoodsTempInfo(goods);
  cell.setGray(locked);
  cell.touchable(false);
  set(place + "/nameLabel", goods ? goods->name : seed.name);
  set(place + "/lockLabel", locked ? texts("SeedShopPanel.locked", seed.needLevel) : "");
  showPrice(*this, place + "/price", price);
  auto offer = [locked, price, seedId = seed.templateId, land = landId_] {
    if (!locked) globalManager.tipsManager->showSeedGoods(seedId, price, land);
  };
  onSwipe(at<Widget>(place), [this](int step) { setPage(page_ + step); }, offer);
}

FarmItemView::FarmItemView(int landId, std::function<void()> changed)
    : View("FarmItem"), landId_(landId), changed_(std::move(changed)), ripening_(at<Label>("timeLabel")) {
  set("stateLabel", texts("FarmItemView.text1"));
  onTap("land", [this] { tapped(); });
  models::farmInfo->addEventListener(GlobalEventType::farm_infoUpdate, &FarmItemView::updateView, this);
  models::farmInfo->addEventListener(GlobalEventType::farm_landUpdate, &FarmItemView::updateView, this);
  bus().addEventListener(GlobalEventType::farm_closeSeedShop, &FarmItemView::hideSeedShopPanel, this);
  updateView();
}

void FarmItemView::dispose() {
  hideSeedShopPanel();
  ripening_.stop();
  watering_.stop();
  View::dispose();
}

void FarmItemView::updateView() {
  auto& farm = *models::farmInfo;
  bool owned = farm.landList.contains(landId_);
  int tier = landTier(landId_);
  picture("land", paths::getUISource((owned ? TILLED_LANDS : WILD_LANDS)[tier - 1]));
  show("buyFlag", farm.checkLandCanBuy(landId_));
  show("stateLabel", false);
  set("nameLabel", !owned && tier > 1 ? texts("FarmItemView.text7", tier) : "");
  set("timeLabel", "");
  ripening_.stop();
  watering_.stop();
  emptied(at<Widget>("plant"));
  if (auto* plant = farm.getPlant(landId_); plant && owned) updatePlantView(*plant);
  changed_();
}

void FarmItemView::updatePlantView(const Plant& plant) {
  auto left = static_cast<double>(plant.secondsToRipeness());
  set("nameLabel", plant.seed->name);
  auto effect = playEffectOn(at<Widget>("plant"), plant.seed->getShowPath(left > 0 ? 1 : 2));
  if (left <= 0) return set("timeLabel", texts("FarmItemView.text6"));

  constexpr double SEEDLING = 0.6;  // size when sown, as a share of the full size
  double grown = 1 - std::min(1.0, left / std::max(1, plant.seed->ripeTime));
  if (effect) effect->scale(static_cast<float>(SEEDLING + (1 - SEEDLING) * grown));
  set("timeLabel", models::systemDateInfo->secondsToDateString8(plant.secondsToRipeness()));
  ripening_.start(left, [this] { updateView(); });
  if (plant.secondsToWatering() <= 0) show("stateLabel", true);
  else watering_.start(static_cast<double>(plant.secondsToWatering()), [](int) {}, [this] { updateView(); });
}

void FarmItemView::tapped() {
  auto* plant = models::farmInfo->getPlant(landId_);
  if (!models::farmInfo->landList.contains(landId_)) offerLand();
  else if (!plant) seedShop_.open(landId_);
  else if (plant->harvestable()) harvestLands({landId_});
  else if (plant->waterable()) waterLands({landId_});
}

void FarmItemView::offerLand() {
  auto* land = allTemplates::landTemplateList->getTemplate(landId_);
  if (!land) return;
  if (!models::farmInfo->checkLandCanBuy(landId_)) return notice().tip(texts("FarmItemView.text2", land->needFarmLevel));
  auto priceKey = land->payType == PayType::GOLD        ? "NewServerGiftViwe.text1"
                  : land->payType == PayType::BINGDGOLD ? "FarmItemView.text3"
                                                        : "CopyTanBaoFollowPanel.text2";
  auto buy = [land] {
    if (purse::check({land->payType, land->price})) HomeMessageSender::farmBuyLand(land->templateId);
  };
  Alert::ask(*this,
             {.text = landTier(landId_) == 1 ? texts("FarmItemView.text5") : texts("FarmItemView.text4", texts(priceKey, land->price)),
              .onOk = buy});
}

FarmPanel::FarmPanel() : BuildingPanel("FarmPanel", Building::farm) {
  set("titleLabel", texts("FarmPanel.text1"), " Lv.", models::homeInfo->hall().farmLevel);
  setCaptions(*this, {{"harvestAllBtn", "FarmPanel.text2"},
                      {"waterAllBtn", "FarmPanel.text3"},
                      {"factoryBtn", "FarmPanel.text6"},
                      {"hintLabel", "FarmPanel.text7"}});
  for (int land = 1; land <= LandTemplateInfo::LANDS; ++land)
    put<FarmItemView>(filled("plot%s", land), land, [this] {
      lookUsable(at<Button>("harvestAllBtn"), !ripeLands().empty());
      lookUsable(at<Button>("waterAllBtn"), !thirstyLands().empty());
    });
  onTap("harvestAllBtn", [] { harvestLands(ripeLands()); });
  onTap("waterAllBtn", [] { waterLands(thirstyLands()); });
  onTap("factoryBtn", [this] {
    dispose();
    bus().dispatch(GlobalEventType::farm_openFactoryExchangePanel);
  });
}

FarmAwardPanel::FarmAwardPanel(const FarmHarvest& harvest) : PopUp("FarmAwardPanel", "okBtn") {
  constexpr int LANDS_BEFORE_TIER[] = {0, 6, 9};
  constexpr int AWARDS_A_LINE = 3;
  set("titleLabel", texts("FarmAwardPanel.text2"));
  std::string lines;
  for (auto& land : harvest.lands) {
    int number = land.landId - LANDS_BEFORE_TIER[landTier(land.landId) - 1];
    lines += texts(land.isFengShou == 1 ? "FarmAwardPanel.text1" : "FarmAwardPanel.land", tierName(land.landId), number);
    for (int shown = 0; auto& award : land.awardList)
      if (auto* goods = allTemplates::goodsTemplateList->getTemplate(award.goodsId))
        lines += (shown++ % AWARDS_A_LINE ? "    " : "\n    ") + withCount(goods->name, award.count);
    lines += "\n";
  }
  richText("awardScroll", lines);
}
