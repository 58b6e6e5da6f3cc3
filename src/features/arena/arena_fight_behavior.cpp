#include "features/arena/arena_fight_behavior.h"

#include <random>

#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "data/static/hero/career_type.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "features/arena/common.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/windows/container_manager.h"
#include "world/actions/behavior_info.h"
#include "world/fight/attack_behavior_list.h"
#include "world/objects/scene_info.h"

namespace {

constexpr int FIGHT_DAMAGE = 100, WINNER_HP = 10 * FIGHT_DAMAGE, LOSER_HP = 7 * FIGHT_DAMAGE;
constexpr int FRAMES_A_NUMBER = 60, COUNT_FRAMES = 3 * FRAMES_A_NUMBER, FRAMES_AN_EXCHANGE = 50;

int anyFromTo(int least, int most) {
  static std::minstd_rand dice;
  return std::uniform_int_distribution(least, most)(dice);
}

int getRndSkill(int career) {
  constexpr int SKILLS[][5] = {{3101, 4113, 4114, 4113, 4114}, {3102, 4121, 4122, 4123, 4124}, {3103, 4131, 4132, 4133, 4134},
                               {3101, 4143, 4144, 4143, 4144}, {3102, 4151, 4152, 4153, 4154}, {3103, 4161, 4162, 4163, 4164}};
  return SKILLS[std::clamp(CareerType::getCareer(career), 1, 6) - 1][anyFromTo(0, 4)];
}

struct ReplayBackdrop : View {
  ReplayBackdrop() : View("FightBackdrop") {
    coverWindow();
    picture("background", paths::getUISource("outPic/arena_fightBg.png"));
    fillWindow("background");
  }
};

struct ReplayUI : View {
  ReplayUI() : View("FightUI") { coverWindow({0, 0, 0, 0}); }
};

void updateArenaMovie(bool on) {
  sceneInfo().playArenaMovie = on;
  layers().updateArenaVisible(!on);
}

}  // namespace

ArenaFightBehavior::ArenaFightBehavior() {
  sceneInfo().addEventListener(GlobalEventType::scene_beforeClearData, &ArenaFightBehavior::stop, this);
}

// If the server does not answer, shows floating messages again and requests the arena's state, which enables the lobby's button again.
void ArenaFightBehavior::expect(int kind) {
  constexpr int PATIENCE = 10;  // s
  globalData.isShowQuickTip = false;
  patience_.start(PATIENCE, {}, [kind] {
    globalData.isShowQuickTip = true;
    CommonMessageAdder::sendArenaInfo(kind);
  });
}

void ArenaFightBehavior::init(const ArenaFight& result, ArenaInfo& arena) {
  bool tips = globalData.isShowQuickTip;
  resultPanel_.close();
  stop();
  globalData.isShowQuickTip = tips;
  result_ = result;
  arena_ = &arena;
  auto opponent = std::ranges::find(arena.rankData, result.rank, &ArenaRankItemInfo::rank);
  if (opponent == arena.rankData.end() || !selfOnMap()) showResult();
  else startFight(*opponent->playerInfo);
}

void ArenaFightBehavior::startFight(const FigurePlayerInfo& opponent) {
  bool won = result_.sign == ArenaFightRecord::won;
  updateArenaMovie(true);
  bus().dispatch(GlobalEventType::scene_stopAfk);
  bus().dispatch(GlobalEventType::trigger_stopMoving);
  frames_ = 0;
  fightOver_ = false;
  createBg();
  createRole(own, selfInfo(), won);
  createRole(other, opponent, !won);
  ticks().addTick(&ArenaFightBehavior::tick, this);
}

void ArenaFightBehavior::createBg() {
  constexpr int SKIPS_ABOVE_VIP = 3;
  backdrop_ = make<ReplayBackdrop>();
  layers().mapMiddleContainer->add(*backdrop_);
  ui_ = make<ReplayUI>();
  ui_->touchable(false);
  ui_->onTap("btnSkip", [this] { fightOver_ = true; });
  setUsable(ui_->at<Button>("btnSkip"), selfInfo().vipLevel > SKIPS_ABOVE_VIP);
  ui_->show("vipLabel", selfInfo().vipLevel <= SKIPS_ABOVE_VIP);
  layers().tipContainer->add(*ui_, -1);
}

