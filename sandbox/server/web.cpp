/*
 * Answers HTTP requests from connections that it polls once per step. Bytes gather in a connection
 * until the request is complete; then the answer is chosen by path, sent in one piece, and the
 * connection is closed and dropped. Fixed paths are tried first, then the pages of the world's
 * features. Faults can replace or damage answers on the way. accept() and login() use the time of
 * the latest step, so step() has to run regularly.
 */
#include "sandbox/server/web.h"

#include <algorithm>

#include "core/split.h"
#include "engine/base/json.h"
#include "engine/services/services.h"

namespace sandbox {

namespace {

constexpr size_t MAX_REQUEST_BYTES = 8192;
constexpr int64_t REQUEST_TIMEOUT_MS = 10000;
constexpr std::string_view LOGIN_PATH = "/game/login_";

// Returns nullopt until the request has arrived completely.
std::optional<std::string_view> bodyOf(std::string_view request) {
  constexpr std::string_view HEAD_END = "\r\n\r\n", LENGTH = "Content-Length: ";
  auto end = request.find(HEAD_END), length = request.find(LENGTH);
  if (end == request.npos) return {};
  auto body = request.substr(end + HEAD_END.size());
  // A Content-Length counts only if it stands in the head. Without one, find() gives npos, which
  // is not below `end`, and the request is complete as soon as its head is.
  if (length < end && body.size() < std::strtoul(&request[length + LENGTH.size()], nullptr, 10)) return {};
  return body;
}

}  // namespace

void Web::accept(std::unique_ptr<Transport> transport) { connections_.push_back({std::move(transport), {}, nowMs_}); }

// The time and the password flag are set before any connection is handled, because handle() and
// login() read them.
void Web::step(int64_t nowMs) {
  nowMs_ = nowMs;
  hasCheckedPassword_ = false;
  std::erase_if(connections_, [this](Connection& connection) { return handle(connection); });
}

// `body` is a view into `request`, so the text must not change between bodyOf() and the answer.
bool Web::handle(Connection& connection) {
  auto& [transport, request, openedAtMs] = connection;
  request += transport->receive();
  auto body = bodyOf(request);
  if (!body) {
    bool isTimedOut = nowMs_ - openedAtMs > REQUEST_TIMEOUT_MS;
    // An incomplete request is dropped without an answer once the peer has closed, the text has
    // grown too long or the time is up.
    return transport->state() == Transport::State::Closed || request.size() > MAX_REQUEST_BYTES || isTimedOut;
  }
  auto words = splitString(request.substr(0, request.find("\r\n")), " ");
  bool isLogin = words.size() > 1 && words[1].starts_with(LOGIN_PATH);
  // Checking a password takes 70 ms, so each step checks only one; otherwise many logins would stop the world.
  if (isLogin && hasCheckedPassword_) return false;
  if (isLogin) hasCheckedPassword_ = true;
  bool isValid = words.size() == 3 && (words[0] == "GET" || words[0] == "POST");
  Answer response = isValid ? answer(words[1], *body) : Answer{400, {}};
  transport->send("HTTP/1.1 " + std::to_string(response.status) + " \r\nContent-Length: " + std::to_string(response.body.size()) +
                  "\r\nConnection: close\r\n\r\n" + response.body);
  transport->close();
  return true;
}

std::string Web::urlOf(std::string_view path) const { return "http://127.0.0.1:" + std::to_string(port) + std::string(path); }

// Splits before unescaping, so an escaped & or = inside a value does no harm. Only the first =
// separates: "flag&sign=a=b" yields just `sign` with the value "a=b", since a part without = is
// skipped.
Query Web::readQuery(std::string_view text) {
  Query query;
  for (auto& pair : splitString(text, "&"))
    if (auto sign = pair.find('='); sign != pair.npos) query[pair.substr(0, sign)] = unescape(pair.substr(sign + 1));
  return query;
}

Web::Answer Web::answer(std::string_view pathAndQuery, std::string_view postedForm) {
  if (faults_.webError) return {faults_.webError, {}};
  // Without a question mark, find() gives npos, and the whole text is the path.
  auto queryMark = std::min(pathAndQuery.find('?'), pathAndQuery.size());
  auto path = pathAndQuery.substr(0, queryMark);
  if (path == "/urlconfig/url.txt") return {200, "-1###" + urlOf("/update/") + "\n0###" + urlOf("/update/") + "\n"};
  if (path == "/update/version.txt") return {200, packetList()};
  constexpr std::string_view PACKET_FOLDER = "/update/", PACKET_ENDING = ".zip";
  if (path.starts_with(PACKET_FOLDER) && path.ends_with(PACKET_ENDING)) {
    // For "/update/c539.zip" this takes 16 - 8 - 4 = 4 characters from position 8: "c539". Folder
    // and ending cannot overlap, so the length never falls below 0.
    auto name = path.substr(PACKET_FOLDER.size(), path.size() - PACKET_FOLDER.size() - PACKET_ENDING.size());
    auto* packet = findIn(packets, name);
    if (!packet) return {404, {}};
    return {200, faults_.damagedPackets ? packet->substr(0, packet->size() / 2) : *packet};
  }
  // For "/gate" the mark is 5 and the next position 6, beyond the end, where substr() would throw;
  // min() brings it back to 5, an empty query.
  auto query = readQuery(pathAndQuery.substr(std::min(queryMark + 1, pathAndQuery.size())));
  // merge() keeps keys that are already there, so a value in the URL wins over one of the same
  // name in the form.
  query.merge(readQuery(postedForm));
  if (path.starts_with(LOGIN_PATH)) return {200, login(query)};
  if (path == "/gate") return {200, gateway()};
  for (auto& feature : world_.features())
    if (auto page = feature->webPage(path, query)) {
      // A page may change records, as a new question to the help desk does, so they are saved
      // before the answer goes out.
      world_.save();
      return {200, *page};
    }
  if (path.starts_with("/game/api/")) return {200, {}};  // clients' reports, which nobody reads
  return {404, {}};
}

// The client fetches the list again and again until it names an update packet of each of the three kinds, so the list begins with one of
// each kind.
std::string Web::packetList() const {
  std::string list = "c538\nd538\nf538\n";
  for (auto& [name, file] : packets) list += name + "\n";
  return list;
}

// An unknown name becomes a new account with the given password.
std::string Web::login(const Query& query) {
  constexpr size_t MAX_NAME_BYTES = 64;
  auto name = valueAt(query, "user_name"), password = valueAt(query, "password");
  auto account = store_.findAccountName("sandbox_" + name);
  bool isBlank = name.find_first_not_of(' ') == name.npos;
  // The password check must come last: it creates the password of a new account, which must not
  // happen for a name or password that is refused here.
  if (isBlank || name.size() > MAX_NAME_BYTES || password.empty() || !store_.checkOrSetPassword(account, password))
    return Json::object().set("rs", Json::of(2)).set("msg", Json::of("")).dump();
  int time = static_cast<int>(nowMs_ / 1000);
  auto servers = Json::list().push(serverEntry(FIRST_SERVER, "S1-青云镇")).push(serverEntry(TRIAL_SERVER, "S2-体验服"));
  auto data = Json::object();
  // The signature covers both name and time, so the client gets all three and can present them
  // together later.
  data.set("user_name", Json::of(account)).set("time", Json::of(time)).set("sign", Json::of(store_.signature(account, time)));
  data.set("agent_id", Json::of(0)).set("access_token", Json::of("")).set("isimei", Json::of("0"));
  data.set("last_server", Json::list().push(Json::of(FIRST_SERVER))).set("server_list", servers);
  return Json::object().set("rs", Json::of(1)).set("msg", Json::of("")).set("data", data).dump();
}

Json Web::serverEntry(int id, std::string_view title) const {
  auto server = Json::object();
  server.set("server_id", Json::of(id)).set("title", Json::of(http::escape(title))).set("state", Json::of(1));
  server.set("is_pay", Json::of(0)).set("msg", Json::of("")).set("url", Json::of(http::escape(urlOf("/gate"))));
  return server;
}

std::string Web::gateway() const {
  auto data = Json::object();
  data.set("ip", Json::of("127.0.0.1")).set("port", Json::of(gamePort));
  data.set("position", Json::of(faults_.queueLength)).set("num", Json::of(faults_.queueLength)).set("low", Json::of(1));
  return Json::object().set("rs", Json::of(1)).set("data", data).dump();
}

}  // namespace sandbox
