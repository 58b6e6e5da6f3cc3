#include <cstdio>
#include <mutex>

#include "engine/base/background.h"
#include "engine/base/log.h"
#include "engine/services/files.h"
#include "engine/services/services.h"

// The settings and their file. A background thread writes the file, or the main thread when the program may end.
struct Storage::Disk {
  std::string place;
  std::mutex writing, handing;
  Values values;
  Keys changed;

  void hand(const Values& all, Keys& keys) {
    std::scoped_lock guard(handing);
    values = all;
    changed.merge(keys);
  }

  void write() {
    std::scoped_lock one(writing);
    std::unique_lock guard(handing);
    Values own = values;
    Keys keys = std::exchange(changed, {});
    guard.unlock();
    if (keys.empty()) return;
    Json kept = Json::parse(files::readPlace(place).value_or(""));  // another client may have changed the file since open()
    Json all = Json::object();
    for (const std::string& key : kept.keys())
      if (!keys.contains(key)) all.set(key, kept[key]);
    for (auto& [key, value] : own)
      if (kept.kind() != Json::Kind::Object || keys.contains(key)) all.set(key, value);
    if (files::writeWhole(place, all.dump())) return;
    guard.lock();
    changed.merge(keys);
  }
};

Storage& storage() {
  static Storage storage;
  return storage;
}

Json Storage::value(std::string_view key) const {
  auto found = values_.find(key);
  return found == values_.end() ? Json() : found->second;
}

void Storage::set(std::string_view key, Json value) {
  values_.insert_or_assign(std::string(key), std::move(value));
  changed_.emplace(key);
}

void Storage::remove(std::string_view key) {
  auto found = values_.find(key);
  if (found == values_.end()) return;
  values_.erase(found);
  changed_.emplace(key);
}

void Storage::flush() {
  if (!disk_) return;
  disk_->hand(values_, changed_);
  background::start(background::Lane::files, *this, [disk = disk_] { disk->write(); }, [] {});
}

void Storage::write() {
  if (!disk_) return;
  disk_->hand(values_, changed_);
  disk_->write();
}

void Storage::open(std::string place) {
  values_.clear();
  changed_.clear();
  disk_ = place.empty() ? nullptr : std::make_shared<Disk>();
  if (!disk_) return;
  disk_->place = place;
  auto text = files::readPlace(place);
  if (!text) return;
  Json all = Json::parse(*text);
  for (const std::string& key : all.keys()) values_.emplace(key, all[key]);
  if (all.kind() == Json::Kind::Object) return;
  logLine("damaged settings put aside: " + place + ".damaged");
  std::rename(place.c_str(), (place + ".damaged").c_str());
}
