#include <fcntl.h>
#include <gtest/gtest.h>
#include <stdlib.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cmath>
#include <numbers>

#include "engine/app/app.h"
#include "engine/app/by_hand.h"
#include "engine/base/bytes.h"
#include "engine/services/files.h"
#include "engine/services/mixer.h"
#include "engine/services/services.h"
#include "tests/support/folder.h"
#include "tests/support/heard.h"

namespace {
std::string wavFile(int samples, int16_t level = 0, int rate = 44100) {  // mono
  ByteWriter out;
  out.raw("RIFF").uint32(36 + 2 * samples).raw("WAVEfmt ").uint32(16).int16(1).int16(1).uint32(rate).uint32(2 * rate).int16(2).int16(16);
  out.raw("data").uint32(2 * samples);
  for (int i = 0; i < samples; ++i) out.int16(level);
  return out.take();
}
}  // namespace

TEST(Audio, PlaysStopsAndMutes) {
  Heard log;
  TestFolder folder;
  files::folders(folder / "shipped", folder / "user");
  files::writeWhole(folder / "shipped/a.wav", wavFile(44100));
  files::writeWhole(folder / "shipped/b.wav", wavFile(44100));
  files::writeWhole(folder / "user/update/b.wav", "somebody's own, of a kind that cannot be read");
  files::writeWhole(folder / "shipped/bad.wav", "no sound");
  setenv("SDL_AUDIODRIVER", "no such driver", 1);
  Audio audio;
  audio.begin();
  auto triesAgain = [&](int mostMs) {
    skipTime(5000);
    for (audio.step(); mostMs > 0 && !audio.play("a.wav"); --mostMs, usleep(1000)) audio.step();
  };
  triesAgain(100);
  triesAgain(100);
  EXPECT_FALSE(audio.play("a.wav"));
  EXPECT_EQ(log.count("no sound: "), 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);  // a sound device is plugged in
  triesAgain(5000);
  EXPECT_TRUE(audio.play("a.wav") && audio.play("b.wav"));
  EXPECT_FALSE(audio.play("missing.wav") || audio.play("missing.wav") || audio.play("bad.wav"));
  EXPECT_EQ(log.count("no sound missing.wav"), 1);
  audio.muteEffects(true);
  EXPECT_FALSE(audio.play("a.wav"));
  EXPECT_EQ(audio.lastEffect(), "bad.wav");
  audio.music("a.wav");
  audio.muteMusic(true);
  EXPECT_EQ(audio.playing(), "");
  audio.muteMusic(false);
  EXPECT_EQ(audio.playing(), "a.wav");
  audio.stopMusic();
  EXPECT_EQ(audio.playing(), "");
  audio.close();
  unsetenv("SDL_AUDIODRIVER");
}

TEST(Audio, ClosesEvenIfTheSoundServiceHangs) {
  TestFolder folder;
  const std::string service = folder / "service";
  ASSERT_EQ(mkfifo(service.c_str(), 0600), 0);  // SDL writes the sound to this pipe and waits for a reader
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", service.c_str(), 1);
  Audio audio;
  audio.begin();
  skipTime(5000);
  audio.step();
  Stopwatch watch;
  audio.close();
  EXPECT_LT(watch.ms(), 5000);
  int reader = open(service.c_str(), O_RDONLY);
  char sound[4096];
  while (read(reader, sound, sizeof sound) > 0) {}  // lets SDL's thread end
  close(reader);
  unsetenv("SDL_AUDIODRIVER");
  unsetenv("SDL_DISKAUDIOFILE");
}

TEST(Mixer, ResamplesWithoutSeamsAndToTheEnd) {
  constexpr double LOUD = 16000, TURN = 2 * std::numbers::pi * 440;
  TestFolder folder;
  for (int rate : {22050, 32000, 48000}) {
    ByteWriter tone;
    for (int i = 0; i < rate; ++i) tone.int16(static_cast<int16_t>(LOUD * std::sin(TURN * i / rate)));
    files::writeWhole(folder / "tone.wav", wavFile(rate, 0, rate).substr(0, 44) + tone.take());
    auto heard = SoundFile::open(folder / "tone.wav")->readAll();
    ASSERT_NEAR(heard.size() / 2, SoundFile::RATE, 10) << rate;
    int seams = 0;  // bends that are too sharp for a pure tone, whose slope changes by at most 63 from sample to sample
    for (size_t i = 100; i < heard.size() - 100; i += 2) seams += std::abs(heard[i - 2] - 2 * heard[i] + heard[i + 2]) > 150;
    EXPECT_LE(seams, 4) << rate;  // the file is converted in pieces; only the first and the last piece may leave seams
  }
}

TEST(Mixer, MixesEffectsWithMusicOfAnyRate) {
  TestFolder folder;
  files::writeWhole(folder / "music.mp3", wavFile(22050, 1000, 22050));  // one second of music
  auto music = SoundFile::open(folder / "music.mp3");
  ASSERT_TRUE(music);
  Mixer mixer;
  auto afterSeconds = [&](double seconds) {
    std::vector<int16_t> heard(static_cast<size_t>(seconds * SoundFile::RATE) * SoundFile::CHANNELS, -1);
    mixer.mix(heard);
    return heard.back();
  };
  mixer.music(music.get(), false);
  EXPECT_NEAR(afterSeconds(0.9), 1000, 50);
  EXPECT_EQ(afterSeconds(0.2), 0);
  mixer.music(music.get(), true);
  EXPECT_NEAR(afterSeconds(2.5), 1000, 50);

  const std::vector<int16_t> loud(SoundFile::RATE * SoundFile::CHANNELS, 20000);
  EXPECT_TRUE(mixer.play(loud) && mixer.play(loud));
  EXPECT_NEAR(afterSeconds(0.1), 21000, 50) << "the same sound twice at once is played once";
  mixer.play(loud);
  EXPECT_EQ(afterSeconds(0.1), INT16_MAX);
  EXPECT_NEAR(afterSeconds(1), 1000, 50);
}

TEST(Mixer, FadesOutWhenASoundIsCutOff) {
  Mixer mixer;
  const std::vector<int16_t> loud(SoundFile::RATE, 20000);
  mixer.play(loud);
  std::vector<int16_t> heard(2048);
  mixer.mix(heard);
  mixer.stopEffects();
  int16_t before = heard.back();
  mixer.mix(heard);
  for (int16_t now : heard) EXPECT_LE(std::abs(std::exchange(before, now) - now), 101);
  EXPECT_LT(heard.back(), 200);
}
