// The festival's card game: a hand of cards lasts until the next full hour, and each prize lies under one card only.
#include "data/static/activities/festival_template.h"
#include "protocol/festival.h"
#include "sandbox/festival/festival.h"
#include "sandbox/saved_data.h"

namespace sandbox {

// Nothing runs when the hour ends. The old hand stays stored until the next request calls
// currentHand(), which replaces it, so both message handlers get their hand from there.
class CardFlip : public Feature {
 public:
  explicit CardFlip(World& theWorld) : Feature(theWorld) {
    on(MessageType::DOUBLE_ELEVEN_FOUR_INFOR, &CardFlip::sendHand);
    on(MessageType::DOUBLE_ELEVEN_OPENCARD, &CardFlip::flip);
  }

 private:
  struct Hand {
    // Also identifies the hand: if it differs from the end of the current hour, the hand is out of
    // date. The initial 0 matches no hour, so a hero's first request deals a hand.
    int endsAtSeconds = 0;
    // Not tied to positions: which prize lies under a card is decided only when the card is
    // turned.
    Goods hiddenPrizes;
    std::map<int, GoodsEntry> turnedPrizes;  // prizes under the turned cards, by position of the card
    void fields(auto& io) { io(endsAtSeconds, hiddenPrizes, turnedPrizes); }
    int flipsLeft() const { return CardHand::MAX_FLIPS - static_cast<int>(turnedPrizes.size()); }
  };

  // Rounds down to the hour and adds one. With 3600 seconds per hour, second 7250 gives 10800, and
  // so does 7200, because a full hour already belongs to the next hand.
  int endOfHourSeconds() const { return (world.nowSeconds() / World::SECONDS_PER_HOUR + 1) * World::SECONDS_PER_HOUR; }

  Hand& currentHand(const Player& player) {
    auto& hand = hands_[player.id];
    if (hand.endsAtSeconds == endOfHourSeconds()) return hand;
    auto* row = allTemplates::doubleElevenFourTemplateList->getCurTemplate(world.now());
    hand = {.endsAtSeconds = endOfHourSeconds()};
    // Without a row the hand has no prizes, and flip() refuses before it takes gold. The hand
    // counts as current all the same, so prizes are not looked up again before the next hour.
    if (row)
      for (auto& prize : row->itemList) hand.hiddenPrizes.push_back({prize.templateId, prize.count});
    return hand;
  }

  void flip(Player& player, const CardFlipRequest& card) {
    if (card.position < 1 || card.position > CardHand::CARD_COUNT)
      return world.reportInvalidRequest(player, "turns a card that is not there");
    if (!checkFestivalRuns(world, player)) return;
    // Must be found out before currentHand() replaces an old hand, or the hand would look current
    // every time. Whoever taps a card of the old hand is shown the new one and pays nothing.
    bool isCurrentHand = hands_.read(player.id).endsAtSeconds == endOfHourSeconds();
    auto& hand = currentHand(player);
    if (!isCurrentHand) {
      sendHand(player);
      return world.refuse(player, "新一轮翻牌开始了");
    }
    if (hand.turnedPrizes.contains(card.position)) return world.refuse(player, "这张牌已经翻开了");
    // The check for prizes also keeps the upper limit of the draw below from becoming -1.
    if (hand.flipsLeft() == 0 || hand.hiddenPrizes.empty()) return world.refuse(player, "本轮的翻牌次数已用完");
    if (!world.pay(player, {gold(CardHand::GOLD_PER_FLIP)})) return;
    auto drawn = hand.hiddenPrizes.begin() + world.randomInt(0, static_cast<int>(hand.hiddenPrizes.size()) - 1);
    // A copy, because erase() destroys the entry and the prize is still to be given.
    auto prize = *drawn;
    hand.turnedPrizes[card.position] = prize;
    hand.hiddenPrizes.erase(drawn);
    world.give(player, {prize});
    sendHand(player);
  }

  void sendHand(Player& player) {
    auto& hand = currentHand(player);
    CardHand message{hand.flipsLeft(), ServerTime{hand.endsAtSeconds}};
    for (auto& [position, prize] : hand.turnedPrizes) message.itemList.push_back({prize.goodsTemplateId, prize.count, position});
    player.send(MessageType::DOUBLE_ELEVEN_FOUR_INFOR, message);
  }

  void onLogin(Player& player) override {
    if (festivalDay(world, player.hero) > 0) player.send(MessageType::DOUBLE_ELEVEN_OPENCARD_TIME, {ServerTime{endOfHourSeconds()}});
  }

  PerHero<Hand> hands_{world, "cardFlip"};
};

void Features::addCardFlip(World& world) { world.feature<CardFlip>(); }

}  // namespace sandbox
