// Handles the players' requests for the farm, the workshop and the smithy of their homes.
#include "data/static/companions/five_equip_template.h"
#include "protocol/home.h"
#include "sandbox/chat/talk.h"
#include "sandbox/companions/companions.h"
#include "sandbox/home/homes.h"

namespace sandbox {

namespace {
// The trades that cost something check the request against table rows and building levels, then
// take payment, then change the state, so a refused or unpaid request changes nothing. Watering
// and harvesting are free and take a list of plots. Plots that are not due are skipped, and the
// request is refused only if none was due.
class HomeTrades : public Feature {
 public:
  explicit HomeTrades(World& theWorld) : Feature(theWorld) {
    on(MessageType::FARM_BUY_LAND, &HomeTrades::buyLand);
    on(MessageType::FARM_BUY_SEED, &HomeTrades::sow);
    on(MessageType::FARM_WATER_PRANT, &HomeTrades::water);
    on(MessageType::HARM_HARVEST, &HomeTrades::harvest);
    on(MessageType::FACTORY_EXCHANGE, &HomeTrades::exchange);
    on(MessageType::TJ_DUANZAO, &HomeTrades::forge);
  }

 private:
  static constexpr int CROP_ID_OFFSET = 20;  // from the id of its seed
  static constexpr int CROP_COUNT = 4, HARVESTS_PER_BUMPER_CROP = 5, BEST_LAND_TIER = 3, LUCK_PER_ATTEMPT = 10;

  HomeState& homeOf(Player& player) { return world.feature<Homes>().stateOf(player); }
  const HomeTemplateInfo& hall(Player& player) { return world.feature<Homes>().hall(player.hero); }

  void equipForTrial(Player& player) override {
    // Row 1 holds the material for forging a piece from level 0 to 1.
    if (auto* first = allTemplates::tieJiangTemplateList->getTemplate(1)) world.give(player, {{first->needGoodsId, 50}});
  }

  void buyLand(Player& player, const BoughtLand& request) {
    auto* land = allTemplates::landTemplateList->getTemplate(request.landId);
    if (!land || homeOf(player).lands.contains(request.landId) || hall(player).farmLevel < land->needFarmLevel)
      return world.refuse(player, "这块土地现在无法开垦");
    // Land with a price of 0 skips the payment.
    if (land->price > 0 && !world.pay(player, {money(land->payType, land->price)})) return;
    homeOf(player).lands.insert(request.landId);
    player.send(MessageType::FARM_BUY_LAND, request);
  }

  void sow(Player& player, const FarmBuySeedRequest& request) {
    auto [land, seedId] = request;
    auto* seed = allTemplates::seedTemplateList->getTemplate(seedId);
    auto& home = homeOf(player);
    if (!seed || !home.lands.contains(land) || home.plants.contains(land) || hall(player).farmLevel < seed->needLevel)
      return world.refuse(player, "现在无法播种");
    if (!world.pay(player, {money(seed->payType, seed->price)})) return;
    // Both times start at the moment of sowing, so ripening and the wait for the first watering
    // begin together.
    home.plants[land] = {land, seedId, world.now(), world.now()};
    player.send(MessageType::FARM_BUY_SEED, home.plants[land]);
  }

  std::pair<PlantRecord*, const SeedTemplateInfo*> findPlant(Player& player, int land) {  // {nullptr, nullptr} if nothing grows there
    auto* plant = findIn(homeOf(player).plants, land);
    if (!plant) return {};
    // The seed can be null even where a plant stands, if the table has no row for it. Callers test
    // only the seed, which covers both cases.
    return {plant, allTemplates::seedTemplateList->getTemplate(plant->seedId)};
  }

  void water(Player& player, const LandList& request) {
    WateredPlants watered;
    for (int land : request.lands) {
      auto [plant, seed] = findPlant(player, land);
      if (!seed || world.now() < plant->waterTime + seed->waterCD) continue;
      plant->waterTime = world.now();
      // Watering brings the harvest forward by dating the planting back: planted at 1000 with
      // ripeTime 500 and reduceTime 100, the plant is ripe at 1400 instead of 1500.
      plant->plantTime = plant->plantTime - seed->reduceTime;
      watered.plants.push_back(*plant);
    }
    if (watered.plants.empty()) return world.refuse(player, "作物现在不需要浇水");
    player.send(MessageType::FARM_WATER_PRANT, watered);
  }

