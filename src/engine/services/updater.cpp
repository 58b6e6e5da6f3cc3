/*
 * Downloads an update packet, unpacks it and reports to one listener for each kind of event.
 * download() and unpack() both go through UpdaterState::start(), which runs one piece of work at a
 * time in the background. That work leaves its percentage in an atomic number, which step() and
 * the end of the work pass on to the handlers. A packet gets its final name only when it is
 * complete, so unpack() does not meet half a download. Neither method takes the lock; that is left
 * to the caller of tryLock().
 */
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
// Needs size_t, because 2 << 30 is 2147483648, one more than a 32-bit int can hold.
constexpr size_t MAX_PACKET_BYTES = size_t{2} << 30;  // before it is unpacked

// Without a user folder the path is empty instead of "/packet.zip", and PacketFile then reports
// ENOENT.
std::string packetPath() { return files::userFolder().empty() ? "" : files::userFolder() + "/packet.zip"; }

// A handler may use its owner, so it is called only while the owner is alive. A second set()
// replaces the first handler.
template <class... Args>
struct Listener {
  LifeLine owner;
  Handler<Args...> handler;
  void set(const Owner& target, std::function<void(Args...)> function) {
    owner = target.lifeLine();
    handler = std::move(function);
  }
  void operator()(Args... args) const {
    if (owner.isAlive()) handler(args...);
  }
};

struct UpdaterState : Owner {
  Listener<PacketUpdater::Error, std::string> error;
  Listener<int> progress;
  Listener<PacketUpdater::Status> status;
  std::atomic<int> percent = -1;  // written by the background thread; -1 = no progress yet
  int reportedPercent = -1;
  bool hasUnreportedStart = false;  // unpacking has begun, but no handler knows yet
  int lockedFolder = -1;            // file descriptor of the user folder, which is locked during an update
  std::weak_ptr<void> running;      // expires with the callback of the current work, also when the application stops
  bool isBusy() const { return !running.expired(); }

  struct Failure {
    PacketUpdater::Error error;
    std::string why;
  };
  // Runs `work` in the background, then reports `successStatus`, or the failure that `work` has returned.
  void start(background::Lane lane, PacketUpdater::Status successStatus, std::function<std::optional<Failure>()> work) {
    if (isBusy()) return logLine("packet updater: one thing at a time");
    // Once start() has returned, only the callback keeps this mark alive. isBusy() therefore
    // becomes false even if the callback is destroyed without having been called.
    auto runningMark = std::make_shared<char>();
    running = runningMark;
    // Otherwise a second download would stay silent until it had passed the last percentage of the
    // first.
    percent = reportedPercent = -1;
    background::run(lane, *this, std::move(work), [this, successStatus, runningMark](std::optional<Failure> failure) {
      // Work may end between two calls of step(). Its start and last percentage still have to
      // reach the handlers before its result does.
      reportProgress();
      running.reset();  // comes first, because the handler may start the next work
      if (!failure) return status(successStatus);
      logLine("packet updater: " + failure->why);
      error(failure->error, failure->why);
    });
  }
  void reportProgress() {
    // Cleared before the handler is called, so that a handler that calls step() does not announce
    // the start again.
    bool hasStarted = std::exchange(hasUnreportedStart, false);
    if (hasStarted) status(PacketUpdater::unpackStarted);
    int current = percent;
    // After 40 has been reported, another 40 is skipped and 43 is passed on. A percentage of -1 is
    // not reported at all.
    if (current <= reportedPercent) return;
    reportedPercent = current;
    progress(current);
  }
};

UpdaterState& updaterState() {
  static UpdaterState state;
  return state;
}

// Writes a packet to a temporary file, which save() then renames.
class PacketFile {
 public:
  explicit PacketFile(const std::string& path) : path_(path), temporaryPath_(path + ".part") {
    std::error_code error;
    if (!path.empty()) fs::create_directories(fs::path(path).parent_path(), error);
    if (!path.empty()) file_.reset(std::fopen(temporaryPath_.c_str(), "wb"));
    if (!file_) diskError_ = path.empty() ? ENOENT : errno;  // a test may have no user folder
  }
  ~PacketFile() {
    // The file is still open here, because file_ closes it after this body. POSIX allows the
    // removal of an open file.
    if (!isSaved_) std::remove(temporaryPath_.c_str());
  }
  bool write(std::string_view bytes) {
    if (std::fwrite(bytes.data(), 1, bytes.size(), file_.get()) != bytes.size()) diskError_ = errno;
    return diskError_ == 0;
  }
  bool save() {
    // The order matters: fsync() can store only what fflush() has handed to the system, and the
    // rename must come last so that the final name never stands for half-written contents. A step
    // that fails skips the rest.
    isSaved_ = std::fflush(file_.get()) == 0 && fsync(fileno(file_.get())) == 0 && std::rename(temporaryPath_.c_str(), path_.c_str()) == 0;
    if (!isSaved_) diskError_ = errno;
    return isSaved_;
  }
  int diskError() const { return diskError_; }  // error number; 0 = none

