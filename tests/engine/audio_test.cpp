#include <gtest/gtest.h>
#include <stdlib.h>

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
  files::writeWhole(folder / "shipped/bad.wav", "no sound");
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Audio audio;
  int first = audio.play("a.wav"), second = audio.play("a.wav");
  EXPECT_TRUE(first && second && first != second);
  audio.stop(first);
  EXPECT_EQ(audio.play("missing.wav") + audio.play("missing.wav") + audio.play("bad.wav"), 0);
  EXPECT_EQ(log.count("no sound missing.wav"), 1);
  audio.muteEffects(true);
  EXPECT_EQ(audio.play("a.wav"), 0);
  EXPECT_EQ(audio.lastEffect(), "bad.wav");
  audio.music("a.wav");
  audio.muteMusic(true);
  EXPECT_EQ(audio.playing(), "");
  audio.muteMusic(false);
  EXPECT_EQ(audio.playing(), "a.wav");
  audio.stopMusic();
  EXPECT_EQ(audio.playing(), "");
  audio.close();

  setenv("SDL_AUDIODRIVER", "no such driver", 1);
  EXPECT_EQ(audio.play("a.wav") + audio.play("a.wav"), 0);
  EXPECT_EQ(log.count("no sound: "), 1);
  audio.close();
  unsetenv("SDL_AUDIODRIVER");
}

TEST(Mixer, LaysEffectsOverMusicOfAnyRate) {
  TestFolder folder;
  files::writeWhole(folder / "music.mp3", wavFile(22050, 1000, 22050));  // a second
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
  int first = mixer.play(loud);
  EXPECT_NEAR(afterSeconds(0.1), 21000, 50);
  mixer.play(loud);
  EXPECT_EQ(afterSeconds(0.1), INT16_MAX);
  mixer.stop(first);
  EXPECT_NEAR(afterSeconds(0.1), 21000, 50);
  EXPECT_NEAR(afterSeconds(1), 1000, 50);
}
