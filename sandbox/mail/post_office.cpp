// Mail. Server features send it with World::mail; a letter expires after thirty days.
#include <climits>

#include "data/static/goods/goods_template.h"
#include "engine/base/text.h"
#include "protocol/mail.h"
#include "sandbox/bag/bag.h"
#include "sandbox/saved_data.h"
#include "sandbox/within_range.h"

namespace sandbox {

namespace {

class PostOffice : public Feature {
 public:
  explicit PostOffice(World& theWorld) : Feature(theWorld) {
    on(MessageType::LETTER_READ, &PostOffice::read);
    on(MessageType::LETTER_ATTACH_RECEIVE, &PostOffice::collectGoods);
    on(MessageType::LETTER_DELETE_ONE, &PostOffice::deleteLetter);
  }

 private:
  static constexpr int LETTER_LIFETIME_SECONDS = 30 * World::SECONDS_PER_DAY;
  static constexpr size_t MAX_LETTERS_PER_MESSAGE = 100;

  struct Letter {
    std::string title, text;
    Goods goods;  // not yet collected
    int sentAtSeconds = 0;
    bool read = false;
    void fields(auto& io) { io(title, text, goods, sentAtSeconds, read); }
  };
  struct Mailbox {
    int64_t lastId = 0;
    std::map<int64_t, Letter> letters;
    void fields(auto& io) { io(lastId, letters); }
  };

  // Moves goods into the letter, as many as it has room for.
  static void moveGoods(Letter& letter, Goods& goods) {
    std::erase_if(goods, [&](const GoodsEntry& entry) {
      auto same = std::ranges::find_if(letter.goods, [&](GoodsEntry candidate) {
        candidate.count = entry.count;
        return candidate == entry;
      });
      if (same != letter.goods.end()) addWithinRange(same->count, entry.count);
      else if (std::ssize(letter.goods) < LetterRecord::MAX_GOODS) letter.goods.push_back(entry);
      else return false;
      return true;
    });
  }

  void sendAsNew(int64_t heroId, int64_t id, Letter& letter) {
    letter.sentAtSeconds = world.nowSeconds();
    letter.read = false;
    if (auto* player = world.player(heroId)) player->send(MessageType::LETTER_UPDATE, {{describeLetter(id, letter)}});
  }

  // Moves the goods into letters with the same text. Returns whether that was enough, so that no new letter is needed. If a parcel without
  // goods repeats an unread letter, only that letter's date is renewed.
  bool addToSameLetters(int64_t heroId, const Parcel& parcel, Goods& goods) {
    for (auto& [id, letter] : mailboxes_[heroId].letters) {
      if (letter.title != parcel.title || letter.text != parcel.text) continue;
      if (goods.empty() && letter.goods.empty() && !letter.read) {
        sendAsNew(heroId, id, letter);
        return true;
      }
      if (!parcel.isMergeable || letter.goods.empty()) continue;
      size_t previousCount = goods.size();
      moveGoods(letter, goods);
      if (goods.size() < previousCount) sendAsNew(heroId, id, letter);
      if (goods.empty()) return true;
    }
    return false;
  }

  // Splits a large parcel into several letters.
  bool deliverParcel(int64_t heroId, const Parcel& parcel) override {
    Goods goods = parcel.goods;
    std::erase_if(goods, [](auto& entry) { return entry.count <= 0; });
    if (addToSameLetters(heroId, parcel, goods)) return true;
    auto& box = mailboxes_[heroId];
    do {
      ++box.lastId;
      auto& letter = box.letters[box.lastId];
      letter = {parcel.title, parcel.text};
      moveGoods(letter, goods);
      sendAsNew(heroId, box.lastId, letter);
    } while (!goods.empty());
    return true;
  }

  static LetterRecord describeLetter(int64_t id, const Letter& letter) {
    LetterRecord record{
        .letterId = id, .title = letter.title, .content = letter.text, .sendDate = ServerTime{letter.sentAtSeconds}, .read = letter.read};
    record.validDate = LETTER_LIFETIME_SECONDS / World::SECONDS_PER_HOUR;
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
        if (auto* row = allTemplates::goodsTemplateList->getTemplate(id)) record.content += formatText("\n%s×%s", row->name, entry.count);
      }
    }
    return record;
  }

