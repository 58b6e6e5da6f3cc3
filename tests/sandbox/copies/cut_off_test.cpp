// Players who lose the connection in a dungeon, or close the game there.
#include "data/static/copies/copy_template.h"
#include "protocol/bonds.h"
#include "protocol/copies.h"
#include "protocol/fight.h"
#include "sandbox/guild/guilds.h"
#include "tests/sandbox/trial_server_test.h"

namespace {

// Adds to the trial server a way to lose anna's connection in a dungeon and to continue with a new
// client under the same id.
struct CutOff : TrialServerTest {
  sandbox::Copies& copies = world.feature<sandbox::Copies>();
  // Empty until the first loss of connection; each further loss replaces the client.
  std::optional<FakeClient> again;

  // Removes the player, lets the time pass in steps of one second and logs in again. The new
  // client is then the one to talk to, as anna's old one is out of use.
  void loseConnectionFor(int seconds) {
    world.removePlayer(*world.player(anna.id));
    clock.advance(seconds * int64_t{1000}, 1000);
    again.emplace(clock, SERVER).login("anna", anna.id);
    again->send(MessageType::MAP_ENTER, {-1});
    readMap();
  }
  // Reports the map as loaded even if none has arrived within 3 seconds, so callers must check for
  // themselves where the hero is.
  void readMap() {
    again->receive(MessageType::MAP_ENTER, 3000);
    again->send(MessageType::MAP_ROUND_INFO);
    clock.advance(100);
  }
};

TEST_F(CutOff, ADungeonThatHasBroughtNothingCostsNothing) {
  constexpr int PRICE = 100;  // gold for a second visit to the peach garden
  world.feature<sandbox::Guilds>().create("快意堂", *world.hero(anna.id));
  anna.send(MessageType::OATH_REQUEST, {bo.id, cai.id, 1, "三友"});
  clock.advance(100);
  for (auto* player : {&bo, &cai}) player->send(MessageType::OATH_REPLAY, {anna.id, true});
  clock.advance(100);
  // One visit is already counted today, so each visit in the loop is a further one and costs
  // PRICE.
  copies.progress(*world.player(anna.id)).entriesToday[CopyId::TAOYUAN] = 1;

  using namespace CopyId;
  for (int copyId : {MATERIAL, DEFENED, CROSSBOSS, DATI, LEAGUEBOSS1, SHENBANG, QIN_QI_LINGJING, TAOYUAN}) {
    SCOPED_TRACE(copyId);
    // Opens a run only to reach the object that describes this kind of dungeon. It must show the
    // same number of attempts after every visit.
    auto attemptsLeft = [&] {
      CopyEnterCount message;
      static_cast<sandbox::CopyKind&>(copies.openRun(QIN_QI_LINGJING)->kind).describe(*world.player(anna.id), message);
      return message.tries.at(0).count;
    };
    auto left = [&] { return copies.entriesLeft(*world.hero(anna.id), *allTemplates::copyTemplateList->getTemplate(copyId)); };
    int before = left(), tries = attemptsLeft();
    // The second visit shows that the first refund can really be used.
    for (int time : {1, 2}) {
      ASSERT_TRUE(copies.enter(*world.player(anna.id), copyId)) << time;
      if (again) readMap();
      else anna.receiveMap();
      loseConnectionFor(660);
      EXPECT_FALSE(copies.runOf(*world.player(anna.id)));
      EXPECT_EQ(left(), before);
      EXPECT_EQ(attemptsLeft(), tries);
    }
  }
  auto letters = again->expect(MessageType::LETTER_UPDATE).letters;
  // Both visits to the peach garden were paid for and brought nothing, so two letters return 100
  // gold each.
  EXPECT_EQ(std::ranges::count(letters, PRICE, &LetterRecord::gold), 2);
}

TEST_F(CutOff, ABossDoesNotWindUpWhileItsEnemyComesBack) {
  anna.dropMessages();
  copies.enter(*world.player(anna.id), CopyId::EXPEDITION);
  anna.receiveMap();
  anna.expect(MessageType::TARGET_ATTACKED_WAITING, 5000);
  for (int delayMs : {100, 3000}) {  // while the boss winds up, and after it has struck
    clock.advance(delayMs);
    loseConnectionFor(60);
    readMap();  // of the dungeon
    // The two waits follow one another: the boss must hold still for the first 2 seconds after the
    // return and begin to wind up within the next 2.
    EXPECT_FALSE(again->receive(MessageType::TARGET_ATTACKED_WAITING, 2000)) << delayMs;
    EXPECT_TRUE(again->receive(MessageType::TARGET_ATTACKED_WAITING, 2000)) << delayMs;
  }
}

}  // namespace
