/*
 * Turns sound ids into file paths for the audio service; on Windows the play functions do nothing.
 */
#include "core/sounds.h"

#include "core/paths.h"
#include "engine/app/app.h"
#include "engine/base/chance.h"
#include "engine/services/services.h"

namespace sounds {
namespace {
constexpr int64_t COMMON_MUSIC = 1001;
bool isSilent() { return platform() == Platform::windows; }  // the Windows build has no sound
}  // namespace

void playSound(std::string_view id) {
  if (!id.empty() && !isSilent()) audio().playEffect(paths::getMusicPath(id));
}
void playSound(int64_t id) {
  // Zero must be caught here, because as the text "0" it would pass the check for an empty id.
  if (id != 0) playSound(std::to_string(id));
}
void playMusic(int64_t id) {
  if (!isSilent()) audio().playMusic(paths::getMusicPath(id));
}
// Negative ids also get a common piece, 1001 or 1002.
void playMapMusic(int64_t id) { playMusic(id > 0 ? id : chance::integer(COMMON_MUSIC, COMMON_MUSIC + 1)); }
void stopMusic() { audio().stopMusic(); }
}  // namespace sounds
