// Mail. Server features send it with World::mail; a letter expires after thirty days.
#include <climits>

#include "data/static/goods/goods_template.h"
#include "engine/base/text.h"
#include "protocol/letters.h"
#include "sandbox/bag/bag.h"
#include "sandbox/kept.h"
#include "sandbox/within_range.h"

namespace sandbox {

namespace {

class PostOffice : public Topic {
 public:
  explicit PostOffice(World& theWorld) : Topic(theWorld) {
    on(MessageType::LETTER_READ, &PostOffice::read);
    on(MessageType::LETTER_ATTACH_RECEIVE, &PostOffice::collect);
    on(MessageType::LETTER_DELETE_ONE, &PostOffice::throwAway);
  }

 private:
  static constexpr int KEPT_FOR = 30 * World::DAY;
  static constexpr size_t SLOTS = 4;  // number of goods that the client shows in a letter
  static constexpr size_t IN_A_MESSAGE = 100;

  struct Letter {
    std::string title, words;
    Goods goods;  // not yet collected
    int sent = 0;
    bool read = false;
    void fields(auto& io) { io(title, words, goods, sent, read); }
  };
  struct Mailbox {
    int64_t lastId = 0;
    std::map<int64_t, Letter> letters;
    void fields(auto& io) { io(lastId, letters); }
  };

  // Moves goods into the letter, as many as it has room for.
  static void fill(Letter& letter, Goods& goods) {
    std::erase_if(goods, [&](const GoodsEntry& entry) {
      auto same = std::ranges::find_if(letter.goods, [&](GoodsEntry held) { return held.count = entry.count, held == entry; });
      if (same != letter.goods.end()) addWithinRange(same->count, entry.count);
      else if (letter.goods.size() < SLOTS) letter.goods.push_back(entry);
      else return false;
      return true;
    });
  }

  // Splits a large parcel into several letters. If a parcel without goods repeats an unread letter, only that letter's date is renewed.
  bool deliver(int64_t heroId, const Parcel& parcel) override {
    Goods goods = parcel.goods;
    std::erase_if(goods, [](auto& entry) { return entry.count <= 0; });
    auto& box = boxes_[heroId];
    auto send = [&](int64_t id, Letter& letter) {
      letter.sent = world.seconds();
      letter.read = false;
      if (auto* player = world.player(heroId)) player->send(MessageType::LETTER_UPDATE, LetterUpdate{{describeLetter(id, letter)}});
    };
    for (auto& [id, letter] : box.letters) {
      if (letter.title != parcel.title || letter.words != parcel.words) continue;
      if (goods.empty() && letter.goods.empty() && !letter.read) return send(id, letter), true;
      if (!parcel.joins || letter.goods.empty()) continue;
      size_t before = goods.size();
      fill(letter, goods);
      if (goods.size() < before) send(id, letter);
      if (goods.empty()) return true;
    }
    do {
      auto& letter = box.letters[++box.lastId] = {parcel.title, parcel.words};
      fill(letter, goods);
      send(box.lastId, letter);
    } while (!goods.empty());
    return true;
  }

  static LetterRecord describeLetter(int64_t id, const Letter& letter) {
    LetterRecord record{.letterId = id, .title = letter.title, .content = letter.words, .sendDate = letter.sent, .read = letter.read};
    record.validDate = KEPT_FOR / World::HOUR;
    for (auto& entry : letter.goods) {
      int id = entry.goodsTemplateId;
      if (id == CategoryType::goldItem) record.gold += entry.count;
      else if (id == CategoryType::bindGoldItem) record.bindGold += entry.count;
      else if (id == CategoryType::copperItem) record.copper += entry.count;
      else if (id > 0) {
        record.goods.push_back(
            {.templateId = id, .isBind = entry.isBind, .strengthLevel = entry.strengthLevel, .count = entry.count, .stage = entry.stage});
        if (entry.count <= SHRT_MAX) continue;
        record.goods.back().count = 1;  // the message's count field is too short, so the letter's text names the amount
        if (auto* row = allTemplates::goodsTemplateList->getTemplate(id)) record.content += filled("\n%s×%s", row->name, entry.count);
      }
    }
    return record;
  }

