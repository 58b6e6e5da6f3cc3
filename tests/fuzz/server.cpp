// Sends requests of all types to the sandbox, with values that no real client sends. One of the heroes has as much money as possible, two
// have what the trial server gives, and one is new.
#include <gtest/gtest.h>

#include <array>
#include <random>

#include "data/static/copies/copy_template.h"
#include "data/static/table/table_loader.h"
#include "protocol/copies.h"
#include "protocol/world.h"
#include "sandbox/friends/friends.h"
#include "tests/fuzz/fuzz.h"
#include "tests/sandbox/fake_client.h"
#include "tests/support/folder.h"

namespace {

// Invents the values of a request and writes them down: numbers near the edges, keys of the data tables, ids that the server has sent.
class RequestValues : public ValueSource {
 public:
  struct Number {
    int64_t value = 0;
    const std::vector<int64_t>* keys = nullptr;  // those of the data table from which the value comes, if it comes from one
  };
  using Numbers = std::vector<Number>;

  // Sorts the keys, so that a seed's choice does not depend on the order inside a table. Empty
  // tables are dropped, because oneOf() cannot choose from nothing.
  explicit RequestValues(std::mt19937_64& random) : random_(random) {
    for (auto& [id, table] : BaseTable::all()) {
      auto& keys = tableKeys_[id];
      for (auto& [key, row] : BaseTable::find(id)->rowsByKey()) keys.push_back(key);
      std::ranges::sort(keys);
      if (keys.empty()) tableKeys_.erase(id);
    }
  }
  // Begins a request. Most of its numbers are those of `sample`, an earlier request of the same type, or similar.
  void begin(Numbers sample) {
    sample_ = std::move(sample);
    numbers.clear();
    bytes.clear();
  }
  // Needs an end above 0, since it divides by it; the same holds for the list given to oneOf().
  size_t below(size_t end) { return random_() % end; }
  auto oneOf(const auto& values) { return values[below(values.size())]; }

  Numbers numbers;
  std::string bytes;            // the request's body
  std::vector<int64_t> people;  // ids of heroes
  std::string received;         // recent messages of the server

  // Uses the number at the same position in the sample, and a random one once the sample has run
  // out.
  int64_t number(size_t width) override {
    bool hasSample = numbers.size() < sample_.size();
    numbers.push_back(hasSample ? similarNumber(sample_[numbers.size()], width) : randomNumber(width));
    return write(width, numbers.back().value);
  }
  // Ignores the sample's value but still records its own, so that the positions of later numbers
  // keep matching. The 1 is listed twice to make it twice as likely; 100 and -1 test the limits.
  int64_t count(size_t width) override {
    numbers.push_back({oneOf(std::array{0, 1, 1, 2, 3, 100, -1})});
    return write(width, numbers.back().value);
  }
  std::string text(size_t width) override {
    std::string text = oneOf(std::array<std::string, 10>{"", "安娜", "阿波", "甲", "桃园三杰", "anna", "%s\xff", "1,2|3,4",
                                                         "[0xff0000]看{7$2001$0$x$1}", std::string(3000, 'W')});
    write(width, std::ssize(text));
    bytes += text;
    return text;
  }
  const std::vector<int64_t>& keysOf(const BaseTable& table) { return tableKeys_.at(table.id); }

 private:
  // Copies the first bytes of the value, which are the low ones on a little-endian machine: 258
  // with a width of 2 becomes 02 01.
  int64_t write(size_t width, int64_t value) {
    bytes.append(reinterpret_cast<const char*>(&value), width);
    return value;
  }
  // Half of the time the number stays as it is. A quarter of the time it becomes another key of
  // the same table, if it came from one, and otherwise it is random.
  Number similarNumber(const Number& number, size_t width) {
    switch (below(4)) {
      case 0: return randomNumber(width);
      case 1: return number.keys ? Number{oneOf(*number.keys), number.keys} : number;
      default: return number;
    }
  }
  Number randomNumber(size_t width) {
    // The largest signed number of this width: for one byte, the shift by 56 leaves 127, and
    // -highest - 1 is then -128.
    int64_t highest = INT64_MAX >> (64 - 8 * width);
    if (width == sizeof(int64_t) && below(2)) return {oneOf(people)};
    switch (below(8)) {
      case 0: return {oneOf(std::array<int64_t, 6>{-1, 0, highest, -highest - 1, highest / 2, -2})};
      case 1:
      case 2: return {static_cast<int64_t>(below(5))};
      case 3: return {static_cast<int64_t>(below(100))};
      case 4:
      case 5: {
        // Chooses the table first and then the key, so a small table is as likely as a large one.
        // The pointer may be kept in samples, because tableKeys_ does not change after the
        // constructor.
        auto& keys = std::next(tableKeys_.begin(), static_cast<int64_t>(below(tableKeys_.size())))->second;
        return {oneOf(keys), &keys};
      }
      default: return {receivedNumber(width)};
    }
  }
  // Reads at any offset, so it hits ids of the server only by chance. The upper bytes stay 0: two
  // bytes ff ff give 65535, not -1.
  int64_t receivedNumber(size_t width) {
    int64_t value = 0;
    if (received.size() > width) std::memcpy(&value, &received[below(received.size() - width)], width);
    return value;
  }

