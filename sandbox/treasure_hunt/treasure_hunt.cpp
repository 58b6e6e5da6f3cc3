// The daily treasure hunt, in which players turn over cards on ten layers. Each card leads into a dungeon with a chest (its first mission)
// or a guard (its second mission).
#include "data/model/copies/find_treasure_info.h"
#include "data/static/copies/copy_template.h"
#include "engine/base/text.h"
#include "sandbox/copies/copies.h"

namespace sandbox {
namespace {

// The stored board ties the steps together. openCard() adds a card, missionNumberFor() notes which
// card the player enters, admit() checks it, planWaves() fills the dungeon, and reward() marks the
// card as explored. When all open cards are explored, nextLayer() replaces the board. The kind of
// a card doubles as the number of its mission, so the values of MapType must match the order of
// the missions.
class TreasureHunt : public CopyKind {
 public:
  explicit TreasureHunt(World& theWorld) : CopyKind(theWorld, {CopyId::TREASURE}, {.sendsAward = true}) {
    on(MessageType::COPY_FINDTREASURE_INFO, &TreasureHunt::sendBoard);
    on(MessageType::COPY_FINDTREASURE_OPENCARD, &TreasureHunt::openCard);
    on(MessageType::COPY_FINDTREASURE_ENTER, &TreasureHunt::nextLayer);
    on(MessageType::COPY_FINDTREASURE_SAODAND, &TreasureHunt::sweepCards);
  }

 private:
  using Rules = FindTreasureInfo;
  using Contents = CopyFindtreasureInfo::Card;
  static constexpr int FREE_OPENINGS = 3;  // on each layer
  struct Card {
    Contents::MapType kind = Contents::chest;
    bool isExplored = false;
    void fields(auto& io) { io(kind, isExplored); }
  };
  struct Board {
    int layer = 1;
    std::map<int, Card> cards;  // open cards by number, counted from 1
    int enteredCardNumber = 0;  // number of the card whose dungeon the player is in; 0 = none
    void fields(auto& io) { io(layer, cards, enteredCardNumber); }
    int openedCount() const { return static_cast<int>(cards.size()); }
    int unexploredCount() const {
      return static_cast<int>(std::ranges::count_if(cards, [](auto& card) { return !card.second.isExplored; }));
    }
  };

  // Goes up every 15 levels, within 1 to 4: level 64 gives 1, level 65 gives 2, and from level 95
  // on it is 4.
  static int difficulty(const Player& player) { return std::clamp((player.level - 35) / 15, 1, 4); }

  // The client needs both messages: the first describes what is on the open cards, the second
  // gives the layer, the difficulty and the free openings left. After two openings one is left,
  // and after four the count stays at 0.
  void sendBoard(Player& player) {
    auto& board = boards_.read(player.id);
    CopyFindtreasureInfo contents;
    CopyFindtreasureOpencard open{board.layer, difficulty(player), {}, std::max(0, FREE_OPENINGS - board.openedCount())};
    for (auto& [number, card] : board.cards) {
      auto* mission = missionAt(CopyId::TREASURE, card.kind);
      contents.cards.push_back({number, card.kind, card.isExplored, mission ? mission->bossId : 0});
      open.cards.push_back(number);
    }
    player.send(MessageType::COPY_FINDTREASURE_INFO, contents);
    player.send(MessageType::COPY_FINDTREASURE_OPENCARD, open);
  }

  // Payment is the last check, so a request that is refused for another reason costs nothing.
  void openCard(Player& player, const CopyChoiceRequest& request) {
    auto& board = boards_[player.id];
    if (request.choice < 1 || request.choice > Rules::CARDS_PER_LAYER)
      return world.reportInvalidRequest(player, "opens a card that does not exist");
    if (board.cards.contains(request.choice)) return world.refuseSilently(player);
    if (board.openedCount() >= Rules::OPENINGS_PER_LAYER) return world.refuse(player, "本层不能再翻牌了");
    if (board.openedCount() >= FREE_OPENINGS && !world.pay(player, {gold(Rules::OPENING_PRICE)})) return;
    // The kind is drawn once and stored with the board, so asking for the board again cannot
    // change it.
    board.cards[request.choice] = {Contents::MapType{world.randomInt(Contents::chest, Contents::monster)}};
    sendBoard(player);
  }

  // The player must have opened at least the free cards and explored every open one. The new board
  // starts without cards, so its free openings are available again.
  void nextLayer(Player& player) {
    auto& board = boards_[player.id];
    if (board.layer >= Rules::LAYER_COUNT || board.openedCount() < FREE_OPENINGS || board.unexploredCount() > 0)
      return world.refuse(player, "现在还不能进入下一层");
    board = {board.layer + 1};
    sendBoard(player);
  }