  void loggedIn(Player& player) override {
    LetterUpdate update;
    for (auto& [id, letter] : boxes_.read(player.id).letters) {
      if (update.letters.size() == IN_A_MESSAGE) player.send(MessageType::LETTER_UPDATE, std::exchange(update, {}));
      update.letters.push_back(describeLetter(id, letter));
    }
    if (!update.letters.empty()) player.send(MessageType::LETTER_UPDATE, update);
  }

  // Deletes letters after thirty days. After an absence of a week or more, those that are unread or still hold goods are kept for another
  // thirty days instead.
  void newDay(Player& player) override {
    auto& letters = boxes_[player.id].letters;
    auto isOld = [this](const Letter& letter) { return world.seconds() - letter.sent >= KEPT_FOR; };
    if (world.seconds() - player.hero.seenAt >= 7 * World::DAY)
      for (auto& [id, letter] : letters)
        if (isOld(letter) && (!letter.read || !letter.goods.empty())) letter.sent = world.seconds();
    std::erase_if(letters, [&](auto& entry) {
      if (isOld(entry.second)) player.send(MessageType::LETTER_DELETE, LetterDelete{{{entry.first, true}}});
      return isOld(entry.second);
    });
  }

  void created(Player& player) override {
    if (player.hero.onTrial())
      deliver(player.id,
              {"欢迎来到江湖", "少侠远道而来，略备薄礼，请笑纳。", {{CategoryType::speakerId, 2}, boundGold(100), copper(10'000)}});
  }

  Letter* find(const Player& player, int64_t id) {
    auto& letters = boxes_[player.id].letters;
    auto found = letters.find(id);
    return found == letters.end() ? nullptr : &found->second;
  }

  void read(Player& player, const LetterRequest& request) {
    auto* letter = find(player, request.letterId);
    if (letter) letter->read = true;
    player.send(MessageType::LETTER_READ, LetterRead{request.letterId, letter != nullptr});
  }

  // Goods that do not fit into the bag stay in the letter.
  void handOut(Player& player, Letter& letter) {
    for (auto entry : std::exchange(letter.goods, {})) {
      if (world.bag.holds(player.hero, {entry})) world.give(player, {entry});
      else if ((entry.count = world.bag.put(player, entry)) > 0) letter.goods.push_back(entry);
    }
  }

  void collect(Player& player, const LetterAttachReceive& request) {
    auto* letter = find(player, request.letterId);
    if (!letter) return world.refuse(player, "邮件已过期");
    letter->read = true;
    handOut(player, *letter);
    int taken = LetterRecord::moneyTaken;
    if (letter->goods.empty()) taken |= LetterRecord::goodsTaken;
    else player.send(MessageType::LETTER_UPDATE, LetterUpdate{{describeLetter(request.letterId, *letter)}});
    player.send(MessageType::LETTER_ATTACH_RECEIVE, LetterAttachReceive{request.letterId, taken});
  }

  // Currencies without an item id have no icon, so the client does not offer to collect them. The player gets them when the letter is
  // deleted.
  void throwAway(Player& player, const LetterRequest& request) {
    auto* letter = find(player, request.letterId);
    bool spent = !letter || std::ranges::all_of(letter->goods, [](auto& entry) { return entry.goodsTemplateId < 0; });
    if (letter && spent) {
      handOut(player, *letter);
      boxes_[player.id].letters.erase(request.letterId);
    }
    player.send(MessageType::LETTER_DELETE_ONE, LetterDeleteOne{request.letterId, spent});
  }

  PerHero<Mailbox> boxes_{world, "mail"};
};

}  // namespace

template class Listed<PostOffice>;

}  // namespace sandbox