  std::mt19937_64& random_;
  std::map<int, std::vector<int64_t>> tableKeys_;  // by table id
  Numbers sample_;
};

// Remembers the last request that was not refused.
struct AcceptedRequest : sandbox::Feature {
  using Feature::Feature;
  void onDeed(sandbox::Player&, const sandbox::Deed& deed) override { type = deed.kind; }
  int type = 0;
};

// Adds up stacks of the same item: 3 in one slot and 5 in another count as 8. Money and points are
// in the same map, so one comparison covers everything.
std::map<int, int64_t> belongingsOf(const sandbox::Hero& hero) {
  std::map<int, int64_t> counts(hero.points.begin(), hero.points.end());
  counts[CategoryType::goldItem] = hero.gold;
  counts[CategoryType::bindGoldItem] = hero.boundGold;
  counts[CategoryType::copperItem] = hero.copper;
  for (auto& [slot, item] : hero.items) counts[item.templateId] += item.count;
  return counts;
}

class Server {
 public:
  Server() {
    // A first sample for entering a dungeon. Its first number is marked as a key of the copy
    // table, so similarNumber() can replace it with other dungeons from the start.
    accepted_[MessageType::ENTER_COPY] = {{{0, &values_.keysOf(allTemplates::copyTemplateList)}, {1}}};
    openNewWorld();
  }

  // Sends some requests, half of them of neighbouring types, which often belong to one feature.
  void play(std::string_view seed) {
    constexpr int INPUTS_PER_WORLD = 400, INPUTS_PER_START = 100, REQUEST_PAIRS = 10;
    constexpr size_t TYPES_PER_TOPIC = 12;
    // Fixes the random choices of this input only. The world, the accepted samples and the
    // remembered messages come from the inputs before it.
    random_.seed(std::hash<std::string_view>()(seed));
    ++inputCount_;
    // Input 400 gets a new world, while 100, 200 and 300 restart the saved one.
    if (inputCount_ % INPUTS_PER_WORLD == 0) openNewWorld();
    else if (inputCount_ % INPUTS_PER_START == 0) restart();
    sendAccountRequest(*guests_[values_.below(guests_.size())].client);
    size_t topic = values_.below(types_.size());
    for (int i = 0; i < REQUEST_PAIRS; ++i) {
      sendRequest(types_[(topic + values_.below(TYPES_PER_TOPIC)) % types_.size()]);
      sendRequest(values_.oneOf(types_));
    }
  }

 private:
  struct Guest {
    const char *account, *name;
    int server, career;
    // 0 means that the hero does not exist yet; enter() then creates one instead of logging in.
    int64_t heroId = 0;
    std::unique_ptr<FakeClient> client = {};
  };

  void openNewWorld() {
    stop();
    folder_ = std::make_unique<TestFolder>();
    for (auto& guest : guests_) guest.heroId = 0;
    start();
    values_.people = {0, sandbox::FIRST_BOT_ID, sandbox::FIRST_BOT_ID + 1, sandbox::FIRST_BOT_ID + 40, sandbox::FIRST_BOT_ID + 1000};
    using namespace sandbox;
    game_->world.give(*game_->world.player(guests_[0].heroId),
                      {gold(INT_MAX), boundGold(INT_MAX), copper(INT_MAX), honour(INT_MAX), {VIP_SCORE, INT_MAX}});
    // A guest joins the list only after his own turn, so he is not made a friend of himself, and
    // later guests become friends of earlier ones. Ids without a hero are skipped but remain
    // useful as wrong values.
    for (auto& guest : guests_) {
      for (int64_t id : values_.people)
        if (game_->world.hero(id)) game_->world.feature<sandbox::Friends>().befriend(guest.heroId, id);
      values_.people.push_back(guest.heroId);
    }
  }

