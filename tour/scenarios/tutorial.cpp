#include <set>

#include "core/global_data.h"
#include "data/model/companions/companions.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/map_template.h"
#include "engine/scene/node.h"
#include "hud/icons/menu_icons.h"
#include "protocol/forge.h"
#include "protocol/tasks.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"

namespace tour {

namespace {

constexpr int ARENA = 52, TREASURE_HUNT = 76, BUY_MEDICINE = 82, SAY_SOMETHING = 111;  // tasks
constexpr std::pair<int, int> SEARCHES[] = {{18, 1021},  {84, 1012},  {96, 1011},
                                            {101, 1013}, {109, 1016}, {116, 1018}};  // tasks, and what the player looks for

// The buttons that tasks ask for without pointing at them, by task. Of those on the screen, the first is meant.
std::vector<std::pair<int, Target>> taskButtons(int turnedCards) {
  return {{47, "promte_btn"},
          {56, "start_btn"},
          {58, "start_btn"},
          {59, "start_btn"},
          {71, named("fightBtn") / "挑战"},
          {71, "chest"},
          {72, named("fightBtn") / "挑战"},
          {72, "chest"},
          {74, "EquipAdvancedView/upBtn"},
          {75, "HomePanel/tree"},
          {TREASURE_HUNT, named("findTreasureItem")[turnedCards] / "backGroundImg"},
          {77, "enter_Continue"},
          {80, "okBtn"},
          {83, "TitleViewII/titleBtn"},
          {83, "RolePropertyView/titleBtn"},
          {87, "downBtn"},
          {87, "getBtn"},
          {91, "downBtn"},
          {91, "getBtn"},
          {107, "drevoItemInfoView/fightBtn"},
          {107, "role_item4"},
          {117, named("fightBtn") / "挑战"}};
}

// Whether the hero stands where these things can be seen.
bool isNear(int collectId) {
  constexpr float SIGHT = 400;
  auto* row = allTemplates::collectTemplateList->getTemplate(collectId);
  return row->mapId == mapId() && selfOnMap() && !selfOnMap()->isWalking &&
         std::ranges::any_of(row->places, [](Point place) { return distance(place, selfOnMap()->getPosition()) < SIGHT; });
}

// Does what the screen asks for, and takes a picture of each kind of screen when it first appears.
class Newcomer {
 public:
  explicit Newcomer(bool takesPictures = true) : takesPictures_(takesPictures) {}

  void followUntilDone(int task) {
    followUntil([task] { return models::taskItemList->isComplete(task); });
    do waitSeconds(2.5);
    while (followTutorial());
  }

  void followUntil(const std::function<bool()>& reached) {
    for (int seconds = 0, previousLevel = level(); seconds < MAX_SECONDS_PER_LEVEL && !reached(); ++seconds) {
      if (previousLevel != level()) {
        seconds = 0;
        bool hasPassedTen = level() / 10 > previousLevel / 10;
        previousLevel = level();
        if (hasPassedTen) checkBag();
      }
      if (doWhatIsAsked()) {
        idleSeconds_ = 0;
      } else if (++idleSeconds_ > MAX_IDLE_SECONDS) {
        if (tapIfThere("taskItem/bg")) idleSeconds_ = -MAX_WALK_SECONDS;
        else if (idleSeconds_ > MAX_IDLE_SECONDS_ON_PAGE && layers().hasWindow() && heroOnServer().isAlive()) closeAll();
        else if (!isInCopy() && !isBossAlive())
          tapIfThere("exitBtn");  // where a world boss has been defeated, a ranking is shown instead of the tasks
      }
      waitSeconds(1);
    }
    WAIT_UNTIL(reached(), 1);
  }

 private:
  static constexpr int MAX_IDLE_SECONDS = 2;          // then the hero is sent to the current quest
  static constexpr int MAX_WALK_SECONDS = 10;         // during which the hero may walk to this quest without anything to tap
  static constexpr int MAX_IDLE_SECONDS_ON_PAGE = 4;  // then the page to which a quest has led is closed
  static constexpr int MAX_SECONDS_PER_LEVEL = 400;

  // Better gear is offered piece by piece, so some offers may still be to come.
  void checkBag() {
    constexpr int MIN_FREE_SLOTS = 10, MAX_OFFER_SECONDS = 60;
    for (int seconds = 0; seconds < MAX_OFFER_SECONDS && hasBetterGear(); ++seconds) {
      doWhatIsAsked();
      waitSeconds(1);
    }
    EXPECT_SOON(!hasBetterGear());
    EXPECT_SOON(models::goodsInfoList->getHasPos(MIN_FREE_SLOTS));
  }

