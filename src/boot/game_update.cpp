#include "boot/game_update.h"

#include <algorithm>
#include <cmath>

#include "boot/storage_keys.h"
#include "boot/update_view.h"
#include "core/global_data.h"
#include "core/split.h"
#include "core/texts.h"
#include "engine/base/chance.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/services/files.h"

namespace {
constexpr int MAX_ATTEMPTS = 5;  // attempts to load the list of update packets
constexpr int MAX_RETRY_DELAY_SECONDS = 30;
constexpr float DOWNLOADED_PERCENT = 90;  // percent shown when a packet is downloaded but not yet unpacked

// The address with a random number, so that no cache answers.
std::string uncachedUrl(const std::string& url) { return formatText("%s?%s", url, chance::integer(1, 100000)); }

// The version number is stored in the folder of the updated files, so that both are always deleted together.
std::string versionPath() { return files::updateFolder() + "/resVersion.txt"; }
void saveVersion(int version) { files::writeAtomically(versionPath(), std::to_string(version)); }
}  // namespace

GameUpdate::GameUpdate(UpdateView& view, std::function<void()> complete)
    : view_(&view), onComplete_(std::move(complete)), installer_(StorageKey::PACKET_DOWNLOAD) {
  installer_.onDownload = [this](int percent) { showDownload(percent); };
  installer_.onUnpack = [this] { showUnpacking(); };
  installer_.onInstalled = [this] { onPacketInstalled(); };
  installer_.onError = [this](PacketUpdater::Error error) {
    // Another client is installing. Waits at least 8 s, so that the player can use the buttons before the next attempt hides them.
    if (error == PacketUpdater::lockedByOther) failuresInRow_ = std::max(failuresInRow_, 3);
    retryLater(texts(formatText("PacketUpdater.error%s", int{error})),
               // After two failures neither address has the packet. It may have been withdrawn, so the list is loaded again.
               [this] {
                 if (failuresInRow_ < 2) updateNext();
                 else loadVersion();
               });
  };
}

void GameUpdate::readInstalledVersion() {
  int& shipped = globalData.config.resVersion;
  if (files::updateFolder().empty()) return;
  int installed = static_cast<int>(toNumber(files::readFromDisk(versionPath()).value_or("")).value_or(0));
  // An update with a broken file is downloaded again, but only once, because the new files may be broken too.
  bool needsRepair = files::hasBrokenUpdate() && storage().number(StorageKey::FETCHED_AGAIN) != installed;
  if (needsRepair) storage().number(StorageKey::FETCHED_AGAIN, installed);
  if (installed >= shipped && !needsRepair) {
    shipped = installed;
    return;
  }
  if (installed > 0 || needsRepair) {
    files::removeUpdate();
    PacketInstaller::forgetDownload();
    storage().text(StorageKey::ADDITIONVERSION, "");
  }
  // The folder may soon contain files that record no version: additions, packs of pictures, parts of an incomplete update. Without the
  // version of this build, a newer build would not know that it has to delete them.
  saveVersion(shipped);
}

void GameUpdate::checkUpdate() {
  view_->setProgress(100);
  view_->setTips(texts("GameUpdate.text1"));
  http::get(uncachedUrl(globalData.config.verUrl + "url.txt"), *this, [this](const std::string& file) {
    globalData.config.downUrls = updateAddresses(file, globalData.sdkId);
    loadVersion();
  });
}

// The second attempt uses the backup address, if there is one.
const std::string& GameUpdate::serverAddress() const {
  auto& addresses = globalData.config.downUrls;
  bool usesBackup = failuresInRow_ == 1 && addresses.size() > 1;
  return usesBackup ? addresses[1] : addresses[0];
}

void GameUpdate::loadVersion() {
  if (globalData.config.downUrls.empty()) return updateComplete();
  http::get(uncachedUrl(serverAddress() + "version.txt"), *this, [this](const std::string& file) { onVersionLoaded(file); });
}

