/*
 * Talks to the support service over HTTP. logIn() signs the player's data and stores the returned
 * token in gmInfo; the other requests go through sendQuery(), which adds that token. requestData()
 * is for loading and drops empty answers, while the sending calls pass them on, so that the page
 * can unlock and tell the player.
 */
#include "features/support/support_service.h"

#include <algorithm>

#include "core/global_data.h"
#include "core/support_config.h"
#include "data/model/hero/gm_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "engine/base/chance.h"
#include "engine/base/md5.h"
#include "engine/base/text.h"
#include "engine/services/services.h"

namespace SupportService {

namespace {

// Sent as the "ac" field and counted on from 4 to complaint = 10, so a new entry in the middle
// would renumber those after it. The unary plus at each use turns the entry into a plain number.
enum { types = 4, newQuestion, questionPage, oneQuestion, addition, rating, complaint, login = 1001 };
constexpr int CLIENT_ID = 120;

// Encodes like a web form, so a space becomes "+".
std::string encodeURI(std::string_view text) {
  constexpr char HEX_DIGITS[] = "0123456789ABCDEF";
  std::string encoded;
  for (char letter : text) {
    // A char may be negative, which std::isalnum() does not allow and which would spoil the index
    // into HEX_DIGITS. The byte C3 gives 12 and 3, so "%C3".
    auto byte = static_cast<unsigned char>(letter);
    if (byte < 0x80 && (std::isalnum(byte) || letter == '.' || letter == '-')) encoded += letter;
    else if (letter == ' ') encoded += '+';
    else encoded += {'%', HEX_DIGITS[byte >> 4], HEX_DIGITS[byte & 15]};
  }
  return encoded;
}

// The token goes into the query without encoding, so a blank, a control character, "&" or "#"
// would split or cut the query.
bool isSafeToken(std::string_view token) {
  return !token.empty() &&
         std::ranges::none_of(token, [](unsigned char byte) { return byte <= ' ' || byte == 0x7F || byte == '&' || byte == '#'; });
}

void get(Owner& requester, const std::string& query, AnswerHandler onAnswer) {
  auto& host = supportConfig.host;
  // A host that names its scheme is used as it is, another gets https. The random end makes the
  // addresses differ, which keeps a cache from answering.
  auto url = formatText("%s%s/qvt_android_client.index.php?%s&rnd=0.%s", host.find("://") == host.npos ? "https://" : "", host, query,
                        chance::integer(100'000'000, 999'999'999));
  http::get(url, requester, [onAnswer = std::move(onAnswer)](std::string body) { onAnswer(Json::parse(body)); });
}

void sendQuery(Owner& requester, const std::string& query, AnswerHandler onAnswer) {
  // Without a token the handler gets an empty answer before this call returns, so a caller must
  // have set its state, such as the flag in beginSending(), by then.
  if (auto& token = models::gmInfo->sinfo) get(requester, formatText("sinfo=%s&%s", *token, query), std::move(onAnswer));
  else onAnswer(Json{});
}

void requestData(Owner& requester, const std::string& query, AnswerHandler onAnswer) {
  sendQuery(requester, query, [onAnswer = std::move(onAnswer)](const Json& answer) {
    if (answer) onAnswer(answer);
  });
}

}  // namespace

// Several people may play on one device, so the key contains the account.
static std::string contactKey(std::string_view field) { return formatText("%s_%s", field, selfInfo().account); }

Contact Contact::load() {
  return {.name = storage().text(contactKey("name")), .phone = storage().text(contactKey("phone")), .qq = storage().text(contactKey("qq"))};
}

void Contact::save() const {
  storage().text(contactKey("name"), name);
  storage().text(contactKey("phone"), phone);
  storage().text(contactKey("qq"), qq);
  storage().saveSoon();
}

bool isSuccess(const Json& answer) { return answer["success"].asInt() == 1; }

void logIn(Owner& requester) {
  if (!supportConfig.exists()) return;
  auto& self = selfInfo();
  // An empty open id or "0" counts as none, and the user id takes its place in both the signature
  // and the query.
  bool hasOpenId = !globalData.openId.empty() && globalData.openId != "0";
  auto openId = hasOpenId ? globalData.openId : std::to_string(self.userId);
  int64_t time = secondsSince1970(serverTime());
  // Signs the plain nick, while the query carries it encoded. The time and the ids must be the
  // ones in the query, and the order of the values is part of the signature.
  auto sign = md5(formatText("%s%s%s%s%s%s%s", self.nick, openId, self.userId, self.serverId, time, CLIENT_ID, supportConfig.key));
  auto query = formatText("uname=%s&sign=%s&sid=%s&time=%s&uid=%s&openid=%s&ac=%s&cid=%s&pay=%s", encodeURI(self.nick), sign, self.serverId,
                          time, self.userId, encodeURI(openId), +login, CLIENT_ID, self.moneyInfo.chargeValue);
  get(requester, query, [](const Json& answer) {
    // Without an answer an earlier login stays in force. A refused login or an unusable token
    // clears it, and later requests then end in sendQuery().
    if (!answer) return;
    auto token = answer["data"].asText();
    bool isLoggedIn = isSuccess(answer) && isSafeToken(token);
    models::gmInfo->loginSuccess = isLoggedIn;
    models::gmInfo->sinfo = isLoggedIn ? std::optional(token) : std::nullopt;
  });
}

void requestTypes(Owner& requester, AnswerHandler onAnswer) { requestData(requester, formatText("ac=%s", +types), std::move(onAnswer)); }

void sendQuestion(Owner& requester, const Question& question, const Contact& contact, AnswerHandler onAnswer) {
  sendQuery(requester,
            formatText("ac=%s&pic=&content=%s&title=%s&ptype=%s&truename=%s&phone=%s&qq=%s&machine=%s", +newQuestion,
                       encodeURI(question.content), encodeURI(question.title), question.type, encodeURI(contact.name),
                       encodeURI(contact.phone), encodeURI(contact.qq), encodeURI(question.machine)),
            std::move(onAnswer));
}

void requestPage(Owner& requester, int page, AnswerHandler onAnswer) {
  requestData(requester, formatText("ac=%s&page=%s", +questionPage, page), std::move(onAnswer));
}

void requestQuestion(Owner& requester, int64_t id, AnswerHandler onAnswer) {
  requestData(requester, formatText("ac=%s&id=%s", +oneQuestion, id), std::move(onAnswer));
}

void sendAddition(Owner& requester, int64_t id, const std::string& content, AnswerHandler onAnswer) {
  sendQuery(requester, formatText("pic=&content=%s&ac=%s&id=%s", encodeURI(content), +addition, id), std::move(onAnswer));
}

void sendRating(Owner& requester, int64_t id, int award, AnswerHandler onAnswer) {
  // The question's id is called "myid" here and "id" in the other requests.
  sendQuery(requester, formatText("ac=%s&myid=%s&award=%s", +rating, id, award), std::move(onAnswer));
}

void sendComplaint(Owner& requester, int64_t id, int reason, const std::string& content, AnswerHandler onAnswer) {
  sendQuery(requester, formatText("ac=%s&id=%s&reason=%s&content=%s", +complaint, id, reason, encodeURI(content)), std::move(onAnswer));
}

}  // namespace SupportService
