// The festival's shop: six offers, each of which can be bought any number of times.
#include "data/static/activities/festival_template.h"
#include "protocol/shop.h"
#include "sandbox/festival/festival.h"

namespace sandbox {

// The request only names the goods. Price and count come from the row that is valid now, so an
// offer that has left the table cannot be bought from an old window.
class FestivalShop : public Feature {
 public:
  explicit FestivalShop(World& theWorld) : Feature(theWorld) { on(MessageType::DOUBLE_ELEVEN_THREE_BUY, &FestivalShop::buy); }

 private:
  void buy(Player& player, const SaleItemRequest& request) {
    if (!checkFestivalRuns(world, player)) return;
    // If two offers share a template id, the first one is sold. Without a row or a match, control
    // reaches the refusal below.
    if (auto* row = allTemplates::doubleElevenViewThreeTemplateList->getCurTemplate(world.now()))
      for (auto& offer : row->itemList)
        if (offer.templateId == request.templateId) return sell(player, offer);
    world.refuse(player, "这件商品已经下架");
  }

  void sell(Player& player, const DoubleElevenGoodsTemplateInfo::Offer& offer) {
    // If the payment fails, nothing is given and no success is shown.
    if (!world.pay(player, {gold(offer.price)})) return;
    world.give(player, {{offer.templateId, offer.count}});
    world.showTip(player, "购买成功");
  }
};

void Features::addFestivalShop(World& world) { world.feature<FestivalShop>(); }

}  // namespace sandbox
