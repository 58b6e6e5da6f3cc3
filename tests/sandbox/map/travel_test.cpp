/*
 * Checks where heroes end up after a journey and which journeys are refused. Some tests call
 * travelTo on the server directly, others send the client's requests, and then the place is read
 * from the FakePlayer. An empty list of complaints shows that the server did not blame the client.
 */
#include "sandbox/map/travel.h"

#include <climits>

#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldTest, HeroesWhoArriveTogetherStandSideBySide) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  auto &hero = *game.world.player(anna.id), &mate = *game.world.player(bo.id);
  game.world.travel.travelTo(hero, MEADOW, MapPoint{600, 600});
  // The two goals are only 40 px apart, so the second hero has to be moved aside to keep the
  // distance of 70.
  game.world.travel.travelTo(mate, MEADOW, MapPoint{600, 640});
  EXPECT_GE(sandbox::distance(hero.place, mate.place), 70);
}

TEST_F(SmallWorldTest, FriendsWhoArriveAtOnePlaceStandBesideEachOther) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  EXPECT_GE(sandbox::distance(anna.place, bo.place), 75);
  for (auto* player : {&anna, &bo}) {
    player->send(MessageType::USER_FLY, {MEADOW, 500, 600});
    player->receiveMap();
  }
  EXPECT_GE(sandbox::distance(anna.place, bo.place), 75);
}

TEST_F(SmallWorldTest, AHeroInsideANewWallIsMovedToFreeGround) {
  FakePlayer anna(clock, "anna", "安娜");
  for (auto asleep : {IN_THE_WALL, SHUT_IN}) {
    game.world.player(anna.id)->place = asleep;
    anna.login("anna", anna.id);
    anna.enterMap(-1);
    EXPECT_NE(anna.place, asleep);
    // The walk shows that the new place has a way out; being free ground alone would not be enough
    // for a hero who was shut in.
    anna.walk({{anna.place.x - 200, anna.place.y - 100}});
  }
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(SmallWorldTest, AFlightToAPlaceOutsideTheMapEndsOnTheMap) {
  FakePlayer anna(clock, "anna", "安娜");
  // INT_MIN is the hardest input for the arithmetic too, as merely negating it overflows an int.
  anna.send(MessageType::USER_FLY, {MEADOW, INT_MIN, INT_MIN});
  ASSERT_TRUE(anna.receiveMap());
  EXPECT_TRUE(game.world.openZone(MEADOW)->ground->isFree(anna.place));
}

// A client may ask for another journey before it knows that its hero is travelling, or dead.
TEST_F(SmallWorldTest, AHeroWhoIsTravellingOrDeadStartsNoOtherJourney) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.dropMessages();
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  anna.send(MessageType::MAP_ENTER, {TO_MEADOW});
  ASSERT_TRUE(anna.receiveMap());
  // The one map that arrived belongs to the jump. The second request must be dropped silently and
  // not carried out later.
  EXPECT_FALSE(anna.receive(MessageType::MAP_ENTER));
  // Changed only on the server, so the client still believes that its hero is alive.
  game.world.player(anna.id)->hp = 0;
  anna.send(MessageType::USER_FLY, {CITY, 600, 600});
  EXPECT_FALSE(anna.receive(MessageType::MAP_ENTER));
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

}  // namespace
