/*
 * Downloads over HTTP and HTTPS with libcurl. http::get() hands the work to a background lane,
 * where Fetch::run() blocks while curl calls the two functions of RunningFetch for data and
 * progress. The limits are copied when get() is called, so setLimits() affects later calls. A test
 * server replaces the network in get(); Fetch::run() does not ask it, so code that calls run()
 * directly has to try testReply() first.
 */
#include <curl/curl.h>

#include <cstdlib>
#include <memory>

#include "engine/base/background.h"
#include "engine/base/log.h"
#include "engine/services/fetch.h"
#include "engine/services/services.h"

namespace {
http::Limits& currentLimits() {
  static http::Limits limits;
  return limits;
}
std::function<std::string(std::string_view)>& testServer() {
  static std::function<std::string(std::string_view)> server;
  return server;
}

// Lives on the stack of Fetch::run(), which is long enough because curl uses the pointer only
// during the transfer. `percent` starts at -1 so that 0 is reported too.
struct RunningFetch {
  const Fetch& fetch;
  size_t receivedBytes = 0;
  int percent = -1;

  // Counts a piece before checking it, so the piece that exceeds the limit is not passed on. With
  // maxBytes = 100 and pieces of 60 and 50 bytes, the count becomes 110 and the transfer ends.
  // run() recognises this case by the count.
  static size_t onData(char* bytes, size_t, size_t size, void* self) {
    auto& running = *static_cast<RunningFetch*>(self);
    running.receivedBytes += size;
    bool goesOn = running.receivedBytes <= running.fetch.maxBytes && running.fetch.onData({bytes, size});
    return goesOn ? size : CURL_WRITEFUNC_ERROR;
  }
  static int onProgress(void* self, curl_off_t totalBytes, curl_off_t receivedBytes, curl_off_t, curl_off_t) {
    auto& running = *static_cast<RunningFetch*>(self);
    // The total is 0 while the length of the reply is unknown.
    int percent = totalBytes > 0 ? static_cast<int>(receivedBytes * 100 / totalBytes) : 0;
    if (percent > running.percent && running.fetch.onProgress) {
      running.percent = percent;
      running.fetch.onProgress(percent);
    }
    // A value other than 0 makes curl abort. Curl also calls this while no data arrives, so a
    // stalled download ends when the game quits.
    return background::isStopping();
  }
};

bool startLibrary() {
  bool started = curl_global_init(CURL_GLOBAL_DEFAULT) == CURLE_OK;
  std::atexit(background::stop);  // the background threads end before the libraries clean up
  return started;
}
}  // namespace

std::string withoutQuery(std::string_view url) {
  url = url.substr(0, url.find_first_of("?#"));
  size_t host = url.find("//");
  host = host == url.npos ? 0 : host + 2;
  size_t at = url.substr(0, url.find('/', host)).rfind('@');
  bool hasUserName = at != url.npos && at >= host;
  return std::string(url.substr(0, host)) + std::string(url.substr(hasUserName ? at + 1 : host));
}

std::optional<std::string> testReply(std::string_view url) { return testServer() ? std::optional(testServer()(url)) : std::nullopt; }

bool Fetch::run() const {
  // A static local is initialised once, even if several threads get here together.
  static const bool started = startLibrary();
  std::unique_ptr<CURL, void (*)(CURL*)> curl(started ? curl_easy_init() : nullptr, curl_easy_cleanup);
  if (!curl) return false;
  RunningFetch running{*this};
  curl_easy_setopt(curl.get(), CURLOPT_URL, url.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "http,https");
  // A download that begins with https must not be redirected to unencrypted http.
  curl_easy_setopt(curl.get(), CURLOPT_REDIR_PROTOCOLS_STR, url.starts_with("http:") ? "http,https" : "https");
  for (const char* thisMachine : {"http://127.", "http://localhost", "http://[::1]"})
    if (withoutQuery(url).starts_with(thisMachine)) curl_easy_setopt(curl.get(), CURLOPT_PROXY, "");  // a proxy cannot reach it
  curl_easy_setopt(curl.get(), CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_MAXREDIRS, 5L);
  // Turns a status of 400 or more into a failure, so that an error page is not taken for the
  // reply.
  curl_easy_setopt(curl.get(), CURLOPT_FAILONERROR, 1L);
  // Without this, curl may use signals for timeouts, which does not work with several threads.
  curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_QUICK_EXIT, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_CONNECTTIMEOUT, 10L);
  curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT, static_cast<long>(maxSeconds));
  curl_easy_setopt(curl.get(), CURLOPT_LOW_SPEED_LIMIT, 1024L);
  curl_easy_setopt(curl.get(), CURLOPT_LOW_SPEED_TIME, static_cast<long>(maxSlowSeconds));
  curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, RunningFetch::onData);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &running);
  curl_easy_setopt(curl.get(), CURLOPT_XFERINFOFUNCTION, RunningFetch::onProgress);
  curl_easy_setopt(curl.get(), CURLOPT_XFERINFODATA, &running);
  // Curl calls onProgress() only if this is 0. Without it, stopping would go unnoticed.
  curl_easy_setopt(curl.get(), CURLOPT_NOPROGRESS, 0L);
  CURLcode result = curl_easy_perform(curl.get());
  if (result == CURLE_OK) return true;
  long status = 0;
  curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
  // Curl would report a reply that is too long as a write error, so the reason is set here.
  std::string reason = running.receivedBytes > maxBytes ? "the reply is too long" : curl_easy_strerror(result);
  if (!background::isStopping())
    logLine("no reply from " + withoutQuery(url) + ": " + reason + (status >= 400 ? ", status " + std::to_string(status) : ""));
  return false;
}

namespace http {
void get(std::string_view url, Owner& owner, std::function<void(std::string)> done) {
  if (auto reply = testReply(url)) return background::run(background::Lane::files, owner, [reply] { return *reply; }, std::move(done));
  // The work outlives this call, so it holds its own copy of the URL instead of the view.
  auto work = [url = std::string(url), limits = currentLimits()] {
    std::string body;
    auto append = [&](std::string_view piece) {
      body += piece;
      return true;
    };
    // The values follow the order of the fields in Fetch. After a failure the part already
    // received is dropped, so `done` cannot tell a failure from an empty reply.
    return Fetch{url, limits.maxSeconds, limits.maxBytes, append}.run() ? body : "";
  };
  background::run(background::Lane::network, owner, work, std::move(done));
}

void setLimits(Limits limits) { currentLimits() = limits; }
void setTestServer(std::function<std::string(std::string_view)> server) { testServer() = std::move(server); }

// For a single value, not a whole URL, because '/' and '&' are escaped too. A blank (0x20) becomes
// "%20". Text in UTF-8 is escaped byte by byte, and the check for 0x80 keeps isalnum() from
// accepting such bytes in some locales.
std::string escape(std::string_view value) {
  std::string escaped;
  for (char c : value) {
    auto byte = static_cast<uint8_t>(c);
    if ((byte < 0x80 && std::isalnum(byte)) || c == '-' || c == '_' || c == '.' || c == '~') escaped += c;
    else escaped += {'%', "0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
  }
  return escaped;
}
}  // namespace http
