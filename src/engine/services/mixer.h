#pragma once
// The sound device: one piece of music, read from its file as it plays, and some effects over it. For `Audio`.
// Files are told by their content, not by their ending: WAV, MP3, Ogg.
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

// Stereo samples at the device's rate, from a file of any rate.
class SoundFile {
 public:
  static constexpr int RATE = 44100, CHANNELS = 2;
  static std::unique_ptr<SoundFile> open(const std::string& place);  // empty for a missing or broken one
  virtual ~SoundFile() = default;
  virtual size_t read(std::span<int16_t> to) = 0;  // how many it gave; fewer at the end
  virtual void restart(bool loop) = 0;
  std::vector<int16_t> readAll();
};

// Opened and closed by a worker, since both may take a second. Silent until the mixer uses it.
class Mixer;
struct SoundDevice {
  explicit SoundDevice(Mixer& mixer);
  ~SoundDevice();
  uint32_t id = 0;    // 0: there is none
  std::string fault;  // and why
};

// What plays is not owned: it must outlive its playing.
class Mixer {
 public:
  void use(std::shared_ptr<SoundDevice> device);
  std::shared_ptr<SoundDevice> giveBack();  // it is silent again
  bool lost() const;                        // the device has gone, or the system's sound service

  // False when too many play already. What began a moment ago does not begin again: the same sound twenty times is one, only louder.
  bool play(std::span<const int16_t> samples);
  void stopEffects();
  void music(SoundFile* file, bool loop = false);  // from its start; none stops it
  void pause(bool value);

  void mix(std::span<int16_t> to);  // the device's thread calls this

 private:
  uint32_t id() const { return device_ ? device_->id : 0; }
  static constexpr int MOST_VOICES = 16;
  std::span<const int16_t> voices_[MOST_VOICES];  // what is left of each effect
  SoundFile* music_ = nullptr;
  // Whatever ends in the middle cracks, unless what was heard last runs out softly.
  bool cut_ = false;
  float last_[SoundFile::CHANNELS] = {}, gap_[SoundFile::CHANNELS] = {};
  std::shared_ptr<SoundDevice> device_;  // ends first: its thread mixes
};
