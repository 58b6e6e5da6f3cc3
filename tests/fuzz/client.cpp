// Sends broken messages of all types to the whole client.
#include "boot/install.h"
#include "core/events/modules.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "data/model/hero/self_player_info.h"
#include "engine/services/socket.h"
#include "protocol/account.h"
#include "protocol/message_type.h"
#include "protocol/world.h"
#include "tests/fuzz/fuzz.h"
#include "tests/support/game_data.h"
#include "tests/support/screen_test.h"
#include "world/scene/scene_module.h"

namespace {
std::vector<int> handledTypes() {
  std::vector<int> types = allMessageTypes();
  std::erase_if(types, [](int type) { return !serverSocket().hasHandler(type); });
  std::erase_if(types, [](int type) {  // these would take the hero off the map for good; only the tour's random messages include them
    return type == MessageType::LOGIN || type == MessageType::MAP_ENTER || messageName(type).starts_with("ACCOUNT_");
  });
  return types;
}

struct Client : HeadlessTest {
  Client() : HeadlessTest(withResources()) {
    bool loaded = false;
    loadInterface(scene(), [&] { loaded = true; });
    EXPECT_TRUE(app().runUntil([&] { return loaded; }));
    installGame(game, scene());
    modules().open(ModuleType::startLib);  // registers the handlers of the login
    types = handledTypes();
    enterWorld();
  }
  ~Client() override { closeAllScreens(); }
  void enterWorld() {  // puts the hero into the town
    waitForTables();
    modules().open(ModuleType::scene);
    selfInfo().userId = HERO;
    serverSocket().deliver(MessageType::MAP_ENTER, ByteWriter().record(MapEnter{1001}).take());
    MapUserAdd::Player hero;
    hero.userId = HERO;
    hero.figure.career = CareerType::career1;
    hero.currentHP = hero.maxHP = 1;
    hero.place = {1200, 700};
    serverSocket().deliver(MessageType::MAP_USER_ADD, ByteWriter().record(MapUserAdd{{hero}}).take());
    EXPECT_TRUE(app().runUntil([] { return globalManager.sceneModule->isOnMap(); }));
  }
  void TestBody() override {}
  static constexpr int64_t HERO = 0x0100000001;  // the id that the samples contain
  Game game;
  std::vector<int> types;
};
}  // namespace

// Zeros are complete data for every type of message. The small numbers in the other samples give the lists of a message some entries.
static Fuzz client("client",
                   {std::string(600, '\0'), hex("01000000 01000000 02000000 00000000 0100") + std::string(400, '\0'),
                    std::string{GlobalData::weekVersion, 0} + std::string(600, '\0')},
                   []() -> Fuzz::Reader {
                     return [client = std::make_shared<Client>()](std::string_view bytes) {
                       for (int type : client->types) serverSocket().deliver(type, bytes);
                       app().runFrames(1);
                     };
                   });
