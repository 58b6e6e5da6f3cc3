#include <chrono>
#include <future>
#include <map>
#include <thread>

#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/services/files.h"
#include "engine/services/mixer.h"
#include "engine/services/services.h"

namespace {
// Runs `work` on a detached thread, because opening or closing the device never returns if the system's sound service hangs.
template <class Work>
auto aside(Work work) {
  std::packaged_task<decltype(work())()> task(std::move(work));
  auto result = task.get_future();
  std::thread(std::move(task)).detach();
  return result;
}
}  // namespace

struct Audio::Inside {
  enum class Device { Unwanted, Away, Open } device = Device::Unwanted;
  std::future<std::shared_ptr<SoundDevice>> sought;
  int64_t nextTry = 0;
  std::map<std::string, std::vector<int16_t>, std::less<>> effects;  // samples by path; empty if the file is missing
  std::string lastEffect, music, loaded;                             // `music` is to be played, `loaded` is open in musicFile
  std::unique_ptr<SoundFile> musicFile;
  bool loop = true, effectsMuted = false, musicMuted = false;
  Mixer mixer;  // destroyed before the sounds that it plays

  // Looks for a device every few seconds if there is none, because headphones may be plugged in later.
  void seek() {
    constexpr int64_t PAUSE = 5000;
    if (sought.valid()) return take();
    if (device == Device::Open && mixer.lost()) device = Device::Away;
    if (device != Device::Away || timeMs() < nextTry) return;
    nextTry = timeMs() + PAUSE;
    sought = aside([&mixer = mixer, lost = mixer.giveBack()]() mutable {
      lost.reset();
      return std::make_shared<SoundDevice>(mixer);
    });
  }

  void take() {
    if (sought.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    auto found = sought.get();
    if (!found->id) return logOnce("no sound", "no sound: " + found->fault);
    device = Device::Open;
    mixer.use(std::move(found));
  }

  static std::unique_ptr<SoundFile> open(std::string_view path, const char* kind) {
    std::string place = files::place(path);
    auto file = place.empty() ? nullptr : SoundFile::open(place);
    if (!file && files::dropUpdated(path)) return open(path, kind);
    if (!file) logOnce("sound " + std::string(path), std::string("no ") + kind + " " + std::string(path));
    return file;
  }

  const std::vector<int16_t>& effect(std::string_view path) {
    auto known = effects.find(path);
    if (known != effects.end()) return known->second;
    auto file = open(path, "sound");
    return effects.emplace(path, file ? file->readAll() : std::vector<int16_t>()).first->second;
  }

  void startMusic() {
    if (music.empty() || musicMuted || device == Device::Unwanted) return;
    mixer.music(nullptr);
    if (std::exchange(loaded, music) != music) musicFile = open(music, "music");
    mixer.music(musicFile.get(), loop);
  }
};

Audio::Audio() : inside_(std::make_unique<Inside>()) {}
Audio::~Audio() = default;

Audio& audio() {
  static Audio audio;
  return audio;
}

void Audio::preload(std::string_view path) {
  if (inside_->device != Inside::Device::Unwanted) inside_->effect(path);
}

bool Audio::play(std::string_view path) {
  if (inside_->effectsMuted) return false;
  inside_->lastEffect = path;
  return inside_->device == Inside::Device::Open && inside_->mixer.play(inside_->effect(path));
}

void Audio::music(std::string_view path, bool loop) {
  if (inside_->music == path && inside_->loop == loop) return;
  stopMusic();
  inside_->music = path;
  inside_->loop = loop;
  inside_->startMusic();
}

void Audio::stopMusic() {
  inside_->music.clear();
  inside_->mixer.music(nullptr);
}

void Audio::muteEffects(bool value) {
  inside_->effectsMuted = value;
  if (value) inside_->mixer.stopEffects();
}

void Audio::muteMusic(bool value) {
  if (std::exchange(inside_->musicMuted, value) == value) return;
  if (value) inside_->mixer.music(nullptr);
  else inside_->startMusic();
}

std::string Audio::playing() const { return inside_->musicMuted ? "" : inside_->music; }
std::string Audio::lastEffect() const { return inside_->lastEffect; }

void Audio::begin() { inside_->device = Inside::Device::Away; }
void Audio::step() { inside_->seek(); }
void Audio::pause(bool value) {
  if (inside_->device == Inside::Device::Open) inside_->mixer.pause(value);
}
void Audio::close() {
  constexpr std::chrono::seconds PATIENCE{1};
  if (inside_->device != Inside::Device::Unwanted) {
    auto closed = aside([lost = inside_->mixer.giveBack(), late = std::move(inside_->sought)]() mutable {
      lost.reset();
      if (late.valid()) late.get();
    });
    closed.wait_for(PATIENCE);
  }
  inside_ = std::make_unique<Inside>();
}
