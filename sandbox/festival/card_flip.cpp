// The festival's card game: a hand of cards lasts until the next full hour, and each prize lies under one card only.
#include "data/static/activities/festival_template.h"
#include "protocol/festival.h"
#include "sandbox/festival/festival.h"
#include "sandbox/kept.h"

namespace sandbox {

class CardFlip : public Topic {
 public:
  explicit CardFlip(World& theWorld) : Topic(theWorld) {
    on(MessageType::DOUBLE_ELEVEN_FOUR_INFOR, &CardFlip::tell);
    on(MessageType::DOUBLE_ELEVEN_OPENCARD, &CardFlip::flip);
  }

 private:
  struct Hand {
    int ends = 0;
    Goods hidden;
    std::map<int, GoodsEntry> turned;  // prizes under the turned cards, by position of the card
    void fields(auto& io) { io(ends, hidden, turned); }
    int flipsLeft() const { return CardHand::FLIPS - static_cast<int>(turned.size()); }
  };

  int endOfHour() const { return (world.seconds() / World::HOUR + 1) * World::HOUR; }

  Hand& handOf(const Player& player) {
    auto& hand = hands_[player.id];
    if (hand.ends == endOfHour()) return hand;
    auto* row = allTemplates::doubleElevenFourTemplateList->getCurTemplate(world.seconds());
    return hand = {endOfHour(), row ? goodsOf(row->itemList) : Goods{}, {}};
  }

  void flip(Player& player, const FestivalChoice& card) {
    if (card.number < 1 || card.number > CardHand::CARDS) return world.complain(player, "turns a card that is not there");
    if (!admitToFestival(world, player)) return;
    bool seen = hands_.read(player.id).ends == endOfHour();
    auto& hand = handOf(player);
    if (!seen) return tell(player), world.refuse(player, "新一轮翻牌开始了");
    if (hand.turned.contains(card.number)) return world.refuse(player, "这张牌已经翻开了");
    if (hand.flipsLeft() == 0 || hand.hidden.empty()) return world.refuse(player, "本轮的翻牌次数已用完");
    if (!world.pay(player, {gold(CardHand::FLIP_GOLD)})) return;
    auto drawn = hand.hidden.begin() + world.chance(0, static_cast<int>(hand.hidden.size()) - 1);
    auto prize = hand.turned[card.number] = *drawn;
    hand.hidden.erase(drawn);
    world.give(player, {prize});
    tell(player);
  }

  void tell(Player& player) {
    auto& hand = handOf(player);
    CardHand told{hand.flipsLeft(), hand.ends, {}};
    for (auto& [position, prize] : hand.turned) told.itemList.push_back({prize.goodsTemplateId, prize.count, position});
    player.send(MessageType::DOUBLE_ELEVEN_FOUR_INFOR, told);
  }

  void loggedIn(Player& player) override {
    if (festivalDay(world, player.hero) > 0) player.send(MessageType::DOUBLE_ELEVEN_OPENCARD_TIME, CardHandEnd{endOfHour()});
  }

  PerHero<Hand> hands_{world, "cardFlip"};
};

template class Listed<CardFlip>;

}  // namespace sandbox
