// Takes reports to the game masters, and serves the customer service page on the web. An automatic clerk answers immediately: it asks for
// details if a question is very short, and sends thanks otherwise.

#include <ctime>

#include "core/support_config.h"
#include "engine/base/json.h"
#include "engine/base/md5.h"
#include "engine/base/text.h"
#include "protocol/hero.h"
#include "sandbox/saved_data.h"

namespace sandbox {

namespace {

// Reports arrive as game messages, questions through the web page, and both end in the hero's
// file. A visitor of the page first logs in with signed data and gets a token; every later request
// carries it as `sinfo`, which leads to the hero and so to the questions.
class HelpDesk : public Feature {
 public:
  explicit HelpDesk(World& theWorld) : Feature(theWorld) { on(MessageType::GM_MESSAGE, &HelpDesk::takeReport); }

 private:
  static constexpr std::string_view LOGIN_KEY = "sandbox_help_desk";  // signs logins; the client has the same key in assets/config.json
  static constexpr int MIN_QUESTION_LENGTH = 5;
  // The numbers are saved with each question and sent to the client, so a changed number would
  // give old questions another meaning.
  enum Status { answered = 3, needsMore = 5, complainedAbout = 6 };

  struct Question {
    std::string title, content;
    int askedAtSeconds = 0, award = 0;
    Status status{};
    void fields(auto& io) { io(title, content, askedAtSeconds, status, award); }
  };
  // A question's id is its place in the list. Questions may only be appended: removing one would
  // give all later ones a different id.
  struct HeroFile {
    std::vector<std::string> reports;
    std::vector<Question> questions;  // question ids begin with 1
    void fields(auto& io) { io(reports, questions); }
  };

  static int64_t numberValue(const Query& query, std::string_view key) { return Json::of(valueAt(query, key)).asInt(); }
  // int{} makes `success` the number 1 or 0 instead of true or false.
  static Json reply(bool success, const Json& data) { return Json::object().set("success", Json::of(int{success})).set("data", data); }
  static Json reply(bool success, const char* words) { return reply(success, Json::of(words)); }

  // An empty report is not stored, and the client is told so.
  void takeReport(Player& player, const GmReportRequest& request) {
    bool isAccepted = !request.text.empty();
    if (isAccepted) files_[player.id].reports.push_back(request.text);
    player.send(MessageType::GM_MESSAGE, {isAccepted});
  }

  std::optional<std::string> webPage(std::string_view path, const Query& query) override {
    // An empty result says that the page is not ours, and the web server goes on to ask the next
    // feature.
    if (path != "/qvt_android_client.index.php") return {};
    // Login must come before the token is looked up, since the visitor has none yet.
    if (numberValue(query, "ac") == 1001) return logIn(query).dump();
    auto* heroId = findIn(visitors_, valueAt(query, "sinfo"));
    if (!heroId) return reply(false, "请重新登录").dump();
    return answerVisitor(files_[*heroId].questions, query).dump();
  }

  Json logIn(const Query& query) {
    std::string signedText;
    // The values are joined without separators, so the order of the keys is part of the signature
    // and must be the one in which the client signs.
    for (auto key : {"uname", "openid", "uid", "sid", "time", "cid"}) signedText += valueAt(query, key);
    // append() changes signedText itself, so the text that goes into the token below contains the
    // key as well. A correct signature is not enough: the hero must exist.
    if (valueAt(query, "sign") != md5(signedText.append(LOGIN_KEY)) || !world.hero(numberValue(query, "uid")))
      return reply(false, "提交失败，请重新登录后再试");
    // The random number gives each login a token of its own, even if the same signed data is sent
    // twice.
    auto token = md5(formatText("%s %s", signedText, world.random()));
    visitors_[token] = numberValue(query, "uid");
    return reply(true, Json::of(token));
  }