  static bool isBossAlive() {  // the only monster on its map
    return std::ranges::any_of(heroOnServer().zone->monsters, [](auto& entry) { return entry.second.isAlive(); });
  }

  // Compares combat power by the server's rules, not by the client's.
  static bool hasBetterGear() {
    auto& player = heroOnServer();
    auto combatWith = [&](auto& hero) { return server().world.powers(hero).combat(); };
    int currentCombat = combatWith(player.hero);
    return std::ranges::any_of(player.hero.items, [&](auto& entry) {
      auto& [position, item] = entry;
      auto* goods = allTemplates::goodsTemplateList->getTemplate(item.templateId);
      int slot = goods && GoodsInfo(item.templateId).getCanUse() ? CategoryType::getEquipPlace(goods->categoryId) : -1;
      if (position < GoodsInfoList::BAG || slot < 0) return false;
      auto dressed = player.hero;
      dressed.items[slot] = item;
      return combatWith(dressed) > currentCombat;
    });
  }

  // Returns whether the screen is visible. Takes a picture at its first appearance.
  bool recordIfVisible(const std::string& screen, const std::string& screenshotName) {
    if (!isVisible(screen)) return false;
    bool isNew = needsPicture(screenshotName);
    if (isNew && screen == "guideFlyView") screenshotAtOnce(screenshotName);
    else if (isNew) screenshot(screenshotName);
    return true;
  }

  void takeFirstPicture(const std::string& screenshotName) {
    if (needsPicture(screenshotName)) screenshotAtOnce(screenshotName);
  }

  bool needsPicture(const std::string& screenshotName) { return takesPictures_ && screenshotNames_.insert(screenshotName).second; }

  bool followTutorial() {
    if (isVisible("copyFollowView1")) takeFirstPicture("first_copy");
    if (recordIfVisible("guideNewModuleView/hitArea", "new_feature") || recordIfVisible("guideNpcTalk/shade", "dialogue"))
      tapAt({480, 320});
    else if (isVisible("guideHighlight")) followPointer();
    else if (recordIfVisible("guideNpcCopyTalk", "copy_scene") || recordIfVisible("guideFlyView", "flight") || isVisible("clickGuide"))
      waitSeconds(1);
    else if (recordIfVisible("guideAcceptPanel", "companion")) tapIfThere("accept_btn");
    else if (recordIfVisible("guideRiderView", "riding_lesson")) drag("guideRiderView", {0, 120});
    else return false;
    return true;
  }

  static int taskState(int taskId) {
    auto task = models::taskItemList->getTask(taskId);
    return task ? task->state : 0;
  }

  // Does what a task asks for without pointing at it, and leaves dungeons that go on for as long as the player likes.
  bool doTask() {
    if (isVisible("LeagueListView")) {
      tap("一键加入");
      waitSeconds(1);
      closeAll();
      return true;
    }
    for (const char* button : {"claimBtn", "quit_btn", "quitBtn"})
      if (tapIfThere(button)) return true;
    if (tapTaskButton()) return true;
    if (globalData.currentCopyId <= 0 || CopyId::getNewlyCopyType(globalData.currentCopyId)) return false;
    if (globalData.currentCopyId == CopyId::MINESWEEPER) advanceClock(3 * MINUTES);
    auto& zone = *heroOnServer().zone;
    if (!zone.isInstance) return false;  // the hero has already left; only the client does not know
    for (auto& [id, monster] : zone.monsters) monster.hp = std::min(monster.hp, 1);  // other scenarios test these fights
    for (int task : {51, 63, 73})
      if (taskState(task) == TaskStaticInfo::finishNotSubmit) leaveCopy();
    return true;
  }

  bool tapTaskButton() {
    for (auto& [taskId, button] : taskButtons(turnedCardCount_)) {
      if (taskState(taskId) != TaskStaticInfo::acceptNotFinish || !tapIfThere(button)) continue;
      if (taskId == TREASURE_HUNT) ++turnedCardCount_;
      waitSeconds(1);
      return true;
    }
    if (taskState(SAY_SOMETHING) == TaskStaticInfo::acceptNotFinish && tapIfThere("chatBtn")) {
      type("input", "一起去讨伐赤炎魔王！");
      tap("sendBtn");
      closeAll();
      return true;
    }
    if (taskState(ARENA) == TaskStaticInfo::acceptNotFinish && tapIfThere("ArenaPanel/item3")) {
      tap("fightBtn");
      return true;
    }
    return search() || (taskState(BUY_MEDICINE) == TaskStaticInfo::acceptNotFinish && buyMedicine());
  }