  // Goes against the order of creation, because the clients use the clock and the clock uses the
  // game. The members are declared in an order that gives the destructor the same sequence.
  void stop() {
    for (auto& guest : guests_) guest.client.reset();
    clock_.reset();
    game_.reset();
  }

  void start() {
    game_.emplace(*folder_ / "heroes.db");
    // Continues at the time last noted, so that a restart does not take the heroes back to the
    // beginning.
    clock_.emplace(*game_, nowMs_);
    types_ = allMessageTypes();
    std::erase_if(types_, [this](int type) { return game_->world.requests.check(type, {}) == Outcome::unknown; });
    for (auto& guest : guests_) enter(guest);
  }

  // Whatever the heroes have done, the server must read what it has saved.
  void restart() {
    // The sessions end before the records are taken, so that leaving the world cannot change them
    // afterwards.
    for (auto& guest : guests_) guest.client.reset();
    clock_->advance(100);
    std::vector<std::string> saved;
    for (auto& guest : guests_) saved.push_back(recordOf(guest));
    stop();
    // Opens the file without a clock or guests, so nothing can alter the heroes before the
    // comparison. start() then opens it once more for play.
    game_.emplace(*folder_ / "heroes.db");
    for (size_t i = 0; i < guests_.size(); ++i) EXPECT_EQ(recordOf(guests_[i]), saved[i]) << guests_[i].name << " has changed";
    game_.reset();
    start();
  }
  std::string recordOf(const Guest& guest) {
    sandbox::RecordWriter out;
    out.field(*game_->store.hero(guest.heroId));
    return out.bytes;
  }

  void enter(Guest& guest) {
    guest.client = std::make_unique<FakeClient>(*clock_, guest.server);
    if (guest.heroId) guest.client->login(guest.account, guest.heroId);
    else guest.heroId = guest.client->enter(guest.account, guest.name, guest.career).value_or(Login{}).userId;
    ASSERT_TRUE(game_->world.player(guest.heroId)) << guest.name << " cannot enter the world";
  }

  // Now and then, sends a request that may end the session, or bring another hero into the world.
  void sendAccountRequest(FakeClient& client) {
    constexpr int INPUTS_PER_REQUEST = 20;
    auto send = [&]<class Record>(ClientMessage<Record> type) {
      Record record;
      values_.begin({});
      ByteReader(values_).record(record);
      client.send(type, record);
      clock_->advance(50);
    };
    // Three of 60 values send something, so about one input in 20 does, and each type has a chance
    // of 1 in 60.
    switch (values_.below(3 * INPUTS_PER_REQUEST)) {
      case 0: return send(MessageType::ACCOUNT_LOGIN);
      case 1: return send(MessageType::ACCOUNT_CREATE);
      case 2: return send(MessageType::ACCOUNT_SELECT);
    }
  }

  void sendRequest(int type) {
    auto& guest = guests_[values_.below(guests_.size())];
    if (!game_->world.player(guest.heroId)) enter(guest);
    auto& player = *game_->world.player(guest.heroId);
    // A hero who is off the map is sent there first, so that the request is not wasted for that
    // reason alone.
    if (!player.isOnMap) {
      guest.client->send(MessageType::MAP_ENTER, {-1});
      guest.client->send(MessageType::MAP_ROUND_INFO);
      clock_->advance(50);
    }
    auto& samples = accepted_[type];
    values_.begin(samples.empty() || values_.below(3) == 0 ? RequestValues::Numbers() : values_.oneOf(samples));
    // This call invents the request: while the server's own reader asks for fields, values_ makes
    // up each one and writes it down. handle() then sends exactly these bytes.
    game_->world.requests.check(type, ByteReader(values_));
    handle(player, type);
    // handle() sets the type to 0 first, so an equal type means that this very request was
    // accepted. Its numbers become a sample, and the oldest of 20 makes room.
    if (game_->world.feature<AcceptedRequest>().type == type) {
      constexpr size_t MAX_SAMPLES = 20;
      if (samples.size() == MAX_SAMPLES) samples.erase(samples.begin());
      samples.push_back(values_.numbers);
    }
    if (values_.below(4) == 0) killMonsters(player);
    passTime();
    rememberMessages(*guest.client);
  }

