#include <set>
#include <utility>

#include "core/global_data.h"
#include "data/model/companions/companions.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/tasks/task_template.h"
#include "engine/scene/node.h"
#include "protocol/forge.h"
#include "protocol/tasks.h"
#include "sandbox/fight/fight.h"
#include "sandbox/sandbox.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"

namespace tour {

namespace {

// Does what the screen asks for, and takes a picture of each kind of screen when it first appears.
class Newcomer {
 public:
  void followUntilDone(int task) {
    followUntil([task] { return models::taskItemList->isComplete(task); });
    do pass(2.5);
    while (obeyTutorial());
  }

  void followUntil(const std::function<bool()>& reached) {
    for (int seconds = 0, since = level(); seconds < LONGEST_LEVEL && !reached() && heroOnServer().alive(); ++seconds) {
      if (int before = std::exchange(since, level()); before != level()) {
        seconds = 0;
        if (level() / 10 > before / 10) lookIntoTheBag();
      }
      if (obey()) idle_ = 0;
      else if (++idle_ > PATIENCE && tapIfThere("taskItem/bg")) idle_ = -10;
      pass(1);
    }
    UNTIL(reached(), 1);
  }

 private:
  static constexpr int PATIENCE = 2;         // seconds without anything to do until the hero is sent to the current quest
  static constexpr int LONGEST_LEVEL = 300;  // seconds in which the hero must rise by a level

  // Better gear is offered piece by piece, so some offers may still be to come.
  void lookIntoTheBag() {
    constexpr int PLACES_FREE = 10, CARDS = 60;  // CARDS: seconds in which all offers must have come
    for (int seconds = 0; seconds < CARDS && hasBetterGear(); ++seconds) obey(), pass(1);
    EXPECT(!hasBetterGear());
    EXPECT(models::goodsInfoList->getHasPos(PLACES_FREE));
  }

  // Compares combat power by the server's rules, not by the client's.
  static bool hasBetterGear() {
    auto& player = heroOnServer();
    auto combatWith = [&](auto& hero) { return server().world.powers(hero).combat(); };
    int now = combatWith(player.hero);
    return std::ranges::any_of(player.hero.items, [&](auto& held) {
      auto* goods = allTemplates::goodsTemplateList->getTemplate(held.second.templateId);
      int place = goods && GoodsInfo(held.second.templateId).getCanUse() ? CategoryType::getEquipPlace(goods->categoryId) : -1;
      if (held.first < GoodsInfoList::BAG || place < 0) return false;
      auto dressed = player.hero;
      dressed.items[place] = held.second;
      return combatWith(dressed) > now;
    });
  }

  bool meets(const std::string& screen, const std::string& name) {
    if (!sees(screen)) return false;
    if (seen_.insert(name).second) screen == "guideFlyView" ? glimpse(name) : station(name);
    return true;
  }

  bool obeyTutorial() {
    if (sees("copyFollowView1") && seen_.insert("first_copy").second) glimpse("first_copy");
    if (meets("guideNewModuleView/hitArea", "new_feature") || meets("guideNpcTalk/shade", "dialogue")) tapAt({480, 320});
    else if (sees("guideHighlight")) followPointer();
    else if (meets("guideNpcCopyTalk", "copy_scene") || meets("guideFlyView", "flight") || sees("clickGuide")) pass(1);
    else if (meets("guideAcceptPanel", "companion")) tapIfThere("accept_btn");
    else if (meets("guideRiderView", "riding_lesson")) drag("guideRiderView", {0, 120});
    else if (globalData.currentCopyId == CopyId::EXPEDITION) winFirstCopy();
    else return false;
    return true;
  }

  // The tutorial's steps hold screen positions, so this checks that the frame is still around the button that is meant.
  void followPointer() {
    static const char* const POINTED_AT[] = {"menuBtn",  "furnaceBtn", "自动强化", "closeBtn", "menuBtn",  "riderBtn", "开始进阶",
                                             "closeBtn", "dailyIcon",  "日常副本", "远征",     "fightBtn", "menuBtn",  "clubBtn"};
    station("step");
    Rect frame = see("guideHighlight").windowRect();
    auto meant = Target(POINTED_AT[steps_++ % std::size(POINTED_AT)]).all();
    EXPECT(!meant.empty() && frame.holds(meant[0]->windowRect().centre()));
    bool leadsToGuilds = !meant.empty() && meant[0]->name() == "clubBtn";
    tapAt(frame.centre());
    if (!leadsToGuilds) return;
    see("LeagueListView");
    closeAll();
  }

