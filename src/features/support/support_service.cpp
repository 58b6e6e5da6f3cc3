#include "features/support/support_service.h"

#include <algorithm>

#include "core/global_data.h"
#include "core/support_config.h"
#include "data/model/hero/gm_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "engine/base/md5.h"
#include "engine/base/text.h"
#include "engine/services/services.h"

namespace SupportService {

namespace {

enum Operation { types = 4, newQuestion, questionPage, oneQuestion, addition, rating, complaint, login = 1001 };
constexpr int CLIENT_ID = 120;

// Encodes like a web form, so a space becomes "+".
std::string encodeURI(std::string_view text) {
  constexpr char DIGITS[] = "0123456789ABCDEF";
  std::string encoded;
  for (char letter : text) {
    auto byte = static_cast<unsigned char>(letter);
    if (byte < 0x80 && (std::isalnum(byte) || letter == '.' || letter == '-')) encoded += letter;
    else if (letter == ' ') encoded += '+';
    else encoded += {'%', DIGITS[byte >> 4], DIGITS[byte & 15]};
  }
  return encoded;
}

bool fitsIntoAQuery(std::string_view token) {
  return !token.empty() &&
         std::ranges::none_of(token, [](unsigned char byte) { return byte <= ' ' || byte == 0x7F || byte == '&' || byte == '#'; });
}

void get(Owner& asker, const std::string& query, Answer answer) {
  auto& host = supportConfig.host;
  auto url = filled("%s%s/qvt_android_client.index.php?%s&rnd=0.%s", host.find("://") == host.npos ? "https://" : "", host, query,
                    chance::whole(100'000'000, 999'999'999));
  http::get(url, asker, [answer = std::move(answer)](std::string body) { answer(Json::parse(body)); });
}

void handIn(Owner& asker, const std::string& query, Answer answer) {
  if (auto& token = models::gmInfo->sinfo) get(asker, filled("sinfo=%s&%s", *token, query), std::move(answer));
  else answer(Json{});
}

void ask(Owner& asker, const std::string& query, Answer answer) {
  handIn(asker, query, [answer = std::move(answer)](const Json& reply) {
    if (reply) answer(reply);
  });
}

}  // namespace

// Several people may play on one device, so the key contains the account.
static std::string contactKey(std::string_view field) { return filled("%s_%s", field, selfInfo().account); }

Contact Contact::stored() {
  return {storage().text(contactKey("name")), storage().text(contactKey("phone")), storage().text(contactKey("qq"))};
}

void Contact::store() const {
  storage().text(contactKey("name"), name);
  storage().text(contactKey("phone"), phone);
  storage().text(contactKey("qq"), qq);
  storage().flush();
}

bool succeeded(const Json& answer) { return answer["success"].asInt() == 1; }

void logIn(Owner& asker) {
  if (!supportConfig.exists()) return;
  auto& self = selfInfo();
  bool hasOpenId = !globalData.openId.empty() && globalData.openId != "0";
  auto openId = hasOpenId ? globalData.openId : std::to_string(self.userId);
  int64_t time = serverSeconds();
  auto sign = md5(filled("%s%s%s%s%s%s%s", self.nick, openId, self.userId, self.serverId, time, CLIENT_ID, supportConfig.key));
  auto query = filled("uname=%s&sign=%s&sid=%s&time=%s&uid=%s&openid=%s&ac=%s&cid=%s&pay=%s", encodeURI(self.nick), sign, self.serverId,
                      time, self.userId, encodeURI(openId), +login, CLIENT_ID, self.moneyInfo.chargeValue);
  get(asker, query, [](const Json& answer) {
    if (!answer) return;
    auto token = answer["data"].asText();
    bool in = succeeded(answer) && fitsIntoAQuery(token);
    models::gmInfo->loginSuccess = in;
    models::gmInfo->sinfo = in ? std::optional(token) : std::nullopt;
  });
}

void askTypes(Owner& asker, Answer answer) { ask(asker, filled("ac=%s", +types), std::move(answer)); }

void submit(Owner& asker, const Question& question, const Contact& contact, Answer answer) {
  handIn(asker,
         filled("ac=%s&pic=&content=%s&title=%s&ptype=%s&truename=%s&phone=%s&qq=%s&machine=%s", +newQuestion, encodeURI(question.content),
                encodeURI(question.title), question.type, encodeURI(contact.name), encodeURI(contact.phone), encodeURI(contact.qq),
                encodeURI(question.machine)),
         std::move(answer));
}

void askPage(Owner& asker, int page, Answer answer) { ask(asker, filled("ac=%s&page=%s", +questionPage, page), std::move(answer)); }

void askQuestion(Owner& asker, int64_t id, Answer answer) { ask(asker, filled("ac=%s&id=%s", +oneQuestion, id), std::move(answer)); }

void addInformation(Owner& asker, int64_t id, const std::string& content, Answer answer) {
  handIn(asker, filled("pic=&content=%s&ac=%s&id=%s", encodeURI(content), +addition, id), std::move(answer));
}

void rate(Owner& asker, int64_t id, int award, Answer answer) {
  handIn(asker, filled("ac=%s&myid=%s&award=%s", +rating, id, award), std::move(answer));
}

void complain(Owner& asker, int64_t id, int reason, const std::string& content, Answer answer) {
  handIn(asker, filled("ac=%s&id=%s&reason=%s&content=%s", +complaint, id, reason, encodeURI(content)), std::move(answer));
}

}  // namespace SupportService
