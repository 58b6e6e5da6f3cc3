/*
 * Installs the missing picture packs in ascending order up to LAST_PACK, starting when
 * global_loadExtImage arrives. checkUpdate() begins a run, installNext() hands one pack to the
 * installer, and onPackInstalled() counts it and calls installNext() again until none is left.
 * installedPack_ drives this loop and is also kept in a file, so progress outlasts the program.
 * The view is open only during a run that has something to download.
 */
#include "boot/resource_update_util.h"

#include "boot/storage_keys.h"
#include "core/events/global.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "engine/base/bytes.h"
#include "engine/base/chance.h"
#include "engine/base/divide.h"
#include "engine/services/files.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int LAST_PACK = 4, MAX_RETRIES = 3, UPDATE_VIEW_TIP_Z = 99;
constexpr int DOWNLOADED_PACK_PERCENT = 90;  // percent shown when a pack is downloaded but not yet unpacked

struct ImageConfig {
  int pack = LAST_PACK;
  void fields(auto& io) { io.int32(pack); }
};

int readInstalledPack() {
  ImageConfig config;
  if (auto file = files::read(paths::getImageConfig())) ByteReader(*file).record(config);  // no file: this edition has all pictures
  return config.pack;
}

void saveInstalledPack(int pack) {
  ByteWriter out;
  out.record(ImageConfig{pack});
  files::recordUpdatedFiles(files::updateFolder(), paths::getImageConfig() + "\n");
  files::writeAtomically(files::updateFolder() + "/" + paths::getImageConfig(), out.bytes());
}
}  // namespace

ResourceUpdateUtil::ResourceUpdateUtil()
    : view_(onLayer(&ContainerManager::tipContainer, {}, UPDATE_VIEW_TIP_Z)),
      installer_(StorageKey::EXT_PACKET_DOWNLOAD),
      installedPack_(readInstalledPack()) {
  globalData.isExtImageLoaded = installedPack_ >= LAST_PACK;
  installer_.onDownload = [this](int percent) {
    // The download fills the bar up to 90, where it stays while unpacking: 50 percent downloaded
    // is shown as 45.
    int shown = divideUp(percent * DOWNLOADED_PACK_PERCENT, 100);
    showProgress(formatText("%s%s,%s%s%%...", texts("ResourceUpdateUtil.text1"), packName(), texts("ResourceUpdateUtil.text2"), shown),
                 shown);
  };
  installer_.onUnpack = [this] { showProgress(texts("ResourceUpdateUtil.text3") + packName() + "...", DOWNLOADED_PACK_PERCENT); };
  installer_.onInstalled = [this] { onPackInstalled(); };
  installer_.onError = [this](PacketUpdater::Error error) { onError(error); };
  bus().addEventListener(GlobalEventType::global_loadExtImage, &ResourceUpdateUtil::checkUpdate, this);
}

void ResourceUpdateUtil::checkUpdate() {
  // An open view means that a run is under way, and a second request must not reset its counters.
  if (view_) return;
  firstPack_ = installedPack_ + 1;
  // These retries serve the whole run, not each pack: two failures at pack 2 leave one for packs 3
  // and 4 together.
  retriesLeft_ = MAX_RETRIES;
  if (installedPack_ < LAST_PACK) {
    bus().dispatch(GlobalEventType::scene_stopAfk);
    bus().dispatch(GlobalEventType::trigger_stopMoving);
    view_.open();
  }
  installNext();
}

void ResourceUpdateUtil::installNext() {
  // Also reached at once when nothing was missing. Then no view is open, and the event is sent
  // without a tip.
  if (installedPack_ >= LAST_PACK) {
    globalData.isExtImageLoaded = true;
    if (view_) notice().showTip(texts("ResourceUpdateUtil.text5"));
    view_.close();
    return bus().dispatch(GlobalEventType::global_extImageLoaded);
  }
  auto& config = globalData.config;
  int next = installedPack_ + 1;
  showProgress(texts(next == firstPack_ ? "ResourceUpdateUtil.text6" : "ResourceUpdateUtil.text4"), 0);
  // The random number makes the URL differ between tries, so a cache that goes by the whole URL
  // rarely answers with an old file.
  installer_.install(std::to_string(next), formatText("%sp%s.zip?%s", config.downUrls.empty() ? config.verUrl : config.downUrls[0], next,
                                                      chance::integer(1, 100000)));
}

void ResourceUpdateUtil::onPackInstalled() {
  ++installedPack_;
  // Saved before the next pack starts, so a later start of the game goes on after this one.
  saveInstalledPack(installedPack_);
  installNext();
}

// Tries again a few times, then gives up. The player can start the download again later.
void ResourceUpdateUtil::onError(PacketUpdater::Error error) {
  if (retriesLeft_ > 0) {
    --retriesLeft_;
    // Asks for the same pack again, because installedPack_ has not moved.
    return installNext();
  }
  view_.close();
  notice().showTip(texts(formatText("PacketUpdater.error%s", int{error})));
}

// With 2 as the first pack and pack 2 just installed, the number is 3, the position 2 + 2 - 2 = 2
// and the total 4 + 1 - 2 = 3, which gives "p3(2/3)".
std::string ResourceUpdateUtil::packName() const {
  return formatText("p%s(%s/%s)", installedPack_ + 1, installedPack_ + 2 - firstPack_, LAST_PACK + 1 - firstPack_);
}

void ResourceUpdateUtil::showProgress(const std::string& text, int percent) {
  if (!view_) return;
  view_->setProgress(static_cast<float>(percent));
  view_->setTips(text);
}
