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
#include "engine/services/files.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int LAST_PACK = 4, RETRIES = 3, ABOVE_TIPS = 99;
constexpr int PACK_DOWNLOADED = 90;  // percent shown when a pack is downloaded but not yet unpacked

struct ImageConfig {
  int pack = LAST_PACK;
  void fields(auto& io) { io.int32(pack); }
};

int installedPack() {
  ImageConfig config;
  if (auto file = files::read(paths::getImageConfig())) ByteReader(*file).record(config);  // no file: this edition has all pictures
  return config.pack;
}

void keepPack(int pack) {
  ByteWriter out;
  out.record(ImageConfig{pack});
  files::noteUpdated(files::updateFolder(), paths::getImageConfig() + "\n");
  files::writeWhole(files::updateFolder() + "/" + paths::getImageConfig(), out.bytes());
}
}  // namespace

ResourceUpdateUtil::ResourceUpdateUtil()
    : view_(onLayer(&ContainerManager::tipContainer, {}, ABOVE_TIPS)), installer_(StorageKey::EXT_PACKET_DOWNLOAD), pack_(installedPack()) {
  globalData.isExtImageLoaded = pack_ >= LAST_PACK;
  installer_.onDownload = [this](int percent) {
    int shown = (percent * PACK_DOWNLOADED + 99) / 100;
    tell(filled("%s%s,%s%s%%...", texts("ResourceUpdateUtil.text1"), packName(), texts("ResourceUpdateUtil.text2"), shown), shown);
  };
  installer_.onUnpack = [this] { tell(texts("ResourceUpdateUtil.text3") + packName() + "...", PACK_DOWNLOADED); };
  installer_.onInstalled = [this] { installed(); };
  installer_.onError = [this](PacketUpdater::Error error) { fail(error); };
  bus().addEventListener(GlobalEventType::global_loadExtImage, &ResourceUpdateUtil::checkUpdate, this);
}

void ResourceUpdateUtil::checkUpdate() {
  if (view_) return;
  first_ = pack_ + 1;
  retries_ = RETRIES;
  if (pack_ < LAST_PACK) {
    bus().dispatch(GlobalEventType::scene_stopAfk);
    bus().dispatch(GlobalEventType::trigger_stopMoving);
    view_.open();
  }
  installNext();
}

void ResourceUpdateUtil::installNext() {
  if (pack_ >= LAST_PACK) {
    globalData.isExtImageLoaded = true;
    if (view_) notice().tip(texts("ResourceUpdateUtil.text5"));
    view_.close();
    return bus().dispatch(GlobalEventType::global_extImageLoaded);
  }
  auto& config = globalData.config;
  int next = pack_ + 1;
  tell(texts(next == first_ ? "ResourceUpdateUtil.text6" : "ResourceUpdateUtil.text4"), 0);
  installer_.install(std::to_string(next),
                     filled("%sp%s.zip?%s", config.downUrls.empty() ? config.verUrl : config.downUrls[0], next, chance::whole(1, 100000)));
}

void ResourceUpdateUtil::installed() {
  keepPack(++pack_);
  installNext();
}

// Tries again a few times, then gives up. The player can start the download again later.
void ResourceUpdateUtil::fail(PacketUpdater::Error error) {
  if (retries_-- > 0) return installNext();
  view_.close();
  notice().tip(texts(filled("PacketUpdater.error%s", int{error})));
}

std::string ResourceUpdateUtil::packName() const { return filled("p%s(%s/%s)", pack_ + 1, pack_ + 2 - first_, LAST_PACK + 1 - first_); }

void ResourceUpdateUtil::tell(const std::string& words, int percent) {
  if (!view_) return;
  view_->setProgress(static_cast<float>(percent));
  view_->setTips(words);
}
