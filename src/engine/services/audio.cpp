#include <SDL_error.h>

#include <map>

#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/services/files.h"
#include "engine/services/mixer.h"
#include "engine/services/services.h"

struct Audio::Inside {
  enum class Device { Unasked, Open, Lost, None } device = Device::Unasked;
  int64_t nextTry = 0;                                               // to get a lost one back
  std::map<std::string, std::vector<int16_t>, std::less<>> effects;  // empty: missing, and said so
  std::string lastEffect, music, loaded;                             // the music that plays, and the one that is open
  std::unique_ptr<SoundFile> musicFile;
  bool loop = true, effectsMuted = false, musicMuted = false;
  Mixer mixer;  // ends before what it plays

  bool ready() {
    if (device == Device::Unasked) {
      device = mixer.open() ? Device::Open : Device::None;
      if (device == Device::None) logLine(std::string("no sound: ") + SDL_GetError());
    }
    if (device == Device::Open && mixer.lost()) device = Device::Lost;
    if (device == Device::Lost && timeMs() >= nextTry) {
      constexpr int64_t PAUSE = 5000;
      nextTry = timeMs() + PAUSE;
      if (mixer.open()) device = Device::Open;
    }
    return device == Device::Open;
  }

  static std::unique_ptr<SoundFile> open(std::string_view path, const char* kind) {
    std::string place = files::place(path);
    auto file = place.empty() ? nullptr : SoundFile::open(place);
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
    if (music.empty() || musicMuted || !ready()) return;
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
  if (inside_->ready()) inside_->effect(path);
}

int Audio::play(std::string_view path) {
  if (inside_->effectsMuted) return 0;
  inside_->lastEffect = path;
  return inside_->ready() ? inside_->mixer.play(inside_->effect(path)) : 0;
}

void Audio::stop(int handle) { inside_->mixer.stop(handle); }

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

void Audio::silent() { inside_->device = Inside::Device::None; }
void Audio::pause(bool value) {
  if (inside_->device == Inside::Device::Open) inside_->mixer.pause(value);
}
void Audio::close() { inside_ = std::make_unique<Inside>(); }
