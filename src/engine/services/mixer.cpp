/*
 * Decodes sound files with libsndfile, converts them with an SDL audio stream to 16-bit stereo,
 * and mixes them for the SDL device. The device's thread calls Mixer::mix(), which pulls music
 * through SoundFile::read() and takes effects from samples that are already in memory. The methods
 * that start or stop sounds change the same fields under a DeviceLock. They set wasCutOff_ when
 * they interrupt something, and the next mix() smooths the jump.
 */
#include "engine/services/mixer.h"

#include <SDL.h>
#include <sndfile.h>

#include <algorithm>
#include <numeric>
#include <utility>

namespace {

// Returns how many frames of the file are converted in one piece. They give a whole number of output frames, because otherwise there is a
// buzz where two pieces meet.
int framesPerPiece(int rate) {
  constexpr int MIN_FRAMES = 2048;
  // The smallest number of input frames that gives a whole number of output frames. At 48000 Hz
  // the gcd is 300 and the step 160; 13 steps are 2080 frames, which become exactly 1911.
  int framesPerStep = rate / std::gcd(rate, SoundFile::RATE);
  return (MIN_FRAMES / framesPerStep + 1) * framesPerStep;
}

// Without a stream the object is invalid and must not be read or restarted; open() discards it.
// The destructor copes with both states.
class ResampledFile : public SoundFile {
 public:
  explicit ResampledFile(const std::string& diskPath) : file_(sf_open(diskPath.c_str(), SFM_READ, &format_)) {
    constexpr int MIN_RATE = 4000, MAX_RATE = 192000;
    if (!file_ || format_.channels > CHANNELS || format_.samplerate < MIN_RATE || format_.samplerate > MAX_RATE) return;
    stream_ = SDL_NewAudioStream(AUDIO_F32SYS, static_cast<Uint8>(format_.channels), format_.samplerate, AUDIO_S16SYS, CHANNELS, RATE);
    piece_.resize(static_cast<size_t>(framesPerPiece(format_.samplerate) * format_.channels));
  }
  ~ResampledFile() override {
    SDL_FreeAudioStream(stream_);
    if (file_) sf_close(file_);
  }
  bool isValid() const { return stream_ != nullptr; }

  size_t read(std::span<int16_t> to) override {
    int bytes = static_cast<int>(to.size_bytes());
    // Decodes until the request can be met. At the end of the file a looping sound starts over. If
    // even that gives no data, it finishes, because otherwise an empty file would loop here
    // forever.
    while (!hasEnded_ && SDL_AudioStreamAvailable(stream_) < bytes) {
      if (decodeMore() || (loops_ && rewind() && decodeMore())) continue;
      finish();
    }
    return static_cast<size_t>(std::max(0, SDL_AudioStreamGet(stream_, to.data(), bytes))) / sizeof(int16_t);
  }

  void restart(bool loop) override {
    // Drops converted samples from the old position, which would otherwise be heard first. If the
    // file cannot be rewound, read() returns 0.
    SDL_AudioStreamClear(stream_);
    loops_ = loop;
    hasEnded_ = !rewind();
  }

 private:
  bool rewind() { return sf_seek(file_, 0, SEEK_SET) == 0; }
  // Counts samples, not frames. An error in reading or converting is treated like the end of the
  // file.
  bool decodeMore() {
    sf_count_t count = sf_read_float(file_, piece_.data(), std::ssize(piece_));
    return count > 0 && SDL_AudioStreamPut(stream_, piece_.data(), static_cast<int>(count * sizeof(float))) == 0;
  }
  void finish() {
    constexpr float SILENCE[CHANNELS] = {};  // the stream returns its final frames only if more data follows
    SDL_AudioStreamPut(stream_, SILENCE, format_.channels * static_cast<int>(sizeof(float)));
    SDL_AudioStreamFlush(stream_);
    hasEnded_ = true;
  }

