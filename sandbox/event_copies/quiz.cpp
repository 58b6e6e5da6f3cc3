// The quiz: ten true-or-false statements. Standing on the left half of the map when time runs out answers "true". Each player has two
// skills: one roots its target, the other throws its target to the opposite half.
#include "data/static/copies/copy_template.h"
#include "data/static/hero/experience_template.h"
#include "data/static/hero/skill_template.h"
#include "engine/base/text.h"
#include "protocol/event_copies.h"
#include "sandbox/copies/copies.h"
#include "sandbox/event_copies/free_for_all.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

class Quiz : public FreeForAll {
 public:
  explicit Quiz(World& theWorld) : FreeForAll(theWorld, CopyId::DATI, {ActivityIconList::DATI, ActivityIconList::DATI2}) {
    on(MessageType::ANSWER_INFO, [this](Player& player) {
      if (auto* run = runOf(player)) sendStandingToAll(*run);  // so that they learn who has come
    });
  }

 private:
  static constexpr int ROUND_COUNT = 10, ANSWER_SECONDS = 15, PAUSE_SECONDS = 5;
  static constexpr int MIDDLE_X = 1000, ENTRY_Y = 820, BOT_COUNT = 4;
  static constexpr int ROOTED_SECONDS = 4;
  struct Statement {
    const char* text;
    bool isTrue;
  };
  static constexpr Statement STATEMENTS[] = {
      {"《静夜思》的作者是李白。", true},    {"端午节有吃月饼的习俗。", false},    {"一年有二十四个节气。", true},
      {"五岳中的东岳是华山。", false},       {"文房四宝指笔、墨、纸、砚。", true}, {"十二生肖中排在第一位的是牛。", false},
      {"围棋棋盘横竖各有十九条线。", true},  {"“岁寒三友”指梅、兰、菊。", false},  {"重阳节在农历九月初九。", true},
      {"《本草纲目》是华佗所著。", false},   {"一个时辰相当于两个小时。", true},   {"赤狐偷走了竹隐翁的四坛醋。", false},
      {"“弱冠”指男子二十岁。", true},        {"草精偷走了老樵夫的斧头。", false},  {"玄清道人养的是蜜蜂。", true},
      {"小莲在桃花林里采的是蘑菇。", false}, {"黑风谷的夜蝠怕烟。", true},         {"青云镇的药铺掌柜是石大锤。", false},
      {"首领打空之后会发愣。", true},        {"装备强化失败就会碎掉。", false}};
  struct Round {
    std::vector<Statement> statements;
    int askedCount = 0, endsAtSeconds = 0;
    const Statement& statement() const { return statements[askedCount - 1]; }
  };
  static Round& roundOf(Run& run) { return dataOf<Round>(run); }
  static bool answersTrue(const Player& player) { return player.place.x <= MIDDLE_X; }
  MapPoint answerPlace(bool isTrue) { return world.randomPointNear({MIDDLE_X + (isTrue ? -220 : 220), ENTRY_Y}, 130, 70); }

  MapPoint arrivalPlace(Run&, const Player&) override { return {MIDDLE_X, ENTRY_Y}; }

  void onBegin(Run& run) override {
    Round round{{std::begin(STATEMENTS), std::end(STATEMENTS)}, 0, world.nowSeconds() + PAUSE_SECONDS};
    std::ranges::shuffle(round.statements, world.random);
    roundOf(run) = round;
    addBots(run, BOT_COUNT, {MIDDLE_X, ENTRY_Y});
  }

  bool castCopySkill(Run&, Player& caster, Player& target, int skillId) override {
    bool isRooting = skillId == SkillTemplateList::DATISKILL1;
    MapPoint oppositeHalf{MIDDLE_X + (answersTrue(target) ? 100 : -100), target.place.y};
    showCast(caster, target, skillId, isRooting ? std::nullopt : std::optional(oppositeHalf));
    if (isRooting) addBuff(rooted, target, ROOTED_SECONDS);
    if (caster.session) castBack(target, caster, SkillTemplateList::DATISKILL1);
    return true;
  }