 private:
  std::string path_, temporaryPath_;
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> file_{nullptr, std::fclose};
  int diskError_ = 0;
  bool isSaved_ = false;
};

// `testReply` is the packet in tests, which have no web.
bool fetchInto(PacketFile& file, const std::string& url, const std::optional<std::string>& testReply) {
  auto write = [&file](std::string_view bytes) { return file.write(bytes); };
  if (testReply) return !testReply->empty() && write(*testReply);
  // Touches only the atomic number, because the work runs on the background thread.
  // reportProgress() calls the handler.
  auto notePercent = [](int percent) { updaterState().percent = percent; };
  return Fetch{url, 0, MAX_PACKET_BYTES, write, notePercent}.run();
}

std::optional<UpdaterState::Failure> fetchPacket(const std::string& url, const std::string& path,
                                                 const std::optional<std::string>& testReply) {
  PacketFile file(path);
  // Each step needs the one before it: write() and save() use file_, which is null if the file
  // could not be opened.
  bool isSaved = file.diskError() == 0 && fetchInto(file, url, testReply) && file.save();
  if (isSaved) return {};
  // A failed write can make the fetch fail as well, so the network is blamed only if no disk error
  // was noted.
  if (file.diskError() == 0) return UpdaterState::Failure{PacketUpdater::network, "no packet from " + withoutQuery(url)};
  return UpdaterState::Failure{PacketUpdater::file, "cannot write " + path + ": " + std::generic_category().message(file.diskError())};
}
}  // namespace

PacketUpdater& packetUpdater() {
  static PacketUpdater updater;
  return updater;
}

bool PacketUpdater::tryLock() {
  // A lock of flock() belongs to the opened file, not to the process, so our own earlier
  // descriptor would block the new one.
  unlock();
  int folder = open(files::userFolder().c_str(), O_RDONLY | O_CLOEXEC);
  updaterState().lockedFolder = folder;
  // False only if the folder is locked through another descriptor. Any other failure gives true:
  // if the folder cannot be opened, flock(-1) fails with EBADF and the update may go on without a
  // lock.
  return flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

void PacketUpdater::unlock() {
  int folder = std::exchange(updaterState().lockedFolder, -1);
  // Closing the descriptor also releases the lock.
  if (folder >= 0) close(folder);
}

void PacketUpdater::download(std::string_view url) {
  // The work runs later, when the text behind `url` may be gone, so it gets its own copy. The path
  // and the test reply are also fixed now.
  updaterState().start(background::Lane::network, downloaded,
                       [url = std::string(url), path = packetPath(), reply = testReply(url)] { return fetchPacket(url, path, reply); });
}

void PacketUpdater::unpack() {
  // Has to come before start(), which makes isBusy() true. If other work is running, start()
  // refuses this one, and no start may be announced.
  updaterState().hasUnreportedStart = !updaterState().isBusy();
  auto work = [path = packetPath(), temporaryFolder = files::userFolder() + "/unpacking",
               folder = files::updateFolder()]() -> std::optional<UpdaterState::Failure> {
    UnpackProblem problem = unpackInto(path, temporaryFolder, folder);
    if (problem.why.empty()) return {};
    return UpdaterState::Failure{problem.isOfDisk ? file : unpacking, problem.why};
  };
  updaterState().start(background::Lane::files, unpacked, std::move(work));
}

void PacketUpdater::deleteDownload() {
  std::error_code error;
  fs::remove(packetPath(), error);
}

// An unfinished download does not count, because it still has the name ending in ".part".
bool PacketUpdater::hasDownload() const {
  std::error_code error;
  return fs::exists(packetPath(), error);
}

void PacketUpdater::onError(Owner& owner, std::function<void(Error, std::string)> handler) {
  updaterState().error.set(owner, std::move(handler));
}
void PacketUpdater::onProgress(Owner& owner, std::function<void(int)> handler) { updaterState().progress.set(owner, std::move(handler)); }
void PacketUpdater::onStatus(Owner& owner, std::function<void(Status)> handler) { updaterState().status.set(owner, std::move(handler)); }
// Has to be called repeatedly during the work, or the handlers hear nothing until its end.
void PacketUpdater::step() { updaterState().reportProgress(); }
