#pragma once
// Sound, settings on the disk, HTTP, packets, and the bridge to a channel's SDK.
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ref.h"

// Without a sound device or a file: silence and a line in the console.
class Audio {
 public:
  void preload(std::string_view path);
  int play(std::string_view path);                          // a handle for stop(); 0 = nothing plays
  void stop(int handle);
  void music(std::string_view path, bool loop = true);      // the same path again goes on playing
  void stopMusic();                                         // keeps its data
  void muteEffects(bool value);
  void muteMusic(bool value);
  std::string playing() const;                              // the path of the music; "" = none
  std::string lastEffect() const;                           // for tests
};
Audio& audio();

// Text, whole numbers and flags by key. Missing means "", 0, false.
class Storage {
 public:
  std::string text(std::string_view key) const;
  int64_t number(std::string_view key) const;               // also of a number stored as text
  bool flag(std::string_view key) const;
  bool has(std::string_view key) const;
  void text(std::string_view key, std::string_view value);
  void number(std::string_view key, int64_t value);
  void flag(std::string_view key, bool value);
  void remove(std::string_view key);
  void flush();                                             // on the disk at the latest at the end of this frame
};
Storage& storage();

namespace http {
// The body, empty after a failure. Only http and https; certificates are checked. Logs leave out the query.
void get(std::string_view url, Owner& owner, std::function<void(std::string body)> done);
struct Limits { int seconds = 20; size_t bytes = 8u << 20; };
void limits(Limits limits);
std::string escape(std::string_view value);                 // for one value of a query
}

// Fetches one packet and unpacks it into the update folder: data only, checked, and whole or not at all.
class PacketUpdater {
 public:
  enum Error { file = 0, network = 1, unpacking = 3 };
  enum Status { downloaded = 4, unpackStarted = 5, unpacked = 6 };
  void download(std::string_view url);
  void unpack();                                            // takes the fetched file, also from an earlier run of the program
  void discard();
  bool waiting() const;                                     // a fetched file lies there
  void emptyUpdateFolder();                                 // files of an older build would hide newer ones
  void onError(Owner& owner, std::function<void(Error, std::string why)> handler);
  void onProgress(Owner& owner, std::function<void(int percent)> handler);
  void onStatus(Owner& owner, std::function<void(Status)> handler);
};
PacketUpdater& packetUpdater();

// Values are joined by "#@$", which is taken out of each value first. The log shows codes only.
class SdkBridge {
 public:
  virtual ~SdkBridge() = default;
  virtual int sdkId() = 0;
  virtual std::string call(int code, const std::vector<std::string>& values) = 0;
  void onCallback(std::function<void(int code, std::string text)> handler) { handler_ = std::move(handler); }
  void report(int code, std::string text = {});             // arrives in a later frame

 private:
  std::function<void(int, std::string)> handler_;
};
SdkBridge& sdkBridge();                                     // desktops have a stand-in with id 0 that answers nothing
void useSdkBridge(SdkBridge* bridge);                       // nullptr = the stand-in of the platform
SdkBridge& testSdkBridge();                                 // answers version, channel and name; reports on demand
