/*
 * Sets up a game with three connected players who are friends of each other, and gives the tests
 * short ways to act on it. The players send and hear messages through one shared clock, while
 * world reads or changes the state of the server behind them. Time moves when a test passes it or
 * sets clock.ms.
 */
#pragma once
// A test with three friends on the trial server, where players can try everything.
#include "data/static/copies/copy_id.h"
#include "data/static/goods/category_type.h"
#include "data/static/table/table_loader.h"
#include "protocol/letters.h"
#include "sandbox/copies/copies.h"
#include "sandbox/friends/friends.h"
#include "tests/sandbox/walker.h"

struct Company : testing::Test {
  static constexpr int MAN = 1, WOMAN = 3, SERVER = sandbox::TRIAL_SERVER;
  // Members are built in this order: the tables are loaded before the game, and the clock exists
  // before the players who use it.
  bool loaded = loadTables();
  sandbox::Sandbox game;
  Clock clock{game};
  sandbox::World& world = game.world;
  Walker anna{clock, "anna", "安娜", WOMAN, SERVER}, bo{clock, "bo", "阿波", MAN, SERVER}, cai{clock, "cai", "小蔡", MAN, SERVER};

  Company() {
    for (auto [one, other] : {std::pair{anna.id, bo.id}, {anna.id, cai.id}, {bo.id, cai.id}})
      world.topic<sandbox::Friends>().befriend(one, other);
  }
  // All leave before the first returns, and they return in the order of the list.
  void breakLines(std::vector<Walker*> all) {
    for (auto* one : all) world.leave(*world.player(one->id));
    for (auto* one : all) {
      one->login(one == &anna ? "anna" : one == &bo ? "bo" : "cai", one->id);
      one->arrive(-1);
    }
  }

  // Uses up the letter updates it reads, so a second call finds only later ones.
  static std::string awardOf(Visitor& one, const std::string& title) {
    while (auto letters = one.hear<LetterUpdate>(MessageType::LETTER_UPDATE))
      for (auto& letter : letters->letters)
        if (letter.title == title) return letter.content;
    return {};
  }

  void sleepUntil(int secondOfDay) {
    clock.ms = (int64_t{world.midnight()} + secondOfDay) * 1000;
    clock.pass(100);
  }
  sandbox::Run* runOf(const Walker& one) { return world.topic<sandbox::Copies>().runOf(*world.player(one.id)); }
};
