#include "engine/services/mixer.h"

#include <SDL.h>
#include <sndfile.h>

#include <algorithm>
#include <numeric>
#include <utility>

namespace {

// Returns how many frames of the file are converted in one piece. They give a whole number of output frames, because otherwise there is a
// buzz where two pieces meet.
int framesAtOnce(int rate) {
  constexpr int AT_LEAST = 2048;
  int inStep = rate / std::gcd(rate, SoundFile::RATE);
  return (AT_LEAST / inStep + 1) * inStep;
}

class ResampledFile : public SoundFile {
 public:
  explicit ResampledFile(const std::string& place) : file_(sf_open(place.c_str(), SFM_READ, &about_)) {
    constexpr int LEAST_RATE = 4000, MOST_RATE = 192000;
    if (!file_ || about_.channels > CHANNELS || about_.samplerate < LEAST_RATE || about_.samplerate > MOST_RATE) return;
    stream_ = SDL_NewAudioStream(AUDIO_F32SYS, static_cast<Uint8>(about_.channels), about_.samplerate, AUDIO_S16SYS, CHANNELS, RATE);
    piece_.resize(static_cast<size_t>(framesAtOnce(about_.samplerate) * about_.channels));
  }
  ~ResampledFile() override {
    SDL_FreeAudioStream(stream_);
    if (file_) sf_close(file_);
  }
  bool whole() const { return stream_ != nullptr; }

  size_t read(std::span<int16_t> to) override {
    int bytes = static_cast<int>(to.size_bytes());
    while (!ended_ && SDL_AudioStreamAvailable(stream_) < bytes) {
      if (decodeMore() || (loop_ && rewind() && decodeMore())) continue;
      finish();
    }
    return static_cast<size_t>(std::max(0, SDL_AudioStreamGet(stream_, to.data(), bytes))) / sizeof(int16_t);
  }

  void restart(bool loop) override {
    SDL_AudioStreamClear(stream_);
    loop_ = loop;
    ended_ = !rewind();
  }

 private:
  bool rewind() { return sf_seek(file_, 0, SEEK_SET) == 0; }
  bool decodeMore() {
    sf_count_t count = sf_read_float(file_, piece_.data(), std::ssize(piece_));
    return count > 0 && SDL_AudioStreamPut(stream_, piece_.data(), static_cast<int>(count * sizeof(float))) == 0;
  }
  void finish() {
    constexpr float SILENCE[CHANNELS] = {};  // the stream returns its final frames only if more data follows
    SDL_AudioStreamPut(stream_, SILENCE, about_.channels * static_cast<int>(sizeof(float)));
    SDL_AudioStreamFlush(stream_);
    ended_ = true;
  }

  SF_INFO about_{};
  SNDFILE* file_;
  SDL_AudioStream* stream_ = nullptr;
  std::vector<float> piece_;
  bool loop_ = false, ended_ = false;
};

// While this object exists, the device's thread does not mix.
class DeviceLock {
 public:
  explicit DeviceLock(SDL_AudioDeviceID device) : device_(device) {
    if (device_) SDL_LockAudioDevice(device_);
  }
  ~DeviceLock() {
    if (device_) SDL_UnlockAudioDevice(device_);
  }

 private:
  SDL_AudioDeviceID device_;
};

void ignoreAlsa(const char*, int, const char*, int, const char*, ...) {}

// Silences the system's sound library, which writes a page of messages if there is no device. The game logs one line instead.
void hushAlsa() {
  static void* const library = SDL_LoadObject("libasound.so.2");
  auto setHandler =
      reinterpret_cast<int (*)(decltype(&ignoreAlsa))>(library ? SDL_LoadFunction(library, "snd_lib_error_set_handler") : nullptr);
  if (setHandler) setHandler(ignoreAlsa);
}

}  // namespace

