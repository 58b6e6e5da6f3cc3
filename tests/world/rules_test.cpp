/*
 * Checks the rules that decide whom the local player may attack, when the fight mode may change,
 * who is drawn, and what may be picked up or gathered. The fixture sets up a map with a safe area
 * and a second player. Each test then writes modes, guilds, teams or the current dungeon straight
 * into the shared models and asks a rule. Messages to the player are recorded as texts, so a test
 * can compare the answer and its explanation. Short texts are read in first to make the messages
 * easy to tell apart.
 */
#include "data/model/copies/copy_bz_info.h"
#include "data/model/game_setting.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/team_data.h"
#include "data/static/copies/copy_id.h"
#include "data/static/people/guild_war_rules.h"
#include "data/static/world/buff_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/pk_mode_type.h"
#include "protocol/items.h"
#include "tests/world/scene_world.h"
#include "world/actions/attack_rules.h"
#include "world/actions/show_rules.h"

using namespace PKmodeType;

// The local player and player 8 on a map where players may fight, with a safe area in its corner.
struct Rules : SceneWorld {
  // Only ARENA gets a row in the map table. The other two ids are used without one, and attacks on
  // players are refused there.
  static constexpr int ARENA = 2001, CITY = 1001, FIELD = 1002;
  static constexpr const char *FREE_TO_FIGHT = "", *SILENT = "no";
  ScenePlayerInfo* other;

  Rules() {
    // The safe area reaches from 0 to 300 in both directions, so the players at 500 and 600 start
    // outside it.
    fill(*allTemplates::mapTemplateList, {{.mapId = ARENA, .mapPath = MAP, .safeArea = {{0, 0, 300, 300}}}});
    globalData.currentMapId = ARENA;
    loadMap();
    addSelf({500, 500});
    server.send(MessageType::MAP_USER_ADD, {{playerRecord(8, {600, 500})}});
    // A plain pointer is enough, because the scene's list holds the player for the length of the
    // test.
    other = scene.scenePlayerList.getPlayer(8).get();
  }
  ~Rules() override { fill(*allTemplates::mapTemplateList, {}); }
  FigurePlayerInfo& self() { return *scene.scenePlayerList.selfPlayer->figureInfo; }
  // Returns FREE_TO_FIGHT, or the message with which the attack is refused, or SILENT if it is refused without one.
  std::string checkAttack(const SceneObjInfo& target) {
    // Messages left from earlier steps are dropped, so that the text read below belongs to this
    // one question.
    dropRecorded();
    bool canAttack = AttackRules::targetCanBeAttack(target, true);
    std::string tip = takeRecorded();
    // If an attack is allowed but a message appears all the same, the answer contains that message
    // and the comparison fails.
    if (canAttack) return FREE_TO_FIGHT + tip;
    return tip.empty() ? SILENT : tip;
  }
};

TEST_F(Rules, SayWhichPlayersMayBeAttacked) {
  readTexts(
      "scene.attackTips9=guild\nscene.attackTips10=camp\nscene.attackTips11=here\nscene.attackTips12=peace\nscene.attackTips13=team\n");
  // The defaults describe a player in free mode without guild, team or camp, so a case names only
  // what differs.
  struct Side {
    PKmodeType::Mode mode = FREE;
    int guild = 0, team = 0, camp = 0;
  };
  struct Case {
    const char* what;
    int map, copy;
    Side own, other;
    const char* answer;
  };
  // On an ordinary map the mode decides, and guild 0 does not count as a common guild. In the
  // guild war and in the camp battle the mode is ignored and only the sides are compared. There
  // two players without a guild both have 0, count as equals and are refused with "guild".
  const Case cases[] = {
      {"free for all", ARENA, -1, {}, {}, FREE_TO_FIGHT},
      {"in the city", CITY, -1, {}, {}, SILENT},
      {"in a field", FIELD, -1, {}, {}, SILENT},
      {"a peaceful one", ARENA, -1, {}, {.mode = PEACE}, "peace"},
      {"while peaceful", ARENA, -1, {.mode = PEACE}, {}, "peace"},
      {"a member of the player's team", ARENA, -1, {.mode = TEAM, .team = 5}, {.team = 5}, "team"},
      {"somebody without a team either", ARENA, -1, {.mode = TEAM}, {}, FREE_TO_FIGHT},
      {"a member of the player's guild", ARENA, -1, {.mode = CLUB, .guild = 3}, {.guild = 3}, "guild"},
      {"another guild", ARENA, -1, {.mode = CLUB, .guild = 3}, {.guild = 4}, FREE_TO_FIGHT},
      {"nobody has a guild", ARENA, -1, {.mode = CLUB}, {}, FREE_TO_FIGHT},
      {"in the guild war, nobody has a guild", ARENA, CopyId::BANGZHAN, {}, {}, "guild"},
      {"in the guild war", ARENA, CopyId::BANGZHAN, {.mode = PEACE, .guild = 3}, {.guild = 4}, FREE_TO_FIGHT},
      {"a member of the player's camp", ARENA, CopyId::YUANGU, {.camp = 1}, {.camp = 1}, "camp"},
      {"the other camp", ARENA, CopyId::YUANGU, {.mode = PEACE, .camp = 1}, {.camp = 2}, FREE_TO_FIGHT},
      {"on the butterfly hunt", ARENA, CopyId::YICHUI, {}, {}, "here"},
      {"in another dungeon", ARENA, CopyId::LIANYU, {.mode = PEACE}, {}, FREE_TO_FIGHT},
  };
  for (auto& each : cases) {
    globalData.currentMapId = each.map;
    globalData.currentCopyId = each.copy;
    // The camp is stored in the player's warState, while mode and guild belong to the figure.
    auto set = [](ScenePlayerInfo& player, const Side& side) {
      player.figureInfo->pvpMode = side.mode;
      player.figureInfo->uniteId = side.guild;
      player.warState = side.camp;
    };
    set(*scene.scenePlayerList.selfPlayer, each.own);
    set(*other, each.other);
    // The team of the previous case must go first, or player 8 would still be a member in the next
    // one.
    models::teamData->clearAllData();
    if (each.other.team) models::teamData->apply(TeamUpdate{.teamId = each.other.team, .members = {{.userId = other->getObjId()}}});
    EXPECT_EQ(checkAttack(*other), each.answer) << each.what;
  }
}

