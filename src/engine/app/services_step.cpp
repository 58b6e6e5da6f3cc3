/*
 * Sets up the services from the application's options, then steps, pauses and stops them. The
 * folders are set before the storage opens, because the path of storage.json is built from the
 * user folder.
 */
#include "engine/app/services_step.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include <csignal>

#include "engine/app/app.h"
#include "engine/base/background.h"
#include "engine/base/crash.h"
#include "engine/services/files.h"
#include "engine/services/services.h"

namespace {
std::string userFolder(const AppOptions& options) {
  if (!options.userFolder.empty() || options.headless) return options.userFolder;  // tests must not change the player's settings
  char* folder = SDL_GetPrefPath("", options.folder.c_str());
  std::string path = folder ? folder : "";
  SDL_free(folder);
  // Cuts slashes at the end: "a/b/" gives position 2 and so "a/b". If SDL supplies no folder, the
  // relative folder "user" is used.
  return path.empty() ? "user" : path.substr(0, path.find_last_not_of('/') + 1);
}
}  // namespace

void startServices(const AppOptions& options) {
  reportCrashes();
  std::signal(SIGPIPE, SIG_IGN);  // otherwise the game is killed when its log is piped to a program that ends
  files::setFolders(options.dataFolder, userFolder(options));
  storage().open(files::userFolder().empty() ? "" : files::userFolder() + "/storage.json");
  if (!options.headless) audio().open();
}

void stepServices(bool waitForLoads) {
  background::deliverResults(waitForLoads);
  audio().step();
  packetUpdater().step();
  sdkBridge().step();
}

void pauseServices(bool paused) {
  audio().setPaused(paused);
  // A phone may end a program in the background without further notice, so the settings are
  // written now.
  if (paused) storage().saveNow();
}

void stopServices() {
  storage().saveNow();
  background::stop();
  audio().close();
}
