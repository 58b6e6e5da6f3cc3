/*
 * Turns a known win or defeat into a scripted duel between two cloned figures, then opens the
 * result panel. init() starts the duel or, when it can't be staged, goes straight to the result.
 * During a duel, tick() runs the countdown and the exchanges of blows until a fatal blow or the
 * skip button sets fightOver_. A set ui_ marks a duel that endFight() still has to clean up.
 */
#include "features/arena/arena_fight_behavior.h"

#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/ticks.h"
#include "data/static/hero/career_type.h"
#include "engine/app/app.h"
#include "engine/base/chance.h"
#include "engine/base/divide.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "features/arena/arena_parts.h"
#include "ui/kit/windows/container_manager.h"
#include "world/actions/behavior_info.h"
#include "world/fight/attack_behavior_list.h"
#include "world/objects/scene_info.h"

namespace {

// The hit points decide the outcome in advance. A blow costs 101 to 120, so the loser's 700 are
// used up after six or seven exchanges, in which the winner loses at most 7 * 120 = 840 of 1000.
constexpr int BASE_DAMAGE = 100, MAX_EXTRA_DAMAGE = BASE_DAMAGE / 5, WINNER_HP = 10 * BASE_DAMAGE, LOSER_HP = 7 * BASE_DAMAGE;
constexpr int FRAMES_PER_NUMBER = 60, COUNT_DOWN_FRAMES = 3 * FRAMES_PER_NUMBER, FRAMES_PER_EXCHANGE = 50;

int getRndSkill(Career career) {
  constexpr int SKILLS[][5] = {{3101, 4113, 4114, 4113, 4114}, {3102, 4121, 4122, 4123, 4124}, {3103, 4131, 4132, 4133, 4134},
                               {3101, 4143, 4144, 4143, 4144}, {3102, 4151, 4152, 4153, 4154}, {3103, 4161, 4162, 4163, 4164}};
  // Careers outside 1 to 6 use the nearest row, which keeps the index inside the table.
  return chance::pick(SKILLS[std::clamp<int>(CareerType::getCareer(career), 1, 6) - 1]);
}

struct ReplayBackdrop : View {
  ReplayBackdrop() : View("FightBackdrop") {
    makeFullScreen();
    showArt("background", "outPic/arena_fightBg.png");
    scaleBackground("background");
  }
};

struct ReplayUI : View {
  ReplayUI() : View("FightUI") { makeFullScreen({0, 0, 0, 0}); }
};

void updateArenaMovie(bool shown) {
  sceneInfo().playArenaMovie = shown;
  layers().updateArenaVisible(!shown);
}

}  // namespace

ArenaFightBehavior::ArenaFightBehavior() {
  sceneInfo().addEventListener(GlobalEventType::scene_beforeClearData, &ArenaFightBehavior::stop, this);
}

// If the server does not answer, shows floating messages again and requests the arena's state, which enables the lobby's button again.
void ArenaFightBehavior::suppressTips(ArenaKind::Kind kind) {
  constexpr int ANSWER_TIMEOUT_SECONDS = 10;
  globalData.isShowQuickTip = false;
  // init() and stop() cancel this timeout through endFight(). After an answer, the messages thus
  // stay off until stop() runs.
  answerTimeout_.start(ANSWER_TIMEOUT_SECONDS, {}, [kind] {
    globalData.isShowQuickTip = true;
    CommonMessageAdder::sendArenaInfo(kind);
  });
}

void ArenaFightBehavior::init(const ArenaFight& result, ArenaInfo& arena) {
  // A new result replaces a replay or result panel that is still open. The result is copied, but
  // arena_ is only a pointer, so the arena must outlive the replay.
  resultPanel_.close();
  endFight();
  result_ = result;
  arena_ = &arena;
  // The opponent's figure comes from the ranking the client holds. Without an entry at that rank,
  // or away from the map, the result appears at once.
  auto* opponent = findBy(arena.rankData, result.rank, &ArenaRankItemInfo::rank);
  if (!opponent || !selfOnMap()) showResult();
  else startFight(*opponent->playerInfo);
}

