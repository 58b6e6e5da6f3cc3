/*
 * Installs one packet at a time under a lock shared with other clients. install() polls for the
 * lock, startInstall() then downloads the packet or goes straight to unpacking, and onStatus()
 * takes it on from there. The lock is held until the packet is installed or has failed. The
 * callbacks must be set before install(), since they are called without a check.
 */
#include "boot/packet_installer.h"

#include "boot/storage_keys.h"
#include "engine/app/app.h"

void PacketInstaller::install(std::string_view name, std::string_view url) {
  constexpr int64_t LOCK_TIMEOUT_MS = 8000;  // another client that is installing may hang
  app().runEveryFrame(*this, [this, name = std::string(name), url = std::string(url), lastTryAtMs = timeMs() + LOCK_TIMEOUT_MS] {
    bool isLocked = packetUpdater().tryLock();
    bool isTooLate = !isLocked && timeMs() > lastTryAtMs;
    if (isLocked) startInstall(name, url);
    if (isTooLate) onError(PacketUpdater::lockedByOther);
    return !isLocked && !isTooLate;
  });
}

void PacketInstaller::startInstall(std::string_view name, std::string_view url) {
  name_ = name;
  packetUpdater().onProgress(*this, [this](int percent) { onDownload(percent); });
  packetUpdater().onStatus(*this, [this](PacketUpdater::Status status) { onStatus(status); });
  packetUpdater().onError(*this, [this](PacketUpdater::Error error, const std::string&) {
    bool isDamaged = error == PacketUpdater::unpacking;  // after other errors, such as a full disk, the download is kept
    if (isDamaged) forgetDownload();
    // Unlocked before the callback, because the callback may call install() again, which needs the
    // lock.
    packetUpdater().unlock();
    onError(error);
  });
  // Needs both the file and its record: a file recorded under another name belongs to a different
  // packet and is replaced.
  if (packetUpdater().hasDownload() && storage().text(key_) == name) return packetUpdater().unpack();
  forgetDownload();
  packetUpdater().download(url);
}

void PacketInstaller::onStatus(PacketUpdater::Status status) {
  if (status == PacketUpdater::unpackStarted) return onUnpack();
  if (status == PacketUpdater::downloaded) {
    // Recorded before unpacking starts, so that after an interrupted unpacking the next install()
    // finds the file and skips the download.
    storage().text(key_, name_);
    storage().saveSoon();
    return packetUpdater().unpack();
  }
  forgetDownload();
  packetUpdater().unlock();
  onInstalled();
}

// Clears both keys, because update packets and packs of pictures are downloaded into the same file.
void PacketInstaller::forgetDownload() {
  packetUpdater().deleteDownload();
  for (const char* key : {StorageKey::PACKET_DOWNLOAD, StorageKey::EXT_PACKET_DOWNLOAD})
    if (!storage().text(key).empty()) storage().text(key, "");
  storage().saveSoon();
}
