#pragma once
// A hero of level 60 with the screens of the dungeons. The test plays the server's part.
#include "core/events/copies.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_id.h"
#include "features/copies/install.h"
#include "tests/hud/fake_world.h"

struct CopyScreenTest : ScreenTest {
  FakeWorld world{60};
  FakeServer& server = world.server;

  CopyScreenTest() : ScreenTest({installNet, installWorld, installHud, installCopies}) {}
  void enterCopy(int copyId) {
    server.send(MessageType::ENTER_COPY, {{copyId, 1, copyId}});
    world.enterMap(FakeWorld::FIELD);
  }
  void sendMonsterCount(int left, int total) { server.send(MessageType::COPY_MONSTER_COUNT, {left, total}); }
  int takeQuitCount() { return server.takeRequestCount(MessageType::QUIT_COPY); }
};