  void winFirstCopy() {
    arriveInCopy(CopyId::EXPEDITION);
    fightUntil([] { return globalData.currentCopyId <= 0; });
  }

  bool obey() {
    if (obeyTutorial()) return true;
    if (sees("openPanel")) return closeAll(), true;  // opens by itself whenever the hero is idle
    if (sees("npcTaskPanel/btn") && level() > 1 && seen_.insert("next_task").second) glimpse("next_task");
    if (tapIfThere("npcTaskPanel/btn") || tapIfThere("use_btn")) return true;
    if (!meets("npcPanel/list_view", "giver_with_a_trade")) return false;
    tap(row("npcPanel/list_view", 0));
    return true;
  }

  std::set<std::string> seen_;
  int idle_ = 0;
  size_t steps_ = 0;
};

}  // namespace

LEG(tutorial, .server = Start::first, .keepPopUps = true) {
  station("welcome", "GuideWelcomeView");
  tap("accept_btn");
  UNTIL(purse().bindGold == 200);

  Newcomer newcomer;
  newcomer.followUntilDone(38);
  EXPECT(selfInfo().hasMount() && heroOnServer().hero.mounted);
  newcomer.followUntil([] { return worn(170102); });  // gear that the wolves dropped may be offered first
  newcomer.followUntilDone(16);
  EXPECT(spoken(MessageType::GOODS_STRENGTH) || spoken(MessageType::GOODS_AUTO_STRENGTH));
  EXPECT(count("zhuanpanIcon") == 1 && count("washGoldIcon") == 0);                   // the icons of promotions appear one by one
  newcomer.followUntil([] { return worn(110102) && worn(110202) && worn(170202); });  // gear from the quests replaces the first gear
  newcomer.followUntilDone(42);
  for (size_t kind = 1; kind <= 5; ++kind) EXPECT(selfInfo().companionStages[kind] > 0);
  newcomer.followUntilDone(44);
  EXPECT_EQ(count("washGoldIcon"), 1);
  newcomer.followUntilDone(43);
  EXPECT(spoken(MessageType::TASK_CLIENT));
  newcomer.followUntilDone(36);
  station("still_something_to_do", "taskItem");
}

LEG(defeated_in_the_first_copy, .server = Start::first, .keepPopUps = true) {
  tap("accept_btn");
  Newcomer().followUntil([] { return sees("monster_label") && read("monster_label") == "2/2"; });
  auto& hero = heroOnServer();
  hero.hp = 1;
  auto& boss = hero.field->monsters.rbegin()->second;
  while (hero.alive()) server().world.fight.strike(boss, {&hero}, *sandbox::Fight::plainSkill(0), 1, hero.place);
  station("defeated", "reliveBtn1");
  pass(5);
  tap("reliveBtn1");
  UNTIL(sees("guideAcceptPanel"), 60);
}

LEG(cut_off_in_the_first_copy, .server = Start::first, .keepPopUps = true) {
  tap("accept_btn");
  Newcomer newcomer;
  newcomer.followUntil([] { return sees("monster_label") && read("monster_label") == "2/2"; });
  stage().cutLine();
  pass(1);
  confirm();
  arriveInCopy(CopyId::NEWLY[0]);
  newcomer.followUntil([] { return sees("guideAcceptPanel"); });
}

// The quest gives the companion, even if some of the boss's followers are still alive.
LEG(first_copy_left_early, .server = Start::first, .keepPopUps = true) {
  tap("accept_btn");
  Newcomer newcomer;
  newcomer.followUntil([] { return sees("monster_label") && read("monster_label") == "2/2"; });
  auto& hero = heroOnServer();
  auto& boss = hero.field->monsters.rbegin()->second;
  // The followers survive until the hero leaves. Otherwise the dungeon could end while the announcement of a new skill covers the exit.
  for (auto& [id, monster] : hero.field->monsters) monster.safeUntil = &monster == &boss ? 0 : INT64_MAX;
  boss.hp = 1;
  while (boss.alive()) server().world.fight.strike(hero, {&boss}, *sandbox::Fight::plainSkill(1), 1, boss.place);
  leaveCopy();
  newcomer.followUntil([] { return level() >= 6; });
  EXPECT(models::companions->of(CompanionKind::rider).stage > 0);
}

}  // namespace tour
