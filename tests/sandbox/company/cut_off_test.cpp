// Players who lose the connection in a dungeon, or close the game there.
#include "data/static/copies/copy_template.h"
#include "protocol/bonds.h"
#include "protocol/copies.h"
#include "sandbox/guild/guilds.h"
#include "tests/sandbox/company/company.h"

namespace {

// Lets anna vanish from a dungeon and come back through a new connection, which replaces her first
// one for the rest of the test.
struct CutOff : Company {
  sandbox::Copies& copies = world.topic<sandbox::Copies>();
  std::optional<Visitor> again;

  // The time away passes in steps of a second. The new Visitor is logged in with anna's id and has
  // to ask for the map by itself; emplace drops the one from the round before.
  void leaveFor(int seconds) {
    world.leave(*world.player(anna.id));
    clock.pass(seconds * int64_t{1000}, 1000);
    again.emplace(clock, SERVER).login("anna", anna.id);
    again->send(MessageType::MAP_ENTER, MapEnterRequest{-1});
    readMap();
  }
  void readMap() {
    again->hear<MapEnter>(MessageType::MAP_ENTER, 3000);
    again->send(MessageType::MAP_ROUND_INFO);
    clock.pass(100);
  }
};

TEST_F(CutOff, ADungeonThatHasBroughtNothingCostsNothing) {
  constexpr int PRICE = 100;  // gold for a second visit to the peach garden
  world.topic<sandbox::Guilds>().found("快意堂", *world.hero(anna.id));
  anna.send(MessageType::OATH_REQUEST, OathRequest{bo.id, cai.id, 1, "三友"});
  clock.pass(100);
  for (auto* one : {&bo, &cai}) one->send(MessageType::OATH_REPLAY, OathAnswer{anna.id, true});
  clock.pass(100);
  // One visit counts as made already, so both visits below are second ones and cost gold.
  copies.progress(*world.player(anna.id)).entries[CopyId::TAOYUAN] = 1;

  using namespace CopyId;
  for (int copyId : {MATERIAL, DEFENED, CROSSBOSS, DATI, LEAGUEBOSS1, SHENBANG, QIN_QI_LINGJING, TAOYUAN}) {
    SCOPED_TRACE(copyId);
    // Asks for the same dungeon whatever copyId is, so this count must stay untouched by the
    // visits to all the others too.
    auto triesLeft = [&] {
      CopyEnterCount message;
      static_cast<sandbox::CopyKind&>(copies.open(QIN_QI_LINGJING)->kind).describe(*world.player(anna.id), message);
      return message.tries.at(0).count;
    };
    auto left = [&] { return copies.entriesLeft(*world.hero(anna.id), *allTemplates::copyTemplateList->getTemplate(copyId)); };
    int before = left(), tries = triesLeft();
    for (int time : {1, 2}) {
      ASSERT_TRUE(copies.enter(*world.player(anna.id), copyId)) << time;
      // Before the first loss of connection again is empty and anna reads the map herself.
      again ? readMap() : void(anna.look());
      // 660 seconds are eleven minutes, after which the run must be gone and the entry given back.
      leaveFor(660);
      EXPECT_FALSE(copies.runOf(*world.player(anna.id)));
      EXPECT_EQ(left(), before);
      EXPECT_EQ(triesLeft(), tries);
    }
  }
  auto letters = again->expect<LetterUpdate>(MessageType::LETTER_UPDATE).letters;
  // The peach garden is entered twice, and each visit returns its 100 gold by letter, hence two
  // letters.
  EXPECT_EQ(std::ranges::count(letters, PRICE, &LetterRecord::gold), 2);
}

}  // namespace