void ArenaFightBehavior::startFight(const FigurePlayerInfo& opponent) {
  bool won = result_.sign == ArenaFight::won;
  updateArenaMovie(true);
  bus().dispatch(GlobalEventType::scene_stopAfk);
  bus().dispatch(GlobalEventType::trigger_stopMoving);
  frameCount_ = 0;
  fightOver_ = false;
  // Has to come before createRole(), which writes the fighters' names and levels into ui_.
  createBg();
  createRole(ownSide, selfInfo(), won);
  createRole(opponentSide, opponent, !won);
  // The sum is taken in 64 bits so that the bonus can't overflow an int.
  int64_t ownCombat = int64_t{selfInfo().combat} + arena_->activeFightValue;
  if (won) setStrengths(ownSide, ownCombat, opponent.combat);
  else setStrengths(opponentSide, opponent.combat, ownCombat);
  ticks().addTick(&ArenaFightBehavior::tick, this);
}

void ArenaFightBehavior::createBg() {
  constexpr int MIN_VIP_TO_SKIP = 4;
  bool canSkip = selfInfo().vipLevel >= MIN_VIP_TO_SKIP;
  backdrop_ = make<ReplayBackdrop>();
  layers().mapMiddleContainer->add(*backdrop_);
  ui_ = make<ReplayUI>();
  ui_->touchable(false);
  ui_->onTap("btnSkip", [this] { fightOver_ = true; });
  ui_->showUsable("btnSkip", canSkip);
  ui_->show("vipLabel", !canSkip);
  layers().tipContainer->add(*ui_, -1);
}

void ArenaFightBehavior::createRole(Side side, const FigurePlayerInfo& player, bool wins) {
  constexpr float OFFSET_X = 100, OFFSET_Y = 50, RUN_OFFSET = 300, PLAYER_SPEED = 4;
  float direction = side == ownSide ? -1 : 1;
  auto [width, height] = app().windowSize();
  Point map = layers().sceneObjContainer->position();
  constexpr int64_t OWN_FIGURE_ID = -111, OTHER_FIGURE_ID = -222;
  auto figure = cloneFigurePlayerInfo(player);
  figure->userId = side == ownSide ? OWN_FIGURE_ID : OTHER_FIGURE_ID;
  auto& [role, stand, hp] = fighters_[side];
  role = make<ScenePlayerInfo>(figure);
  // In a window 1000 wide, the player stands at 400 and the opponent at 600, less map.x. They
  // start 300 further out, at 100 and 900, and run in.
  stand = {width / 2 + direction * OFFSET_X - map.x, height / 2 + OFFSET_Y + map.y};
  hp = wins ? WINNER_HP : LOSER_HP;
  Point start = stand + Point{direction * RUN_OFFSET, 0};
  role->isVirsual = true;
  role->speed = PLAYER_SPEED;
  role->setTotalHp(hp);
  role->setCurrentHp(hp);
  role->stateInfo.setServerState(RoleState::common);
  role->setScenePos(start);
  sceneInfo().scenePlayerList.addPlayer(role);
  role->setPath({start, stand});

  std::string head = formatText("headView%s/", side + 1);
  ui_->set(head + "levelLabel", player.level);
  ui_->set(head + "nameLabel", player.nick);
  ui_->showFrame(head + "headIcon", CareerType::getHeadPath(player.career));
}

// Lets the winner keep more life the stronger it is: about a sixth after a close fight, more than a third after an easy one.
void ArenaFightBehavior::setStrengths(Side winner, int64_t winnerCombat, int64_t loserCombat) {
  constexpr float CLOSE_RATIO = 0.9f, EASY_RATIO = 1.5f;  // of the combat powers; with luck, the weaker side may win
  float ratio = static_cast<float>(winnerCombat) / static_cast<float>(std::max(int64_t{1}, loserCombat));
  // A ratio of 1.5 or more gives the winner 20 extra and the loser 0, so six blows suffice and the
  // winner keeps about 390 of 1000. At 0.9 or less it is the reverse: seven blows are needed and
  // about 165 remain.
  float lead = std::clamp((ratio - CLOSE_RATIO) / (EASY_RATIO - CLOSE_RATIO), 0.f, 1.f);
  int winnerExtra = static_cast<int>(lead * MAX_EXTRA_DAMAGE);
  extraDamage_[winner] = winnerExtra;
  extraDamage_[winner == ownSide ? opponentSide : ownSide] = MAX_EXTRA_DAMAGE - winnerExtra;
}

