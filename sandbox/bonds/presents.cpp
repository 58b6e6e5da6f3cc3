/*
 * Sells flowers and fireworks to a player as presents for an online friend and credits their
 * points to the receiver. A request goes through buy(), which checks and charges, to
 * givePresent(), which raises the saved total and the ranking, tells the receiver and announces
 * the present. The ranking number passed along selects the goods, the total, the DayRanking and
 * the message type, so both kinds share one path. A bot's return present enters at givePresent()
 * and therefore skips the checks and the payment.
 */
#include "sandbox/bonds/presents.h"

#include "data/static/goods/shop_template.h"
#include "data/static/people/bond_templates.h"
#include "protocol/hero.h"
#include "protocol/player.h"
#include "protocol/welfare.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/chat/talk.h"
#include "sandbox/friends/friends.h"
#include "sandbox/leaderboards/cross_ranks.h"

namespace sandbox {

constexpr int64_t BOT_RETURN_DELAY_MS = 4000;

Presents::Presents(World& theWorld) : Feature(theWorld) {
  on(MessageType::SEND_FLOWER, [this](Player& player, auto& request) { buy(player, request, CrossRank::flowers); });
  on(MessageType::SEND_YANHUA, [this](Player& player, auto& request) { buy(player, request, CrossRank::fireworks); });
  for (int ranking : {CrossRank::flowers, CrossRank::fireworks})
    world.feature<CrossRanks>().setAnswer(ranking,
                                          [=, this](Player& player, auto& request) { rankingOf(ranking).sendPage(player, request); });
}

// Older versions stored the rankings for flowers and for fireworks in one record. Moves its values to the two separate rankings.
void Presents::onWorldOpened() {
  // The exchange leaves an empty record behind, so the next opening of the world does not add the
  // same points again.
  auto oldRankings = std::exchange(*oldRankings_, {});
  for (auto& [ranking, pointsOfHeroes] : oldRankings.byRanking)
    for (auto [heroId, points] : pointsOfHeroes) rankingOf(ranking).add(heroId, points);
}

void Presents::onLogin(Player& player) {
  sendDiscounts(player);
  for (int ranking : {CrossRank::flowers, CrossRank::fireworks}) sendTotal(player, ranking);
}

void Presents::sendDiscounts(Player& player) {
  ConsumenGiftShow show;
  // All three events carry the same flag and end with the day, so onNewDay() has to send them
  // again.
  for (auto kind : {ConsumenGiftShow::flowerRank, ConsumenGiftShow::fireworkRank, ConsumenGiftShow::freeMarriage})
    show.events.push_back({kind, hasLoveDiscount(player.hero, world.today()), world.endOfToday()});
  player.send(MessageType::CONSUMENGIFTSHOW, show);
}

void Presents::sendTotal(Player& player, int ranking) {
  // A hero who has received nothing gets 0, because the map creates the missing entry.
  int total = totals_[player.id].byRanking[ranking];
  player.send(ranking == CrossRank::flowers ? MessageType::CHARM_CHANGE : MessageType::RENQI_CHANGE, {total});
}

void Presents::buy(Player& player, const PresentRequest& request, int ranking) {
  auto& goods = ranking == CrossRank::flowers ? PresentGoods::FLOWERS : PresentGoods::FIREWORKS;
  auto* offer = allTemplates::shopTemplateList->getTemplateByGoodsTemplateId(ShopType::SHOP_FORGE, request.templateId);
  auto& friends = world.feature<Friends>();
  // A shop row alone is not enough: the item must belong to the goods of this ranking, or
  // fireworks could be bought as flowers and count in the wrong ranking.
  if (!offer || !contains(goods, request.templateId)) return world.refuse(player, "没有这件礼物");
  if (!friends.areFriends(player.id, request.userId) || !friends.isOnline(request.userId))
    return world.refuse(player, "只能赠送给在线的好友");
  if (!friends.checkCanGive(player, request.userId)) return;
  // Only the third flower can be discounted. The points below still use the full offer->price, so
  // a discount never lowers what the receiver gains.
  bool isDiscounted = request.templateId == PresentGoods::FLOWERS[2] && hasLoveDiscount(player.hero, world.today());
  auto price = money(offer->payType, isDiscounted ? PresentGoods::DISCOUNTED_BEST_FLOWER_PRICE : offer->price);
  if (!world.pay(player, {price})) return;
  givePresent(player.id, request.userId, request.templateId, ranking, offer->price);
  // The callback runs after buy() has returned, so it holds copies of the request and the player's
  // id instead of the Player reference.
  if (request.userId >= FIRST_BOT_ID)
    world.runAfter(BOT_RETURN_DELAY_MS,
                   [=, this, playerId = player.id] { givePresent(request.userId, playerId, request.templateId, ranking, offer->price); });
}

// Works by hero id, so the total and the ranking grow even if the receiver has left by now; only
// the direct messages need an online player.
void Presents::givePresent(int64_t giverId, int64_t receiverId, int templateId, int ranking, int points) {
  auto* giver = world.hero(giverId);
  auto* receiver = world.hero(receiverId);
  if (!giver || !receiver) return;
  bool isFlower = ranking == CrossRank::flowers;
  totals_[receiverId].byRanking[ranking] += points;
  rankingOf(ranking).add(receiverId, points);
  auto& marriages = world.feature<Marriages>();
  // Checks the pair in both directions, so each partner gains the points: flowers worth 100 add
  // 100 intimacy to both.
  for (auto [heroId, otherId] : {std::pair{giverId, receiverId}, {receiverId, giverId}})
    if (isFlower && marriages.partnerOf(heroId) == otherId) marriages.addIntimacy(heroId, points);
  if (auto* player = world.player(receiverId)) {
    sendTotal(*player, ranking);
    ReceivedPresent present{giverId, templateId, giver->name};
    if (isFlower) player->send(MessageType::RECEIVE_FLOWER, present);
    else player->send(MessageType::SEND_YANHUA, present);
  }
  PlayerNotice notice{.code = isFlower ? NoticeCode::sendFlower : NoticeCode::sendYanhua, .name = giver->name, .second = receiver->name};
  notice.templateId = templateId;
  world.talk.announce(notice);
}

void Features::addPresents(World& world) { world.feature<Presents>(); }

}  // namespace sandbox