  void onLogin(Player& player) override {
    LetterUpdate update;
    for (auto& [id, letter] : mailboxes_.read(player.id).letters) {
      if (update.letters.size() == MAX_LETTERS_PER_MESSAGE) {
        player.send(MessageType::LETTER_UPDATE, update);
        update.letters.clear();
      }
      update.letters.push_back(describeLetter(id, letter));
    }
    if (!update.letters.empty()) player.send(MessageType::LETTER_UPDATE, update);
  }

  // Deletes letters after thirty days. After an absence of a week or more, those that are unread or still hold goods are kept for another
  // thirty days instead.
  void onNewDay(Player& player) override {
    auto& letters = mailboxes_[player.id].letters;
    auto isOld = [this](const Letter& letter) { return world.nowSeconds() - letter.sentAtSeconds >= LETTER_LIFETIME_SECONDS; };
    if (world.now() - player.hero.seenAt >= 7 * World::SECONDS_PER_DAY)
      for (auto& [id, letter] : letters)
        if (isOld(letter) && (!letter.read || !letter.goods.empty())) letter.sentAtSeconds = world.nowSeconds();
    std::erase_if(letters, [&](auto& entry) {
      if (isOld(entry.second)) player.send(MessageType::LETTER_DELETE, {{{entry.first, true}}});
      return isOld(entry.second);
    });
  }

  void onHeroCreated(Player& player) override {
    if (player.hero.isOnTrial())
      deliverParcel(player.id, {"欢迎来到江湖",
                                "少侠远道而来，镇上凑了点盘缠，别嫌少。到了外头，用传音螺报个平安，我们都听得见。\n陆青山",
                                {{CategoryType::speakerId, 2}, boundGold(100), copper(10'000)}});
  }

  Letter* findLetter(const Player& player, int64_t id) { return findIn(mailboxes_[player.id].letters, id); }

  void read(Player& player, const LetterRequest& request) {
    auto* letter = findLetter(player, request.letterId);
    if (letter) letter->read = true;
    player.send(MessageType::LETTER_READ, {request.letterId, letter != nullptr});
  }

  // Goods that do not fit into the bag stay in the letter.
  void giveGoods(Player& player, Letter& letter) {
    Goods goods = std::exchange(letter.goods, {});
    for (auto& entry : goods) {
      if (world.bag.hasRoomFor(player.hero, {entry})) {
        world.give(player, {entry});
        continue;
      }
      entry.count = world.bag.addAndReturnRest(player, entry);
      if (entry.count > 0) letter.goods.push_back(entry);
    }
  }

  void collectGoods(Player& player, const LetterAttachReceive& request) {
    auto* letter = findLetter(player, request.letterId);
    if (!letter) return world.refuse(player, "邮件已过期");
    letter->read = true;
    giveGoods(player, *letter);
    int taken = LetterRecord::moneyTaken;
    if (letter->goods.empty()) taken |= LetterRecord::goodsTaken;
    else player.send(MessageType::LETTER_UPDATE, {{describeLetter(request.letterId, *letter)}});
    player.send(MessageType::LETTER_ATTACH_RECEIVE, {request.letterId, taken});
  }

  // Currencies without a template id have no icon, so the client does not offer to collect them. The player gets them when the letter is
  // deleted.
  void deleteLetter(Player& player, const LetterRequest& request) {
    auto* letter = findLetter(player, request.letterId);
    bool canDelete = !letter || std::ranges::all_of(letter->goods, [](auto& entry) { return entry.goodsTemplateId < 0; });
    if (letter && canDelete) {
      giveGoods(player, *letter);
      mailboxes_[player.id].letters.erase(request.letterId);
    }
    player.send(MessageType::LETTER_DELETE_ONE, {request.letterId, canDelete});
  }

  PerHero<Mailbox> mailboxes_{world, "mail"};
};

}  // namespace

void Features::addPostOffice(World& world) { world.feature<PostOffice>(); }

}  // namespace sandbox