void GameUpdate::onVersionLoaded(const std::string& file) {
  UpdateList list = readUpdateList(file);
  if (list.reviewed) globalData.config.shenHeBigVersion = *list.reviewed;
  if (!list.missingKinds.empty()) {
    if (next_ < packets_.size()) return updateNext();  // continue with the list that was loaded before
    logLine("the list of packets is not complete: " + list.missingKinds);
    if ((file.empty() && globalData.sdkId == 0) || failuresInRow_ + 1 == MAX_ATTEMPTS) return updateComplete();
    return retryLater(texts(file.empty() ? "PacketUpdater.error1" : "GameUpdate.text2"), [this] { loadVersion(); });
  }
  int addition = static_cast<int>(storage().number(StorageKey::ADDITIONVERSION));
  if (packets_.empty()) failuresInRow_ = 0;
  packets_.resize(next_);  // after a failure the list is loaded again; keeps only the installed packets
  if (!globalData.isShenHe())
    for (auto& packet : newerPackets(list, globalData.sdkId, globalData.config.resVersion, addition))
      if (!contains(packets_, packet.name, &UpdatePacket::name)) packets_.push_back(packet);
  updateNext();
}

void GameUpdate::updateNext() {
  if (next_ == packets_.size()) return updateComplete();
  const UpdatePacket& packet = packets_[next_];
  view_->setProgress(0);
  view_->setTips(texts("GameUpdate.text3", packet.name));
  installer_.install(packet.kind + packet.name, serverAddress() + packet.name + ".zip");
}

void GameUpdate::onPacketInstalled() {
  const UpdatePacket& packet = packets_[next_];
  ++next_;
  bool isVersionComplete = next_ == packets_.size() || packets_[next_].version != packet.version;
  if (packet.kind == 'a') {
    storage().text(StorageKey::ADDITIONVERSION, std::to_string(packet.version));
    storage().saveSoon();
  } else if (isVersionComplete) {
    globalData.config.resVersion = packet.version;
    saveVersion(packet.version);
  }
  hasInstalledUpdate_ = true;
  failuresInRow_ = 0;
  updateNext();
}

int GameUpdate::packetNumber() const { return packets_[next_].kind == 'a' ? packets_[next_].number : static_cast<int>(next_) + 1; }

void GameUpdate::showDownload(int percent) {
  const UpdatePacket& packet = packets_[next_];
  bool isAddition = packet.kind == 'a';
  float finishedPercent = isAddition ? static_cast<float>(packet.number - 1) / packet.count * 100 : 0;
  float packetPercent = isAddition ? 100.f / packet.count : DOWNLOADED_PERCENT;
  int shownPercent = static_cast<int>(std::ceil(finishedPercent) + std::ceil(static_cast<float>(percent) / 100 * packetPercent));
  int count = isAddition ? packet.count : static_cast<int>(packets_.size());
  view_->setProgress(shownPercent);
  view_->setTips(texts(isAddition ? "GameUpdate.text4" : "GameUpdate.text5", packet.name, packetNumber(), count, shownPercent));
}

void GameUpdate::showUnpacking() {
  const UpdatePacket& packet = packets_[next_];
  int count = packet.kind == 'a' ? packet.count : static_cast<int>(packets_.size());
  view_->setTips(texts("GameUpdate.text6", packet.name, packetNumber(), count));
}

void GameUpdate::retryLater(std::string_view reason, std::function<void()> retry) {
  int delaySeconds = std::min(MAX_RETRY_DELAY_SECONDS, 1 << std::min(failuresInRow_, 5));
  ++failuresInRow_;
  view_->showFailure(reason, delaySeconds, std::move(retry), [this] { updateComplete(); });
}

void GameUpdate::updateComplete() {
  view_->setProgress(100);
  view_->setTips(texts("GameUpdate.text7"));
  onComplete_();
}
