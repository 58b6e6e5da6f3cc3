#include <gtest/gtest.h>
#include <stdlib.h>

#include "engine/base/bytes.h"
#include "engine/services/services.h"
#include "tests/support/folder.h"
#include "tests/support/heard.h"

namespace {
std::string silence(int samples) {  // a WAV file
  ByteWriter out;
  out.raw("RIFF").uint32(36 + 2 * samples).raw("WAVEfmt ").uint32(16).int16(1).int16(1).uint32(44100).uint32(88200).int16(2).int16(16);
  out.raw("data").uint32(2 * samples).raw(std::string(static_cast<size_t>(2 * samples), '\0'));
  return out.take();
}
}  // namespace

TEST(Audio, PlaysStopsAndMutes) {
  Heard log;
  TestFolder folder;
  files::folders(folder / "shipped", folder / "user");
  files::writeWhole(folder / "shipped/a.wav", silence(44100));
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
