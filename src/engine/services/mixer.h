#pragma once
// Plays sound on the device: one piece of music, which is read from its file while it plays, mixed with several effects. The format of a
// file (WAV, MP3, Ogg, FLAC) is recognised by its content, not by its name. The class `Audio` uses this.
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

// A sound file of any sample rate, converted to stereo samples at the device's rate.
class SoundFile {
 public:
  static constexpr int RATE = 44100, CHANNELS = 2;
  static std::unique_ptr<SoundFile> open(const std::string& path);  // nullptr for a missing or broken file
  virtual ~SoundFile() = default;
  virtual size_t read(std::span<int16_t> to) = 0;  // returns the number of samples; fewer than asked for at the end
  virtual void restart(bool loop) = 0;
  std::vector<int16_t> readAll();
};

class Mixer;
// The connection to the system's sound output. It is opened and closed on another thread, because both may take a second, and is silent
// until the mixer uses it.
struct SoundDevice {
  explicit SoundDevice(Mixer& mixer);
  ~SoundDevice();
  uint32_t id = 0;    // 0 if there is no device
  std::string fault;  // the reason why the device could not be opened
};

// Does not own the sounds that it plays. They must exist until they have ended or were stopped.
class Mixer {
 public:
  void use(std::shared_ptr<SoundDevice> device);
  std::shared_ptr<SoundDevice> releaseDevice();  // stops using the device and returns it
  bool hasLostDevice() const;                    // whether the device or the system's sound service has gone

  // Returns false if too many effects are playing. If the same sound began less than 50 ms ago, returns true without playing it once more,
  // because the same sound twenty times at once is only louder.
  bool playEffect(std::span<const int16_t> samples);
  void stopEffects();
  void playMusic(SoundFile& file, bool loop);  // from its start
  void stopMusic();
  void setPaused(bool value);

  void mix(std::span<int16_t> to);  // the device's thread calls this

 private:
  uint32_t deviceId() const { return device_ ? device_->id : 0; }
  static constexpr int MAX_EFFECTS = 16;
  std::span<const int16_t> effects_[MAX_EFFECTS];  // the rest of each effect that is playing
  SoundFile* music_ = nullptr;
  // A sound that is cut off makes a click. To avoid it, the last sample fades out.
  bool wasCutOff_ = false;
  float lastSample_[SoundFile::CHANNELS] = {}, fadingRest_[SoundFile::CHANNELS] = {};
  std::shared_ptr<SoundDevice> device_;  // destroyed first, because its thread calls mix()
};
