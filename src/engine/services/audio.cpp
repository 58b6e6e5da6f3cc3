/*
 * Plays effects and one piece of music through a mixer, while the sound device is opened and
 * closed on detached threads. After open(), repeated calls of step() start an attempt to open a
 * device and pick up its result in a later call. The wanted piece is remembered apart from the
 * opened file, so music can resume after muting.
 */
#include <chrono>
#include <future>
#include <map>
#include <thread>

#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/services/files.h"
#include "engine/services/mixer.h"
#include "engine/services/services.h"

namespace {
// Runs `work` on a detached thread, because opening or closing the device never returns if the system's sound service hangs.
template <class Work>
auto runDetached(Work work) {
  std::packaged_task<decltype(work())()> task(std::move(work));
  // The future has to be taken before the task is moved into the thread. Unlike one from
  // std::async, it does not wait in its destructor.
  auto result = task.get_future();
  std::thread(std::move(task)).detach();
  return result;
}
}  // namespace

struct Audio::State {
  enum class Device { NotUsed, Missing, Open } device = Device::NotUsed;
  std::future<std::shared_ptr<SoundDevice>> openingDevice;
  int64_t nextTryAtMs = 0;
  std::map<std::string, std::vector<int16_t>, std::less<>> effects;  // samples by path; empty if the file is missing
  std::string lastEffect;
  std::string music;                     // the piece that is to be played
  std::unique_ptr<SoundFile> musicFile;  // contains openMusic, which may be an earlier piece
  std::string openMusic;
  bool loops = true, areEffectsMuted = false, isMusicMuted = false;
  Mixer mixer;  // destroyed before the sounds that it plays

  // Looks for a device every few seconds if there is none, because headphones may be plugged in later.
  void findDevice() {
    constexpr int64_t RETRY_DELAY_MS = 5000;
    if (openingDevice.valid()) return useOpenedDevice();
    if (device == Device::Open && mixer.hasLostDevice()) device = Device::Missing;
    if (device != Device::Missing || timeMs() < nextTryAtMs) return;
    // Counted from the start of an attempt: one begun at 12000 ms allows the next at 17000 ms, or
    // later if it is still pending then.
    nextTryAtMs = timeMs() + RETRY_DELAY_MS;
    openingDevice = runDetached([&mixer = mixer, lostDevice = mixer.releaseDevice()]() mutable {
      // The lost device is let go before a new one is opened, both away from the calling thread.
      lostDevice.reset();
      return std::make_shared<SoundDevice>(mixer);
    });
  }

  void useOpenedDevice() {
    if (openingDevice.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    // get() leaves the future invalid, so findDevice() can try again after a failure, with device
    // still Missing.
    auto opened = openingDevice.get();
    if (!opened->id) return logOnce("no sound", "no sound: " + opened->fault);
    device = Device::Open;
    mixer.use(std::move(opened));
  }

  static std::unique_ptr<SoundFile> open(std::string_view path, const char* kind) {
    std::string diskPath = files::diskPath(path);
    auto file = diskPath.empty() ? nullptr : SoundFile::open(diskPath);
    // After a true result the path is resolved anew; the recursion ends with an opened file or the
    // first false.
    if (!file && files::disableUpdatedFile(path)) return open(path, kind);
    if (!file) logOnce("sound " + std::string(path), std::string("no ") + kind + " " + std::string(path));
    return file;
  }

  const std::vector<int16_t>& effect(std::string_view path) {
    if (auto* known = findIn(effects, path)) return *known;
    auto file = open(path, "sound");
    // A missing file is stored as an empty list and not looked for again. References into a
    // std::map stay valid when other sounds are added.
    return effects.emplace(path, file ? file->readAll() : std::vector<int16_t>()).first->second;
  }

  void startMusic() {
    if (music.empty() || isMusicMuted || device == Device::NotUsed) return;
    mixer.stopMusic();
    // An open file is used again for the same piece, for example after unmuting. A piece that
    // failed to open is not retried until another one has been started.
    if (openMusic != music) musicFile = open(music, "music");
    openMusic = music;
    if (musicFile) mixer.playMusic(*musicFile, loops);
  }
};

Audio::Audio() : state_(std::make_unique<State>()) {}
Audio::~Audio() = default;

Audio& audio() {
  static Audio audio;
  return audio;
}

void Audio::preload(std::string_view path) {
  if (state_->device != State::Device::NotUsed) state_->effect(path);
}

bool Audio::playEffect(std::string_view path) {
  if (state_->areEffectsMuted) return false;
  state_->lastEffect = path;
  return state_->device == State::Device::Open && state_->mixer.playEffect(state_->effect(path));
}

void Audio::playMusic(std::string_view path, bool loop) {
  // The same path with another loop value starts the piece again.
  if (state_->music == path && state_->loops == loop) return;
  stopMusic();
  state_->music = path;
  state_->loops = loop;
  state_->startMusic();
}

void Audio::stopMusic() {
  // With the name cleared, muteMusic(false) has nothing to start.
  state_->music.clear();
  state_->mixer.stopMusic();
}

void Audio::muteEffects(bool value) {
  state_->areEffectsMuted = value;
  if (value) state_->mixer.stopEffects();
}

void Audio::muteMusic(bool value) {
  // Without this check a repeated false would restart the music that is playing.
  if (state_->isMusicMuted == value) return;
  state_->isMusicMuted = value;
  if (value) state_->mixer.stopMusic();
  else state_->startMusic();
}

std::string Audio::currentMusic() const { return state_->isMusicMuted ? "" : state_->music; }
std::string Audio::lastEffect() const { return state_->lastEffect; }

void Audio::open() { state_->device = State::Device::Missing; }
void Audio::step() { state_->findDevice(); }
void Audio::setPaused(bool value) {
  if (state_->device == State::Device::Open) state_->mixer.setPaused(value);
}
void Audio::close() {
  constexpr std::chrono::seconds CLOSE_TIMEOUT{1};
  if (state_->device != State::Device::NotUsed) {
    // The thread also takes over a pending opening and waits for it, so a device that arrives late
    // is released there. The caller waits a second at most.
    auto closed = runDetached([device = state_->mixer.releaseDevice(), openingDevice = std::move(state_->openingDevice)]() mutable {
      device.reset();
      if (openingDevice.valid()) openingDevice.get();
    });
    closed.wait_for(CLOSE_TIMEOUT);
  }
  state_ = std::make_unique<State>();
}