  Json answerVisitor(std::vector<Question>& questions, const Query& query) {
    int64_t operation = numberValue(query, "ac");
    int64_t id = numberValue(query, query.contains("myid") ? "myid" : "id");
    // Operations 4, 5 and 6 concern no existing question, so they are handled before the id is
    // looked up.
    if (operation == 4) return listQuestionTypes();
    if (operation == 6) return listQuestions(questions, numberValue(query, "page"));
    if (operation == 5) {
      if (valueAt(query, "content").empty()) return reply(false, "请先描述你的问题");
      // A new question is stored without text and then filled by setContent(), so its status
      // follows the same rule as that of a question edited later.
      return setContent(questions.emplace_back(valueAt(query, "title"), "", world.nowSeconds()), valueAt(query, "content"));
    }
    auto* question = findNth(questions, id);
    if (!question) return reply(false, "没有这个问题");
    switch (operation) {
      case 7: return detailOf(*question);
      // The status is worked out afresh from the new text: added details turn needsMore into
      // answered, and they also replace complainedAbout.
      case 8: return setContent(*question, valueAt(query, "content"));
      case 9: question->award = static_cast<int>(numberValue(query, "award")); return reply(true, "感谢你的评价");
      case 10: question->status = complainedAbout; return reply(true, "投诉已受理");
      default: return reply(false, "提交失败，请重新登录后再试");
    }
  }

  static Json setContent(Question& question, const std::string& content) {
    question.content = content;
    // Counts characters, not bytes: four Chinese characters take 12 bytes in UTF-8 but are still
    // too short, while five are enough.
    question.status = utf8::length(content) < MIN_QUESTION_LENGTH ? needsMore : answered;
    return reply(true, "");
  }

  static Json listQuestionTypes() {
    Json types = Json::list();
    constexpr const char* NAMES[] = {"账号问题", "充值问题", "游戏故障", "意见建议"};
    for (auto [id, name] : numbered(NAMES)) types.push(Json::object().set("pt_name", Json::of(name)).set("sysid", Json::of(id)));
    return reply(true, Json::object().set("type", types));
  }

  // A page of the questions, newest first.
  static Json listQuestions(const std::vector<Question>& questions, int64_t page) {
    Json rows = Json::list();
    for (int64_t id = std::ssize(questions); id >= 1; --id) {
      // With 10 questions per page and 25 questions, ids 25 to 16 give page 1, ids 15 to 6 page 2
      // and the rest page 3. A page that does not exist yields an empty list, not an error.
      if ((std::ssize(questions) - id) / SupportConfig::QUESTIONS_PER_PAGE + 1 != page) continue;
      auto& question = questions[id - 1];
      Json row = Json::object().set("sysid", Json::of(id)).set("pb_title", Json::of(question.title));
      rows.push(row.set("pb_addtime", Json::of(dateOf(question.askedAtSeconds))).set("pb_status", Json::of(question.status)));
    }
    return reply(true, rows);
  }

  static std::string dateOf(int seconds) {
    // Adds the offset by hand and then formats with gmtime(), so the result does not depend on the
    // time zone of the machine.
    std::time_t local = seconds + World::TIME_ZONE_HOURS * World::SECONDS_PER_HOUR;
    char text[32];
    // strftime() returns the length without the closing zero, here 16 characters, which becomes
    // the length of the string.
    return {text, std::strftime(text, sizeof text, "%Y-%m-%d %H:%M", std::gmtime(&local))};
  }

  static Json detailOf(const Question& question) {
    constexpr int RATED_STATE = 2;
    // The clerk's answer is not stored but follows from the status, so it changes as soon as the
    // question is edited.
    auto* answer = question.status == needsMore ? "你好，请再写得详细一些，方便我们查找原因。"
                                                : "你好，问题已经记录。\n[0x3F8F7B]我们会尽快处理[-]，祝你游戏愉快！";
    Json detail = Json::object().set("content", Json::of(question.content)).set("answser", Json::of(answer));
    detail.set("status", Json::of(std::to_string(question.status)));
    // An award of 0 means that the visitor has not rated the answer yet, and gives state 1. Any
    // other award gives state 2, with the award itself in `awardid`.
    return reply(true, detail.set("award", Json::of(question.award ? RATED_STATE : 1)).set("awardid", Json::of(question.award)));
  }

  PerHero<HeroFile> files_{world, "helpDesk"};
  // Kept only in memory, so after a restart of the server visitors are asked to log in again.
  std::map<std::string, int64_t> visitors_;  // hero id by token
};

}  // namespace

void Features::addHelpDesk(World& world) { world.feature<HelpDesk>(); }

}  // namespace sandbox
