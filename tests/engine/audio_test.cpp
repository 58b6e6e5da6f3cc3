/*
 * Checks sound at two levels. Audio is opened, stepped until a device answers, and then asked to
 * play files by name; SDL's environment variables choose a missing, a dummy or a blocking device
 * for it. SoundFile and Mixer are used without a device: files made by wavFile are decoded to
 * stereo samples, mixed into a buffer, and the numbers in it are compared.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <stdlib.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cmath>
#include <numbers>

#include "engine/app/app.h"
#include "engine/app/headless_frames.h"
#include "engine/base/bytes.h"
#include "engine/services/files.h"
#include "engine/services/mixer.h"
#include "engine/services/services.h"
#include "tests/support/folder.h"
#include "tests/support/log_capture.h"

namespace {
// An environment variable that is set while the object exists.
struct Variable {
  // Only the pointer is kept, so the name must outlive the object. A copy would unset the variable
  // too early, hence no copying. The destructor removes the variable and does not bring back an
  // earlier value.
  const char* name;
  Variable(const char* variable, const char* value) : name(variable) { setenv(name, value, 1); }
  Variable(const Variable&) = delete;
  ~Variable() { unsetenv(name); }
};

std::string wavFile(int samples, int16_t level = 0, int rate = 44100) {  // mono
  // The header takes 44 bytes, which the tone test relies on when it cuts it off. The first size
  // leaves out the 8 bytes up to and including itself, hence 36 plus 2 bytes per sample.
  ByteWriter out;
  out.raw("RIFF").uint32(36 + 2 * samples).raw("WAVEfmt ").uint32(16).int16(1).int16(1).uint32(rate).uint32(2 * rate).int16(2).int16(16);
  out.raw("data").uint32(2 * samples);
  for (int i = 0; i < samples; ++i) out.int16(level);
  return out.take();
}
}  // namespace

TEST(Audio, PlaysStopsAndMutes) {
  LogCapture log;
  TestFolder folder;
  files::setFolders(folder / "shipped", folder / "user");
  files::writeAtomically(folder / "shipped/a.wav", wavFile(44100));
  files::writeAtomically(folder / "shipped/b.wav", wavFile(44100));
  // The shipped b.wav is the only readable one, so its playing below shows that a broken file in
  // the update folder does not hide it.
  files::writeAtomically(folder / "user/update/b.wav", "somebody's own, of a kind that cannot be read");
  files::writeAtomically(folder / "shipped/bad.wav", "no sound");
  const Variable noDriver("SDL_AUDIODRIVER", "no such driver");
  Audio audio;
  audio.open();
  auto playWithin = [&](int timeoutMs) {
    delayNextFrame(5000);
    audio.step();
    // Tries about once a millisecond and stops at the first success, so a long timeout costs time
    // only when the sound fails to start.
    for (int ms = 0; ms < timeoutMs && !audio.playEffect("a.wav"); ++ms) {
      audio.step();
      usleep(1000);
    }
  };
  playWithin(100);
  playWithin(100);
  EXPECT_FALSE(audio.playEffect("a.wav"));
  // The device was tried for in two rounds, but its failure is logged once.
  EXPECT_EQ(log.count("no sound: "), 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);  // a sound device is plugged in
  playWithin(5000);
  EXPECT_TRUE(audio.playEffect("a.wav"));
  EXPECT_TRUE(audio.playEffect("b.wav"));
  EXPECT_FALSE(audio.playEffect("missing.wav"));
  EXPECT_FALSE(audio.playEffect("missing.wav"));
  EXPECT_FALSE(audio.playEffect("bad.wav"));
  EXPECT_EQ(log.count("no sound missing.wav"), 1);
  audio.muteEffects(true);
  EXPECT_FALSE(audio.playEffect("a.wav"));
  // A sound that cannot be read still counts as the last effect; one that is muted does not.
  EXPECT_EQ(audio.lastEffect(), "bad.wav");
  audio.playMusic("a.wav");
  audio.muteMusic(true);
  // Muted music has no current name but is remembered, so unmuting brings it back. Stopping
  // forgets it.
  EXPECT_EQ(audio.currentMusic(), "");
  audio.muteMusic(false);
  EXPECT_EQ(audio.currentMusic(), "a.wav");
  audio.stopMusic();
  EXPECT_EQ(audio.currentMusic(), "");
  audio.close();
}

TEST(Audio, ClosesEvenIfTheSoundServiceHangs) {
  TestFolder folder;
  const std::string service = folder / "service";
  ASSERT_EQ(mkfifo(service.c_str(), 0600), 0);  // SDL writes the sound to this pipe and waits for a reader
  const Variable driver("SDL_AUDIODRIVER", "disk"), file("SDL_DISKAUDIOFILE", service.c_str());
  Audio audio;
  audio.open();
  delayNextFrame(5000);
  audio.step();
  Stopwatch watch;
  audio.close();
  EXPECT_LT(watch.ms(), 5000);
  // Opening the pipe releases the waiting writer. The loop then empties it until read returns 0,
  // which happens once the writing end is closed.
  int reader = open(service.c_str(), O_RDONLY);
  char sound[4096];
  while (read(reader, sound, sizeof sound) > 0) {}  // lets SDL's thread end
  close(reader);
}

TEST(Mixer, ResamplesWithoutSeamsAndToTheEnd) {
  constexpr double LOUD = 16000, TURN = 2 * std::numbers::pi * 440;
  TestFolder folder;
  for (int rate : {22050, 32000, 48000}) {
    ByteWriter tone;
    for (int i = 0; i < rate; ++i) tone.int16(static_cast<int16_t>(LOUD * std::sin(TURN * i / rate)));
    files::writeAtomically(folder / "tone.wav", wavFile(rate, 0, rate).substr(0, 44) + tone.take());
    auto soundSamples = SoundFile::open(folder / "tone.wav")->readAll();
    // One second goes in at each rate, so one second must come out; a lost last piece would make
    // it shorter.
    ASSERT_NEAR(soundSamples.size() / 2, SoundFile::RATE, 10) << rate;
    int seams = 0;  // bends that are too sharp for a pure tone, whose slope changes by at most 63 from sample to sample
    // Left and right samples alternate, so steps of 2 stay in one channel. The limit of 63 is
    // 16000 x (TURN / 44100)²; 150 leaves room for rounding. The first and last 50 pairs are not
    // looked at.
    for (size_t i = 100; i < soundSamples.size() - 100; i += 2)
      seams += std::abs(soundSamples[i - 2] - 2 * soundSamples[i] + soundSamples[i + 2]) > 150;
    EXPECT_LE(seams, 4) << rate;  // the file is converted in pieces; only the first and the last piece may leave seams
  }
}

TEST(Mixer, MixesEffectsWithMusicOfAnyRate) {
  TestFolder folder;
  // The content is WAV despite the name, so the file must be recognised by its bytes.
  files::writeAtomically(folder / "music.mp3", wavFile(22050, 1000, 22050));  // one second of music
  auto music = SoundFile::open(folder / "music.mp3");
  ASSERT_TRUE(music);
  Mixer mixer;
  auto afterSeconds = [&](double seconds) {
    // Filled with -1, so that a silence of 0 can only have been written by the mixer.
    std::vector<int16_t> soundSamples(static_cast<size_t>(seconds * SoundFile::RATE) * SoundFile::CHANNELS, -1);
    mixer.mix(soundSamples);
    return soundSamples.back();
  };
  mixer.playMusic(*music, false);
  EXPECT_NEAR(afterSeconds(0.9), 1000, 50);
  EXPECT_EQ(afterSeconds(0.2), 0);
  mixer.playMusic(*music, true);
  EXPECT_NEAR(afterSeconds(2.5), 1000, 50);

  const std::vector<int16_t> loud(SoundFile::RATE * SoundFile::CHANNELS, 20000);
  EXPECT_TRUE(mixer.playEffect(loud));
  EXPECT_TRUE(mixer.playEffect(loud));
  EXPECT_NEAR(afterSeconds(0.1), 21000, 50) << "the same sound twice at once is played once";
  // A tenth of a second later the same sound does play again on top: 1000 + 20000 + 20000 is
  // beyond 16 bits and is held at the maximum instead of wrapping round to a negative value.
  mixer.playEffect(loud);
  EXPECT_EQ(afterSeconds(0.1), INT16_MAX);
  EXPECT_NEAR(afterSeconds(1), 1000, 50);
}

TEST(Mixer, FadesOutWhenASoundIsCutOff) {
  Mixer mixer;
  const std::vector<int16_t> loud(SoundFile::RATE, 20000);
  mixer.playEffect(loud);
  std::vector<int16_t> soundSamples(2048);
  mixer.mix(soundSamples);
  mixer.stopEffects();
  // Starting from the last sample of the previous buffer includes the seam between the two calls,
  // where a hard cut would jump by 20000.
  int16_t before = soundSamples.back();
  mixer.mix(soundSamples);
  for (int16_t now : soundSamples) EXPECT_LE(std::abs(std::exchange(before, now) - now), 101);
  EXPECT_LT(soundSamples.back(), 200);
}
