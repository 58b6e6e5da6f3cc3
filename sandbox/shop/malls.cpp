// The mystical shop, which draws eight offers a day for each hero, and the VIP mall, whose points players get by buying gold.
#include "data/model/goods/rewards.h"
#include "data/model/goods/shop_info.h"
#include "sandbox/chat/talk.h"
#include "sandbox/saved_data.h"
#include "sandbox/shop/sell.h"

namespace sandbox {

// Both shops sell rows of the same kind through sellBundle(). The mystical shop keeps each hero's
// offers and marks the sold ones, while the VIP mall keeps nothing itself: its points are an
// ordinary balance of the hero.
class Malls : public Feature {
 public:
  explicit Malls(World& theWorld) : Feature(theWorld) {
    on(MessageType::SHENMI_SHOP_UPDATE, &Malls::sendOffers);
    on(MessageType::SHENMI_SHOP_REFRESH, &Malls::redrawOffers);
    on(MessageType::SHENMI_SHOP_BUY, &Malls::buyOffer);
    on(MessageType::VIP_MALL_UPDATE, &Malls::sendScore);
    on(MessageType::VIP_MALL_REFRESH, &Malls::sendScore);
    on(MessageType::VIP_MALL_BUY, &Malls::buyForScore);
  }

 private:
  static constexpr int MALL_CARD_ID = 705003;  // item that opens the VIP mall

  struct DailyOffers {
    std::vector<ShenmiShopUpdate::Offer> offers;
    void fields(auto& io) { io(offers); }
  };

  // Shuffles the whole table and cuts it to the number of slots, so no row is drawn twice. A table
  // with fewer rows than slots gives a shorter list.
  void drawOffers(Player& player) {
    auto& offers = dailyOffers_[player.id].offers;
    offers.clear();
    for (auto& row : allTemplates::mysticalShopTemplateList->getTemplates()) offers.push_back({row.templateId});
    std::ranges::shuffle(offers, world.random);
    offers.resize(std::min<size_t>(offers.size(), ShenmiShopInfo::SLOTS));
  }

  // Offers are drawn at the first request, so an empty list means that this hero has not asked
  // yet. onNewDay() relies on that.
  void sendOffers(Player& player) {
    if (dailyOffers_[player.id].offers.empty()) drawOffers(player);
    player.send(MessageType::SHENMI_SHOP_UPDATE, {dailyOffers_[player.id].offers});
  }

  void redrawOffers(Player& player) {
    // Payment comes first, so a hero who cannot pay keeps the old offers, including their marks
    // for sold goods.
    if (!world.pay(player, {gold(ShenmiShopInfo::REFRESH_GOLD)})) return;
    drawOffers(player);
    sendOffers(player);
  }

  void buyOffer(Player& player, const ShenmiShopBuy& request) {
    auto* offer = findNth(dailyOffers_[player.id].offers, request.slotNumber);
    if (!offer) return world.reportInvalidRequest(player, "buys from a slot that is not there");
    auto* row = allTemplates::mysticalShopTemplateList->getTemplate(offer->templateId);
    // Offers are saved, so the table may have lost a row since the draw; such an offer counts as
    // sold out.
    if (!row || offer->bought) return world.refuse(player, "这件商品已经售罄");
    // Only a completed sale sets the mark. After a full bag or a lack of money the offer can still
    // be bought.
    offer->bought = sellBundle(player, *row);
    if (!offer->bought) return;
    player.send(MessageType::SHENMI_SHOP_BUY, request);
    announceRareGoods(player, NoticeCode::shenMiShopNotice, *row);
  }

  void sendScore(Player& player) {
    player.send(MessageType::VIP_MALL_UPDATE, {static_cast<int>(world.countOwned(player.hero, VIP_SCORE))});
  }

  void onLogin(Player& player) override { sendScore(player); }
  // Covers points gained and points spent, so neither onDeed() nor buyForScore() sends the new
  // score itself.
  void onMoneyChanged(Player& player, int moneyId, int) override {
    if (moneyId == VIP_SCORE) sendScore(player);
  }

  void buyForScore(Player& player, const SaleItemRequest& request) {
    auto* row = allTemplates::vipMallTemplateList->getTemplate(request.templateId);
    // A VIP level equal to vipLow is enough.
    if (!row || player.hero.vipLevel() < row->vipLow) return world.reportInvalidRequest(player, "buys what is not for sale");
    if (!sellBundle(player, *row)) return;
    player.send(MessageType::VIP_MALL_BUY);
    announceRareGoods(player, NoticeCode::vipScoreMallNotice, *row);
  }

  // Works out the goods from the same item list as sellBundle(), and stays silent if none of them
  // is rare.
  void announceRareGoods(const Player& player, NoticeCode::Code code, const MallTemplateInfo& row) {
    if (!rareOf(goodsFor(player.hero, row.itemList)).empty())
      world.talk.announceLater(player.hero, {.code = code, .templateId = row.templateId});
  }

  // The row names its own currency, so one method serves both shops.
  bool sellBundle(Player& player, const MallTemplateInfo& row) {
    return sell(world, player, goodsFor(player.hero, row.itemList), {money(row.payType, row.price)});
  }

  // Draws new offers only if the client has asked for them before.
  void onNewDay(Player& player) override {
    if (dailyOffers_[player.id].offers.empty()) return;
    drawOffers(player);
    sendOffers(player);
  }

  void onDeed(Player& player, const Deed& deed) override {
    // One point for each unit that the deed counts: a count of 100 gives 100 points.
    if (deed.kind == Deed::recharged) world.give(player, {{VIP_SCORE, static_cast<int>(deed.count)}});
  }

  void equipForTrial(Player& player) override { world.give(player, {{MALL_CARD_ID, 1}}); }

  PerHero<DailyOffers> dailyOffers_{world, "mysticalShop"};
};

void Features::addMalls(World& world) { world.feature<Malls>(); }

}  // namespace sandbox