  void onRunSecond(Run& run) override {
    auto& round = roundOf(run);
    if (world.nowSeconds() < round.endsAtSeconds) return;
    // The quiz stands still while its only player is disconnected.
    bool wasPaused = world.nowSeconds() > round.endsAtSeconds + PAUSE_SECONDS;
    if (round.askedCount > 0 && !wasPaused) scoreAnswers(run, round.statement().isTrue);
    if (round.askedCount == ROUND_COUNT) return copies().endRun(run, Run::won);
    round.endsAtSeconds = world.nowSeconds() + ANSWER_SECONDS;
    ++round.askedCount;
    copies().sendToMembers(run, MessageType::ANSWER_TOPIC, question(round));
    // A bot is wrong one time in three.
    for (auto* bot : botsIn(run)) walkTo(*bot, answerPlace(round.statement().isTrue == (world.randomInt(1, 3) > 1)));
  }

  AnswerTopic question(const Round& round) {
    return {AnswerTopic::QUESTION_COUNT + 1 - round.askedCount, round.endsAtSeconds - world.nowSeconds(), round.statement().text};
  }

  // Sends the current question to players who come late or return after a disconnection.
  void onArrival(Run& run, Player& player) override {
    auto& round = roundOf(run);
    if (round.askedCount > 0 && run.state == Run::running) player.send(MessageType::ANSWER_TOPIC, question(round));
  }

  void scoreAnswers(Run& run, bool isTrue) {
    int wrongCount = 0;
    for (auto* bot : botsIn(run)) {
      if (answersTrue(*bot) == isTrue) ++run.tallies[bot->id].score;
      else ++wrongCount;
    }
    for (auto* player : copies().members(run)) {
      bool hasAnswered = player->place.x != MIDDLE_X;  // otherwise the player still stands at the entrance
      bool isRight = hasAnswered && answersTrue(*player) == isTrue;
      if (isRight) {
        ++run.tallies[player->id].score;
        copies().giveLoot(run, *player, {experience(answerExperience(run, *player)), copper(run.mission->copper)});
      } else ++wrongCount;
      player->send(MessageType::ANSWER_RESULT, {isRight});
    }
    copies().sendToMembers(run, MessageType::ANSWER_FAILCOUNT, {wrongCount});
    sendStandingToAll(run);
  }

  // Experience for a right answer: at least a hundredth of the experience that the player needs for the next level, because a fixed amount
  // would be worth little at high levels.
  static int answerExperience(const Run& run, const Player& player) {
    int64_t onePercent = allTemplates::experienceTemplateList->expToNextLevel(player.level) / 100;
    return std::max(run.mission->awardExp, static_cast<int>(onePercent));
  }

  void sendStandingToAll(Run& run) {
    for (auto* player : copies().members(run)) sendStanding(run, *player);
  }

  void sendStanding(Run& run, Player& player) {
    auto& tally = run.tallies[player.id];
    AnswerInfo message{{}, tally.score, tally.exp, tally.copper};
    for (int64_t id : heroesByScore(run))
      if (std::ssize(message.leaders) < AnswerInfo::LEADER_COUNT)
        message.leaders.push_back({world.sight.link(*world.hero(id)), run.tallies[id].score});
    player.send(MessageType::ANSWER_INFO, message);
  }

  // Sends the players out soon, because there is nothing left to do.
  void onEnded(Run& run, Player& player) override {
    copies().setClock(run, PAUSE_SECONDS);
    int score = run.tallies[player.id].score;
    auto betterCount = std::ranges::count_if(run.tallies, [&](auto& tally) { return tally.second.score > score; });
    world.showTip(player, formatText("答题结束！你答对%s题，获得第%s名", score, betterCount + 1));
  }

  Goods reward(Run&, Player&) override { return {}; }

  void onLeaving(Run& run, Player& player) override {
    player.send(MessageType::ANSWER_QUIT, {run.tallies[player.id].exp, run.tallies[player.id].copper});
  }
};

}  // namespace

void Features::addQuiz(World& world) { world.feature<Quiz>(); }

}  // namespace sandbox
