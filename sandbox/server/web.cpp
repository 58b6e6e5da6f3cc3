#include "sandbox/server/web.h"

#include <algorithm>

#include "core/split.h"
#include "engine/base/json.h"
#include "engine/services/services.h"

namespace sandbox {

namespace {

constexpr size_t MOST_BYTES = 8192;
constexpr int64_t PATIENCE = 10000;  // ms for one request
constexpr std::string_view LOGIN = "/game/login_";

std::string find(const Query& query, std::string_view name) {
  auto found = query.find(name);
  return found == query.end() ? std::string() : found->second;
}

// The body of the request. Returns nullopt until the request has arrived completely.
std::optional<std::string_view> bodyOf(std::string_view request) {
  constexpr std::string_view HEAD_END = "\r\n\r\n", LENGTH = "Content-Length: ";
  auto end = request.find(HEAD_END), length = request.find(LENGTH);
  if (end == request.npos) return {};
  auto body = request.substr(end + HEAD_END.size());
  if (length < end && body.size() < std::strtoul(&request[length + LENGTH.size()], nullptr, 10)) return {};
  return body;
}

}  // namespace

void Web::visit(std::unique_ptr<Transport> line) { visits_.push_back({std::move(line), {}, now_}); }

void Web::step(int64_t now) {
  now_ = now;
  bool hashed = false;  // checking a password takes 70 ms, so each step checks only one; otherwise many logins would stop the world
  std::erase_if(visits_, [&](Visit& visit) {
    visit.request += visit.line->receive();
    auto body = bodyOf(visit.request);
    if (!body) return visit.line->state() == Transport::State::Closed || visit.request.size() > MOST_BYTES || now - visit.since > PATIENCE;
    auto words = splitString(visit.request.substr(0, visit.request.find("\r\n")), " ");
    if (words.size() > 1 && words[1].starts_with(LOGIN) && std::exchange(hashed, true)) return false;
    Answer answer{400, {}};
    if (words.size() == 3 && (words[0] == "GET" || words[0] == "POST")) answer = get(words[1], *body);
    visit.line->send("HTTP/1.1 " + std::to_string(answer.status) + " \r\nContent-Length: " + std::to_string(answer.body.size()) +
                     "\r\nConnection: close\r\n\r\n" + answer.body);
    visit.line->close();
    return true;
  });
}

std::string Web::address(std::string_view path) const { return "http://127.0.0.1:" + std::to_string(port) + std::string(path); }

Query Web::readQuery(std::string_view text) {
  Query query;
  for (auto& pair : splitString(text, "&"))
    if (auto sign = pair.find('='); sign != pair.npos) query[pair.substr(0, sign)] = unescape(pair.substr(sign + 1));
  return query;
}

Web::Answer Web::get(std::string_view request, std::string_view form) {
  if (trouble_.webError) return {trouble_.webError, {}};
  auto mark = std::min(request.find('?'), request.size());
  auto path = request.substr(0, mark);
  if (path == "/urlconfig/url.txt") return {200, "-1###" + address("/update/") + "\n0###" + address("/update/") + "\n"};
  if (path == "/update/version.txt") return {200, packetList()};
  if (path.starts_with("/update/") && path.ends_with(".zip")) {
    auto found = packets.find(path.substr(8, path.size() - 12));
    if (found == packets.end()) return {404, {}};
    return {200, trouble_.damagedPackets ? found->second.substr(0, found->second.size() / 2) : found->second};
  }
  auto query = readQuery(request.substr(std::min(mark + 1, request.size())));
  query.merge(readQuery(form));
  if (path.starts_with(LOGIN)) return {200, login(query)};
  if (path == "/gate") return {200, gate()};
  for (auto& topic : world_.topics())
    if (auto page = topic->page(path, query)) {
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
  auto name = find(query, "user_name"), password = find(query, "password");
  auto account = store_.accountLike("sandbox_" + name);
  if (name.find_first_not_of(' ') == name.npos || name.size() > 64 || password.empty() || !store_.admit(account, password))
    return Json::object().set("rs", Json::of(2)).set("msg", Json::of("")).dump();
  int time = static_cast<int>(now_ / 1000);
  auto servers = Json::list().push(serverEntry(FIRST_SERVER, "S1-青云镇")).push(serverEntry(TRIAL_SERVER, "S2-体验服"));
  auto data = Json::object();
  data.set("user_name", Json::of(account)).set("time", Json::of(time)).set("sign", Json::of(store_.signature(account, time)));
  data.set("agent_id", Json::of(0)).set("access_token", Json::of("")).set("isimei", Json::of("0"));
  data.set("last_server", Json::list().push(Json::of(FIRST_SERVER))).set("server_list", servers);
  return Json::object().set("rs", Json::of(1)).set("msg", Json::of("")).set("data", data).dump();
}

Json Web::serverEntry(int id, std::string_view title) const {
  auto server = Json::object();
  server.set("server_id", Json::of(id)).set("title", Json::of(http::escape(title))).set("state", Json::of(1));
  server.set("is_pay", Json::of(0)).set("msg", Json::of("")).set("url", Json::of(http::escape(address("/gate"))));
  return server;
}

std::string Web::gate() const {
  auto data = Json::object();
  data.set("ip", Json::of("127.0.0.1")).set("port", Json::of(gamePort));
  data.set("position", Json::of(trouble_.queue)).set("num", Json::of(trouble_.queue)).set("low", Json::of(1));
  return Json::object().set("rs", Json::of(1)).set("data", data).dump();
}

}  // namespace sandbox