TEST_F(Rules, ProtectTheDeadAndWhoeverIsInASafeArea) {
  addMonster(1, {700, 500});
  auto hare = scene.sceneMonsterList.getMonster(1);
  EXPECT_EQ(checkAttack(*hare), FREE_TO_FIGHT);
  // At 299 the monster is just inside the safe area, and at 300 just outside.
  hare->setScenePos({299, 299});
  EXPECT_EQ(checkAttack(*hare), SILENT);
  hare->setScenePos({300, 300});
  EXPECT_EQ(checkAttack(*hare), FREE_TO_FIGHT) << "the edge does not belong to the safe area";
  hare->stateInfo.setServerState(RoleState::dead);
  readTexts("scene.attackTips14=not now\n");
  EXPECT_EQ(checkAttack(*hare), "not now");
  auto& own = *scene.scenePlayerList.selfPlayer;
  // The player stands at 500 and may attack. Moving into the safe area below takes that away, so
  // the area protects from him as well as against others.
  EXPECT_TRUE(AttackRules::selfCanDoAttack());
  own.setScenePos({100, 100});
  EXPECT_FALSE(AttackRules::selfCanDoAttack());
}

TEST_F(Rules, SayWhenTheFightModeMayBeChanged) {
  readTexts("scene.attackTips16=from %s\nscene.attackTips18=in a fight\nscene.attackTips19=no team\n");
  struct Case {
    PKmodeType::Mode from, to;
    int level;
    bool fights;
    int team;
    bool may;
    const char* tip;
  };
  // Leaving the peaceful mode needs level 40, so 39 is refused and 40 accepted. A fight prevents
  // the change to peace but not the one to the team mode, which only needs a team. Choosing the
  // current mode again is refused without a message.
  const Case cases[] = {{FREE, FREE, 50, false, 0, false, ""}, {PEACE, FREE, 39, false, 0, false, "from 40"},
                        {PEACE, FREE, 40, false, 0, true, ""}, {FREE, PEACE, 50, true, 0, false, "in a fight"},
                        {FREE, PEACE, 50, false, 0, true, ""}, {FREE, TEAM, 50, false, 0, false, "no team"},
                        {FREE, TEAM, 50, true, 5, true, ""}};
  for (auto& each : cases) {
    self().pvpMode = each.from;
    self().level = each.level;
    self().teamId = each.team;
    // The fight is set through the state the server would report, which is also reset for the
    // cases without one.
    scene.scenePlayerList.selfPlayer->stateInfo.setServerState(each.fights ? RoleState::fighting : RoleState::common);
    dropRecorded();
    EXPECT_EQ(AttackRules::canChange(each.to), each.may) << each.from << " to " << each.to;
    EXPECT_EQ(takeRecorded(), each.tip) << each.from << " to " << each.to;
  }
}