  void harvest(Player& player, const LandList& request) {
    FarmHarvest result;
    for (int land : request.lands) {
      auto [plant, seed] = findPlant(player, land);
      if (!seed || world.now() < plant->plantTime + seed->ripeTime) continue;
      bool isBumperCrop = world.randomInt(1, HARVESTS_PER_BUMPER_CROP) == 1;
      if (isBumperCrop && landTier(land) == BEST_LAND_TIER)
        world.talk.announceLater(player.hero, {.code = NoticeCode::farmHarvest, .kind = BEST_LAND_TIER});
      // Land of tier 3 gives 4 * 3 = 12, or 24 for a bumper crop, which comes up one time in five.
      GoodsCount crop{seed->templateId + CROP_ID_OFFSET, CROP_COUNT * landTier(land) * (isBumperCrop ? 2 : 1)};
      // Empties the plot for sowing and keeps a plot listed twice from being harvested twice. The
      // pointer plant is invalid from here on, while seed points into the table.
      homeOf(player).plants.erase(land);
      world.give(player, {{crop.templateId, crop.count}});
      result.lands.push_back({land, isBumperCrop, {crop}});
    }
    if (result.lands.empty()) return world.refuse(player, "作物还没有成熟");
    player.send(MessageType::HARM_HARVEST, result);
  }

  void exchange(Player& player, const FactoryExchangeRequest& request) {
    auto& row = hall(player);
    auto recipe =
        std::ranges::find_if(row.exchanges, [&](auto& each) { return each.category == request.category && each.entry == request.entry; });
    // The comparison with end() must come first, since recipe is dereferenced after it. The bounds
    // on count also keep the later cast to int in range.
    bool isOffered =
        recipe != row.exchanges.end() && recipe->needLevel <= row.factorylevel && request.count >= 1 && request.count <= request.MAX_COUNT;
    if (!isOffered) world.refuseSilently(player);
    // A refused exchange still gets an answer, with isDone false.
    bool isDone = isOffered && make(player, *recipe, static_cast<int>(request.count));
    player.send(MessageType::FACTORY_EXCHANGE, {isDone});
  }

  bool make(Player& player, const FactoryExchange& recipe, int count) {
    auto [first, second] = recipe.materials;
    // Both materials go into one payment: with 2 and 1 per piece, a count of 3 takes 6 and 3.
    bool isPaid = world.pay(player, times({{first.templateId, first.count}, {second.templateId, second.count}}, count));
    if (isPaid) world.give(player, times({{recipe.product.templateId, recipe.product.count}}, count));
    return isPaid;
  }

  void forge(Player& player, const DuanZaoRequest& request) {
    auto* row = allTemplates::fiveEquipTemplateList->getTemplate(request.templateId);
    auto requiredLevel = row ? allTemplates::homeTemplateList->getTJSystemOpenLevel(row->companion()) : std::nullopt;
    // An unknown templateId leaves requiredLevel empty, so this return also keeps a null row from
    // being used further down.
    if (!requiredLevel || *requiredLevel > hall(player).smithyLevel) return world.refuse(player, "铁匠铺等级不足");
    auto* piece = findIn(world.feature<Companions>().stateOf(player, row->companion()).pieces, row->place);
    // The row of the next level sets the cost, so a piece at level 4 uses row 5. A missing piece
    // and a missing row both leave next null.
    auto* next = piece ? allTemplates::tieJiangTemplateList->getTemplate(piece->strengthLevel + 1) : nullptr;
    if (!next) return world.refuse(player, "这件装备不能锻造");
    if (!world.pay(player, {copper(next->needCopper), {next->needGoodsId, next->needCount}})) return;
    piece->luckValue += LUCK_PER_ATTEMPT;
    // No chance is involved: with a totalLuckValue of 25, the third paid attempt reaches 30,
    // raises the level and drops the surplus of 5.
    if (piece->luckValue >= next->totalLuckValue) {
      piece->luckValue = 0;
      ++piece->strengthLevel;
    }
    player.send(MessageType::SPECIAL_INFO, {{*piece}});
    world.feature<Companions>().refresh(player, row->companion());
  }
};
}  // namespace

void Features::addHomeTrades(World& world) { world.feature<HomeTrades>(); }

}  // namespace sandbox