  // Must be declared before file_: members are initialised in this order, and sf_open() fills
  // format_ while file_ is initialised.
  SF_INFO format_{};
  SNDFILE* file_;
  SDL_AudioStream* stream_ = nullptr;
  std::vector<float> piece_;
  bool loops_ = false, hasEnded_ = false;
};

// While this object exists, the device's thread does not mix.
class DeviceLock {
 public:
  // The id 0 means that there is no device, and so no thread to keep out.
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
void silenceAlsaMessages() {
  // Loaded at run time, so the game also starts on systems without this library. It stays loaded,
  // because the handler is set in it.
  static void* const library = SDL_LoadObject("libasound.so.2");
  auto setHandler =
      reinterpret_cast<int (*)(decltype(&ignoreAlsa))>(library ? SDL_LoadFunction(library, "snd_lib_error_set_handler") : nullptr);
  if (setHandler) setHandler(ignoreAlsa);
}

}  // namespace

std::unique_ptr<SoundFile> SoundFile::open(const std::string& diskPath) {
  auto file = std::make_unique<ResampledFile>(diskPath);
  return file->isValid() ? std::move(file) : nullptr;
}

std::vector<int16_t> SoundFile::readAll() {
  // The limit also ends a looping file, which would otherwise fill the memory. It is checked
  // before a piece is read, so the result may be slightly longer.
  constexpr size_t MAX_SAMPLES = 60 * RATE * CHANNELS;  // no effect lasts as long as a minute
  std::vector<int16_t> samples;
  int16_t piece[4096];
  while (samples.size() < MAX_SAMPLES) {
    size_t count = read(piece);
    if (count == 0) break;
    samples.insert(samples.end(), piece, piece + count);
  }
  samples.shrink_to_fit();
  return samples;
}

SoundDevice::SoundDevice(Mixer& mixer) {
  silenceAlsaMessages();
  bool isStarted = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
  if (isStarted) {
    SDL_AudioSpec format{
        .freq = SoundFile::RATE, .format = AUDIO_S16SYS, .channels = SoundFile::CHANNELS, .samples = 1024, .userdata = &mixer};
    format.callback = [](void* user, Uint8* to, int bytes) {
      static_cast<Mixer*>(user)->mix({reinterpret_cast<int16_t*>(to), bytes / sizeof(int16_t)});
    };
    // The 0 before the closing bracket forbids SDL to change the format, so mix() gets 44100 Hz
    // stereo whatever the hardware uses. SDL opens the device paused.
    id = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
  }
  if (id) return;
  // Read before SDL_QuitSubSystem(), which might replace the message.
  fault = SDL_GetError();
  if (isStarted) SDL_QuitSubSystem(SDL_INIT_AUDIO);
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
  setPaused(false);
}

// Music keeps its place and goes on with the next device, whereas effects are dropped.
std::shared_ptr<SoundDevice> Mixer::releaseDevice() {
  if (device_) setPaused(true);
  stopEffects();
  return std::exchange(device_, nullptr);
}

bool Mixer::hasLostDevice() const { return device_ && SDL_GetAudioDeviceStatus(deviceId()) == SDL_AUDIO_STOPPED; }

bool Mixer::playEffect(std::span<const int16_t> samples) {
  // 44100 / 20 * 2 = 4410 samples, which are 50 ms in stereo.
  constexpr size_t MIN_SAMPLES_BETWEEN = SoundFile::RATE / 20 * SoundFile::CHANNELS;
  if (samples.empty()) return false;
  DeviceLock lock(deviceId());
  auto hasJustBegun = [samples](auto& effect) {
    // mix() shortens an effect from the front, so its last sample still identifies the sound, and
    // the difference in size is what has been played. After one call for 1024 frames that is 2048
    // samples, so the sound is not started again; after three calls it is 6144, and it is.
    return !effect.empty() && &effect.back() == &samples.back() && samples.size() - effect.size() < MIN_SAMPLES_BETWEEN;
  };
  if (std::ranges::any_of(effects_, hasJustBegun)) return true;
  auto ended = std::ranges::find_if(effects_, [](auto& effect) { return effect.empty(); });
  if (ended == std::end(effects_)) return false;
  *ended = samples;
  return true;
}

// Once this returns, mix() holds no more references to the samples, so their owner may free them.
// The same is true of stopMusic() and the file.
void Mixer::stopEffects() {
  DeviceLock lock(deviceId());
  wasCutOff_ = true;
  std::ranges::fill(effects_, std::span<const int16_t>());
}

void Mixer::playMusic(SoundFile& file, bool loop) {
  DeviceLock lock(deviceId());
  wasCutOff_ = true;
  music_ = &file;
  // Needs the lock, because mix() may be reading from the same file.
  music_->restart(loop);
}

void Mixer::stopMusic() {
  DeviceLock lock(deviceId());
  wasCutOff_ = true;
  music_ = nullptr;
}

void Mixer::setPaused(bool value) { SDL_PauseAudioDevice(deviceId(), value); }

void Mixer::mix(std::span<int16_t> to) {
  // Music fills the start of the buffer, and the rest becomes silent. This covers missing music as
  // well as music that ends within the buffer.
  std::ranges::fill(to.subspan(music_ ? music_->read(to) : 0), 0);
  for (auto& effect : effects_) {
    size_t count = std::min(to.size(), effect.size());
    // The sum is an int, so it can be limited before it is narrowed: 30000 + 10000 becomes 32767
    // instead of wrapping round to a negative value.
    for (size_t i = 0; i < count; ++i) to[i] = static_cast<int16_t>(std::clamp(to[i] + effect[i], INT16_MIN, INT16_MAX));
    effect = effect.subspan(count);
  }
  constexpr float FADE_FACTOR = 0.995f;  // per sample
  for (size_t i = 0; i < to.size(); ++i) {
    size_t channel = i % SoundFile::CHANNELS;
    // The first frame after a cut repeats the last output, and the difference then shrinks. From
    // 8000 to silence, the output is 8000, 7960, 7920 and so on, until the rest falls below 1
    // after about 1800 frames, or 41 ms. lastSample_ includes the fading rest, so a second cut
    // during a fade makes no jump either.
    if (wasCutOff_ && i < SoundFile::CHANNELS) fadingRest_[channel] = lastSample_[channel] - to[i];
    lastSample_[channel] = std::clamp(to[i] + fadingRest_[channel], float{INT16_MIN}, float{INT16_MAX});
    to[i] = static_cast<int16_t>(lastSample_[channel]);
    fadingRest_[channel] = std::abs(fadingRest_[channel]) < 1 ? 0 : fadingRest_[channel] * FADE_FACTOR;
  }
  wasCutOff_ = false;
}
