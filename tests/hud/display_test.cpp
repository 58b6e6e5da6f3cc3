#include "core/global_data.h"
#include "data/model/chat_item_list.h"
#include "data/model/skill_item_list.h"
#include "data/model/system_date_info.h"
#include "data/static/channel_type.h"
#include "protocol/tasks.h"
#include "tests/hud/world_screen.h"
#include "world/objects/scene_info.h"

TEST(HudPicture, Looks) {
  std::optional<World> world;
  screenPicture("display_field", HUD, [&] {
    world.emplace();
    world->server.say(MessageType::TASK_UPDATE, TaskUpdate{{{.taskId = 3, .accepted = 1, .needCounts = "2"}}});
    world->monster(1, 2005, 100);
    app().frames(60);
    globalData.sceneInfo->setCurrentSelectObjInfo(globalData.sceneInfo->sceneMonsterList.getMonster(1));
    globalData.skillList->getSkillByGroupId(102)->setLastUseTime(globalData.systemDateInfo->getSystemTime());
    for (const char* line : {"清溪副本还差两人，来吗？", "稍等，我去买些丹药。", "获得 碧玉簪 ×1"}) {
      globalData.chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::SYSTEM, line));
      app().frames(20);
    }
  });
  world.reset();
  screenPicture("new_skill", HUD, [&] {
    world.emplace();
    world->server.say(MessageType::SKILL_INIT, SkillInit{{{103, true, 1, 1}}});
  });
  world.reset();
  screenPicture("world_map", HUD, [&] {
    world.emplace();
    finger.tap(*app().scene()->find<Widget>("mapBtn"));
  });
  world.reset();
  screenPicture("relive", HUD, [&] {
    world.emplace();
    globalData.sceneInfo->scenePlayerList.selfPlayer->stateInfo.setServerState(RoleState::dead);
  });
  world.reset();
  screenPicture("display_town", HUD, [&] {
    world.emplace(45, World::TOWN);
    finger.tap(*app().scene()->find<Widget>("headIcon"));
  });
}