  // Taps what the player has to look for by hand, as soon as the task has led the hero there.
  static bool search() {
    for (auto [taskId, collectId] : SEARCHES) {
      if (taskState(taskId) != TaskStaticInfo::acceptNotFinish || !isNear(collectId)) continue;
      tapCollect(collectId);
      waitSeconds(4);
      return true;
    }
    return false;
  }

  static bool buyMedicine() {
    if (!isVisible("ShopPanelII") && !isVisible("listView")) return false;
    tap(row("listView", "大还丹") / "buyBtn");
    for (const char* key : {"btn3", "btn0", "buyBtn"}) tap(named("NumberPanel") / key);
    waitSeconds(1);
    closeAll();
    return true;
  }

  // The tutorial's steps hold screen positions, so this checks that the frame is still around a button.
  void followPointer() {
    static const char* const POINTED_AT[] = {"menuBtn",   "furnaceBtn",  "自动强化",      "riderBtn",         "开始进阶",
                                             "dailyIcon", "日常副本",    "远征",          "fightBtn",         "clubBtn",
                                             "auto_btn",  "continueBtn", "item3",         "oneKeyUpgradeBtn", "enter_Continue",
                                             "teamEnter", "storeCell1",  "slot1/open_btn"};
    Rect frame = waitFor("guideHighlight").windowRect();
    auto* target = std::ranges::find_if(POINTED_AT, [&](const char* button) {
      auto buttons = Target(button).findAll();
      return !buttons.empty() && frame.contains(buttons[0]->windowRect().centre());
    });
    EXPECT_SOON(target != std::end(POINTED_AT));
    if (target != std::end(POINTED_AT) && needsPicture(*target)) screenshot("step");
    tapAt(frame.centre());
  }

  bool doWhatIsAsked() {
    if (followTutorial() || tapIfThere("reliveBtn1")) return true;
    if (isVisible("openPanel")) {  // opens by itself whenever the hero is idle
      closeAll();
      return true;
    }
    if (isVisible("npcTaskPanel/btn") && level() > 1) takeFirstPicture("next_task");
    if (tapIfThere("npcTaskPanel/btn") || tapIfThere("use_btn")) return true;
    if (!recordIfVisible("npcPanel/list_view", "npc_with_several_offers")) return doTask();
    tap(row("npcPanel/list_view", 0));
    return true;
  }

