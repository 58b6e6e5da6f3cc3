// Handles the players' requests for the farm, the workshop and the smithy of their homes.
#include "data/static/companions/five_equip_template.h"
#include "protocol/shop.h"
#include "sandbox/chat/talk.h"
#include "sandbox/companions/companions.h"
#include "sandbox/home/homes.h"

namespace sandbox {

namespace {
class HomeTrades : public Topic {
 public:
  explicit HomeTrades(World& theWorld) : Topic(theWorld) {
    on(MessageType::FARM_BUY_LAND, &HomeTrades::buyLand);
    on(MessageType::FARM_BUY_SEED, &HomeTrades::sow);
    on(MessageType::FARM_WATER_PRANT, &HomeTrades::water);
    on(MessageType::HARM_HARVEST, &HomeTrades::harvest);
    on(MessageType::FACTORY_EXCHANGE, &HomeTrades::exchange);
    on(MessageType::TJ_DUANZAO, &HomeTrades::forge);
  }

 private:
  static constexpr int CROP_OF_A_SEED = 20;  // a crop's item id is its seed's id plus this
  static constexpr int CROP = 4, BUMPER_IN = 5, BEST_LAND = 3, LUCK_A_BLOW = 10;

  KeptHome& home(Player& player) { return world.topic<Homes>().of(player); }
  const HomeTemplateInfo& hall(Player& player) { return world.topic<Homes>().hall(player.hero); }

  void equipForTrial(Player& player) override {
    if (auto* first = allTemplates::tieJiangTemplateList->getTemplate(1)) world.give(player, {{first->needGoodsId, 50}});
  }

  void buyLand(Player& player, const HomeByte& request) {
    auto* land = allTemplates::landTemplateList->getTemplate(request.value);
    if (!land || home(player).lands.contains(request.value) || hall(player).farmLevel < land->needFarmLevel)
      return world.refuse(player, "这块土地现在无法开垦");
    if (land->price > 0 && !world.pay(player, {money(land->payType, land->price)})) return;
    home(player).lands.insert(request.value);
    player.send(MessageType::FARM_BUY_LAND, request);
  }

  void sow(Player& player, const FarmBuySeedRequest& request) {
    auto [land, seedId] = request;
    auto* seed = allTemplates::seedTemplateList->getTemplate(seedId);
    auto& his = home(player);
    if (!seed || !his.lands.contains(land) || his.plants.contains(land) || hall(player).farmLevel < seed->needLevel)
      return world.refuse(player, "现在无法播种");
    if (!world.pay(player, {money(seed->payType, seed->price)})) return;
    player.send(MessageType::FARM_BUY_SEED, his.plants[land] = {land, seedId, world.seconds(), world.seconds()});
  }

  std::pair<PlantRecord*, const SeedTemplateInfo*> plantOn(Player& player, int land) {  // {nullptr, nullptr} if nothing grows there
    auto plant = home(player).plants.find(land);
    if (plant == home(player).plants.end()) return {};
    return {&plant->second, allTemplates::seedTemplateList->getTemplate(plant->second.seedId)};
  }

  void water(Player& player, const LandList& request) {
    WateredPlants watered;
    for (int land : request.lands) {
      auto [plant, seed] = plantOn(player, land);
      if (!seed || world.seconds() < plant->waterTime + seed->waterCD) continue;
      plant->waterTime = world.seconds();
      plant->plantTime -= seed->reduceTime;
      watered.plants.push_back(*plant);
    }
    if (watered.plants.empty()) return world.refuse(player, "作物现在不需要浇水");
    player.send(MessageType::FARM_WATER_PRANT, watered);
  }

  void harvest(Player& player, const LandList& request) {
    FarmHarvest result;
    for (int land : request.lands) {
      auto [plant, seed] = plantOn(player, land);
      if (!seed || world.seconds() < plant->plantTime + seed->ripeTime) continue;
      bool bumper = world.chance(1, BUMPER_IN) == 1;
      if (bumper && landTier(land) == BEST_LAND) world.talk.report(player.hero, {.code = NoticeCode::farmHarvest, .kind = BEST_LAND});
      GoodsCount crop{seed->templateId + CROP_OF_A_SEED, CROP * landTier(land) * (bumper ? 2 : 1)};
      home(player).plants.erase(land);
      world.give(player, {{crop.goodsId, crop.count}});
      result.lands.push_back({land, bumper, {crop}});
    }
    if (result.lands.empty()) return world.refuse(player, "作物还没有成熟");
    player.send(MessageType::HARM_HARVEST, result);
  }

  void exchange(Player& player, const FactoryExchangeRequest& request) {
    constexpr int MOST = 999;
    auto& row = hall(player);
    auto recipe =
        std::ranges::find_if(row.exchanges, [&](auto& each) { return each.category == request.category && each.entry == request.entry; });
    bool done = recipe != row.exchanges.end() && recipe->needLevel <= row.factorylevel && request.count >= 1 && request.count <= MOST;
    if (done) {
      auto [first, second] = recipe->materials;
      int count = static_cast<int>(request.count);
      done = world.pay(player, times({{first.goodsId, first.count}, {second.goodsId, second.count}}, count));
      if (done) world.give(player, times({{recipe->product.goodsId, recipe->product.count}}, count));
    }
    if (!done) world.refuse(player);
    player.send(MessageType::FACTORY_EXCHANGE, HomeByte{done});
  }

  void forge(Player& player, const DuanZaoRequest& request) {
    auto* row = allTemplates::fiveEquipTemplateList->getTemplate(request.templateId);
    auto opens = row ? allTemplates::homeTemplateList->getTJSystemOpenLevel(row->categoryId) : std::nullopt;
    if (!opens || *opens > hall(player).smithyLevel) return world.refuse(player, "铁匠铺等级不足");
    auto& pieces = world.topic<Companions>().of(player, row->categoryId).pieces;
    auto worn = pieces.find(row->place);
    auto* next = worn == pieces.end() ? nullptr : allTemplates::tieJiangTemplateList->getTemplate(worn->second.strengthLevel + 1);
    if (!next) return world.refuse(player, "这件装备不能锻造");
    if (!world.pay(player, {copper(next->needCopper), {next->needGoodsId, next->needCount}})) return;
    auto& piece = worn->second;
    piece.luckValue += LUCK_A_BLOW;
    if (piece.luckValue >= next->totalLuckValue) {
      piece.luckValue = 0;
      ++piece.strengthLevel;
    }
    player.send(MessageType::SPECIAL_INFO, SpecialInfo{{piece}});
    world.topic<Companions>().changed(player, row->categoryId);
  }
};
}  // namespace

template class Listed<HomeTrades>;

}  // namespace sandbox