std::unique_ptr<SoundFile> SoundFile::open(const std::string& place) {
  auto file = std::make_unique<ResampledFile>(place);
  return file->whole() ? std::move(file) : nullptr;
}

std::vector<int16_t> SoundFile::readAll() {
  constexpr size_t MOST = 60 * RATE * CHANNELS;  // no effect lasts as long as a minute
  std::vector<int16_t> all;
  int16_t some[4096];
  for (size_t count; all.size() < MOST && (count = read(some)) > 0;) all.insert(all.end(), some, some + count);
  all.shrink_to_fit();
  return all;
}

SoundDevice::SoundDevice(Mixer& mixer) {
  hushAlsa();
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    SDL_AudioSpec wanted{
        .freq = SoundFile::RATE, .format = AUDIO_S16SYS, .channels = SoundFile::CHANNELS, .samples = 1024, .userdata = &mixer};
    wanted.callback = [](void* user, Uint8* to, int bytes) {
      static_cast<Mixer*>(user)->mix({reinterpret_cast<int16_t*>(to), bytes / sizeof(int16_t)});
    };
    id = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!id) fault = SDL_GetError(), SDL_QuitSubSystem(SDL_INIT_AUDIO);
  } else fault = SDL_GetError();
}

SoundDevice::~SoundDevice() {
  if (!id) return;
  SDL_CloseAudioDevice(id);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Mixer::use(std::shared_ptr<SoundDevice> device) {
  device_ = std::move(device);
  // A lost device is opened again with the same driver. Another driver might bypass the system's sound service.
  SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
  pause(false);
}

std::shared_ptr<SoundDevice> Mixer::giveBack() {
  if (device_) pause(true);
  stopEffects();
  return std::exchange(device_, nullptr);
}

bool Mixer::lost() const { return device_ && SDL_GetAudioDeviceStatus(id()) == SDL_AUDIO_STOPPED; }

bool Mixer::play(std::span<const int16_t> samples) {
  constexpr size_t A_MOMENT = SoundFile::RATE / 20 * SoundFile::CHANNELS;
  if (samples.empty()) return false;
  DeviceLock lock(id());
  for (auto& voice : voices_)
    if (!voice.empty() && &voice.back() == &samples.back() && samples.size() - voice.size() < A_MOMENT) return true;
  auto idle = std::ranges::find_if(voices_, [](auto& voice) { return voice.empty(); });
  if (idle == std::end(voices_)) return false;
  *idle = samples;
  return true;
}

void Mixer::stopEffects() {
  DeviceLock lock(id());
  cut_ = true;
  std::ranges::fill(voices_, std::span<const int16_t>());
}

void Mixer::music(SoundFile* file, bool loop) {
  DeviceLock lock(id());
  cut_ = true;
  music_ = file;
  if (music_) music_->restart(loop);
}

void Mixer::pause(bool value) { SDL_PauseAudioDevice(id(), value); }

void Mixer::mix(std::span<int16_t> to) {
  std::ranges::fill(to.subspan(music_ ? music_->read(to) : 0), 0);
  for (auto& voice : voices_) {
    size_t count = std::min(to.size(), voice.size());
    for (size_t i = 0; i < count; ++i) to[i] = static_cast<int16_t>(std::clamp(to[i] + voice[i], INT16_MIN, INT16_MAX));
    voice = voice.subspan(count);
  }
  constexpr float LESS = 0.995f;
  for (size_t i = 0; i < to.size(); ++i) {
    size_t channel = i % SoundFile::CHANNELS;
    if (cut_ && i < SoundFile::CHANNELS) gap_[channel] = last_[channel] - to[i];
    last_[channel] = std::clamp(to[i] + gap_[channel], float{INT16_MIN}, float{INT16_MAX});
    to[i] = static_cast<int16_t>(last_[channel]);
    gap_[channel] = std::abs(gap_[channel]) < 1 ? 0 : gap_[channel] * LESS;
  }
  cut_ = false;
}