void ArenaFightBehavior::createRole(Side side, const FigurePlayerInfo& player, bool wins) {
  constexpr float APART = 100, BELOW_THE_MIDDLE = 50, RUN_OFFSET = 300, PLAYER_SPEED = 4;
  float way = side == own ? -1 : 1;
  auto [width, height] = app().windowSize();
  Point map = layers().sceneObjContainer->position();
  auto clone = cloneFigurePlayerInfo(player);
  clone->userId = side == own ? -111 : -222;
  auto& [role, stand, hp] = fighters_[side];
  role = make<ScenePlayerInfo>(clone);
  stand = {width / 2 + way * APART - map.x, height / 2 + BELOW_THE_MIDDLE + map.y};
  hp = wins ? WINNER_HP : LOSER_HP;
  Point start = stand + Point{way * RUN_OFFSET, 0};
  role->isVirsual = true;
  role->speed = PLAYER_SPEED;
  role->setTotalHp(hp);
  role->setCurrentHp(hp);
  role->stateInfo.setServerState(RoleState::common);
  role->setScenePos(start);
  sceneInfo().scenePlayerList.addPlayer(role);
  role->setPath({start, stand});

  std::string head = filled("headView%s/", side + 1);
  ui_->set(head + "levelLabel", player.level);
  ui_->set(head + "nameLabel", player.nick);
  ui_->frame(head + "headIcon", CareerType::getHeadPath(player.career));
}

void ArenaFightBehavior::tick() {
  if (fightOver_) return showResult();
  if (frames_ <= COUNT_FRAMES) showCountDown();
  if (frames_ >= COUNT_FRAMES && (frames_ - COUNT_FRAMES) % FRAMES_AN_EXCHANGE == 0) {
    createSkill(own, other);
    createSkill(other, own);
  }
  ++frames_;
}

void ArenaFightBehavior::showCountDown() {
  constexpr float FRAMES_TO_SHRINK_BY_ONE = 20;
  int left = COUNT_FRAMES - frames_;
  ui_->show("countLabel", left > 0);
  ui_->set("countLabel", (left + FRAMES_A_NUMBER - 1) / FRAMES_A_NUMBER);
  ui_->at<Label>("countLabel").scale(static_cast<float>(FRAMES_A_NUMBER - frames_ % FRAMES_A_NUMBER) / FRAMES_TO_SHRINK_BY_ONE);
}

void ArenaFightBehavior::createSkill(Side attacker, Side defender) {
  auto &striking = *fighters_[attacker].role, &struck = *fighters_[defender].role;
  int damage = FIGHT_DAMAGE + anyFromTo(1, FIGHT_DAMAGE / 5);
  int hp = fighters_[defender].hp -= damage;
  fightOver_ |= hp < 0;

  BehaviorInfo blow;
  blow.attackId = striking.getObjId();
  blow.behitId = struck.getObjId();
  blow.attackType = blow.behitType = SceneObjType::player;
  blow.skillTemplateId = getRndSkill(striking.getCareer());
  blow.skillLevel = 1;
  BehaviorInfo hit = blow;
  hit.type = BehaviorType::behit;
  hit.skillPlace = fighters_[attacker].stand;
  hit.hits = {{-damage}};
  hit.currentHp = hp;

  if (struck.behaviors) struck.behaviors->doBehavior(hit);
  struck.setCurrentHp(std::max(0, hp));
  if (striking.behaviors) striking.behaviors->doBehavior(blow);
  ui_->percent(filled("headView%s/hpBar", defender + 1), static_cast<float>(100 * std::max(0, hp) / struck.getTotalHp()));
}

void ArenaFightBehavior::showResult() {
  ticks().removeTick(&ArenaFightBehavior::tick, this);
  if (ui_) ui_->show("countLabel", false);
  resultPanel_.open(result_, *arena_, [this] {
    stop();
    CommonMessageAdder::sendArenaRank(0, arena_->type);
  });
}

void ArenaFightBehavior::stop() {
  globalData.isShowQuickTip = true;
  patience_.stop();
  if (!ui_) return;
  ticks().removeTick(&ArenaFightBehavior::tick, this);
  updateArenaMovie(false);
  for (auto& fighter : fighters_) sceneInfo().scenePlayerList.removePlayer(std::exchange(fighter.role, nullptr)->getObjId());
  std::exchange(ui_, nullptr)->dispose();
  std::exchange(backdrop_, nullptr)->dispose();
}
