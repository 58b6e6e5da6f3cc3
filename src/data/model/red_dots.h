#pragma once
// Counts, by PopType, of the things that the player can do or claim now. They are shown as red dots on buttons. Also holds the reminders
// for the list that an icon on the main screen opens. The checks in guide/red_dots/player_info_tester.h write both.
//
//   addRedDot(at<Button>("signBtn"), {PopType::sign});      // ui/kit/controls/red_dot.h
//   set("leftLabel", redDots().count(PopType::copy1));      // the event quickIcon_popData names the kind whose count changed
#include <map>
#include <set>
#include <vector>

#include "core/event.h"

// The kinds of counts. A kind can have several counts, which are called parts.
namespace PopType {
enum Type : int {
  none = 0,
  activity = 1,
  copy1 = 2,
  copy2 = 3,
  copy3 = 4,
  copy4 = 5,
  copy5 = 6,
  ly = 7,
  sign = 8,
  login = 9,
  level = 10,
  box = 11,
  gift = 12,
  skill = 13,
  arena = 14,
  lingmai = 15,
  pet = 16,
  rider = 17,
  wing = 18,
  god = 19,
  sprite = 20,
  fazhen = 21,
  longhun = 22,
  fabao = 23,
  strength = 24,
  baoshi = 25,
  boss = 28,
  league = 29,
  findTreasure = 30,
  arenaFight = 31,  // challenges left
  yuanbaoPanel = 32,
  consumenGift = 33,
  zhuanXiang = 34,
  welfareVip = 35,
  achievement = 36,
  leagueBoss = 37,
  shenmiShop = 38,
  taoYuan = 39,
  oath = 40,
  lirevan = 41,
  wakeUp = 42,
  doubleEleven = 43,
  sevenDay = 44,
  wash = 45,
  wingRune = 46,
  open = 47,      // rewards of a new server; the part is the number of the page
  combined = 48,  // rewards of merged servers; the part is the kind of reward
  operate = 49,
  newServerGift = 50,
};
}

// Identifies one count. Most kinds have only part 0.
struct Dot {
  enum Part : int {
    ALL_PARTS = -1,
    honourArena = 0,  // of `arena` and `arenaFight`
    prestigeArena = 1,
    chaosBattle = 2,
    fairyDefence = 0,  // of `copy5`
    mineSweeper = 1,
    spiritRealm = 2,
    talents = 1,  // of `pet` and `rider`
  };
  PopType::Type type;
  int part;
  constexpr Dot(PopType::Type popType, int popPart = 0) : type(popType), part(popPart) {}
};
using Dots = std::vector<Dot>;

// The rows of the reminder list.
enum class Reminder {
  none,
  skill,
  petOrMount,
  otherCompanion,
  forge,
  lingmai,
  activity,
  sign,
  lyGift,
  fabao,
  riderTalent,
  achievement,
  petTalent,
  taoYuan,
  oath,
  lirevan,
  taoYuanCopy,
  wakeUp,
  homeUp,
  luckTree,
  wishPool,
  waterTree,
  factoryExchange,
  farm,
  peishi,
  tieJiang,
  wingRune,
  child,
  childSkillFree,
};

class RedDots : public EventDispatcher {
 public:
  static constexpr int REMINDER_LEVEL = 46;  // below this level, reminders are not shown

  void set(Dot dot, int count);
  int count(Dot dot) const;
  bool any(const Dots& dots) const;

  void remind(Reminder reminder, bool isDue, int source = 0);  // the reminder stays while at least one source reports it as due
  void dismiss(Reminder reminder);                             // hides the reminder until a source reports it as due again
  bool isReminding(Reminder reminder) const { return reminders_.contains(reminder); }
  int getShowCount() const { return showCount_; }  // number of shown reminders; the event quickIcon_skill reports changes
  void checkShow();

  void clear();  // called on log-out or a lost connection; after the next login, the checks count everything anew

 private:
  std::map<std::pair<PopType::Type, int>, int> counts_;
  std::map<Reminder, std::set<int>> reminders_;
  int showCount_ = 0;
};
RedDots& redDots();
