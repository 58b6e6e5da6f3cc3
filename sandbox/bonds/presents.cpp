#include "sandbox/bonds/presents.h"

#include "data/static/goods/shop_template.h"
#include "data/static/people/bond_templates.h"
#include "protocol/hero.h"
#include "protocol/player.h"
#include "protocol/welfare.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/chat/talk.h"
#include "sandbox/friends/friends.h"
#include "sandbox/ranks/cross_ranks.h"

namespace sandbox {

constexpr int64_t WRAPPING = 4000;  // ms until a bot gives the same present in return

Presents::Presents(World& theWorld) : Topic(theWorld) {
  on<PresentRequest>(MessageType::SEND_FLOWER, [this](Player& player, auto& request) { buy(player, request, CrossRank::flowers); });
  on<PresentRequest>(MessageType::SEND_YANHUA, [this](Player& player, auto& request) { buy(player, request, CrossRank::fireworks); });
  for (int ranking : {CrossRank::flowers, CrossRank::fireworks})
    world.topic<CrossRanks>().supply(ranking, [=, this](Player& player, auto& request) { rankingOf(ranking).show(player, request); });
}

// Older versions stored the rankings for flowers and for fireworks in one record. Moves its values to the two separate rankings.
void Presents::opened() {
  auto both = std::exchange(*both_, {});
  for (auto& [ranking, values] : both.byRanking)
    for (auto [heroId, value] : values) rankingOf(ranking).add(heroId, value);
}

void Presents::loggedIn(Player& player) {
  showSeason(player);
  for (int ranking : {CrossRank::flowers, CrossRank::fireworks}) showTotal(player, ranking);
}

void Presents::showSeason(Player& player) {
  ConsumenGiftShow show;
  for (int kind : {ConsumenGiftShow::flowerRank, ConsumenGiftShow::fireworkRank, ConsumenGiftShow::freeMarriage})
    show.events.push_back({kind, isSeasonOfLove(player.hero, world.today()), world.midnight() + World::DAY});
  player.send(MessageType::CONSUMENGIFTSHOW, show);
}

void Presents::showTotal(Player& player, int ranking) {
  int total = totals_[player.id].byRanking[ranking];
  player.send(ranking == CrossRank::flowers ? MessageType::CHARM_CHANGE : MessageType::RENQI_CHANGE, PlayerValueRecord{total});
}

void Presents::buy(Player& player, const PresentRequest& request, int ranking) {
  auto& goods = ranking == CrossRank::flowers ? PresentGoods::FLOWERS : PresentGoods::FIREWORKS;
  auto* offer = allTemplates::shopTemplateList->getTemplateByGoodsTemplateId(ShopType::SHOP_FORGE, request.goodsId);
  auto& friends = world.topic<Friends>();
  if (!offer || !std::ranges::count(goods, request.goodsId)) return world.refuse(player, "没有这件礼物");
  if (!friends.areFriends(player.id, request.userId) || !friends.isOnline(request.userId))
    return world.refuse(player, "只能赠送给在线的好友");
  if (!friends.mayTreat(player, request.userId)) return;
  bool onSale = request.goodsId == PresentGoods::FLOWERS[2] && isSeasonOfLove(player.hero, world.today());
  auto price = money(offer->payType, onSale ? PresentGoods::BEST_FLOWER_ON_SALE : offer->price);
  if (!world.pay(player, {price})) return;
  hand(player.id, request.userId, request.goodsId, ranking, offer->price);
  if (request.userId >= FIRST_BOT)
    world.after(WRAPPING, [=, this, id = player.id] { hand(request.userId, id, request.goodsId, ranking, offer->price); });
}

void Presents::hand(int64_t from, int64_t to, int goodsId, int ranking, int worth) {
  auto *giver = world.hero(from), *taker = world.hero(to);
  if (!giver || !taker) return;
  bool flowers = ranking == CrossRank::flowers;
  totals_[to].byRanking[ranking] += worth;
  rankingOf(ranking).add(to, worth);
  auto& marriages = world.topic<Marriages>();
  for (auto [own, other] : {std::pair{from, to}, {to, from}})
    if (flowers && marriages.partnerOf(own) == other) marriages.addIntimacy(own, worth);
  if (auto* player = world.player(to)) {
    showTotal(*player, ranking);
    player->send(flowers ? MessageType::RECEIVE_FLOWER : MessageType::SEND_YANHUA, PresentRecord{{from, goodsId, giver->name}});
  }
  PlayerNotice notice{.code = flowers ? NoticeCode::sendFlower : NoticeCode::sendYanhua, .name = giver->name, .second = taker->name};
  notice.templateId = goodsId;
  world.talk.announce(notice);
}

template class Listed<Presents>;

}  // namespace sandbox