  // What a card gives: one of the items that the board shows, and the mission's own reward.
  Goods explore(const Player& player, Card& card) {
    // The card counts as explored even if the tables hold no prizes for it; otherwise it would
    // block nextLayer().
    card.isExplored = true;
    auto* mission = missionAt(CopyId::TREASURE, card.kind);
    Goods prizes =
        mission ? goodsOf(allTemplates::copyTemplateList->getTemplate(CopyId::TREASURE)->getTreasureAward(difficulty(player))) : Goods{};
    // Also covers a card without a mission, whose prizes are empty, so the mission pointer is
    // valid in the next line.
    if (prizes.empty()) return {};
    return {world.randomElement(prizes), experience(mission->awardExp), copper(mission->copper)};
  }

  void sweepCards(Player& player) {
    auto& board = boards_[player.id];
    // Refused during a run, because the sweep would also explore the card whose dungeon the player
    // is in, and reward() would then pay for it a second time.
    if (board.unexploredCount() == 0 || copies().runOf(player)) return world.refuse(player, "现在无法扫荡");
    // The count must be taken before the loop below, which marks the cards as explored.
    if (!world.pay(player, {gold(board.unexploredCount() * Rules::SWEEP_PRICE)})) return;
    Goods goods;
    for (auto& [number, card] : board.cards)
      if (!card.isExplored) append(goods, explore(player, card));
    world.give(player, goods);
    sendBoard(player);
    player.send(MessageType::COPY_FINDTREASURE_SAODAND, {countsOf(goods)});
  }

  // Returns nullptr if no card was entered, if the number belongs to no open card, or if the card
  // is already explored, so a card cannot be played twice.
  Card* enteredCard(const Player& player) {
    auto& board = boards_[player.id];
    auto* card = findIn(board.cards, board.enteredCardNumber);
    return card && !card->isExplored ? card : nullptr;
  }

  // During a run the number stays fixed, so that another request cannot move the reward to a
  // different card. A dead player gets 0, which makes admit() refuse. Mission 1 is only a fallback
  // for that refusal.
  int missionNumberFor(Player& player, int cardNumber) override {
    if (!copies().runOf(player)) boards_[player.id].enteredCardNumber = player.isAlive() ? cardNumber : 0;
    return enteredCard(player) ? enteredCard(player)->kind : 1;
  }

  bool admit(Player& player, const CopyMissionTemplateInfo&) override {
    if (enteredCard(player)) return true;
    world.refuse(player, "这里没有可以探索的宝藏");
    return false;
  }

  // A single monster stands for the content of the card; it is harmless in the chest mission and
  // fights back in the other.
  std::vector<Wave> planWaves(Run& run) override {
    return {{{.monsterId = run.mission->bossId, .isHarmless = run.copy.missionIdToIndex(run.mission->missionId) == Contents::chest}}};
  }

  // If midnight has passed during the fight, the card is gone, but the player still gets its reward.
  Goods reward(Run& run, Player& player) override {
    Card exploredCard{Contents::MapType{run.copy.missionIdToIndex(run.mission->missionId)}};
    // Both branches are lvalues, so explore() receives the card on the board itself and its mark
    // is kept. The substitute built from the run's mission is used only when that card is gone,
    // and its mark is lost with it.
    return explore(player, enteredCard(player) ? *enteredCard(player) : exploredCard);
  }
  void onEnded(Run&, Player& player) override { sendBoard(player); }

  // A player who was disconnected keeps the entered card, so that the fight can still count for it
  // after a return. If the hero is lost to the run, onHeroLost() clears the number.
  void onLeaving(Run& run, Player& player) override {
    if (!run.disconnected.contains(player.id)) boards_[player.id].enteredCardNumber = 0;
  }
  void onHeroLost(Run&, int64_t heroId) override { boards_[heroId].enteredCardNumber = 0; }

  // Refunds cards that the player has paid for and not explored, except the one whose dungeon the player is in.
  void onNewDay(Player& player) override {
    auto& board = boards_[player.id];
    // The smaller number wins, so free cards are not refunded. With five cards open, three of them
    // unexplored and one of these entered, it is min(2, 2) = 2. With three or fewer open the
    // result is not positive, and no mail is sent.
    int lost = std::min(board.openedCount() - FREE_OPENINGS, board.unexploredCount() - (enteredCard(player) != nullptr));
    if (lost > 0)
      world.mail(player.id,
                 {"寻宝退还", formatText("有%s张花钻石翻开的牌没有探索，钻石已退还。", lost), {gold(lost * Rules::OPENING_PRICE)}});
    // Also goes back to layer 1 and forgets the entered card, so this must come after the refund
    // is counted. A fight still going on then gets its reward through the substitute card in
    // reward().
    board = {};
    sendBoard(player);
  }

  // The difficulty shown on the board depends on the level.
  void onLevelUp(Player& player, int) override { sendBoard(player); }

  PerHero<Board> boards_{world, "treasureHunt"};
};

}  // namespace

void Features::addTreasureHunt(World& world) { world.feature<TreasureHunt>(); }

}  // namespace sandbox
