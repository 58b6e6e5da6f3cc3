#include "sandbox/bonds/presents.h"

#include "data/static/activities/event_gift_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/people/bond_templates.h"
#include "engine/base/text.h"
#include "protocol/hero.h"
#include "protocol/player.h"
#include "protocol/welfare.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/chat/talk.h"
#include "sandbox/folk/folk.h"
#include "sandbox/friends/friends.h"
#include "sandbox/ranks/cross_ranks.h"

namespace sandbox {

constexpr int64_t WRAPPING = 4000;  // ms until one of the folk gives back
constexpr size_t RANKED_FOLK = 16;

Presents::Presents(World& theWorld) : Topic(theWorld) {
  on<PresentRequest>(MessageType::SEND_FLOWER, [this](Player& player, auto& request) { buy(player, request, CrossRank::flowers); });
  on<PresentRequest>(MessageType::SEND_YANHUA, [this](Player& player, auto& request) { buy(player, request, CrossRank::fireworks); });
  for (int ranking : {CrossRank::flowers, CrossRank::fireworks})
    world.topic<CrossRanks>().supply(ranking, [this](Player& player, auto& request) { showRank(player, request); });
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
  if (world.owns(player.hero, request.goodsId) > 0) price = {request.goodsId, 1};
  if (!world.pay(player, {price})) return;
  hand(player.id, request.userId, request.goodsId, ranking, offer->price);
  if (request.userId >= FIRST_OF_THE_FOLK)
    world.after(WRAPPING, [=, this, id = player.id] { hand(request.userId, id, request.goodsId, ranking, offer->price); });
}

void Presents::hand(int64_t from, int64_t to, int goodsId, int ranking, int worth) {
  auto *giver = world.hero(from), *taker = world.hero(to);
  if (!giver || !taker) return;
  bool flowers = ranking == CrossRank::flowers;
  totals_[to].byRanking[ranking] += worth;
  today_->byRanking[ranking][to] += worth;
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

// The best of the folk have admirers of their own.
std::vector<Presents::Entry> Presents::standings(int ranking, Day day) {
  auto& values = day.byRanking[ranking];
  for (auto* one : world.folk.near(INT16_MAX, RANKED_FOLK))
    values[one->id] += static_cast<int>((one->id + ranking + day.day) * 37 % 90 + 1) * 10;
  std::vector<Entry> entries;
  for (auto [heroId, value] : values)
    if (world.hero(heroId)) entries.push_back({heroId, value});
  std::ranges::stable_sort(entries, std::greater(), &Entry::value);
  return entries;
}

void Presents::showRank(Player& player, const CrossRankRequest& request) {
  if (request.count <= 0) return world.refuse(player);
  CrossRank reply{.type = request.type};
  bool closed = world.seconds() >= world.midnight() + CrossRank::CLOSES_AT;
  for (int rank = 0; auto [heroId, value] : standings(request.type, (closed ? closed_ : today_).read())) {
    reply.totalPage = rank++ / request.count + 1;
    if (heroId == player.id) reply.myRank = rank, reply.selfValue = value;
    if (reply.totalPage != request.page) continue;
    auto& hero = *world.hero(heroId);
    int server = world.topic<Friends>().areFriends(player.id, heroId) ? player.hero.server : hero.server;  // friends are within reach
    reply.places.push_back({rank, value, heroId, hero.vipLevel(), hero.name, server, world.powers(hero).combat()});
  }
  player.send(MessageType::CROSS_RECHARGE_RANK_INFO, reply);
}

void Presents::everySecond() {
  int day = World::dayOf(world.seconds() + World::DAY - CrossRank::CLOSES_AT);
  if (today_.read().day == day) return;
  for (int ranking : {CrossRank::flowers, CrossRank::fireworks}) payOut(ranking);
  *closed_ = std::exchange(*today_, {.day = day});
}

void Presents::payOut(int ranking) {
  if (today_->byRanking[ranking].empty()) return;
  std::string board = ranking == CrossRank::flowers ? "鲜花榜" : "烟花榜";
  for (int rank = 0; auto [heroId, value] : standings(ranking, today_.read())) {
    ++rank;
    if (heroId >= FIRST_OF_THE_FOLK) continue;
    for (auto* tier : allTemplates::crossRechargeGiftTemplateList->getList(ranking)) {
      if (rank < tier->minRank || rank > tier->maxRank) continue;
      Goods goods = goodsOf(tier->baseAward);
      if (value >= tier->conditionEx) std::ranges::copy(goodsOf(tier->exAward), std::back_inserter(goods));
      world.mail(heroId, {board + "奖励", filled("你在%s中名列第%s名，请收下这份心意。", board, rank), goods, true});
    }
  }
}

template class Listed<Presents>;

}  // namespace sandbox
