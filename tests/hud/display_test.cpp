/*
 * Brings the HUD into one state after another and hands each to checkScreenPicture under a name of
 * its own. Every setup creates a fresh FakeWorld and then sends messages, dispatches events or
 * taps a button to reach its state. The world is dropped between two pictures so that they share
 * no hero or map.
 */
#include "core/events/player.h"
#include "core/global_data.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/server_clock.h"
#include "data/static/people/channel_type.h"
#include "protocol/tasks.h"
#include "tests/hud/fake_world.h"
#include "world/objects/scene_info.h"

TEST(HudPicture, Looks) {
  // Lives outside the setups, so the world and its fake server are still there when the lambda
  // that created them has returned.
  std::optional<FakeWorld> world;
  checkScreenPicture("display_field", HUD, [&] {
    world.emplace();
    world->server.send(MessageType::TASK_UPDATE, {{{.taskId = 3, .justAccepted = 1, .needCounts = "2"}}});
    world->addMonster(1, 2005, 100);
    runSeconds(1);
    sceneInfo().setCurrentSelectObjInfo(sceneInfo().sceneMonsterList.getMonster(1));
    // The constructor of FakeWorld has sent skill 102, so the lookup finds it. Its last use is set
    // to the present server time.
    models::skillList->getSkillByGroupId(102)->setLastUseTime(serverMs());
    for (const char* line : {"清溪副本还差两人，来吗？", "稍等，我去买些丹药。", "获得 碧玉簪 ×1"}) {
      models::chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::SYSTEM, line));
      app().runFrames(20);
    }
  });
  // Without this, emplace would destroy the old world only in the middle of the next setup.
  world.reset();
  checkScreenPicture("display_awakened", HUD, [&] {  // shows the list of skill plans, a loudspeaker message and a notice
    world.emplace();
    selfInfo().setCareer(Career{11});
    world->server.send(MessageType::SKILL_PLAN_INIT, {{{.number = 1, .chosen = true, .slots = {{2, 0, 102}, {3, 0, 103}}}}});
    bus().dispatch(GlobalEventType::isWakeUp);
    finger.tap(*app().scene()->find<Widget>("mainBtn"));
    for (auto [channel, line] :
         {std::pair{ChannelType::SPEAKER, "今晚八点，桃花林集合！"}, {ChannelType::WORLD_NOTICE, "妖王已在黑风谷现身，各路英雄速去！"}}) {
      models::chatItemList->appendChatItem(make<ChatItemInfo>(channel, line));
      app().runFrames(20);
    }
  });
  world.reset();
  checkScreenPicture("new_skill", HUD, [&] {
    world.emplace();
    // The hero already has 101 and 102 from the constructor, so 103 is the new one.
    world->server.send(MessageType::SKILL_INIT, {{{103, true, 1, 1}}});
  });
  world.reset();
  checkScreenPicture("world_map", HUD, [&] {
    world.emplace();
    finger.tap(*app().scene()->find<Widget>("mapBtn"));
  });
  world.reset();
  checkScreenPicture("relive", HUD, [&] {
    world.emplace();
    selfOnMap()->stateInfo.setServerState(RoleState::dead);
  });
  world.reset();
  checkScreenPicture("display_town", HUD, [&] {
    world.emplace(45, FakeWorld::TOWN);
    finger.tap(*app().scene()->find<Widget>("headIcon"));
  });
  world.reset();
  checkScreenPicture("first_recharge", HUD, [&] {
    world.emplace(45, FakeWorld::TOWN);
    bus().dispatch(GlobalEventType::global_paypreUpdate, true);
    finger.tap(*app().scene()->find<Widget>("payIcon"));
  });
}
