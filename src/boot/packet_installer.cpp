#include "boot/packet_installer.h"

#include "boot/storage_keys.h"
#include "engine/app/app.h"

void PacketInstaller::install(std::string_view name, std::string_view url) {
  constexpr int64_t PATIENCE = 8000;  // ms to wait for another client that is installing; it may hang
  app().schedule(*this, [this, name = std::string(name), url = std::string(url), end = timeMs() + PATIENCE] {
    bool mine = packetUpdater().begin(), late = !mine && timeMs() > end;
    if (mine) begin(name, url);
    if (late) onError(PacketUpdater::othersTurn);
    return !mine && !late;
  });
}

void PacketInstaller::begin(std::string_view name, std::string_view url) {
  name_ = name;
  packetUpdater().onProgress(*this, [this](int percent) { onDownload(percent); });
  packetUpdater().onStatus(*this, [this](PacketUpdater::Status status) { advance(status); });
  packetUpdater().onError(*this, [this](PacketUpdater::Error error, const std::string&) {
    if (error == PacketUpdater::unpacking) forgetFetched();  // the download is damaged; after other errors, such as a full disk, it is kept
    packetUpdater().end();
    onError(error);
  });
  if (packetUpdater().waiting() && storage().text(key_) == name) return packetUpdater().unpack();
  forgetFetched();
  packetUpdater().download(url);
}

void PacketInstaller::advance(PacketUpdater::Status status) {
  if (status == PacketUpdater::unpackStarted) return onUnpack();
  if (status == PacketUpdater::downloaded) {
    storage().text(key_, name_);
    storage().flush();
    return packetUpdater().unpack();
  }
  forgetFetched();
  packetUpdater().end();
  onInstalled();
}

// Clears both keys, because update packets and packs of pictures are downloaded into the same file.
void PacketInstaller::forgetFetched() {
  packetUpdater().discard();
  for (const char* key : {StorageKey::PACKET_DOWNLOAD, StorageKey::EXT_PACKET_DOWNLOAD})
    if (!storage().text(key).empty()) storage().text(key, "");
  storage().flush();
}