void ArenaFightBehavior::tick() {
  if (fightOver_) return showResult();
  if (frameCount_ <= COUNT_DOWN_FRAMES) showCountDown();
  int fightFrames = frameCount_ - COUNT_DOWN_FRAMES;
  // Exchanges fall on frames 180, 230, 280 and so on, the first as the countdown ends. Both sides
  // strike in each, even if the first blow is fatal.
  if (fightFrames >= 0 && fightFrames % FRAMES_PER_EXCHANGE == 0) {
    createSkill(ownSide, opponentSide);
    createSkill(opponentSide, ownSide);
  }
  ++frameCount_;
}

void ArenaFightBehavior::showCountDown() {
  constexpr float FRAMES_PER_SCALE_UNIT = 20;
  int framesLeft = COUNT_DOWN_FRAMES - frameCount_;
  int numberFramesLeft = FRAMES_PER_NUMBER - frameCount_ % FRAMES_PER_NUMBER;
  ui_->show("countLabel", framesLeft > 0);
  // Rounding up shows 3 for frames 0 to 59, 2 up to 119 and 1 up to 179. Each number shrinks from
  // a scale of 3 to 0.05.
  ui_->set("countLabel", divideUp(framesLeft, FRAMES_PER_NUMBER));
  ui_->at<Label>("countLabel").scale(static_cast<float>(numberFramesLeft) / FRAMES_PER_SCALE_UNIT);
}

void ArenaFightBehavior::createSkill(Side attacker, Side defender) {
  auto &attackerRole = *fighters_[attacker].role, &defenderRole = *fighters_[defender].role;
  int extraDamage = extraDamage_[attacker] + static_cast<int>(chance::integer(-2, 2));
  // At least 1 is added because seven blows of exactly 100 would leave the loser at 0, and only a
  // negative value ends the fight.
  int damage = BASE_DAMAGE + std::clamp(extraDamage, 1, MAX_EXTRA_DAMAGE);
  int& hp = fighters_[defender].hp;
  hp -= damage;
  if (hp < 0) fightOver_ = true;

  BehaviorInfo attack;
  attack.attackId = attackerRole.getObjId();
  attack.behitId = defenderRole.getObjId();
  attack.attackType = attack.behitType = SceneObjType::player;
  attack.skillTemplateId = getRndSkill(attackerRole.getCareer());
  attack.skillLevel = 1;
  BehaviorInfo hit = attack;
  hit.type = BehaviorType::behit;
  hit.aimedPosition = fighters_[attacker].stand;
  hit.hits = {{-damage}};
  hit.currentHp = hp;

  if (defenderRole.behaviors) defenderRole.behaviors->doBehavior(hit);
  defenderRole.setCurrentHp(std::max(0, hp));
  if (attackerRole.behaviors) attackerRole.behaviors->doBehavior(attack);
  ui_->showPercent(formatText("headView%s/hpBar", defender + 1), static_cast<float>(100 * std::max(0, hp) / defenderRole.getTotalHp()));
}

void ArenaFightBehavior::showResult() {
  // Stopping the tick first keeps the result from being opened again on the next frame. The duel's
  // views stay behind the panel until stop() runs; without a duel, ui_ is null.
  ticks().removeTick(&ArenaFightBehavior::tick, this);
  if (ui_) ui_->show("countLabel", false);
  resultPanel_.open(result_, *arena_, [this] {
    stop();
    CommonMessageAdder::sendArenaRank(0, arena_->type);
  });
}

void ArenaFightBehavior::stop() {
  globalData.isShowQuickTip = true;
  endFight();
}

void ArenaFightBehavior::endFight() {
  answerTimeout_.stop();
  // Without a duel, only the timeout had to be stopped, so repeated calls do nothing more.
  if (!ui_) return;
  ticks().removeTick(&ArenaFightBehavior::tick, this);
  updateArenaMovie(false);
  for (auto& fighter : fighters_) {
    auto role = std::exchange(fighter.role, nullptr);
    sceneInfo().scenePlayerList.removePlayer(role->getObjId());
  }
  auto ui = std::exchange(ui_, nullptr), backdrop = std::exchange(backdrop_, nullptr);
  ui->dispose();
  backdrop->dispose();
}
