/*
 * Stages a fight between the player and monsters and saves pictures of it for viewing; it has no
 * expectations. For each skill the player strikes two monsters, one of them strikes back, and the
 * frames that follow are photographed.
 */
#include "tests/support/field.h"
#include "tests/support/screen_test.h"
#include "data/static/behavior_type.h"
#include "world/install.h"
#include "world/scene/scene_module.h"
struct Zz : ScreenTest { Zz() : ScreenTest({installWorld}) {} };
TEST_F(Zz, Look) {
  loadTables();
  Field field(1);
  // The monsters stand 60 points apart in three rows: i = 4 gets id 5, type 2005 and the place 80
  // to the right and 10 up in y.
  for (int i = 0; i < 6; ++i) field.monster(1 + i, 2001 + i % 5, {Field::PLACE.x - 160 + i * 60, Field::PLACE.y - 80 + i % 3 * 90}, {}, RoleState::fighting);
  app().frames(60);
  auto blow = [&](int kind, int64_t id, int skill, std::vector<TargetAttack::Target> targets) {
    field.server.say(MessageType::TARGET_ATTACK, TargetAttack{kind, id, skill, 1, Field::PLACE.x - 40, Field::PLACE.y + 10, RoleState::fighting, std::move(targets)});
  };
  int shot = 0;
  for (int skill : {101, 102, 201, 202, 302}) {
    field.scene.scenePlayerList.selfPlayer->setCurrentHp(100);
    blow(SceneObjType::player, 7, skill, {{3, SceneObjType::monster, {{40, BehaviorType::hit}}, 0, {}, 3}, {4, SceneObjType::monster, {{30, BehaviorType::powerHit}}, 0, {}, 3}});
    blow(SceneObjType::monster, 2, 9, {{7, SceneObjType::player, {{60, BehaviorType::hit}, {60, BehaviorType::miss}}, 0, {}, 3}});
    field.scene.sceneMonsterList.getMonster(3)->setCurrentHp(70);
    field.scene.sceneMonsterList.getMonster(4)->setCurrentHp(70);
    // Pictures show frames 7, 17, 27 and 37 after the blows, which makes 20 files for the five
    // skills.
    for (int i = 0; i < 4; ++i) { app().frames(i ? 10 : 7); app().savePicture("/work/pictures/fight_" + std::to_string(shot++) + ".png"); }
    app().frames(40);
  }
}
