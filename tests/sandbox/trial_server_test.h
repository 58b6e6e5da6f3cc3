#pragma once
// A test with three friends on the trial server, where a new hero has everything.
#include "data/static/copies/copy_id.h"
#include "data/static/goods/category_type.h"
#include "data/static/table/table_loader.h"
#include "protocol/mail.h"
#include "protocol/system.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/searches.h"
#include "sandbox/friends/friends.h"
#include "tests/sandbox/fake_player.h"

struct TrialServerTest : testing::Test {
  static constexpr Career MAN = CareerType::career1, WOMAN = CareerType::career3;
  static constexpr int SERVER = sandbox::TRIAL_SERVER;
  bool loaded = loadTables();
  sandbox::Sandbox game;
  Clock clock{game};
  sandbox::World& world = game.world;
  FakePlayer anna{clock, "anna", "安娜", WOMAN, SERVER}, bo{clock, "bo", "阿波", MAN, SERVER}, cai{clock, "cai", "小蔡", MAN, SERVER};

  TrialServerTest() {
    for (auto [one, other] : {std::pair{anna.id, bo.id}, {anna.id, cai.id}, {bo.id, cai.id}})
      world.feature<sandbox::Friends>().befriend(one, other);
  }
  void reconnect(const std::vector<FakePlayer*>& players) {
    const std::map<FakePlayer*, const char*> accounts{{&anna, "anna"}, {&bo, "bo"}, {&cai, "cai"}};
    for (auto* player : players) world.removePlayer(*world.player(player->id));
    for (auto* player : players) {
      player->login(accounts.at(player), player->id);
      player->enterMap(-1);
    }
  }

  // Returns the content of the letter with this title; "" if none comes.
  static std::string receiveLetter(FakeClient& player, const std::string& title) {
    while (auto letters = player.receive(MessageType::LETTER_UPDATE))
      for (auto& letter : letters->letters)
        if (letter.title == title) return letter.content;
    return {};
  }

  // Waits until all searches for a match are over, with or without success.
  void waitForMatch() { clock.advance(sandbox::Searches::TEAM_DURATION_MS + 1000); }
  // Waits until the countdown before the first blow is over.
  void waitForFight(const FakePlayer& player) {
    clock.advance(100);  // the player arrives
    clock.waitUntil([&] { return world.player(player.id)->invulnerableUntilMs + 1000 < world.nowMs; });
  }
  // Waits until the player, who has read the result, is sent out of the dungeon.
  void waitForExit(const FakePlayer& player) {
    clock.waitUntil([&] { return !runOf(player); });
  }

  static constexpr int MINUTES_UNTIL_LOST = sandbox::Copies::RETURN_TIMEOUT_SECONDS / 60 + 1;  // dungeons wait for less than this
  void passMinutes(int minutes) {
    for (; minutes > 0; --minutes) {
      for (auto* player : {&anna, &bo, &cai}) player->send(MessageType::ACCOUNT_HEARTBEAT);  // otherwise the server would disconnect them
      clock.advance(60'000);
    }
  }
  void advanceTo(int secondOfDay) {
    clock.ms = secondsSince1970(world.startOfToday() + secondOfDay) * 1000;
    clock.advance(100);
  }
  sandbox::Run* runOf(const FakePlayer& player) { return world.feature<sandbox::Copies>().runOf(*world.player(player.id)); }
};