TEST_F(Rules, ShowOtherPlayersIfTheSettingAllowsItAndEnemiesAlways) {
  auto& own = *scene.scenePlayerList.selfPlayer;
  struct Case {
    const char* what;
    bool wants, enemy;
    int copy;
    bool replay, self, other;
  };
  // An enemy is shown although the setting hides others, but the quiz hides even enemies. During a
  // replay the local player disappears too.
  const Case cases[] = {{"all", true, false, -1, false, true, true},
                        {"nobody", false, false, -1, false, true, false},
                        {"an enemy", false, true, -1, false, true, true},
                        {"in the quiz", false, true, CopyId::DATI, false, true, false},
                        {"a replay", true, true, -1, true, false, false}};
  for (auto& each : cases) {
    models::gameSetting->showOtherPlayer = each.wants;
    // Two players in free mode may attack each other on this map, which makes them enemies. In
    // peaceful mode they are not.
    own.figureInfo->pvpMode = other->figureInfo->pvpMode = each.enemy ? FREE : PEACE;
    globalData.currentCopyId = each.copy;
    scene.playArenaMovie = each.replay;
    EXPECT_EQ(ShowRules::checkPlayerShow(own), each.self) << each.what;
    EXPECT_EQ(ShowRules::checkPlayerShow(*other), each.other) << each.what;
  }
}

TEST_F(Rules, SayWhichDropsThePlayerMayPickUp) {
  readTexts("scene.pickTips1=full\nscene.pickTips2=not yours\n");
  SceneDropInfo drop;
  // Without a single place the bag counts as full, and this is reported before anything else about
  // the drop.
  selfInfo().baggageMaxCount = 0;
  EXPECT_FALSE(ShowRules::canPickup(drop, true));
  EXPECT_EQ(takeRecorded(), "full");
  selfInfo().baggageMaxCount = 5;
  EXPECT_TRUE(ShowRules::canPickup(drop));
  // The drop now belongs to player 8, while the local player has id 7.
  drop.stateType = SceneDropInfo::RESERVED;
  drop.ownerId = 8;
  EXPECT_FALSE(ShowRules::canPickup(drop, true));
  EXPECT_EQ(takeRecorded(), "not yours");
  // The list holds the ids of a team, and it is enough that the owner is among them. Their order
  // does not matter.
  EXPECT_TRUE(drop.canPick(std::vector<int64_t>{9, 8})) << "the owner is in the team";
  EXPECT_FALSE(drop.canPick(std::vector<int64_t>{9}));
  // This type opens the drop to everybody, although it is still reserved and still has an owner.
  drop.type = SceneDropInfo::FOR_ALL;
  EXPECT_TRUE(ShowRules::canPickup(drop));
  drop.localPickEnable = false;
  EXPECT_FALSE(ShowRules::canPickup(drop, true));
  EXPECT_EQ(takeRecorded(), "") << "it has already been requested";
}

// In the guild war a guild may not strike its own guard, and it needs a guard before it may take
// the stone. A stone that it already holds cannot be taken again.
TEST_F(Rules, KeepAGuildFromItsOwnGuardAndItsOwnStone) {
  readTexts("scene.attackTips15=ours\nscene.collectTips4=no guard\nscene.collectTips5=held\n");
  constexpr int OURS = 3, THEIRS = 4, HARE = 1, WOLF = 2;
  globalData.currentCopyId = CopyId::BANGZHAN;
  self().uniteId = OURS;
  addMonster(1, {600, 500});
  // The stone is recognized by this template id, so it needs no name or place here.
  CollectTemplateInfo row{.templateId = GuildWarRules::STONE_COLLECT_ID, .maxLevel = 9};
  auto stone = make<SceneCollectInfo>(1, row);
  // guard is the id of the monster that guards the player's guild, or 0 for none. holder is the
  // guild that has the stone. The two texts are the messages expected for an attack on the hare
  // and for gathering.
  struct Case {
    int guard, holder;
    const char *strikingTheHare, *gathering;
  };
  // In the second case the hare is the guard of the player's guild, so it is spared. In the third
  // the wolf is, so the hare may be struck again.
  for (auto each : {Case{0, 0, "", "no guard"}, {HARE, OURS, "ours", "held"}, {WOLF, THEIRS, "", ""}}) {
    models::copyBZInfo->initClubsInfo({{{1, OURS, each.guard}}});
    models::copyBZInfo->initData({each.holder});
    EXPECT_EQ(checkAttack(*scene.sceneMonsterList.getMonster(1)), each.strikingTheHare);
    // Gathering is expected to succeed exactly where no message is expected.
    EXPECT_EQ(stone->canCollect(*selfOnMap(), true), *each.gathering == 0);
    EXPECT_EQ(takeRecorded(), each.gathering);
  }
}