  // A request that the server reports as invalid must bring the hero nothing.
  void handle(sandbox::Player& player, int type) {
    std::string request = player.hero.name + " " + messageName(type);
    for (auto& number : values_.numbers) request += " " + std::to_string(number.value);
    // Printed before the request is handled, so that after a crash the last line names the one
    // that caused it.
    std::fprintf(stderr, "%s\n", request.c_str());
    auto belongings = belongingsOf(player.hero);
    game_->complaints.lines.clear();
    game_->world.feature<AcceptedRequest>().type = 0;
    game_->world.handleRequest(player, type, values_.bytes);
    if (game_->complaints.lines.empty()) return;
    // An item that the hero did not have before counts as 0, because belongings[id] creates the
    // entry. Losing something is allowed here.
    for (auto [id, count] : belongingsOf(player.hero)) EXPECT_LE(count, belongings[id]) << request << " brings items " << id;
  }

  // With random requests alone, the heroes would hardly hit anybody, and win no dungeon.
  void killMonsters(sandbox::Player& player) {
    constexpr int SKILL_LEVEL = 10'000;
    auto* skill = sandbox::Fight::basicAttackOf(player.hero.career);
    std::vector<sandbox::Fighter*> monsters;
    // The zone is looked at only if the hero is on the map.
    if (player.isOnMap && player.isAlive())
      for (auto& [id, monster] : player.zone->monsters)
        if (monster.isAlive()) monsters.push_back(&monster);
    if (!monsters.empty()) game_->world.fight.strike({player, *skill, SKILL_LEVEL}, monsters, player.place);
  }

  void passTime() {
    constexpr int REQUESTS_PER_STEP = 3, REQUESTS_PER_PAUSE = 300;
    // With 20 of these requests in an input, a pause comes about once in 15 inputs. It moves the
    // clock without advancing it step by step, up to 40,000 seconds or a good 11 hours.
    if (values_.below(REQUESTS_PER_PAUSE) == 0) clock_->ms += 1000 * values_.oneOf(std::array{60, 600, 3600, 40'000});
    if (values_.below(REQUESTS_PER_STEP) == 0) clock_->advance(50);
    nowMs_ = clock_->ms;
  }

  void rememberMessages(FakeClient& client) {
    constexpr size_t MAX_BYTES = 20'000;
    for (auto& [type, body] : client.takeMessages()) values_.received += body;
    // Drops the oldest bytes, so that the numbers taken from here are mostly from the current
    // world.
    if (values_.received.size() > MAX_BYTES) values_.received.erase(0, values_.received.size() - MAX_BYTES);
  }

  using Outcome = sandbox::Requests<sandbox::Player>::Outcome;
  // Must stay above values_: members are initialised in this order, and the constructor of values_
  // reads the loaded tables.
  bool hasTables_ = loadTables();
  std::mt19937_64 random_;
  RequestValues values_{random_};
  std::unique_ptr<TestFolder> folder_;
  std::optional<sandbox::Sandbox> game_;
  std::optional<Clock> clock_;
  int64_t nowMs_ = 1'700'000'000'000;
  std::array<Guest, 4> guests_{{{"anna", "安娜", sandbox::TRIAL_SERVER, 3},
                                {"bo", "阿波", sandbox::TRIAL_SERVER, 1},
                                {"cai", "小蔡", sandbox::TRIAL_SERVER, 5},
                                {"dan", "阿丹", sandbox::FIRST_SERVER, 1}}};
  std::vector<int> types_;
  std::map<int, std::vector<RequestValues::Numbers>> accepted_;  // by type: numbers of requests that were not refused
  int inputCount_ = 0;
};

}  // namespace

// The inputs are only seeds.
static Fuzz server("server", {"requests"},
                   []() -> Fuzz::Reader { return [server = std::make_shared<Server>()](std::string_view seed) { server->play(seed); }; });
