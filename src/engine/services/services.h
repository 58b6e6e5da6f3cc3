#pragma once
// Sound, settings on the disk, HTTP, packets, and the bridge to a channel's SDK.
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

// Without a sound device or a file: silence and a line in the console.
class Audio {
 public:
  void preload(std::string_view path);
  bool play(std::string_view path);                     // false: it is not heard
  void music(std::string_view path, bool loop = true);  // the same path again goes on playing
  void stopMusic();                                     // keeps its data
  void muteEffects(bool value);
  void muteMusic(bool value);
  std::string playing() const;     // the path of the music; "" = none
  std::string lastEffect() const;  // for tests

  // For the application.
  void begin();            // before that all is silent
  void step();             // looks for a device
  void pause(bool value);  // in the background of a phone
  void close();

  Audio();
  ~Audio();

 private:
  struct Inside;
  std::unique_ptr<Inside> inside_;
};
Audio& audio();

// Text, whole numbers and flags by key. Missing means "", 0, false.
class Storage : public Owner {
 public:
  std::string text(std::string_view key) const { return value(key).asText(); }
  int64_t number(std::string_view key) const { return value(key).asInt(); }  // also of a number stored as text
  bool flag(std::string_view key) const { return value(key).asFlag(); }
  bool has(std::string_view key) const { return values_.contains(key); }
  void text(std::string_view key, std::string_view value) { set(key, Json::of(value)); }
  void number(std::string_view key, int64_t value) { set(key, Json::of(value)); }
  void flag(std::string_view key, bool value) { set(key, Json::of(value)); }
  void remove(std::string_view key);
  void flush();  // a worker writes them soon

  // For the application: the file to read and keep, and writing at once when the program may end.
  void open(std::string place);
  void write();

 private:
  Json value(std::string_view key) const;
  void set(std::string_view key, Json value);
  using Values = std::map<std::string, Json, std::less<>>;
  using Keys = std::set<std::string, std::less<>>;
  struct Disk;
  Values values_;
  Keys changed_;                // since the last writing
  std::shared_ptr<Disk> disk_;  // none = only in memory
};
Storage& storage();

namespace http {
// The body, empty after a failure. Only http and https; certificates are checked. Logs leave out the query.
void get(std::string_view url, Owner& owner, std::function<void(std::string body)> done);
struct Limits {
  int seconds = 20;
  size_t bytes = 8u << 20;
};
void limits(Limits limits);
std::string escape(std::string_view value);  // for one value of a query
// Tests stand in for the web, packets included: the body for a URL, "" = a failure. An empty function goes back to it.
void serve(std::function<std::string(std::string_view url)> server);
}  // namespace http

// Fetches one packet and unpacks it into the update folder: data only, checked, and whole or not at all.
class PacketUpdater {
 public:
  enum Error { file = 0, network = 1, unpacking = 3, othersTurn = 4 };
  enum Status { downloaded = 4, unpackStarted = 5, unpacked = 6 };
  // Clients that share a user folder install one after the other. False: it is another one's turn.
  bool begin();
  void end();
  void download(std::string_view url);
  void unpack();  // takes the fetched file, also from an earlier run of the program
  void discard();
  bool waiting() const;  // a fetched file lies there
  void onError(Owner& owner, std::function<void(Error, std::string why)> handler);
  void onProgress(Owner& owner, std::function<void(int percent)> handler);
  void onStatus(Owner& owner, std::function<void(Status)> handler);
  void step();  // called once a frame by the application
};
PacketUpdater& packetUpdater();

// Calls and reports are told apart by codes. The log shows codes only: values hold tokens and payment data.
class SdkBridge {
 public:
  virtual ~SdkBridge() = default;
  virtual int sdkId() = 0;
  std::string call(int code, const std::vector<std::string>& values = {});
  void onCallback(std::function<void(int code, std::string text)> handler) { handler_ = std::move(handler); }
  void report(int code, std::string text = {});  // from any thread; arrives in a later frame
  void step();                                   // called once a frame by the application

 protected:
  // Code and values joined by "#@$", which is taken out of each value first.
  virtual std::string answer(int code, const std::string& joined) = 0;

 private:
  Handler<int, std::string> handler_;
  std::mutex lock_;
  std::vector<std::pair<int, std::string>> reports_;
};
SdkBridge& sdkBridge();                // desktops have a stand-in with id 0 that answers nothing
void useSdkBridge(SdkBridge* bridge);  // nullptr = the stand-in of the platform

// For tests: answers the questions for version, channel and name; report() plays what the SDK would say.
class TestSdkBridge : public SdkBridge {
 public:
  int id = 100;
  std::map<int, std::string> answers{{13, "1.0"}, {14, "000001"}, {16, "tester"}};
  std::vector<std::string> calls;  // all that was asked, joined
  int sdkId() override { return id; }

 protected:
  std::string answer(int code, const std::string& joined) override;
};
TestSdkBridge& testSdkBridge();
