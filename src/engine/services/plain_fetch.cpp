#include "engine/services/plain_fetch.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cstdlib>
#include <optional>
#include <thread>

#include "engine/app/app.h"
#include "engine/base/background.h"
#include "engine/services/socket.h"

namespace {
constexpr std::string_view SCHEME = "http://", END_OF_HEAD = "\r\n\r\n";
constexpr size_t LONGEST_HEAD = 64 << 10;

std::string_view hostAndPort(std::string_view url) { return url.substr(SCHEME.size(), url.find('/', SCHEME.size()) - SCHEME.size()); }

// Reads digits up to the first other character: "200 OK" gives 200. No digit at the front, or a
// number too large for size_t, gives nullopt.
std::optional<size_t> leadingNumber(std::string_view text) {
  size_t number = 0;
  return std::from_chars(text.data(), text.data() + text.size(), number).ec == std::errc() ? std::optional(number) : std::nullopt;
}

// The line break before the name keeps it from matching in the middle of a line. Only the head is
// turned to lower case, so `lowerName` must be lower case already. A missing header gives "".
std::string_view headerValue(std::string_view head, std::string_view lowerName) {
  std::string start = "\r\n" + std::string(lowerName) + ":";
  auto found = std::ranges::search(head, start, {}, [](char c) { return static_cast<char>(std::tolower(static_cast<uint8_t>(c))); });
  std::string_view rest(found.end(), head.end());
  rest.remove_prefix(std::min(rest.size(), rest.find_first_not_of(" \t")));
  return rest.substr(0, rest.find('\r'));
}

// A server may keep the line open after a reply whose length it has told.
bool isComplete(std::string_view bytes) {
  size_t head = bytes.find(END_OF_HEAD);
  // Without a readable length the result stays false, and fetchPlain() reads until the server
  // closes.
  auto length = head == bytes.npos ? std::nullopt : leadingNumber(headerValue(bytes.substr(0, head), "content-length"));
  return length && bytes.size() - head - END_OF_HEAD.size() >= *length;
}

// Seen from the path /a/b?x=1, "c" leads to /a/c, "?y" to /a/b?y and "/c" to /c on the same
// server. The query is cut off first, because a slash in it would mislead rfind().
std::string wholeAddress(std::string_view from, std::string_view location) {
  if (location.empty() || location.substr(0, location.find_first_of("/?")).ends_with(':')) return std::string(location);
  if (location.starts_with("//")) return "http:" + std::string(location);
  if (location.starts_with('/')) return std::string(SCHEME).append(hostAndPort(from)).append(location);
  from = from.substr(0, from.find('?'));
  return std::string(location.starts_with('?') ? from : from.substr(0, from.rfind('/') + 1)).append(location);
}
}  // namespace

bool isPlainAddress(std::string_view url) {
  if (!url.starts_with(SCHEME) || url.find('/', SCHEME.size()) == url.npos) return false;
  if (std::getenv("http_proxy") || std::getenv("all_proxy") || std::getenv("ALL_PROXY")) return false;
  // A bracket would bring colons that fetchPlain() takes for the start of the port, and a space or
  // line break would end the request line early.
  return hostAndPort(url).find_first_of("@[?%") == url.npos &&
         std::ranges::all_of(url, [](char c) { return c > ' ' && c < 127 && c != '#'; });
}

PlainReply parseReply(std::string_view url, std::string_view bytes) {
  constexpr size_t STATUS_AT = std::string_view("HTTP/1.1 ").size();
  size_t end = bytes.find(END_OF_HEAD);
  std::string_view head = bytes.substr(0, end);
  auto status = head.starts_with("HTTP/1.") && head.size() > STATUS_AT ? leadingNumber(head.substr(STATUS_AT, 3)) : std::nullopt;
  if (end == bytes.npos || !status || !headerValue(head, "transfer-encoding").empty()) return {"the reply cannot be read"};
  std::string_view body = bytes.substr(end + END_OF_HEAD.size());
  size_t length = leadingNumber(headerValue(head, "content-length")).value_or(body.size());
  if (body.size() < length) return {"the reply is cut off"};
  return {"", static_cast<int>(*status), std::string(body.substr(0, length)), wholeAddress(url, headerValue(head, "location"))};
}

PlainReply fetchPlain(std::string_view url, int seconds, size_t mostBytes) {
  constexpr size_t USUAL_PORT = 80, LAST_PORT = 65535;
  std::string_view server = hostAndPort(url), host = server.substr(0, server.find(':'));
  auto port = host == server ? USUAL_PORT : leadingNumber(server.substr(host.size() + 1));
  if (!port || *port > LAST_PORT) return {"no such port"};
  auto line = tcpTransport(std::string(host), static_cast<int>(*port));
  // To version 1.0 a server answers in one piece.
  std::string request = "GET " + std::string(url.substr(SCHEME.size() + server.size())) + " HTTP/1.0\r\nHost: " + std::string(server) +
                        "\r\nAccept: */*\r\n\r\n";
  std::string bytes;
  for (Stopwatch watch; line->state() != Transport::State::Closed && !isComplete(bytes);) {
    if (background::ending() || watch.ms() > seconds * 1000.0) return {"it takes too long"};
    // The exchange empties the request, so it is sent once, and a request that is still there
    // after the loop means that no connection was made.
    if (line->state() == Transport::State::Open && !request.empty()) line->send(std::exchange(request, ""));
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    bytes += line->receive();
    // Leaves room for the head; the exact limit for the body is checked after parsing.
    if (bytes.size() > mostBytes + LONGEST_HEAD) return {"the reply is too long"};
  }
  if (!request.empty()) return {"no connection"};
  PlainReply reply = parseReply(url, bytes);
  return reply.body.size() > mostBytes ? PlainReply{"the reply is too long"} : reply;
}
