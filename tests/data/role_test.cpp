/*
 * Checks what buffs and server states allow a figure to do. Buffs lead through their template to a
 * state row, and updateBuffState turns the rows of the held buffs into permissions, one effect and
 * a scale. Server states are flags that can be combined, and they answer similar questions without
 * any table.
 */
#include "core/events/player.h"
#include "data/model/hero/role_buff_info.h"
#include "data/model/hero/role_state_info.h"
#include "data/static/world/buff_template.h"
#include "tests/support/models.h"

using namespace GlobalEventType;

class RoleTest : public ModelTest {};

TEST_F(RoleTest, BuffsBlockActionsAndOnlyOneEffectIsShown) {
  using State = BuffStateTemplateInfo;
  // State 1 blocks moving and skills and shows effect 30, state 2 makes the figure wudi and scales
  // it to 150 percent, or 1.5. State 3 has another type, so its 40 never appears as an effect.
  // Buff 4 points to a state without a row and changes nothing.
  fill(*allTemplates::buffStateTemplateList,
       {{1, State::effectOnFigure, {1, 4}, 30, 5}, {2, State::scaleInPercent, {7}, 150, 9}, {3, State::Type{2}, {}, 40, 20}});
  std::vector<BuffTemplateInfo> buffs(4);
  for (int i = 0; i < 4; ++i) buffs[i].templateId = buffs[i].stateId = i + 1;
  fill(*allTemplates::buffTemplateList, buffs);

  RoleBuffInfo role;
  recordEvent(role, playerInfo_removeBuff, "removed", &BuffItemInfo::templateId);
  recordEvent(bus(), playerInfo_updateSelfBuff, "self");
  struct Case {
    std::vector<int> buffs;
    bool canMove, isWudi;
    int effect;
    float scale;
  };
  for (auto& [ids, canMove, isWudi, effect, scale] : std::initializer_list<Case>{{{}, true, false, 0, 1},
                                                                                 {{1, 4}, false, false, 30, 1},
                                                                                 {{1, 2}, false, true, 30, 1.5f},
                                                                                 {{2, 3}, true, true, 0, 1.5f},
                                                                                 {{3}, true, false, 0, 1}}) {
    role.clearBuffList();
    for (int id : ids) role.addBuff(make<BuffItemInfo>(id));
    role.updateBuffState();
    EXPECT_EQ(role.getCanMove(), canMove);
    EXPECT_EQ(role.getCanUseSkill(), canMove);
    EXPECT_EQ(role.getIsWudi(), isWudi);
    EXPECT_EQ(role.effect, effect);
    EXPECT_EQ(role.scale, scale);
  }
  // Buff 1 is not held after the last row, so removing it raises nothing. The clearing in the loop
  // was silent too, and updates raise the self event just when isSelf is set.
  role.removeBuff(1);
  role.removeBuff(3);
  role.isSelf = true;
  role.updateBuffState();
  EXPECT_EQ(takeRecorded(), "removed 3, self");
}

TEST_F(RoleTest, DeadFiguresCannotAct) {
  RoleStateInfo state;
  recordEvent(state, playerInfo_serverState, "server");
  EXPECT_TRUE(state.getCanMove());
  EXPECT_TRUE(state.getCanDoAttack());
  EXPECT_FALSE(state.getIsFight());
  // The dead flag wins over the common flag that is set with it.
  state.setServerState(RoleState::common | RoleState::fighting | RoleState::dead);
  EXPECT_FALSE(state.getCanMove());
  EXPECT_FALSE(state.getCanDoAttack());
  EXPECT_FALSE(state.getCanBeAttack());
  state.setServerCommon();
  // Setting the same state again still raises the event, hence three in all.
  state.setServerCommon();
  EXPECT_EQ(takeRecorded(), "server, server, server");
  EXPECT_TRUE(state.getCanMove());
  EXPECT_FALSE(state.getIsFight());
  state.setServerState(RoleState::soul);
  EXPECT_TRUE(state.getCanMove());
  EXPECT_FALSE(state.getCanUseSkill());
}
