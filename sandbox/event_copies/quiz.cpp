// The quiz: ten true-or-false statements. Standing on the left half of the map when time runs out answers "true". Each player has two
// skills: one roots its target, the other throws its target to the opposite half.
#include "data/static/copies/copy_template.h"
#include "data/static/hero/experience_template.h"
#include "data/static/hero/skill_template.h"
#include "protocol/event_copies.h"
#include "sandbox/copies/copies.h"
#include "sandbox/event_copies/contest.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

class Quiz : public Contest {
 public:
  explicit Quiz(World& theWorld) : Contest(theWorld, CopyId::DATI, {{2, at(12), at(12, 15)}, {3, at(18), at(18, 15)}}) {
    on(MessageType::ANSWER_INFO, [this](Player& player) {
      if (auto* run = runOf(player)) showStandings(*run);  // sent to all players, so that they learn who has come
    });
  }

 private:
  static constexpr int ASKED = 10, TO_THINK = 15, TO_ARRIVE = 5;  // TO_THINK and TO_ARRIVE in seconds
  static constexpr int MIDDLE = 1000, ROW = 820, RIVALS = 4;
  static constexpr int HELD_FOR = 4;  // seconds for which a skill keeps its target from walking
  struct Statement {
    const char* text;
    bool holds;
  };
  static constexpr Statement STATEMENTS[] = {{"《静夜思》的作者是李白。", true},   {"端午节有吃月饼的习俗。", false},
                                             {"一年有二十四个节气。", true},       {"五岳中的东岳是华山。", false},
                                             {"文房四宝指笔、墨、纸、砚。", true}, {"十二生肖中排在第一位的是牛。", false},
                                             {"围棋棋盘横竖各有十九条线。", true}, {"黄河是中国最长的河流。", false},
                                             {"重阳节在农历九月初九。", true},     {"“岁寒三友”指梅、兰、菊。", false},
                                             {"一个时辰相当于两个小时。", true},   {"《本草纲目》是华佗所著。", false},
                                             {"“弱冠”指男子二十岁。", true},       {"蝙蝠属于鸟类。", false}};
  struct Round {
    std::vector<Statement> statements;
    int asked = 0, dueAt = 0;
    const Statement& statement() const { return statements[static_cast<size_t>(asked - 1)]; }
  };
  static bool saysTrue(const Player& player) { return player.place.x <= MIDDLE; }
  MapPoint placeToSay(bool holds) { return world.around({MIDDLE + (holds ? -220 : 220), ROW}, 130, 70); }

  MapPoint arrival(Run& run, Player& player) override {
    Contest::arrival(run, player);
    return {MIDDLE, ROW};
  }

  void begin(Run& run) override {
    Round round{{std::begin(STATEMENTS), std::end(STATEMENTS)}, 0, world.seconds() + TO_ARRIVE};
    std::ranges::shuffle(round.statements, world.random);
    own<Round>(run) = round;
    bringRivals(run, RIVALS, {MIDDLE, ROW});
  }

  bool castLent(Run&, Player& by, Player& target, int skillId) override {
    bool holds = skillId == SkillTemplateList::DATISKILL1;
    showCast(by, target, skillId, holds ? std::nullopt : std::optional(MapPoint{MIDDLE + (saysTrue(target) ? 100 : -100), target.place.y}));
    if (holds) lay(held, target, HELD_FOR);
    if (by.session) payBack(target, by, SkillTemplateList::DATISKILL1);
    return true;
  }

  void second(Run& run) override {
    auto& round = own<Round>(run);
    if (world.seconds() < round.dueAt) return;
    bool stoodStill = world.seconds() > round.dueAt + TO_ARRIVE;  // the quiz has stood still because its only player was disconnected
    if (round.asked > 0 && !stoodStill) judge(run, round.statement().holds);
    if (round.asked == ASKED) return timeUp(run);
    round.dueAt = world.seconds() + TO_THINK;
    ++round.asked;
    copies().tell(run, MessageType::ANSWER_TOPIC, question(round));
    // A bot is wrong one time in three.
    for (auto* rival : rivals(run)) sendTo(*rival, placeToSay(round.statement().holds == (world.chance(1, 3) > 1)));
  }

  AnswerTopic question(const Round& round) {
    return {AnswerTopic::QUESTIONS + 1 - round.asked, round.dueAt - world.seconds(), round.statement().text};
  }

  // Sends the current question to players who come late or return after a disconnection.
  void joined(Run& run, Player& player) override {
    auto& round = own<Round>(run);
    if (round.asked > 0 && run.state == Run::running) player.send(MessageType::ANSWER_TOPIC, question(round));
  }

  void judge(Run& run, bool holds) {
    int wrong = 0;
    for (auto* rival : rivals(run)) saysTrue(*rival) == holds ? ++run.shares[rival->id].score : ++wrong;
    for (auto* player : copies().members(run)) {
      bool right = player->place.x != MIDDLE && saysTrue(*player) == holds;  // a player who still stands at the entrance has not answered
      right ? ++run.shares[player->id].score : ++wrong;
      if (right) copies().gain(run, *player, {experience(worthTo(run, *player)), copper(run.mission->copper)});
      player->send(MessageType::ANSWER_RESULT, AnswerResult{right});
    }
    copies().tell(run, MessageType::ANSWER_FAILCOUNT, AnswerFailcount{wrong});
    showStandings(run);
  }

  // Experience for a right answer: at least a hundredth of the experience that the player needs for the next level, because a fixed amount
  // would be worth little at high levels.
  static int worthTo(const Run& run, const Player& player) {
    int64_t part = allTemplates::experienceTemplateList->stepAfter(player.level) / 100;
    return std::max(run.mission->awardExp, static_cast<int>(part));
  }

  void showStandings(Run& run) {
    for (auto* player : copies().members(run)) showStanding(run, *player);
  }

  void showStanding(Run& run, Player& player) {
    auto& own = run.shares[player.id];
    AnswerInfo message{{}, own.score, own.exp, own.copper};
    for (int64_t id : byScore(run))
      if (message.leaders.size() < 3) message.leaders.push_back({world.sight.link(*world.hero(id)), run.shares[id].score});
    player.send(MessageType::ANSWER_INFO, message);
  }

  // Sends the players out soon, because there is nothing left to do.
  void ended(Run& run, Player&) override { copies().setClock(run, TO_ARRIVE); }

  Goods reward(Run&, Player&) override { return {}; }

  void leaving(Run& run, Player& player) override {
    player.send(MessageType::ANSWER_QUIT, AnswerQuit{run.shares[player.id].exp, run.shares[player.id].copper});
  }
};

}  // namespace

template class Listed<Quiz>;

}  // namespace sandbox
