#pragma once
#include <set>

#include "data/static/table/table_loader.h"
#include "protocol/mail.h"
#include "sandbox/bag/purse.h"
#include "tests/sandbox/fake_client.h"

// A test with a hero of the trial server who comes back after some days, when the server has sent letters.
struct ReturningHeroTest : testing::Test {
  bool loaded = loadTables();
  sandbox::Sandbox game;
  Clock clock{game};
  sandbox::World& world = game.world;
  int server = sandbox::TRIAL_SERVER;  // where heroes begin as if they had bought 2000 gold
  std::optional<FakeClient> anna{std::in_place, clock, server};
  int64_t id = anna->enter("anna", "安娜").value().userId;

  // Sends the same request six times, and returns by how much the number of these goods grows.
  template <class Request>
  int64_t gainOf(int templateId, ClientMessage<Request> type, const std::type_identity_t<Request>& request) {
    int64_t before = world.countOwned(*world.hero(id), templateId);
    for (int i = 0; i < 6; ++i) anna->send(type, request);
    clock.advance(200);
    return world.countOwned(*world.hero(id), templateId) - before;
  }

  void recharge(int gold) { world.purse.recharge(*world.player(id), gold); }

  void comeBackAfter(int days) {
    anna.reset();
    clock.advance(200);
    clock.skipDays(days);
    anna.emplace(clock, server);
    anna->login("anna");
    anna->send(MessageType::ACCOUNT_SELECT, {id});
    anna->expect(MessageType::LOGIN);
  }

  // Returns the items in all new letters with this title.
  std::multiset<int> receiveItems(const std::string& title) {
    std::multiset<int> items;
    while (auto update = anna->receive(MessageType::LETTER_UPDATE, 200))
      for (auto& letter : update->letters)
        if (letter.title == title)
          for (auto& goods : letter.goods) items.insert(goods.templateId);
    return items;
  }
};
