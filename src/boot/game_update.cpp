#include "boot/game_update.h"

#include <algorithm>
#include <cmath>

#include "boot/storage_keys.h"
#include "boot/update_view.h"
#include "core/global_data.h"
#include "core/split.h"
#include "core/texts.h"
#include "engine/base/log.h"
#include "engine/services/files.h"

namespace {
constexpr int MOST_TRIES = 5;      // attempts to load the list of update packets
constexpr int LONGEST_PAUSE = 30;  // seconds until the next attempt
constexpr float DOWNLOADED = 90;   // percent shown when a packet is downloaded but not yet unpacked

std::string withRandom(const std::string& url) { return filled("%s?%s", url, chance::whole(1, 100000)); }  // so that no cache answers

// The version number is stored in the folder of the updated files, so that both are always deleted together.
std::string versionPlace() { return files::updateFolder() + "/resVersion.txt"; }
void keepVersion(int version) { files::writeWhole(versionPlace(), std::to_string(version)); }
}  // namespace

GameUpdate::GameUpdate(UpdateView& view, std::function<void()> complete)
    : view_(&view), complete_(std::move(complete)), installer_(StorageKey::PACKET_DOWNLOAD) {
  installer_.onDownload = [this](int percent) { showDownload(percent); };
  installer_.onUnpack = [this] { showUnpacking(); };
  installer_.onInstalled = [this] { packetInstalled(); };
  installer_.onError = [this](PacketUpdater::Error error) {
    // Another client is installing. Waits at least 8 s, so that the player can use the buttons before the next attempt hides them.
    if (error == PacketUpdater::othersTurn) failures_ = std::max(failures_, 3);
    fail(texts(filled("PacketUpdater.error%s", int{error})),
         // After two failures neither address has the packet. It may have been withdrawn, so the list is loaded again.
         [this] { failures_ < 2 ? updateNext() : loadVersion(); });
  };
}

void GameUpdate::readInstalledVersion() {
  int& shipped = globalData.config.resVersion;
  if (files::updateFolder().empty()) return;
  int installed = static_cast<int>(toNumber(files::readPlace(versionPlace()).value_or("")).value_or(0));
  // An update with a broken file is downloaded again, but only once, because the new files may be broken too.
  bool again = files::updateWasBroken() && storage().number(StorageKey::FETCHED_AGAIN) != installed;
  if (again) storage().number(StorageKey::FETCHED_AGAIN, installed);
  if (installed >= shipped && !again) {
    shipped = installed;
    return;
  }
  if (installed > 0 || again) {
    files::dropUpdate();
    PacketInstaller::forgetFetched();
    storage().text(StorageKey::ADDITIONVERSION, "");
  }
  // The folder may soon contain files that record no version: additions, packs of pictures, parts of an incomplete update. Without the
  // version of this build, a newer build would not know that it has to delete them.
  keepVersion(shipped);
}

void GameUpdate::checkUpdate() {
  view_->setProgress(0);
  view_->setTips(texts("GameUpdate.text1"));
  http::get(withRandom(globalData.config.verUrl + "url.txt"), *this, [this](const std::string& file) {
    globalData.config.downUrls = updateAddresses(file, globalData.sdkId);
    loadVersion();
  });
}

// The second attempt uses the backup address, if there is one.
const std::string& GameUpdate::address() const {
  auto& addresses = globalData.config.downUrls;
  return failures_ == 1 && addresses.size() > 1 ? addresses[1] : addresses[0];
}

void GameUpdate::loadVersion() {
  if (globalData.config.downUrls.empty()) return updateComplete();
  http::get(withRandom(address() + "version.txt"), *this, [this](const std::string& file) { versionLoaded(file); });
}

void GameUpdate::versionLoaded(const std::string& file) {
  UpdateList list = readUpdateList(file);
  if (list.reviewed) globalData.config.shenHeBigVersion = *list.reviewed;
  if (!list.missing.empty()) {
    if (next_ < packets_.size()) return updateNext();  // continue with the list that was loaded before
    logLine("the list of packets is not complete: " + list.missing);
    if ((file.empty() && globalData.sdkId == 0) || failures_ + 1 == MOST_TRIES) return updateComplete();
    return fail(texts(file.empty() ? "PacketUpdater.error1" : "GameUpdate.text2"), [this] { loadVersion(); });
  }
  int addition = static_cast<int>(storage().number(StorageKey::ADDITIONVERSION));
  if (packets_.empty()) failures_ = 0;
  packets_.resize(next_);  // after a failure the list is loaded again; keeps only the installed packets
  if (!globalData.isShenHe())
    for (auto& packet : newerPackets(list, globalData.sdkId, globalData.config.resVersion, addition))
      if (std::ranges::find(packets_, packet.name, &UpdatePacket::name) == packets_.end()) packets_.push_back(packet);
  updateNext();
}

void GameUpdate::updateNext() {
  if (next_ == packets_.size()) return updateComplete();
  const UpdatePacket& packet = packets_[next_];
  view_->setProgress(0);
  view_->setTips(texts("GameUpdate.text3", packet.name));
  installer_.install(packet.kind + packet.name, address() + packet.name + ".zip");
}

void GameUpdate::packetInstalled() {
  const UpdatePacket& packet = packets_[next_++];
  bool lastOfNumber = next_ == packets_.size() || packets_[next_].version != packet.version;
  if (packet.kind == 'a') {
    storage().text(StorageKey::ADDITIONVERSION, std::to_string(packet.version));
    storage().flush();
  } else if (lastOfNumber) keepVersion(globalData.config.resVersion = packet.version);
  installed_ = true;
  failures_ = 0;
  updateNext();
}

int GameUpdate::place() const { return packets_[next_].kind == 'a' ? packets_[next_].index : static_cast<int>(next_) + 1; }

void GameUpdate::showDownload(int percent) {
  const UpdatePacket& packet = packets_[next_];
  bool addition = packet.kind == 'a';
  float part = static_cast<float>(percent) / 100;
  float before = addition ? static_cast<float>(packet.index - 1) / packet.count : 0;
  int shown = static_cast<int>(std::ceil(before * 100) + std::ceil(part * (addition ? 100.f / packet.count : DOWNLOADED)));
  int count = addition ? packet.count : static_cast<int>(packets_.size());
  view_->setProgress(shown);
  view_->setTips(texts(addition ? "GameUpdate.text4" : "GameUpdate.text5", packet.name, place(), count, shown));
}

void GameUpdate::showUnpacking() {
  const UpdatePacket& packet = packets_[next_];
  int count = packet.kind == 'a' ? packet.count : static_cast<int>(packets_.size());
  view_->setTips(texts("GameUpdate.text6", packet.name, place(), count));
}

void GameUpdate::fail(std::string_view why, std::function<void()> again) {
  int pause = std::min(LONGEST_PAUSE, 1 << std::min(failures_++, 5));
  view_->fail(why, pause, std::move(again), [this] { updateComplete(); });
}

void GameUpdate::updateComplete() {
  view_->setProgress(100);
  view_->setTips(texts("GameUpdate.text7"));
  complete_();
}