  bool takesPictures_;
  std::set<std::string> screenshotNames_;
  int idleSeconds_ = 0, turnedCardCount_ = 0;  // cards of the treasure hunt
};

}  // namespace

SCENARIO(tutorial, .server = Start::first, .keepPopUps = true, .isLong = true) {
  screenshot("welcome", "GuideWelcomeView");
  tap("accept_btn");
  WAIT_UNTIL(purse().bindGold == 200);

  Newcomer newcomer;
  newcomer.followUntilDone(38);
  EXPECT_SOON(selfInfo().hasMount() && heroOnServer().hero.isMounted);
  newcomer.followUntil([] { return isWorn(LEVEL_5_NECKLACE); });  // gear that the wolves dropped may be offered first
  newcomer.followUntilDone(16);
  EXPECT_SOON(hasExchanged(MessageType::GOODS_STRENGTH) || hasExchanged(MessageType::GOODS_AUTO_STRENGTH));
  auto isOffered = [](ActivityIcon icon) { return menuIcons().get(icon).isShown; };
  EXPECT_SOON(isOffered(ActivityIcon::zhuanpan) && !isOffered(ActivityIcon::washGold));  // the icons of promotions appear one by one
  newcomer.followUntil([] {
    return isWorn(LEVEL_20_SWORD) && isWorn(LEVEL_20_ARMOUR) && isWorn(LEVEL_15_NECKLACE);
  });  // gear from the quests replaces the first gear
  newcomer.followUntilDone(42);
  for (size_t kind = 1; kind <= 5; ++kind) EXPECT_SOON(selfInfo().companionStages[kind] > 0);
  newcomer.followUntilDone(44);
  EXPECT_SOON(isOffered(ActivityIcon::washGold));
  newcomer.followUntilDone(43);
  EXPECT_SOON(hasExchanged(MessageType::TASK_CLIENT));
  newcomer.followUntilDone(118);
  screenshot("still_something_to_do", "taskItem");
}

// The whole story with the other careers.
static void playStory() {
  constexpr int LAST_TASK = 118;
  tap("accept_btn");
  Newcomer(false).followUntilDone(LAST_TASK);
}
SCENARIO(story_of_career_2, .server = Start::first, .career = 2, .keepPopUps = true, .onRequest = true) { playStory(); }
SCENARIO(story_of_career_3, .server = Start::first, .career = 3, .keepPopUps = true, .onRequest = true) { playStory(); }
SCENARIO(story_of_career_4, .server = Start::first, .career = 4, .keepPopUps = true, .onRequest = true) { playStory(); }
SCENARIO(story_of_career_5, .server = Start::first, .career = 5, .keepPopUps = true, .onRequest = true) { playStory(); }
SCENARIO(story_of_career_6, .server = Start::first, .career = 6, .keepPopUps = true, .onRequest = true) { playStory(); }

static void expectNoSecondScene() {
  waitSeconds(2);  // until the hero is there
  EXPECT_SOON(!isVisible("guideNpcCopyTalk"));
}

SCENARIO(defeated_in_the_first_copy, .server = Start::first, .keepPopUps = true) {
  tap("accept_btn");
  Newcomer().followUntil([] { return isVisible("monster_label") && readText("monster_label") == "2/2"; });
  auto& hero = heroOnServer();
  knockDown(hero.zone->monsters.rbegin()->second, hero);
  screenshot("defeated", "reliveBtn1");
  waitSeconds(5);
  tap("reliveBtn1");
  expectNoSecondScene();
  WAIT_UNTIL(isVisible("guideAcceptPanel"), 60);
}

SCENARIO(cut_off_in_the_first_copy, .server = Start::first, .keepPopUps = true) {
  tap("accept_btn");
  Newcomer newcomer;
  newcomer.followUntil([] { return isVisible("monster_label") && readText("monster_label") == "2/2"; });
  stage().cutConnection();
  waitSeconds(1);
  confirm();
  waitForCopy(CopyId::NEWLY[0]);
  expectNoSecondScene();
  newcomer.followUntil([] { return isVisible("guideAcceptPanel"); });
}

// The quest gives the companion, even if some of the boss's followers are still alive.
SCENARIO(first_copy_left_early, .server = Start::first, .keepPopUps = true) {
  tap("accept_btn");
  Newcomer newcomer;
  newcomer.followUntil([] { return isVisible("monster_label") && readText("monster_label") == "2/2"; });
  auto& hero = heroOnServer();
  auto& boss = hero.zone->monsters.rbegin()->second;
  // The followers survive until the hero leaves. Otherwise the dungeon could end while the announcement of a new skill covers the exit.
  for (auto& [id, monster] : hero.zone->monsters) monster.invulnerableUntilMs = &monster == &boss ? 0 : INT64_MAX;
  knockDown(hero, boss);
  leaveCopy();
  newcomer.followUntil([] { return level() >= 6; });
  EXPECT_SOON(models::companions->of(CompanionKind::rider).stage > 0);
}

// Tasks beside the story, which lead to the farm and to the child companion.
SCENARIO(tasks_beside_the_story) {
  constexpr int CHILD = 98, FARM = 99;
  for (int task : {CHILD, FARM}) heroOnServer().hero.quests.erase(task);  // the trial server counts them as done
  relogin();
  auto talk = [](const char* task) {
    if (!isVisible("npcPanel")) tap(row("taskPanel/itemList", task) / "bg");
    waitFor("npcPanel");
    if (isVisible("npcPanel/list_view")) tap(row("npcPanel/list_view", task));
    tap("npcTaskPanel/btn");
    waitSeconds(1);
  };
  for (int visit = 0; visit < 2; ++visit) talk("自种仙草");
  tap("farm");
  tap("plot1/land");
  tap("seed1");
  tap("buyBtn");
  closeAll();
  talk("自种仙草");
  WAIT_UNTIL(models::taskItemList->isComplete(FARM));

  for (int visit = 0; visit < 2; ++visit) talk("莲花里的娃娃");
  tap("teachBtn");
  type("nameInput", "小豆子");
  tap("okBtn");
  closeAll();
  talk("莲花里的娃娃");
  WAIT_UNTIL(models::taskItemList->isComplete(CHILD));
}

}  // namespace tour
