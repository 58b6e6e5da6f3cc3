#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <filesystem>

#include "engine/base/background.h"
#include "engine/base/handler.h"
#include "engine/base/log.h"
#include "engine/services/fetch.h"
#include "engine/services/files.h"
#include "engine/services/services.h"
#include "engine/services/unpack.h"

namespace fs = std::filesystem;

namespace {
constexpr size_t MOST_PACKET_BYTES = size_t{2} << 30;  // limit for a downloaded update packet, before it is unpacked

std::string packet() { return files::userFolder().empty() ? "" : files::userFolder() + "/packet.zip"; }

template <class... Args>
struct Listener {
  LifeLine owner;
  Handler<Args...> handler;
  void set(const Owner& target, std::function<void(Args...)> function) {
    owner = target.lifeLine();
    handler = std::move(function);
  }
  void operator()(Args... args) const {
    if (owner.alive()) handler(args...);
  }
};

struct State : Owner {
  Listener<PacketUpdater::Error, std::string> error;
  Listener<int> progress;
  Listener<PacketUpdater::Status> status;
  std::atomic<int> percent = -1;  // written by the background thread; -1 = no progress yet
  int told = -1;
  bool unpackBegun = false;
  int turn = -1;                // file descriptor of the user folder, which is locked during an update
  std::weak_ptr<void> running;  // expires with the callback of the current work, also when the application stops
  bool busy() const { return !running.expired(); }

  struct Failure {
    PacketUpdater::Error error;
    std::string why;
  };
  // Runs `work` in the background, then reports `good`, or the failure that `work` has returned.
  void start(background::Lane lane, PacketUpdater::Status good, std::function<std::optional<Failure>()> work) {
    if (busy()) return logLine("packet updater: one thing at a time");
    auto mark = std::make_shared<char>();
    running = mark;
    percent = told = -1;
    background::run(lane, *this, std::move(work), [this, good, mark](std::optional<Failure> failure) {
      tell();
      running.reset();  // comes first, because the handler may start the next work
      if (!failure) return status(good);
      logLine("packet updater: " + failure->why);
      error(failure->error, failure->why);
    });
  }
  void tell() {
    if (std::exchange(unpackBegun, false)) status(PacketUpdater::unpackStarted);
    if (int now = percent; now > told) progress(told = now);
  }
};

State& state() {
  static State state;
  return state;
}

std::optional<State::Failure> fetchPacket(const std::string& url, const std::string& place, const std::optional<std::string>& reply) {
  std::string aside = place + ".part";
  int problem = 0;  // error number of the disk; 0 = none
  auto fail = [&] {
    std::remove(aside.c_str());
    return problem ? State::Failure{PacketUpdater::file, "cannot write " + place + ": " + std::generic_category().message(problem)}
                   : State::Failure{PacketUpdater::network, "no packet from " + withoutQuery(url)};
  };
  if (place.empty()) return problem = ENOENT, fail();  // a test may have no user folder
  std::error_code error;
  fs::create_directories(fs::path(place).parent_path(), error);
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(aside.c_str(), "wb"), std::fclose);
  if (!file) return problem = errno, fail();
  auto take = [&](std::string_view piece) {
    if (std::fwrite(piece.data(), 1, piece.size(), file.get()) != piece.size()) problem = errno;
    return problem == 0;
  };
  bool fetched =
      reply ? !reply->empty() && take(*reply) : Fetch{url, 0, MOST_PACKET_BYTES, take, [](int now) { state().percent = now; }}.run();
  if (!fetched) return fail();
  if (std::fflush(file.get()) != 0 || fsync(fileno(file.get())) != 0 || std::rename(aside.c_str(), place.c_str()) != 0)
    return problem = errno, fail();
  return {};
}
}  // namespace

PacketUpdater& packetUpdater() {
  static PacketUpdater updater;
  return updater;
}

bool PacketUpdater::begin() {
  end();
  state().turn = open(files::userFolder().c_str(), O_RDONLY | O_CLOEXEC);
  return flock(state().turn, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

void PacketUpdater::end() {
  if (state().turn >= 0) close(std::exchange(state().turn, -1));
}

void PacketUpdater::download(std::string_view url) {
  state().start(background::Lane::network, downloaded,
                [url = std::string(url), place = packet(), reply = testReply(url)] { return fetchPacket(url, place, reply); });
}

void PacketUpdater::unpack() {
  state().unpackBegun = !state().busy();
  state().start(background::Lane::files, unpacked,
                [place = packet(), aside = files::userFolder() + "/unpacking", into = files::updateFolder()] {
                  UnpackProblem problem = unpackInto(place, aside, into);
                  return problem.why.empty() ? std::nullopt : std::optional(State::Failure{problem.ofDisk ? file : unpacking, problem.why});
                });
}

void PacketUpdater::discard() {
  std::error_code error;
  fs::remove(packet(), error);
}

bool PacketUpdater::waiting() const {
  std::error_code error;
  return fs::exists(packet(), error);
}

void PacketUpdater::onError(Owner& owner, std::function<void(Error, std::string)> handler) { state().error.set(owner, std::move(handler)); }
void PacketUpdater::onProgress(Owner& owner, std::function<void(int)> handler) { state().progress.set(owner, std::move(handler)); }
void PacketUpdater::onStatus(Owner& owner, std::function<void(Status)> handler) { state().status.set(owner, std::move(handler)); }
void PacketUpdater::step() { state().tell(); }
