/*
 * Keeps settings in memory and merges the changed ones into their file. Storage works on its own
 * maps; saving copies them into the shared File, whose write() may run on a background thread.
 * Changed keys are tracked apart from values, so that several clients can share one file without
 * undoing each other's changes.
 */
#include <cstdio>
#include <mutex>

#include "engine/base/background.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/services/files.h"
#include "engine/services/services.h"

// The settings and their file. A background thread writes the file, or the main thread when the program may end.
struct Storage::File {
  std::string diskPath;
  // writeLock covers a whole round of reading, merging and writing. valuesLock is held only while
  // copying, so setValues() does not wait for the disk.
  std::mutex writeLock, valuesLock;
  Values values;
  Keys changedKeys;

  void setValues(const Values& newValues, Keys& keys) {
    std::scoped_lock guard(valuesLock);
    values = newValues;
    changedKeys.merge(keys);
  }

  void write() {
    std::scoped_lock oneWriter(writeLock);
    std::unique_lock guard(valuesLock);
    Values ownValues = values;
    Keys ownKeys = std::exchange(changedKeys, {});
    guard.unlock();
    if (ownKeys.empty()) return;
    Json saved = Json::parse(files::readFromDisk(diskPath).value_or(""));  // another client may have changed the file since open()
    // With {a:1, b:2, c:3} in the file, after a was set to 5 and b removed here, the result is
    // {a:5, c:3}: b is a changed key without a value, so neither loop adds it. If the file holds
    // no object, all own values are written.
    Json merged = Json::object();
    for (const std::string& key : saved.keys())
      if (!ownKeys.contains(key)) merged.set(key, saved[key]);
    for (auto& [key, value] : ownValues)
      if (saved.kind() != Json::Kind::Object || ownKeys.contains(key)) merged.set(key, value);
    if (files::writeAtomically(diskPath, merged.dump())) return;
    guard.lock();
    // The write failed, so the keys count as changed again and the next save retries them.
    changedKeys.merge(ownKeys);
  }
};

Storage& storage() {
  static Storage storage;
  return storage;
}

Json Storage::value(std::string_view key) const { return valueAt(values_, key); }

void Storage::set(std::string_view key, Json value) {
  values_.insert_or_assign(std::string(key), std::move(value));
  changedKeys_.emplace(key);
}

void Storage::remove(std::string_view key) {
  auto found = values_.find(key);
  if (found == values_.end()) return;
  values_.erase(found);
  changedKeys_.emplace(key);
}

void Storage::saveSoon() {
  if (!file_) return;
  file_->setValues(values_, changedKeys_);
  // The task shares ownership of the File, which therefore outlives a new open().
  background::start(background::Lane::files, *this, [file = file_] { file->write(); }, [] {});
}

void Storage::saveNow() {
  if (!file_) return;
  file_->setValues(values_, changedKeys_);
  file_->write();
}

void Storage::open(std::string diskPath) {
  values_.clear();
  changedKeys_.clear();
  file_ = diskPath.empty() ? nullptr : std::make_shared<File>();
  if (!file_) return;
  file_->diskPath = diskPath;
  auto text = files::readFromDisk(diskPath);
  if (!text) return;
  Json saved = Json::parse(*text);
  for (const std::string& key : saved.keys()) values_.emplace(key, saved[key]);
  if (saved.kind() == Json::Kind::Object) return;
  logLine("damaged settings put aside: " + diskPath + ".damaged");
  // Moved away so that the next save does not overwrite it.
  std::rename(diskPath.c_str(), (diskPath + ".damaged").c_str());
}
