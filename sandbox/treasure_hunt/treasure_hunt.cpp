// The daily treasure hunt, in which players turn over cards on ten layers. Each card leads into a dungeon with a chest (its first mission)
// or a guard (its second mission).
#include "data/model/copies/find_treasure_info.h"
#include "data/static/copies/copy_template.h"
#include "engine/base/text.h"
#include "sandbox/copies/copies.h"

namespace sandbox {
namespace {

class TreasureHunt : public CopyKind {
 public:
  explicit TreasureHunt(World& theWorld) : CopyKind(theWorld, {CopyId::TREASURE}, {.tellsAward = true}) {
    on(MessageType::COPY_FINDTREASURE_INFO, &TreasureHunt::show);
    on(MessageType::COPY_FINDTREASURE_OPENCARD, &TreasureHunt::openCard);
    on(MessageType::COPY_FINDTREASURE_ENTER, &TreasureHunt::nextLayer);
    on(MessageType::COPY_FINDTREASURE_SAODAND, &TreasureHunt::sweepCards);
  }

 private:
  using Rules = FindTreasureInfo;
  using Kinds = CopyFindtreasureInfo::Card;
  static constexpr int FREE_OPENINGS = 3;  // on each layer
  struct Card {
    int kind = Kinds::CHEST;
    bool done = false;
    void fields(auto& io) { io(kind, done); }
  };
  struct Board {
    int layer = 1;
    std::map<int, Card> cards;  // open cards by position
    int entered = 0;            // position of the card whose dungeon the player is in; 0 = none
    void fields(auto& io) { io(layer, cards, entered); }
    int opened() const { return static_cast<int>(cards.size()); }
    int waiting() const {
      return static_cast<int>(std::ranges::count_if(cards, [](auto& card) { return !card.second.done; }));
    }
  };

  static int hardness(const Player& player) { return std::clamp((player.level - 35) / 15, 1, 4); }

  void show(Player& player) {
    auto& board = boards_.read(player.id);
    CopyFindtreasureInfo contents;
    CopyFindtreasureOpencard open{board.layer, hardness(player), {}, std::max(0, FREE_OPENINGS - board.opened())};
    for (auto& [index, card] : board.cards) {
      auto* mission = missionAt(CopyId::TREASURE, card.kind);
      contents.cards.push_back({index, card.kind, card.done, mission ? mission->bossId : 0});
      open.cards.push_back(index);
    }
    player.send(MessageType::COPY_FINDTREASURE_INFO, contents);
    player.send(MessageType::COPY_FINDTREASURE_OPENCARD, open);
  }

  void openCard(Player& player, const CopyChoiceRequest& request) {
    auto& board = boards_[player.id];
    if (request.choice < 1 || request.choice > Rules::CARDS) return world.complain(player, "opens a card that there is not");
    if (board.cards.contains(request.choice)) return world.refuse(player);
    if (board.opened() >= Rules::OPENINGS) return world.refuse(player, "本层不能再翻牌了");
    if (board.opened() >= FREE_OPENINGS && !world.pay(player, {gold(Rules::OPENING_PRICE)})) return;
    board.cards[request.choice] = {world.chance(Kinds::CHEST, Kinds::MONSTER)};
    show(player);
  }

  void nextLayer(Player& player) {
    auto& board = boards_[player.id];
    if (board.layer >= Rules::LAYERS || board.opened() < FREE_OPENINGS || board.waiting() > 0)
      return world.refuse(player, "现在还不能进入下一层");
    board = {board.layer + 1};
    show(player);
  }

  // What a card gives: one of the items that the board shows, and the mission's own reward.
  Goods find(const Player& player, Card& card) {
    card.done = true;
    auto* mission = missionAt(CopyId::TREASURE, card.kind);
    Goods things =
        mission ? goodsOf(allTemplates::copyTemplateList->getTemplate(CopyId::TREASURE)->getTreasureAward(hardness(player))) : Goods{};
    if (things.empty()) return {};
    return {world.anyOf(things), experience(mission->awardExp), copper(mission->copper)};
  }

  void sweepCards(Player& player) {
    auto& board = boards_[player.id];
    if (board.waiting() == 0 || copies().runOf(player)) return world.refuse(player, "现在无法扫荡");
    if (!world.pay(player, {gold(board.waiting() * Rules::SWEEP_PRICE)})) return;
    Goods goods;
    for (auto& [index, card] : board.cards)
      if (!card.done) std::ranges::copy(find(player, card), std::back_inserter(goods));
    world.give(player, goods);
    show(player);
    player.send(MessageType::COPY_FINDTREASURE_SAODAND, CopyFindtreasureSaodand{countsOf(goods)});
  }

  Card* enteredCard(const Player& player) {
    auto& board = boards_[player.id];
    auto card = board.cards.find(board.entered);
    return card == board.cards.end() || card->second.done ? nullptr : &card->second;
  }

  int positionFor(Player& player, int card) override {
    if (!copies().runOf(player)) boards_[player.id].entered = player.alive() ? card : 0;
    return enteredCard(player) ? enteredCard(player)->kind : 1;
  }

  bool admit(Player& player, const CopyMissionTemplateInfo&) override {
    if (!enteredCard(player)) return world.refuse(player, "这里没有可以探索的宝藏"), false;
    return true;
  }

  std::vector<Wave> plan(Run& run) override {
    return {{{.monsterId = run.mission->bossId, .harmless = run.copy.missionIdToIndex(run.mission->missionId) == Kinds::CHEST}}};
  }

  // If midnight has passed during the fight, the card is gone, but the player still gets its reward.
  Goods reward(Run& run, Player& player) override {
    Card won{run.copy.missionIdToIndex(run.mission->missionId)};
    return find(player, enteredCard(player) ? *enteredCard(player) : won);
  }
  void ended(Run&, Player& player) override { show(player); }

  void leaving(Run& run, Player& player) override {
    if (!run.cutOff.contains(player.id)) boards_[player.id].entered = 0;
  }
  void forsaken(Run&, int64_t heroId) override { boards_[heroId].entered = 0; }

  // Refunds cards that the player has paid for and not explored, except the one whose dungeon the player is in.
  void newDay(Player& player) override {
    auto& board = boards_[player.id];
    int lost = std::min(board.opened() - FREE_OPENINGS, board.waiting() - (enteredCard(player) != nullptr));
    if (lost > 0)
      world.mail(player.id, {"寻宝退还", filled("有%s张花钻石翻开的牌没有探索，钻石已退还。", lost), {gold(lost * Rules::OPENING_PRICE)}});
    board = {};
    show(player);
  }

  void levelled(Player& player, int) override { show(player); }

  PerHero<Board> boards_{world, "treasureHunt"};
};

}  // namespace

template class Listed<TreasureHunt>;

}  // namespace sandbox
