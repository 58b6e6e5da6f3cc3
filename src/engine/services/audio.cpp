#include <SDL.h>
#include <SDL_mixer.h>

#include <map>

#include "engine/base/log.h"
#include "engine/services/files.h"
#include "engine/services/services.h"

namespace {
constexpr int CHANNELS = 16;

void ignoreAlsa(const char*, int, const char*, int, const char*, ...) {}

// Without a device the system's sound library writes a page of its own; our one line says enough.
void hushAlsa() {
  static void* const library = SDL_LoadObject("libasound.so.2");
  auto setHandler =
      reinterpret_cast<int (*)(decltype(&ignoreAlsa))>(library ? SDL_LoadFunction(library, "snd_lib_error_set_handler") : nullptr);
  if (setHandler) setHandler(ignoreAlsa);
}
}  // namespace

struct Audio::Inside {
  enum class Device { Unasked, Open, None } device = Device::Unasked;
  std::map<std::string, Mix_Chunk*, std::less<>> effects;  // nullptr: missing, and said so
  int playing[CHANNELS] = {};                              // the handle of the last effect on each channel
  int lastHandle = 0;
  std::string lastEffect, music, loaded;  // the music that plays, and the one in memory
  Mix_Music* data = nullptr;
  bool loop = true, effectsMuted = false, musicMuted = false;

  bool ready() {
    if (device == Device::Unasked) {
      hushAlsa();
      device = Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0 ? Device::Open : Device::None;
      if (device == Device::Open) Mix_AllocateChannels(CHANNELS);
      else logLine(std::string("no sound: ") + Mix_GetError());
    }
    return device == Device::Open;
  }

  Mix_Chunk* effect(std::string_view path) {
    auto known = effects.find(path);
    if (known != effects.end()) return known->second;
    std::string place = files::place(path);
    Mix_Chunk* chunk = place.empty() ? nullptr : Mix_LoadWAV(place.c_str());
    if (!chunk) logOnce("sound " + std::string(path), "no sound " + std::string(path));
    return effects.emplace(path, chunk).first->second;
  }

  void startMusic() {
    if (music.empty() || musicMuted || !ready()) return;
    if (loaded != music) {
      Mix_FreeMusic(data);
      std::string place = files::place(music);
      data = place.empty() ? nullptr : Mix_LoadMUS_RW(SDL_RWFromFile(place.c_str(), "rb"), 1);  // by content, not by its ending
      loaded = music;
      if (!data) logOnce("sound " + music, "no music " + music);
    }
    if (data) Mix_PlayMusic(data, loop ? -1 : 1);
  }

  void close() {
    if (device == Device::Open) {
      Mix_HaltChannel(-1);
      Mix_HaltMusic();
      for (auto& [path, chunk] : effects) Mix_FreeChunk(chunk);
      Mix_FreeMusic(data);
      Mix_CloseAudio();
      SDL_QuitSubSystem(SDL_INIT_AUDIO);  // opening had started it
    }
    *this = {};
  }
};

Audio::Audio() : inside_(std::make_unique<Inside>()) {}
Audio::~Audio() = default;  // close() comes with the end of the application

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
  Mix_Chunk* chunk = inside_->ready() ? inside_->effect(path) : nullptr;
  int channel = chunk ? Mix_PlayChannel(-1, chunk, 0) : -1;
  return channel < 0 ? 0 : inside_->playing[channel] = ++inside_->lastHandle;
}

void Audio::stop(int handle) {
  for (int channel = 0; channel < CHANNELS && handle != 0; ++channel)
    if (inside_->playing[channel] == handle) Mix_HaltChannel(channel);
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
  if (inside_->data) Mix_HaltMusic();
}

void Audio::muteEffects(bool value) {
  inside_->effectsMuted = value;
  if (value && inside_->device == Inside::Device::Open) Mix_HaltChannel(-1);
}

void Audio::muteMusic(bool value) {
  if (std::exchange(inside_->musicMuted, value) == value) return;
  if (!value) inside_->startMusic();
  else if (inside_->data) Mix_HaltMusic();
}

std::string Audio::playing() const { return inside_->musicMuted ? "" : inside_->music; }
std::string Audio::lastEffect() const { return inside_->lastEffect; }

void Audio::silent() { inside_->device = Inside::Device::None; }
void Audio::pause(bool value) {
  if (inside_->device != Inside::Device::Open) return;
  value ? Mix_PauseMusic() : Mix_ResumeMusic();
  value ? Mix_Pause(-1) : Mix_Resume(-1);
}
void Audio::close() { inside_->close(); }
