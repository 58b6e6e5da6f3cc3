#pragma once
// Engine services: sound, saved settings, HTTP, update packets, and the bridge to the SDK of a distribution channel.
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/handler.h"
#include "engine/base/json.h"
#include "engine/base/ref.h"

// Plays sounds and music. Stays silent and logs a line if there is no sound device or the file is missing.
class Audio {
 public:
  void preload(std::string_view path);
  bool playEffect(std::string_view path);                   // false if the sound is not heard
  void playMusic(std::string_view path, bool loop = true);  // if this music is already playing, it goes on
  void stopMusic();                                         // keeps the file open, in case the same music is played again
  void muteEffects(bool value);
  void muteMusic(bool value);
  std::string currentMusic() const;  // the path of the music; "" if there is none or it is muted
  std::string lastEffect() const;    // path of the latest sound effect, for tests

  // Only the application calls the next functions.
  void open();                 // everything is silent until this call
  void step();                 // looks for a sound device if there is none
  void setPaused(bool value);  // while the program is in the background of a phone
  void close();

  Audio();
  ~Audio();

 private:
  struct State;
  std::unique_ptr<State> state_;
};
Audio& audio();

// Saved settings: texts, whole numbers and flags by key. A missing key reads as "", 0 or false.
class Storage : public Owner {
 public:
  std::string text(std::string_view key) const { return value(key).asText(); }
  int64_t number(std::string_view key) const { return value(key).asInt(); }  // also reads a number that is stored as text
  bool flag(std::string_view key) const { return value(key).asFlag(); }
  bool has(std::string_view key) const { return values_.contains(key); }
  void text(std::string_view key, std::string_view value) { set(key, Json::of(value)); }
  void number(std::string_view key, int64_t value) { set(key, Json::of(value)); }
  void flag(std::string_view key, bool value) { set(key, Json::of(value)); }
  void remove(std::string_view key);
  void saveSoon();  // on a background thread

  // For the application: open() reads the settings from their file; saveNow() writes them immediately, because the program may end.
  void open(std::string diskPath);
  void saveNow();

 private:
  Json value(std::string_view key) const;
  void set(std::string_view key, Json value);
  using Values = std::map<std::string, Json, std::less<>>;
  using Keys = std::set<std::string, std::less<>>;
  struct File;
  Values values_;
  Keys changedKeys_;            // since the last saveSoon() or saveNow()
  std::shared_ptr<File> file_;  // nullptr = settings are kept only in memory
};
Storage& storage();

namespace http {
// `done` gets the body, which is empty after a failure. Only http and https URLs work, and certificates are checked. The log shows URLs
// without their query.
void get(std::string_view url, Owner& owner, std::function<void(std::string body)> done);
struct Limits {
  int maxSeconds = 20;
  size_t maxBytes = 8u << 20;
};
void setLimits(Limits limits);
std::string escape(std::string_view value);  // encodes one value of a query
// For tests: `server` replaces the web, also for update packets. It returns the body for a URL, or "" for a failure. An empty function
// restores the web.
void setTestServer(std::function<std::string(std::string_view url)> server);
}  // namespace http

// Downloads an update packet, which contains only data, and unpacks it into the update folder. The packet is checked completely before its
// files are moved to the update folder.
class PacketUpdater {
 public:
  enum Error { file = 0, network = 1, unpacking = 3, lockedByOther = 4 };
  enum Status { downloaded = 4, unpackStarted = 5, unpacked = 6 };
  // Clients that share a user folder install one after the other. Returns false while another client is installing.
  bool tryLock();
  void unlock();
  void download(std::string_view url);
  void unpack();  // unpacks the downloaded file, also if an earlier run of the program downloaded it
  void deleteDownload();
  bool hasDownload() const;
  void onError(Owner& owner, std::function<void(Error, std::string why)> handler);
  void onProgress(Owner& owner, std::function<void(int percent)> handler);
  void onStatus(Owner& owner, std::function<void(Status)> handler);
  void step();  // called once a frame by the application
};
PacketUpdater& packetUpdater();

// Calls the functions of the distribution channel's SDK and receives its reports, both identified by codes. The log shows only the codes,
// because the values contain tokens and payment data.
class SdkBridge {
 public:
  virtual ~SdkBridge() = default;
  virtual int sdkId() = 0;
  std::string call(int code, const std::vector<std::string>& values = {});
  void onCallback(std::function<void(int code, std::string text)> handler) { handler_ = std::move(handler); }
  void report(int code, std::string text = {});  // may be called on any thread; the handler gets the report in a later frame
  void step();                                   // called once a frame by the application

 protected:
  // `joined` contains the code and the values, separated by "#@$", which is removed from the values first.
  virtual std::string answer(int code, const std::string& joined) = 0;

 private:
  Handler<int, std::string> handler_;
  std::mutex lock_;
  std::vector<std::pair<int, std::string>> reports_;
};
SdkBridge& sdkBridge();                // on desktops a dummy, which has the id 0 and answers nothing
void useSdkBridge(SdkBridge* bridge);  // nullptr = the dummy

// For tests: answers the calls for version, distribution channel and name. Tests call report() instead of the SDK.
class TestSdkBridge : public SdkBridge {
 public:
  int id = 100;
  std::map<int, std::string> answers{{13, "1.0"}, {14, "000001"}, {16, "tester"}};
  std::vector<std::string> calls;  // all calls so far, each with its code and values joined
  int sdkId() override { return id; }

 protected:
  std::string answer(int code, const std::string& joined) override;
};
TestSdkBridge& testSdkBridge();
